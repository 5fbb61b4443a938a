#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/Slides.h"

namespace vaylorn {

/// Something that is used up bit by bit: how many barrels there are, and what is left of the open one. Behind
/// that a trail can drain, so that a sudden loss is seen. Runs on real time.
class ResourceGauge final : public Component {
public:
    FIELDS(Component, _count, _stock, _marker, _trail, _warning, FullStock, TrailDelay, TrailRate)

    /// So many fill the bar.
    float FullStock = 20;
    /// Seconds before the trail begins to drain.
    float TrailDelay = 1;
    /// Seconds that a full trail takes.
    float TrailRate = 5;

    int32_t Count() const { return _shownCount; }
    bool IsLow() const { return _shownCount < 2; }
    /// A trail that drains begins anew when there are fewer.
    void SetCount(int32_t count);
    /// What is left of the open one, from 0 to 1.
    void SetSlider(float part);
    int32_t SliderPercent() const { return _sliderPercent; }
    /// From a full one, or from what is left.
    void RestartTrail(bool isFull) { Drain(isFull ? 1 : _marker->Progress); }
    void ClearTrail();

    void OnEnable() override { ShowWarning(); }

private:
    void Drain(float from);
    void ShowWarning() { _warning->SetBool("Low", IsLow()); }

    Ref<Label> _count;
    /// The bar for all that there are; the open one has a thin line below it.
    Ref<Image> _stock;
    Ref<AnchoredSlide> _marker;
    Ref<AnchoredSlide> _trail;
    Ref<Animator> _warning;

    int32_t _shownCount = 0;
    int32_t _sliderPercent = 0;
    float _trailStart = 0;
    Tween::Handle _draining;
    Tween::Handle _sliding;
};

}  // namespace vaylorn
