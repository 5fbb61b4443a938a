#pragma once

#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// Base of what stands below one another on the story screen: pages, and the answers between them.
class StoryPartView : public UiViewBase {
public:
    FIELDS(UiViewBase, _text)

    /// Where the list has to be for all of it to be read, and as much as there is room for of what lies above
    /// it, from `start` on. A part that is longer than the view begins with its text.
    float PositionIn(const ScrollView& list, const RectTransform& start) const;

protected:
    Ref<Label> _text;
};

}  // namespace vaylorn
