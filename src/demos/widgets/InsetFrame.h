#pragma once

#include "engine/ui/graphics/Image.h"

namespace vaylorn {

/// A part of a stretched panel that can be drawn in from its edges. Children with the tag "Unframed" move to
/// a rectangle of their own right behind it, and keep the panel's whole size.
class InsetFrame final : public Component {
public:
    FIELDS(Component, _hasBackground, InsetSteps)
    CALLS(Component, ApplyInset)
    using NeededTransform = RectTransform;

    /// Each takes a twentieth of the parent from every side.
    float InsetSteps = 0;

    void ApplyInset();

    void Awake() override;
    void OnDestroy() override;

private:
    RectTransform& Rect() const { return static_cast<RectTransform&>(GetTransform()); }
    void AddBackground();
    void MoveUnframedChildren();

    /// Clips what is in it, behind a picture.
    bool _hasBackground = false;

    Ref<RectTransform> _unframed;
};

}  // namespace vaylorn
