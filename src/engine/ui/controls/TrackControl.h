#pragma once

#include "engine/ui/controls/ControlEvent.h"
#include "engine/ui/controls/Selectable.h"

namespace vaylorn {

/// Base of the controls whose handle is pushed along a track: the rectangle of the handle's parent.
class TrackControl : public Selectable, public IDragHandler {
public:
    FIELDS(Selectable, _handle, _direction, _changed.Calls)

    Ref<RectTransform> Handle() const { return _handle; }
    ControlEvent<float>& Changed() { return _changed; }

    /// Moves along the track change the value, unless another control is named there.
    Ref<Selectable> FindNeighbour(Direction direction) const override;

    void OnEnable() override;
    void OnDestroy() override { _changed.Complete(); }
    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnMove(Direction direction) override;

protected:
    Axis TrackAxis() const;
    /// Stretches a rectangle over a part of its parent's, from 0 to 1 along the track.
    void SetPart(const Ref<RectTransform>& rect, float start, float end) const;
    /// The pointer has brought the middle of the handle there, from 0 to 1.
    virtual void OnPushed(float part) = 0;
    /// The player asks for more, or for less.
    virtual void OnStep(bool isMore) = 0;
    /// Puts the handle where the value is.
    virtual void ShowValue() = 0;

private:
    bool IsAlongTrack(Direction direction) const;
    bool IsReversed() const { return _direction == Direction::Left || _direction == Direction::Down; }
    float PartAt(Vec2F screenPoint) const;

    Ref<RectTransform> _handle;
    /// Where the greatest value is.
    Direction _direction = Direction::Right;
    ControlEvent<float> _changed;
    /// Between the pointer and the middle of the handle that it holds.
    float _grip = 0;
};

}  // namespace vaylorn
