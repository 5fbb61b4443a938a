#pragma once

#include "engine/ui/layout/Layout.h"
#include "ui/hud/HudTexts.h"
#include "ui/hud/hints/HintRowView.h"
#include "ui/scrolling/RecyclingCellView.h"

namespace vaylorn {

/// A hint as a cell of the quick menu's list.
class DialogLineView final : public RecyclingCellView {
public:
    FIELDS(RecyclingCellView, _row)

    void Setup(const Tutorial& hint, bool isLast) {
        _row->Setup(hint, isLast ? HudTexts::Get().EndOfHints : "");
    }
    /// What its texts need at the width of the list.
    float MeasureHeight() const {
        Layout::Update();
        return _row->GetRectTransform().Height();
    }

private:
    Ref<HintRowView> _row;
};

}  // namespace vaylorn
