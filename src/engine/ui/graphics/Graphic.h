#pragma once

#include "engine/render/Material.h"
#include "engine/time/Tween.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/InterfaceComponent.h"

namespace vaylorn {

/// Something that can be seen, and met by the pointer.
class Graphic : public InterfaceComponent {
public:
    FIELDS(InterfaceComponent, _colour, _isRayTarget, _surface)

    const vaylorn::Colour& Colour() const { return _colour; }
    void SetColour(const vaylorn::Colour& colour) { _colour = colour; }
    void SetAlpha(float alpha) { _colour.A = alpha; }
    bool IsRayTarget() const { return _isRayTarget; }
    void SetRayTarget(bool isRayTarget) { _isRayTarget = isRayTarget; }
    /// May be empty. Its tint colours the graphic; a `RawImage` also shows its texture.
    const Ref<Material>& Surface() const { return _surface; }
    void SetSurface(Ref<Material> surface) { _surface = std::move(surface); }

    /// Another colour on top of its own, reached in real time; white shows its own again.
    void FadeTo(const vaylorn::Colour& tint, float seconds);
    void FadeAlphaTo(float alpha, float seconds) { FadeTo(_tint.WithAlpha(alpha), seconds); }

protected:
    bool IsHit(Vec2F point) const override { return _isRayTarget && Rect().Rect().Contains(point); }
    vaylorn::Colour ShownColour(const ShownState& state) const;

private:
    vaylorn::Colour _colour;
    vaylorn::Colour _tint;
    Ref<Material> _surface;
    Tween::Handle _fade;
    bool _isRayTarget = true;
};

}  // namespace vaylorn
