#pragma once

#include "engine/ui/RectTransform.h"

namespace vaylorn {

/// Gives rectangles their sizes and places: texts and layout elements say what they need, groups share out
/// the room. Only what changed is laid out again, once a frame before it is drawn, or at once by `Update`.
class Layout {
public:
    /// When it returns, all sizes are final, those of texts too.
    static void Update();
    /// The components of the rectangle may need another size, or arrange its children in another way.
    static void MarkChanged(RectTransform& rect);

private:
    friend class RectTransform;
    friend class LayoutGroup;

    static void MarkResized(RectTransform& rect, Axis axis);
    static bool ArrangesChildren(const RectTransform& rect);
    static bool FollowsParent(const RectTransform& rect);
    static bool IgnoresGroup(const RectTransform& rect);
    static void Settle(RectTransform& top);
    static void Measure(RectTransform& rect, Axis axis);
    static LayoutWish Combine(const RectTransform& rect, Axis axis);
    static void Arrange(RectTransform& rect, Axis axis);
};

}  // namespace vaylorn
