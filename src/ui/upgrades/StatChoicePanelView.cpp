#include "ui/upgrades/StatChoicePanelView.h"

#include "chart/libraries/FixedIdTables.h"
#include "chart/libraries/GamepadIconLibrary.h"
#include "content/storage/ResourceLoader.h"
#include "narrative/text/Sentence.h"
#include "presentation/audio/SoundSettings.h"
#include "ui/UiUtility.h"
#include "ui/upgrades/UpgradeTexts.h"

namespace vaylorn {

namespace {

constexpr auto mostSteps = static_cast<int32_t>(FixedIdTables::UpgradePrices.size());

}  // namespace

std::array<Shared<Quality>, 4> ShownStats(const IKnownQualities& known) {
    return {known.Gunnery(), known.Cunning(), known.Learning(), known.Nerve()};
}

void StatUpgradeRowView::Setup(const Shared<Quality>& stat, std::function<void()> activated) {
    const UpgradeTexts& texts = UpgradeTexts::Get();
    _stat = stat;
    _activated = std::move(activated);
    _name->SetText(stat->Name.value_or(""));
    _icon->SetSprite(ResourceLoader::Load(stat->Text4.value_or(""), SpriteKind::Icon));
    _tooDear->SetText(texts.TooDear);
    _maxed->SetText(texts.Mastered);
    _promptText->SetText(texts.Buy);
    Listen(_changes->Experience(), [this] { Refresh(); });
    Listen(_changes->UpgradePoints(), [this] { Refresh(); });
    ListenToPlayer();
    Refresh();
}

void StatUpgradeRowView::ListenToPlayer() {
    Listen(_state->IsUsingGamepad, [this](bool isOn) {
        _gamepadPrompt->SetSprite(GamepadIconLibrary::Get().GetForAction(ActionId::Interact));
        _gamepadPrompt->Object().SetActive(isOn);
        _mousePrompt->SetActive(!isOn);
    });
    // The gamepad pays with a button of its own, not with the one that leads through all other panels.
    Listen(Clicks(), [this] {
        if (!_state->IsUsingGamepad) TryActivate();
    });
    Listen(_input->PressEvents(ActionId::Interact), [this] {
        if (_state->IsUsingGamepad && IsSelected()) TryActivate();
    });
    const EventStreams events = EventsOf(Button->Object());
    Listen(events.PointerEnters(), [this] { Light(true); });
    Listen(events.PointerExits(), [this] { Light(_state->IsUsingGamepad && IsSelected()); });
    Listen(events.Selects(), [this] { Light(true); });
    Listen(events.Deselects(), [this] { Light(false); });
}

void StatUpgradeRowView::Light(bool isOn) {
    _isLit = isOn;
    _looks->Play(!isOn ? "Normal" : CanUpgrade() ? "Affordable" : "TooDear");
}

void StatUpgradeRowView::TryActivate() {
    if (!CanUpgrade()) return;
    Sounds().PlayCue(Sounds().CueTable().UI.Trade);
    _activated();
}

void StatUpgradeRowView::Refresh() {
    const UpgradeTexts& texts = UpgradeTexts::Get();
    const int32_t remaining = std::max(0, mostSteps - _progression->GetUpgradeCount(_stat));
    const bool isMaxed = remaining == 0;
    const int32_t price = _progression->GetUpgradeCost(_stat, false);
    _affordable->SetActive(CanUpgrade());
    _tooDear->Object().SetActive(!CanUpgrade() && !isMaxed);
    _maxed->Object().SetActive(isMaxed);
    _looks->SetBool("Maxed", isMaxed);
    _remaining->SetText(Sentence(texts.StepsLeft, {remaining}));
    _price->Object().SetActive(!isMaxed);
    _price->SetText(Sentence(texts.Price, {ToGroupedText(price)}));
    _fill->SetFillAmount(static_cast<float>(_progression->GetUnspentUpgradePoints()) /
                         static_cast<float>(price));
    Light(_isLit);
}

Ref<Selectable> StatChoicePanelView::Setup(std::function<void(const Shared<Quality>&)> chosen,
                                           const Ref<Selectable>& below) {
    _heading->SetText(UpgradeTexts::Get().Stats);
    Selectables row;
    for (const Shared<Quality>& stat : ShownStats(*_known)) {
        StatUpgradeRowView& view = *_rows.at(row.size());
        view.Setup(stat, [chosen, stat] { chosen(stat); });
        row.emplace_back(view.Button);
    }
    UiUtility::LinkListVertical(row, true);
    UiUtility::LinkToNearest(row, {below}, true, true);
    _devices->SelectAndRemember(row.front()->Object());
    return row.back();
}

}  // namespace vaylorn
