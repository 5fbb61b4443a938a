#include "ui/widgets/PanelFrameView.h"

#include "engine/ui/layout/Layout.h"
#include "presentation/runtime/HierarchyCleanup.h"

namespace vaylorn {

void PanelFrameView::Awake() {
    SoundClicks(_closeButton);
    Listen(_state->IsUsingGamepad, [this](bool isOn) { _closeButton->Object().SetActive(!isOn); });
    // A storylet may not be left.
    Listen(_state->IsInStorylet, [this](bool isPlayed) { _closeButton->SetInteractable(!isPlayed); });
}

void PanelFrameView::HugContent() {
    _hugsContent = true;
    Layout::Update();
    RectTransform& rect = GetRectTransform();
    // Rounded down, so that the contents surely fit.
    const float lift = std::max(0.0f, std::floor(rect.OffsetMin().Y + SpareHeight()) - 1);
    if (std::abs(lift - rect.OffsetMin().Y) <= 1) return;
    rect.SetOffsetMin({rect.OffsetMin().X, lift});
    Layout::Update();
}

float PanelFrameView::SpareHeight() const {
    return _scroll->Viewport().Height() - _scroll->Content()->Height();
}

void PanelFrameView::LateUpdate() {
    // Between a choice and its outcome the page would shrink, only to grow again.
    const bool isWaiting = _state->IsStoryletTransitionRunning && SpareHeight() > 0;
    if (_hugsContent && !isWaiting) HugContent();
}

void PanelFrameView::ShowText(Label& label, std::string_view text) {
    label.SetText(text);
    label.Object().SetActive(!text.empty());
}

void PanelFrameView::ClearContent() { HierarchyCleanup::DestroyChildren(Content()); }

}  // namespace vaylorn
