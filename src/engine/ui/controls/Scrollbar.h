#pragma once

#include "engine/ui/controls/TrackControl.h"

namespace vaylorn {

/// Shows which part of something long is seen, and moves it. The handle is as long as that part.
class Scrollbar : public TrackControl {
public:
    FIELDS(TrackControl, _value, _size)
    /// The selection passes by unless the navigation says otherwise.
    Scrollbar();



    /// From 0 to 1.
    float Value() const { return _value; }
    void SetValue(float value);
    void SetValueSilently(float value);
    float Size() const { return _size; }
    void SetSize(float size);

protected:
    void OnPushed(float part) override;
    void OnStep(bool isMore) override;
    void ShowValue() override;

private:
    float _value = 0;
    float _size = 0.2f;
};

}  // namespace vaylorn
