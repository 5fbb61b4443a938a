#pragma once

#include "engine/ui/controls/Button.h"
#include "ui/INavigableEntry.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// Base of the entries of lists that are, or hold, one button.
class EntryViewBase : public UiViewBase, public INavigableEntry {
public:
    FIELDS(UiViewBase, Button)

    Ref<vaylorn::Button> Button;

    Ref<RectTransform> Owner() const override { return GetRectTransform(); }
    Ref<Selectable> GetSelectable() const override { return Button; }
};

}  // namespace vaylorn
