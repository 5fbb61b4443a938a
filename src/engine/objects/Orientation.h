#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// A turn about any axis of space; x points right, y up and z away from the viewer.
struct Turn3F {
    float X = 0, Y = 0, Z = 0, W = 1;

    /// None for an axis without length.
    static Turn3F About(Vec3F axis, float degrees);
    /// About z, then x, then y.
    static Turn3F FromAngles(Vec3F degrees);
    /// Brings the z axis to the direction, without rolling.
    static Turn3F LookingAlong(Vec3F direction);

    Vec3F Apply(Vec3F point) const;
    friend Turn3F operator*(const Turn3F& outer, const Turn3F& inner);
    /// The shorter way round; `factor` counts from 0 to 1 only.
    friend Turn3F Lerp(const Turn3F& from, const Turn3F& to, float factor);
};

/// Lets its object turn about all three axes. The world stays flat: the turn is kept here, and the object is
/// shown as narrow as it would look, and mirrored from behind. From the first turn on, the transform's angle
/// and scale are this component's to write.
class Orientation final : public Component {
public:
    FIELDS(Component)

    /// The object's own, added when it has none.
    static Orientation& Of(GameObject& object) { return object.GetOrAdd<Orientation>(); }

    /// Seen from the parent.
    const Turn3F& Turn() const { return _turn; }
    void SetTurn(const Turn3F& turn);
    /// About the object's own axes.
    void TurnBy(const Turn3F& turn) { SetTurn(_turn * turn); }
    /// About those of its parent.
    void TurnOutsideBy(const Turn3F& turn) { SetTurn(turn * _turn); }
    Vec3F Right() const { return _turn.Apply({1, 0, 0}); }
    Vec3F Forward() const { return _turn.Apply({0, 0, 1}); }

    void Awake() override;

private:
    Turn3F _turn;
    /// The scale of the object when it is seen from the front.
    Vec2F _size = Vec2F::One;
};

}  // namespace vaylorn
