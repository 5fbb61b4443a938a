#pragma once

#include "engine/ui/graphics/Image.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// A bar that shows a change before it settles. A gain is seen at once, and the bar follows after a moment; a
/// loss leaves a trail behind for as long.
class ResizingBarView : public UiViewBase {
public:
    FIELDS(UiViewBase, _main, _trailing, _leading, SnapThreshold)

    /// Smaller changes show at once.
    float SnapThreshold = 0;

    /// From 0 to 1.
    void SetValue(float value);
    void SetValueImmediate(float value);
    void SetColors(const Colour& main, const Colour& leading, const Colour& trailing);

    void Awake() override;

private:
    void Resize(const Image& bar, float value) const;
    /// One that the main bar has overtaken begins beside it.
    void CatchUp(const Image& bar) const;
    Tween Glide(const Ref<Image>& bar, float value, float seconds) const;

    Ref<Image> _main;
    Ref<Image> _trailing;
    /// Its size in the prefab is that of the whole bar.
    Ref<Image> _leading;

    Vec2F _fullSize;
    float _value = 0;
    std::array<Tween::Handle, 3> _glides;
};

}  // namespace vaylorn
