#pragma once

#include "engine/ui/controls/TrackControl.h"

namespace vaylorn {

/// Sets a number between two limits, with the pointer or by moves along its track.
class Slider : public TrackControl {
public:
    FIELDS(TrackControl, _minimum, _maximum, _value, _isWhole, _fill)

    float Value() const { return _value; }
    /// Brought between the limits; tells when it changes.
    void SetValue(float value);
    void SetValueSilently(float value);
    float Minimum() const { return _minimum; }
    float Maximum() const { return _maximum; }
    /// The value follows, and tells so.
    void SetLimits(float minimum, float maximum);
    void SetWhole(bool isWhole);

protected:
    void OnPushed(float part) override;
    void OnStep(bool isMore) override;
    void ShowValue() override;

private:
    float Allowed(float value) const;

    float _minimum = 0;
    float _maximum = 1;
    float _value = 0;
    /// Whole numbers only.
    bool _isWhole = false;
    /// Covers the track up to the value.
    Ref<RectTransform> _fill;
};

}  // namespace vaylorn
