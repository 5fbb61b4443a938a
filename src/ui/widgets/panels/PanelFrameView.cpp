#include "ui/widgets/panels/PanelFrameView.h"

#include "content/runtime/HierarchyCleanup.h"

namespace vaylorn {

void PanelFrameView::Awake() {
    SoundClicks(_closeButton);
    Listen(_state->IsUsingGamepad, [this](bool isOn) { _closeButton->Object().SetActive(!isOn); });
    // A storylet may not be left.
    Listen(_state->IsTitleMenuShown, [this](bool isPlayed) { _closeButton->SetInteractable(!isPlayed); });
}

void PanelFrameView::ShowText(Label& label, std::string_view text) {
    label.SetText(text);
    label.Object().SetActive(!text.empty());
}

void PanelFrameView::ClearContent() { HierarchyCleanup::DestroyChildren(Content()); }

}  // namespace vaylorn
