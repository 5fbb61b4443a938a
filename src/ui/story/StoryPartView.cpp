#include "ui/story/StoryPartView.h"

#include "ui/UiUtility.h"

namespace vaylorn {

float StoryPartView::PositionIn(const ScrollView& list, const RectTransform& start) const {
    const float highest = UiUtility::NormalizedPositionForChild(list, start);
    const RectTransform& text = _text->Object().IsActiveSelf() ? _text->Rect() : GetRectTransform();
    const float lowest = std::min(highest, UiUtility::NormalizedPositionForChild(list, text));
    const RectTransform* last = nullptr;
    GetRectTransform().ForEachChildRect([&](RectTransform& part) {
        if (part.Object().IsActiveSelf()) last = &part;
    });
    const float complete = last ? UiUtility::NormalizedPositionForEnd(list, *last) : highest;
    return Clamp01(std::clamp(complete, lowest, highest));
}

}  // namespace vaylorn
