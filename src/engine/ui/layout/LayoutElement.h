#pragma once

#include "engine/ui/InterfaceComponent.h"

namespace vaylorn {

/// Says how large its object should be, over what its other components say; −1 says nothing.
class LayoutElement final : public InterfaceComponent {
public:
    FIELDS(InterfaceComponent, _minimum, _preferred, _flexible, _isIgnored)

    Vec2F Minimum() const { return _minimum; }
    Vec2F Preferred() const { return _preferred; }
    /// The object's shares of the room that is left over.
    Vec2F Flexible() const { return _flexible; }
    /// A group leaves the object where it is.
    bool IsIgnored() const { return _isIgnored; }

    void SetMinimum(Vec2F size) { Set(_minimum, size); }
    void SetMinimum(Axis axis, float length) { Set(_minimum, With(_minimum, axis, length)); }
    void SetPreferred(Vec2F size) { Set(_preferred, size); }
    void SetPreferred(Axis axis, float length) { Set(_preferred, With(_preferred, axis, length)); }
    void SetFlexible(Vec2F shares) { Set(_flexible, shares); }
    void SetFlexible(Axis axis, float share) { Set(_flexible, With(_flexible, axis, share)); }
    void SetIgnored(bool isIgnored);

protected:
    bool IgnoresGroup() const override { return _isIgnored; }
    LayoutWish Wish(Axis axis) override {
        return {Along(axis, _minimum), Along(axis, _preferred), Along(axis, _flexible)};
    }
    int32_t WishPriority() const override { return 1; }

private:
    static Vec2F With(Vec2F sizes, Axis axis, float length) {
        Along(axis, sizes) = length;
        return sizes;
    }
    void Set(Vec2F& place, Vec2F value);

    Vec2F _minimum = {-1, -1};
    Vec2F _preferred = {-1, -1};
    Vec2F _flexible = {-1, -1};
    bool _isIgnored = false;
};

}  // namespace vaylorn
