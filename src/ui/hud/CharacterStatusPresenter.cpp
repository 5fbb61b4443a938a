#include "ui/hud/CharacterStatusPresenter.h"

#include "content/CategoryCodes.h"
#include "narrative/AchievementEntries.h"
#include "ui/CreateView.h"
#include "ui/UiHelpers.h"

namespace vaylorn {

namespace {

constexpr int32_t fullComplement = 5;

}  // namespace

void CharacterStatusPresenter::Open() {
    Close();
    // In the prologue the captain is nobody yet.
    const bool isLocked = _characters.Current()->HasQuality(_known.PrologueRuns());
    _card = CreateView<ActionCardView>(MainView().HudElement());
    RefreshHeader();
    ConnectButtons(isLocked);
    const auto isOfGroup = [this](const Shared<Quality>& item) {
        return std::ranges::count(_known.TrackedQualities(), item->QualityLink1) > 0;
    };
    _subscriptions.Add(_changes.Equipped().Where(isOfGroup).Subscribe([this] { RefreshEntries(); }));
    _subscriptions.Add(_changes.Unequipped().Where(isOfGroup).Subscribe([this] { RefreshEntries(); }));
    RefreshEntries();
    _progression.RefreshLevelRecords();
    if (!isLocked) {
        _subscriptions.Add(_changes.Experience().Subscribe([this] { UpdateCounters(); }));
        for (const Shared<Quality>& level : {_known.Rank(), _known.RanksTakenUp(), _known.Seniority()}) {
            _subscriptions.Add(
                _changes.ObserveQuality(level, [this](const auto&) { UpdateLevelIndicator(); }));
        }
        UpdateCounters();
        UpdateLevelIndicator();
    }
    _subscriptions.Add(GameState().IsOverlayPanelShown.Subscribe([this] { UpdateVisibility(); }));
    _subscriptions.Add(GameState().IsUpgradeScreenOpen.Subscribe([this] { UpdateVisibility(); }));
    _subscriptions.Add(GameState().IsSceneTransitionActive.Subscribe([this](bool isActive) {
        if (isActive) Close();
    }));
}

void CharacterStatusPresenter::Close() {
    _subscriptions.Dispose();
    if (_card) _card->Close();
    _card = nullptr;
}

void CharacterStatusPresenter::RefreshHeader() {
    if (!_card) return;
    const CharacterEquipmentModel& character = *_characters.Current();
    _card->Setup(_sessions.LoadSessionImage(character.SessionKey), character.Name.value_or(""));
}

void CharacterStatusPresenter::ConnectButtons(bool isLocked) {
    IUpgradeScreenService* const upgrades = isLocked ? nullptr : _screens.Upgrades();
    for (Button* const button : {&_card->PrimaryButton(), &_card->SecondaryButton()}) {
        button->SetInteractable(upgrades != nullptr);
        if (!upgrades) continue;
        UiHelpers::AddClickListener(*button, [upgrades] { upgrades->Open(); });
        _subscriptions.Add(GameState().IsInStorylet.Subscribe(
            [button = Ref<Button>(*button)](bool isShown) { button->SetInteractable(!isShown); }));
    }
}

void CharacterStatusPresenter::RefreshEntries() {
    CharacterEquipmentModel& character = *_characters.Current();
    const bool isLocked = character.HasAtLeast(_known.PrologueRuns(), 1);
    const std::vector<Shared<Quality>> groups = _known.TrackedQualities();
    for (size_t kind = 0; kind < groups.size(); ++kind) ShowGroup(kind, groups[kind], isLocked);
    const auto isOfficer = [](const Shared<Quality>& item) { return item->Category == Categories::Officer; };
    if (std::ranges::count_if(character.GetEquippedItems(), isOfficer) >= fullComplement)
        _achievements.Unlock(Achievement::FiveOfficers);
}

void CharacterStatusPresenter::ShowGroup(size_t kind, const Shared<Quality>& group, bool isLocked) {
    const ICharacterProvider::ViewModels holdings = _characters.GetHoldingsOfGroup(group);
    const auto shown = std::ranges::find_if(holdings, &HeldQualityViewModel::IsInUse);
    if (shown == holdings.end()) return _card->RemoveAction(kind);
    _card->AddAction(kind, *shown, isLocked);
}

void CharacterStatusPresenter::UpdateCounters() {
    _card->SetProgress(_progression.IsAtLevelCap() ? _progression.GetUnspentUpgradePoints()
                                                   : _progression.GetProgressInLevel(),
                       _progression.GetLevelSpan());
}

void CharacterStatusPresenter::UpdateLevelIndicator() {
    const CharacterEquipmentModel& character = *_characters.Current();
    const int32_t taken = character.GetEffectiveLevel(_known.RanksTakenUp());
    const int32_t reached = character.GetEffectiveLevel(_known.Rank());
    _card->SetLevelState(reached - taken, reached);
}

void CharacterStatusPresenter::UpdateVisibility() {
    if (_card) _card->SetActive(!GameState().IsUpgradeScreenOpen && !GameState().IsOverlayPanelOpen);
}

}  // namespace vaylorn
