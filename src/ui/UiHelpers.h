#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

/// Small things that many views do. The badge of a control is its third child: a number over one corner.
class UiHelpers {
public:
    /// An empty text takes no room.
    static void ShowOrHide(Label& label, const std::string& text);
    /// Nothing without a button or an action.
    static void AddClickListener(const Ref<Button>& button, std::function<void()> action);

    /// The component of each direct child with that tag; empty where one lacks it.
    template <class T>
    static std::vector<Ref<T>> FindChildrenWithTag(const GameObject& root, std::string_view tag);

    /// Empty, with an error in the log, when the control has none.
    static Ref<GameObject> GetBadge(const Component& control);
    static void HideBadge(const Component& control) { SetBadge(control, 0); }
    /// Hides it below 1.
    static void SetBadge(const Component& control, int32_t count);
    static void AddToBadge(const Component& control, int32_t change);

    /// Pictures of the full size, along that axis, fill the place that the image stretches over; larger ones
    /// reach out of it to the left and upwards, smaller ones leave room there.
    static void FitPicture(const Image& image, Axis axis);
};

template <class T>
std::vector<Ref<T>> UiHelpers::FindChildrenWithTag(const GameObject& root, std::string_view tag) {
    std::vector<Ref<T>> found;
    for (const Ref<Transform>& child : root.GetTransform().Children()) {
        if (child->Object().Tag == tag) found.push_back(child->Object().Get<T>());
    }
    return found;
}

}  // namespace vaylorn
