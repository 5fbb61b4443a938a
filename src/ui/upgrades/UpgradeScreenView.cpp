#include "ui/upgrades/UpgradeScreenView.h"

#include "content/entities/Branch.h"
#include "engine/ui/events/UiSelection.h"
#include "ui/CreateView.h"
#include "ui/upgrades/StatChoicePanelView.h"
#include "ui/upgrades/StoryletBranchesView.h"
#include "ui/upgrades/StoryletListsView.h"
#include "ui/upgrades/UpgradeMainPanelView.h"
#include "ui/upgrades/UpgradeTexts.h"

namespace vaylorn {

namespace {

/// In the order of `ShownStats`.
constexpr std::string_view statTriggers[] = {"Gunnery", "Cunning", "Learning", "Nerve"};

/// The quality by which the captain holds the facet afterwards; 0 when there is none.
int32_t SlotIdAfter(const IUpgradeScreenService::Changes& changes) {
    const auto held =
        std::ranges::find(changes, ICharacterProvider::FacetHeading, &QualityEffectViewModel::Heading);
    return held == changes.end() ? 0 : held->QualityId;
}

}  // namespace

// Opening and closing.

void UpgradeScreenView::Open(bool foundScreenOpen, const Ref<GameObject>& selected) {
    GameObject& hud = _mainView->HudElement().Object();
    _snapshot = {.Selection = selected,
                 .WasScreenOpen = foundScreenOpen && _state->IsScreenOpen,
                 .WasNoticeShown = _notice->IsShowing(),
                 .WasHudActive = hud.IsActive(),
                 .OneShotAction = _devices->OneShotAction,
                 .BackAction = _devices->BackAction};
    // What lay below may have closed since.
    _state->IsScreenOpen.Set(true);
    if (_snapshot->WasHudActive) hud.SetActive(false);
    _devices->BackAction = [self = Ref(*this)] {
        if (self) self->Back();
    };
    _notice->Hide();
    _bar->SetBackAction([this] { Back(); });
    _stats->Follow(_mode);
    ShowMain();
}

void UpgradeScreenView::Close() {
    const std::optional<UiStateSnapshot> snapshot = std::exchange(_snapshot, std::nullopt);
    DestroySelf();
    if (!snapshot) return;
    _state->IsUpgradeScreenOpen.Set(false);
    _upgrades->Close();
    Restore(*snapshot);
}

void UpgradeScreenView::Restore(const UiStateSnapshot& snapshot) {
    if (!snapshot.WasScreenOpen) _state->EndScreen();
    _devices->OneShotAction = snapshot.OneShotAction;
    _devices->BackAction = snapshot.BackAction;
    if (snapshot.WasNoticeShown) _notice->Reveal();
    if (snapshot.WasHudActive) _mainView->HudElement().Object().SetActive(true);
    _devices->ForgetSelection();
    _screens->GiveBackSelection(snapshot.Selection);
}

void UpgradeScreenView::Back() {
    switch (_mode) {
        case UpgradeScreenMode::Main:
            return Close();
        case UpgradeScreenMode::Options:
            return ShowItems();
        default:
            return ShowMain();
    }
}

// The panels.

template <class Panel>
Panel& UpgradeScreenView::Show(UpgradeScreenMode mode) {
    Panel& panel = CreateView<Panel>(*_panels);
    if (_panel) _panel->Close();
    _panel = panel;
    _mode.Set(mode);
    _upgrades->ReselectDefault();
    return panel;
}

void UpgradeScreenView::ShowMain(int32_t newSlotId) {
    Show<UpgradeMainPanelView>(UpgradeScreenMode::Main)
        .Setup([this] { ChooseFromMain(); }, [this] { Back(); }, newSlotId,
               [upgrades = &*_upgrades] { return upgrades->IsInputAllowed(); });
    _bar->Setup(
        false, [this] { ChooseFromMain(); }, nullptr, true, std::nullopt, std::nullopt);
    _bar->SetNavigationUp(nullptr);
}

void UpgradeScreenView::ShowItems() {
    _item = nullptr;
    StoryletListsView& panel = Show<StoryletListsView>(UpgradeScreenMode::Items);
    _bar->Setup(
        true, nullptr, [this] { ShowOptionsForChosenItem(); }, false, UpgradeTexts::Get().Back,
        UpgradeTexts::Get().Continue);
    _bar->SetSecondaryReady(false);
    const auto chosen = [this](const Shared<Branch>& item) {
        Remember(_item, item, &UpgradeScreenView::ShowOptionsForChosenItem);
    };
    PlaceBarBelow(panel.Setup(chosen, _bar->BackButton()));
    if (const Ref<UpgradeStageAnimator> stage = _upgrades->GetStageAnimator()) stage->PlayStageTrigger();
}

void UpgradeScreenView::ShowOptionsForChosenItem() {
    if (!_item) return;
    _option = nullptr;
    StoryletBranchesView& panel = Show<StoryletBranchesView>(UpgradeScreenMode::Options);
    _bar->Setup(
        true, nullptr, [this] { ConfirmChosenOption(); }, false, std::nullopt, UpgradeTexts::Get().Confirm);
    _bar->SetSecondaryReady(false);
    const auto chosen = [this](const Shared<Branch>& option) {
        Remember(_option, option, &UpgradeScreenView::ConfirmChosenOption);
    };
    const Ref<Selectable> last = panel.Setup(*_item, chosen, _bar->BackButton(),
                                             [upgrades = &*_upgrades] { return upgrades->IsInputAllowed(); });
    _bar->SetTooltips(bool(last));
    PlaceBarBelow(last);
}

void UpgradeScreenView::ShowStatChoice() {
    StatChoicePanelView& panel = Show<StatChoicePanelView>(UpgradeScreenMode::StatChoice);
    _bar->Setup(true, nullptr, nullptr, true, UpgradeTexts::Get().Back, std::nullopt);
    PlaceBarBelow(panel.Setup([this](const Shared<Quality>& stat) { ChooseStat(stat); }, _bar->BackButton()));
}

void UpgradeScreenView::PlaceBarBelow(const Ref<Selectable>& entry) {
    _bar->SetNavigationUp(entry);
    if (!entry) _devices->SelectAndRemember(_bar->BackButton().Object());
}

// Choosing.

void UpgradeScreenView::Remember(Shared<Branch>& place, const Shared<Branch>& chosen,
                                 void (UpgradeScreenView::*goOn)()) {
    _bar->SetSecondaryReady(true);
    if (std::exchange(place, chosen) == chosen && _state->IsUsingGamepad) (this->*goOn)();
}

void UpgradeScreenView::ChooseFromMain() {
    if (!_upgrades->IsInputAllowed()) return;
    if (_upgrades->AreStatsForSale()) return ShowStatChoice();
    if (_upgrades->CanTakeFacet()) ShowItems();
}

void UpgradeScreenView::ConfirmChosenOption() {
    if (!_option) return;
    _upgrades->ApplyOption(*_item, *_option);
    ShowMain(SlotIdAfter(_upgrades->ChangesOf(*_option)));
}

void UpgradeScreenView::ChooseStat(const Shared<Quality>& stat) {
    _upgrades->BuyStatStep(stat);
    const auto stats = ShownStats(*_known);
    const auto place = std::ranges::find(stats, stat);
    if (_animator && place != stats.end()) _animator->SetTrigger(statTriggers[place - stats.begin()]);
}

}  // namespace vaylorn
