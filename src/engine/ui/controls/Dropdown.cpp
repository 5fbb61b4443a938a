#include "engine/ui/controls/Dropdown.h"

#include "engine/objects/World.h"
#include "engine/ui/Canvas.h"

namespace vaylorn {

namespace {

/// In front of all canvases of the game.
constexpr int32_t listOrder = 30000;

}  // namespace

void Dropdown::SetOptions(std::vector<std::string> options) {
    _options = std::move(options);
    SetValueSilently(_value);
}

void Dropdown::SetValue(int32_t value) {
    const int32_t old = _value;
    SetValueSilently(value);
    if (_value != old) _changed.Send(_value);
}

void Dropdown::SetValueSilently(int32_t value) {
    _value = std::max(0, std::min(value, static_cast<int32_t>(_options.size()) - 1));
    ShowCaption();
}

void Dropdown::ShowCaption() const {
    const auto index = static_cast<size_t>(_value);
    if (_caption) _caption->SetText(index < _options.size() ? _options[index] : "");
}

std::vector<Ref<Label>> Dropdown::ItemLabels() const {
    std::vector<Ref<Label>> labels;
    for (const Ref<Button>& item : _items) labels.push_back(item->GetInChildren<Label>(true));
    return labels;
}

void Dropdown::Open() {
    if (IsOpen() || _options.empty() || !_list || !_item) return;
    _item->Object().SetActive(false);
    _list->SetActive(true);
    _list->GetOrAdd<Canvas>().SetOrder(listOrder);
    for (int32_t i = 0; i < static_cast<int32_t>(_options.size()); ++i) AddItem(i);
    _items[static_cast<size_t>(_value)]->Select();
}

void Dropdown::AddItem(int32_t option) {
    Button& item = World::Get().Instantiate(_item, _item->GetTransform().Parent());
    item.Object().SetActive(true);
    if (const Ref<Label> label = item.GetInChildren<Label>(true)) {
        label->SetText(_options[static_cast<size_t>(option)]);
    }
    item.Clicked().AddListener([this, option] {
        Close();
        SetValue(option);
    });
    vaylorn::Navigation navigation;
    navigation.Mode = NavigationMode::Explicit;
    if (!_items.empty()) {
        navigation.Up = _items.back();
        vaylorn::Navigation above = _items.back()->Navigation();
        above.Down = item;
        _items.back()->SetNavigation(above);
    }
    item.SetNavigation(navigation);
    _items.emplace_back(item);
}

void Dropdown::Close() {
    if (!IsOpen()) return;
    const Ref<GameObject> selected = EventSystem::Get().Selected();
    const bool hadSelection = selected && selected->GetTransform().IsBelow(_list->GetTransform());
    for (const Ref<Button>& item : std::exchange(_items, {})) {
        if (item) World::Get().Destroy(item->Object());
    }
    _list->SetActive(false);
    if (hadSelection) Select();
}

void Dropdown::OnEnable() {
    Selectable::OnEnable();
    ShowCaption();
}

void Dropdown::Update() {
    if (!IsOpen()) return;
    const InterfaceInput& input = EventSystem::Get().Input();
    if (std::ranges::none_of(input.Buttons, &PointerButtonInput::WentDown)) return;
    const std::vector<Ref<GameObject>> hits = EventSystem::Get().CastRay(input.Pointer);
    if (hits.empty() || !(hits[0] == &Object() || hits[0]->GetTransform().IsBelow(GetTransform()))) Close();
}

void Dropdown::OnDisable() {
    Close();
    Selectable::OnDisable();
}

void Dropdown::OnPointerClick(const PointerEvent& event) {
    if (event.Button == PointerButton::Left) OnSubmit();
}

void Dropdown::OnSubmit() {
    if (IsOpen()) return Close();
    if (IsInteractable()) Open();
}

}  // namespace vaylorn
