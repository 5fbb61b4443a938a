#include "ui/flow/SwapPatch.h"

namespace vaylorn {

void SwapPatch::Start() {
    _patch->Object().SetActive(false);
    _prompts->HideAll();
    _prompts->Show(PromptKind::SwapPanels, "");
}

void SwapPatch::Update() {
    // It lies above the panels, and would lie above the quick menu.
    if (!_state->IsUsingGamepad || _state->IsRadialMenuOpen) return _patch->Object().SetActive(false);
    Fade(_state->IsMainPanelOpen && _state->IsOverlayPanelOpen);
    if (!_patch->Object().IsActive()) return;
    FollowPanel();
    ShowWhetherAllowed();
}

void SwapPatch::Fade(bool isWanted) {
    if (isWanted && !_patch->Object().IsActive()) {
        _patch->SetAlpha(0);
        _patch->Object().SetActive(true);
    }
    const float step = _fadeTime > 0 ? Time::UnscaledDelta() / _fadeTime : 1;
    _patch->SetAlpha(_patch->Alpha() + (isWanted ? step : -step));
    if (!isWanted && _patch->Alpha() == 0) _patch->Object().SetActive(false);
}

void SwapPatch::FollowPanel() {
    const float edge = _panel->WorldCorners()[3].X;
    Vec3F place = _patch->GetTransform().WorldPosition();
    if (Approximately(place.X, edge)) return;
    place.X = edge;
    _patch->GetTransform().SetWorldPosition(place);
}

void SwapPatch::ShowWhetherAllowed() {
    const bool isAllowed = !_state->IsInStorylet;
    if (_prompts->SetState(PromptKind::SwapPanels, StateOf(isAllowed))) {
        _tinted->SetColour(isAllowed ? _prompts->EnabledColor() : _prompts->DisabledColor());
    }
}

}  // namespace vaylorn
