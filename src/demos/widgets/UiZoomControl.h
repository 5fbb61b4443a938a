#pragma once

#include "engine/ui/RectTransform.h"

namespace vaylorn {

/// Makes something larger and smaller in steps, and keeps a place of it in the middle.
class UiZoomControl final : public Component {
public:
    FIELDS(Component, _target, _source, _minimum, _maximum, _step)
    CALLS(Component, ZoomIn, ZoomOut, Follow)

    void ZoomIn() { Zoom(_step); }
    void ZoomOut() { Zoom(-_step); }
    /// Brings the source's place to where the target's own was.
    void Follow() {
        const Vec2F place = _source->AnchoredPosition();
        _target->SetAnchoredPosition({-place.X * _scale, -place.Y * _scale});
    }
    float Scale() const { return _scale; }
    /// The nearest scale that it allows.
    float Clamp(float scale) const { return std::clamp(scale, _minimum, _maximum); }

private:
    void Zoom(float step) {
        _scale = Clamp(_scale + step);
        _target->Scale = {_scale, _scale, _scale};
    }

    Ref<RectTransform> _target;
    Ref<RectTransform> _source;
    float _minimum = 0.8f;
    float _maximum = 1.4f;
    float _step = 0.2f;

    float _scale = 1;
};

}  // namespace vaylorn
