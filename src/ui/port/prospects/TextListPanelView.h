#pragma once

#include "ui/widgets/PanelFrameView.h"

namespace vaylorn {

/// A list with a word on what it is about.
class TextListPanelView final : public UiViewBase {
public:
    FIELDS(UiViewBase, Frame)

    Ref<PanelFrameView> Frame;

    void SetTexts(std::string_view title, std::string_view text) {
        Frame->SetTitle(title);
        Frame->SetSubtitle(text);
    }
    void ClearContent() { Frame->ClearContent(); }
};

}  // namespace vaylorn
