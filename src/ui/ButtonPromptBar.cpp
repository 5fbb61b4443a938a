#include "ui/ButtonPromptBar.h"

#include "chart/libraries/GamepadIconLibrary.h"
#include "engine/input/Controls.h"
#include "engine/objects/World.h"
#include "engine/ui/layout/Layout.h"

namespace vaylorn {

bool ButtonPromptBar::Show(PromptKind kind, std::string_view text, PromptState state) {
    if (IsShown(kind)) return false;
    Entry& entry = _shown[kind] = TakeFree();
    entry.Rect->MoveToBack();
    entry.Icon->SetSprite(GetIcon(kind));
    if (entry.Text) entry.Text->SetText(text);
    Apply(entry, state);
    return true;
}

bool ButtonPromptBar::Show(PromptKind kind, std::string_view text, std::function<bool()> isReady) {
    if (!Show(kind, text, StateOf(isReady()))) return false;
    _shown[kind].IsReady = std::move(isReady);
    return true;
}

bool ButtonPromptBar::Hide(PromptKind kind) {
    if (!IsShown(kind)) return false;
    Release(kind);
    RebuildLayout();
    return true;
}

bool ButtonPromptBar::HideAll() {
    if (_shown.empty()) return false;
    while (!_shown.empty()) Release(_shown.begin()->first);
    RebuildLayout();
    return true;
}

bool ButtonPromptBar::SetState(PromptKind kind, PromptState state) {
    const PromptState old = GetState(kind);
    if (!IsShown(kind) || state == old) return false;
    Apply(_shown[kind], state);
    if (state == PromptState::Hidden || old == PromptState::Hidden) RebuildLayout();
    return true;
}

PromptState ButtonPromptBar::GetState(PromptKind kind) const {
    const auto entry = _shown.find(kind);
    return entry == _shown.end() ? PromptState::Hidden : entry->second.State;
}

bool ButtonPromptBar::SetText(PromptKind kind, std::string_view text) {
    const auto entry = _shown.find(kind);
    if (entry == _shown.end()) return false;
    if (entry->second.Text) {
        entry->second.Text->SetText(text);
        RebuildLayout();
    }
    return true;
}

std::string ButtonPromptBar::GetText(PromptKind kind) const {
    const auto entry = _shown.find(kind);
    return entry == _shown.end() || !entry->second.Text ? "" : entry->second.Text->Text();
}

bool ButtonPromptBar::SetIconColor(PromptKind kind, Colour colour) {
    const auto entry = _shown.find(kind);
    if (entry == _shown.end()) return false;
    entry->second.Icon->SetColour(colour);
    return true;
}

Ref<Sprite> ButtonPromptBar::GetIcon(PromptKind kind) const {
    if (!_icons) return nullptr;
    const auto action = _icons->Actions.find(kind);
    if (action != _icons->Actions.end()) return GamepadIconLibrary::Get().GetForAction(action->second);
    const auto icon = _icons->Icons.find(kind);
    return icon == _icons->Icons.end() ? nullptr : icon->second;
}

void ButtonPromptBar::RebuildLayout() { Layout::Update(); }

void ButtonPromptBar::Awake() {
    Initialize();
    Controls::Changed().Subscribe(*this, [this] {
        for (const auto& [kind, entry] : _shown) entry.Icon->SetSprite(GetIcon(kind));
    });
}

void ButtonPromptBar::Update() {
    for (const auto& [kind, entry] : _shown) {
        if (entry.IsReady) SetState(kind, StateOf(entry.IsReady()));
    }
}

void ButtonPromptBar::Initialize() {
    if (std::exchange(_isReady, true)) return;
    _template->Object().SetActive(false);
    _free.push_back(EntryOf(*_template));
}

ButtonPromptBar::Entry ButtonPromptBar::EntryOf(RectTransform& rect) {
    return {.Rect = rect, .Icon = rect.GetInChildren<Image>(true), .Text = rect.GetInChildren<Label>(true)};
}

ButtonPromptBar::Entry ButtonPromptBar::TakeFree() {
    Initialize();
    if (_free.empty()) {
        return EntryOf(World::Get().Instantiate(_template, _template->Parent()));
    }
    const Entry entry = _free.back();
    _free.pop_back();
    return entry;
}

void ButtonPromptBar::Apply(Entry& entry, PromptState state) const {
    const Colour tint = state == PromptState::Enabled ? _enabledColour : _disabledColour;
    entry.Icon->SetColour(tint);
    if (entry.Text) entry.Text->SetColour(tint);
    entry.State = state;
    entry.Rect->Object().SetActive(state != PromptState::Hidden);
}

void ButtonPromptBar::Release(PromptKind kind) {
    Entry entry = _shown.extract(kind).mapped();
    entry.IsReady = nullptr;
    entry.Rect->Object().SetActive(false);
    _free.push_back(std::move(entry));
}

}  // namespace vaylorn
