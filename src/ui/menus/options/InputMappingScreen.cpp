#include "ui/menus/options/InputMappingScreen.h"

#include "engine/base/Text.h"
#include "engine/time/Time.h"
#include "engine/ui/layout/Layout.h"
#include "narrative/text/Sentence.h"
#include "ui/CreateView.h"
#include "ui/UiHelpers.h"
#include "ui/UiUtility.h"

namespace vaylorn {

namespace {

constexpr DeviceKind devices[] = {DeviceKind::Keyboard, DeviceKind::Mouse, DeviceKind::Gamepad};
/// Whoever lacks the device, and Escape, gets out of it by waiting.
constexpr double patience = 8;

bool IsAxis(int32_t action) {
    const InputAction* const known = Controls::FindAction(action);
    return known && known->IsAxis;
}

}  // namespace

Button& KeyRowView::Cell(DeviceKind device) const {
    return device == DeviceKind::Keyboard ? *_keyboard : device == DeviceKind::Mouse ? *_mouse : *_gamepad;
}

void KeyRowView::SetKeys(DeviceKind device, const std::string& keys) {
    Cell(device).GetInChildren<Label>(true)->SetText(keys);
}

void InputMappingScreen::Build() {
    const std::vector<KeyGroupText>& groups = MenuTexts::Get().Controls.Groups;
    for (size_t group = 0; group < groups.size(); ++group) {
        AddHeading(groups[group].Heading);
        for (const KeyRowText& text : groups[group].Rows) {
            KeyRowView& view = CreateView<KeyRowView>(_content->GetTransform());
            view.SetLabel(text.Label);
            const Row row = _rows.emplace_back(Row{text, group, view});
            for (const DeviceKind device : devices) {
                view.Cell(device).Clicked().Subscribe(view, [this, row, device] { Listen(row, device); });
            }
        }
    }
    Refresh();
}

void InputMappingScreen::AddHeading(const std::string& text) {
    static const std::string prefab = "prefabs/ui/KeyHeading";
    World::Get().Instantiate(Assets::Load<Label>(prefab), _content->GetTransform()).SetText(text);
}

void InputMappingScreen::Refresh() {
    for (const Row& row : _rows) {
        // The page may be closed while it waits for a key.
        if (!row.View) continue;
        for (const DeviceKind device : devices) {
            std::vector<std::string> keys;
            for (const Binding& binding : BindingsOf(row.Text, device)) {
                keys.push_back(binding.Element.Label());
            }
            row.View->SetKeys(device, keys.empty() ? MenuTexts::Get().Controls.Unset : Join(keys, " / "));
        }
    }
}

std::vector<Selectables> InputMappingScreen::Grid() const {
    std::vector<Selectables> grid;
    for (const Row& row : _rows) {
        Selectables& cells = grid.emplace_back();
        for (const DeviceKind device : devices) cells.emplace_back(row.View->Cell(device));
    }
    return grid;
}

std::vector<Binding> InputMappingScreen::BindingsOf(const KeyRowText& row, DeviceKind device) {
    std::vector<Binding> bindings;
    for (const Binding& binding : Controls::Bindings()) {
        if (binding.Action != row.Action || binding.Element.Device() != device) continue;
        // A stick works both ways of an axis, a key one.
        const bool isOtherWay =
            IsAxis(row.Action) && !binding.Element.IsAxis() && binding.IsNegative != row.IsNegative;
        if (!isOtherWay) bindings.push_back(binding);
    }
    return bindings;
}

void InputMappingScreen::Listen(const Row& row, DeviceKind device) {
    StopListening();
    row.View->SetKeys(device, MenuTexts::Get().Controls.Press);
    _deadline = Time::UnscaledNow() + patience;
    _listening = Controls::Listen(device, [this, row](const std::optional<Binding>& chosen) {
        if (chosen) Assign(row, *chosen);
        StopListening();
    });
}

void InputMappingScreen::StopListening() {
    if (!_deadline) return;
    _deadline.reset();
    _listening.Dispose();
    Refresh();
}

void InputMappingScreen::Update() {
    if (_deadline && Time::UnscaledNow() > *_deadline) StopListening();
}

void InputMappingScreen::Assign(const Row& row, Binding chosen) {
    chosen.Action = row.Text.Action;
    if (IsAxis(chosen.Action)) {
        // Pushing a stick the way that the row names is the usual way round.
        const bool isPushedBack = chosen.Element.IsAxis() && chosen.IsNegative;
        chosen.IsNegative = isPushedBack != row.Text.IsNegative;
    }
    const std::vector<Binding> freed = BindingsOf(row.Text, chosen.Element.Device());
    for (const Binding& old : freed) Controls::Unbind(old);
    UiHelpers::ShowOrHide(*_notice, "");
    TakeFromOthers(row, chosen, freed);
    Controls::Bind(chosen);
    Controls::Save();
    // The notice takes its room from the list.
    Layout::Update();
    UiUtility::ScrollIntoView(*Get<ScrollView>(), row.View->GetRectTransform());
}

void InputMappingScreen::TakeFromOthers(const Row& row, const Binding& binding,
                                        const std::vector<Binding>& freed) {
    const ControlsTexts& texts = MenuTexts::Get().Controls;
    std::vector<Binding> others = Controls::ConflictsOf(binding);
    // A key can't push an axis both ways.
    Binding opposite = binding;
    opposite.IsNegative = !binding.IsNegative;
    if (std::ranges::count(others, opposite) == 0) others.push_back(opposite);
    const auto isFree = [&](const Binding& wanted, size_t group) {
        return std::ranges::none_of(Controls::ConflictsOf(wanted), [&](const Binding& rival) {
            // Those that have shared a key may go on sharing one.
            return std::ranges::count(others, rival.Action, &Binding::Action) == 0 && RowOf(rival, group);
        });
    };
    for (const Binding& other : others) {
        const Row* const loser = RowOf(other, row.Group);
        if (!loser) continue;
        Controls::Unbind(other);
        if (!BindingsOf(loser->Text, other.Element.Device()).empty()) continue;
        // A stick can't stand in for a button, nor a button for it.
        const bool isSwapped = !freed.empty() && !freed.front().Element.IsAxis() && !other.Element.IsAxis() &&
                               !(freed.front().Element == other.Element) &&
                               isFree({other.Action, freed.front().Element, other.IsNegative}, loser->Group);
        if (isSwapped) Controls::Bind({other.Action, freed.front().Element, other.IsNegative});
        UiHelpers::ShowOrHide(*_notice, Sentence(isSwapped ? texts.Swapped : texts.Taken,
                                                 {other.Element.Label(), loser->Text.Label,
                                                  isSwapped ? freed.front().Element.Label() : ""}));
    }
}

const InputMappingScreen::Row* InputMappingScreen::RowOf(const Binding& binding, size_t group) const {
    const std::vector<KeyGroupText>& groups = MenuTexts::Get().Controls.Groups;
    const auto found = std::ranges::find_if(_rows, [&](const Row& row) {
        const bool isRival =
            row.Group == group || groups[row.Group].IsEverywhere || groups[group].IsEverywhere;
        return isRival && std::ranges::count(BindingsOf(row.Text, binding.Element.Device()), binding) > 0;
    });
    return found == _rows.end() ? nullptr : &*found;
}

}  // namespace vaylorn
