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

bool CanWork(int32_t action, DeviceKind device) {
    const InputAction* const known = Controls::FindAction(action);
    return known && known->IsWorkedBy(device);
}

/// Null for what the player is never told of.
const KeyRowText* TextOf(const Binding& binding) {
    const ControlsTexts& texts = MenuTexts::Get().Controls;
    const auto isMeant = [&](const KeyRowText& row) {
        return row.Action == binding.Action && (!IsAxis(row.Action) || row.IsNegative == binding.IsNegative);
    };
    for (const KeyGroupText& group : texts.Groups) {
        const auto row = std::ranges::find_if(group.Rows, isMeant);
        if (row != group.Rows.end()) return &*row;
    }
    const auto fixed = std::ranges::find(texts.Fixed, binding.Action, &KeyRowText::Action);
    return fixed == texts.Fixed.end() ? nullptr : &*fixed;
}

}  // namespace

Button& KeyRowView::Cell(DeviceKind device) const {
    return device == DeviceKind::Keyboard ? *_keyboard : device == DeviceKind::Mouse ? *_mouse : *_gamepad;
}

void KeyRowView::SetKeys(DeviceKind device, const std::string& keys) {
    Cell(device).GetInChildren<Label>(true)->SetText(keys);
}

void InputMappingScreen::Build() {
    for (const KeyGroupText& group : MenuTexts::Get().Controls.Groups) {
        AddHeading(group.Heading);
        for (const KeyRowText& text : group.Rows) {
            KeyRowView& view = CreateView<KeyRowView>(_content->GetTransform());
            view.SetLabel(text.Label);
            const Row row = _rows.emplace_back(Row{text, view});
            for (const DeviceKind device : devices) {
                view.Cell(device).SetInteractable(CanWork(text.Action, device));
                view.Cell(device).Clicked().Subscribe(view, [this, row, device] { Listen(row, device); });
            }
        }
    }
    ShowKeys();
}

void InputMappingScreen::AddHeading(const std::string& text) {
    static const std::string prefab = "prefabs/ui/KeyHeading";
    World::Get().Instantiate(Assets::Load<Label>(prefab), _content->GetTransform()).SetText(text);
}

void InputMappingScreen::Refresh() {
    StopListening();
    // It tells of keys that are no longer so.
    UiHelpers::ShowOrHide(*_notice, "");
    ShowKeys();
}

void InputMappingScreen::ShowKeys() {
    for (const Row& row : _rows) {
        // The page may be closed while it waits for a key.
        if (!row.View) continue;
        for (const DeviceKind device : devices) row.View->SetKeys(device, KeysFor(row.Text, device));
    }
}

std::string InputMappingScreen::KeysFor(const KeyRowText& row, DeviceKind device) {
    std::vector<std::string> keys;
    for (const Binding& binding : BindingsOf(row, device)) keys.push_back(binding.Label());
    return keys.empty() ? MenuTexts::Get().Controls.Unset : Join(keys, " / ");
}

std::vector<Selectables> InputMappingScreen::Grid() const {
    std::vector<Selectables> grid;
    for (const Row& row : _rows) {
        Selectables& cells = grid.emplace_back();
        for (const DeviceKind device : devices) {
            const bool canWork = CanWork(row.Text.Action, device);
            cells.push_back(canWork ? Ref<Selectable>(row.View->Cell(device)) : nullptr);
        }
    }
    return grid;
}

std::vector<Binding> InputMappingScreen::BindingsOf(const KeyRowText& row, DeviceKind device) {
    std::vector<Binding> bindings;
    for (const Binding& binding : Controls::Bindings()) {
        if (binding.Action != row.Action || binding.Element.Device() != device) continue;
        // A stick works both ways of an axis, a key one.
        const bool isOtherWay =
            IsAxis(row.Action) && !binding.Element.HasTwoWays() && binding.IsNegative != row.IsNegative;
        if (!isOtherWay) bindings.push_back(binding);
    }
    return bindings;
}

void InputMappingScreen::Listen(const Row& row, DeviceKind device) {
    StopListening();
    row.View->SetKeys(device, MenuTexts::Get().Controls.Press);
    _deadline = Time::UnscaledNow() + patience;
    AsksForButton.Set(device == DeviceKind::Gamepad);
    _listening = Controls::Listen(device, [this, row](const std::optional<Binding>& chosen) {
        if (chosen) Assign(row, *chosen);
        StopListening();
    });
}

void InputMappingScreen::StopListening() {
    if (!_deadline) return;
    _deadline.reset();
    _listening.Dispose();
    AsksForButton.Set(false);
    ShowKeys();
}

void InputMappingScreen::Update() {
    if (_deadline && Time::UnscaledNow() > *_deadline) StopListening();
}

void InputMappingScreen::Assign(const Row& row, Binding chosen) {
    chosen.Action = row.Text.Action;
    if (IsAxis(chosen.Action)) {
        // Pushing a stick the way that the row names is the usual way round.
        const bool isPushedBack = chosen.Element.HasTwoWays() && chosen.IsNegative;
        chosen.IsNegative = isPushedBack != row.Text.IsNegative;
    }
    const KeyChoice choice = Controls::Choose(chosen);
    if (choice.IsDone) Controls::Save();
    UiHelpers::ShowOrHide(*_notice, Describe(choice));
    // The notice takes its room from the list.
    Layout::Update();
    UiUtility::ScrollIntoView(*Get<ScrollView>(), row.View->GetRectTransform());
}

std::string InputMappingScreen::Describe(const KeyChoice& choice) {
    const ControlsTexts& texts = MenuTexts::Get().Controls;
    std::vector<std::string> sentences;
    for (const Binding& other : choice.Others) {
        const KeyRowText* const text = TextOf(other);
        if (!text) continue;
        // Without a mouse button it still has its key.
        DeviceKind device = other.Element.Device();
        if (BindingsOf(*text, device).empty()) device = DeviceKind::Keyboard;
        sentences.push_back(Sentence(choice.IsDone ? texts.Swapped : texts.Kept,
                                     {other.Label(), text->Label, KeysFor(*text, device)}));
    }
    return Join(sentences, " ");
}

}  // namespace vaylorn
