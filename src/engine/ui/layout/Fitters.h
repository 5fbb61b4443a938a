#pragma once

#include "engine/ui/InterfaceComponent.h"

namespace vaylorn {

enum class SizeFit { None, Minimum, Preferred };
ENUM_NAMES(SizeFit, None, Minimum, Preferred)

/// Makes its object as large as its texts or its layout group need it.
class ContentSizeFitter final : public InterfaceComponent {
public:
    FIELDS(InterfaceComponent, _width, _height)

    void SetFit(SizeFit width, SizeFit height);

protected:
    bool FitsItself() const override { return true; }
    void Fit(Axis axis) override;

private:
    SizeFit _width = SizeFit::None;
    SizeFit _height = SizeFit::None;
};

enum class AspectMode { None, WidthControlsHeight, HeightControlsWidth, FitInParent, CoverParent };
ENUM_NAMES(AspectMode, None, WidthControlsHeight, HeightControlsWidth, FitInParent, CoverParent)

/// Keeps its object's width and height in one proportion.
class AspectRatioFitter final : public InterfaceComponent {
public:
    FIELDS(InterfaceComponent, _mode, _ratio)

    AspectMode Mode() const { return _mode; }
    void SetMode(AspectMode mode);
    /// Width by height.
    float Ratio() const { return _ratio; }
    void SetRatio(float ratio);

protected:
    bool FitsItself() const override { return _mode != AspectMode::None; }
    void Fit(Axis axis) override;
    bool FollowsParent() const override {
        return _mode == AspectMode::FitInParent || _mode == AspectMode::CoverParent;
    }

private:
    Vec2F SizeInParent() const;

    AspectMode _mode = AspectMode::None;
    float _ratio = 1;
};

}  // namespace vaylorn
