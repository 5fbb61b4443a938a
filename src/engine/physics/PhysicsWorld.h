#pragma once

// What the folder's sources share; nobody else needs it.

#include "engine/physics/Hull.h"
#include "engine/physics/Physics.h"

namespace vaylorn::physics {

/// Where an object is in the world.
struct Placement {
    Vec2F Position;
    float Angle = 0;
    Vec2F Scale = {1, 1};
    /// How many objects are above it, and a number that tells one way up the tree from another.
    int Depth = 0;
    size_t PathHash = 1;

    bool operator==(const Placement&) const = default;
};

/// What Box2D has of an object.
struct Box2DState {
    b2Body* Body = nullptr;
    /// Where the object was when it was last told.
    Placement Place;
    /// The object has left the world, or its place is not a number: Box2D is spared that.
    bool IsOutside = false;
};

/// Where an object stands for the picture, and the place of its own that it goes back to.
struct Shown {
    Placement Place;
    Vec3F Position;
    float Angle;
};

struct BodyState {
    explicit BodyState(RigidBody& owner) : Owner(owner), Object(owner.Object()) {}

    RigidBody& Owner;
    GameObject& Object;
    Box2DState InBox2D;
    /// Before the last step.
    Placement Before;
    std::optional<physics::Shown> Shown;
    Vec2F LastVelocity;
    float LastSpin = 0;
    /// What Box2D's mass was made from; 0 when the shape has changed since.
    float Mass = 0;
    float Inertia = 0;
    bool IsRotationFrozen = false;
};

/// All that a collider's fixtures are made from.
struct ShapeSettings {
    /// From the object's own space to the body's.
    Affine2F Space;
    Vec2F Offset;
    Vec2F Extent;
    bool IsTrigger = false;
    const PhysicsMaterial* Material = nullptr;

    bool operator==(const ShapeSettings&) const = default;
};

struct ShapeState {
    ShapeState(Collider& owner, uint64_t number) : Owner(owner), Object(owner.Object()), Number(number) {}

    Collider& Owner;
    GameObject& Object;
    /// Empty for a shape that stands still at a place of its own.
    BodyState* Body = nullptr;

    struct Piece {
        Hull Outline;
        ShapeState* Shape;
    };
    size_t PathHash = 0;
    /// Nothing while it has no fixtures.
    std::optional<ShapeSettings> MadeFrom;
    std::vector<Piece> Pieces;
    std::vector<b2Fixture*> Fixtures;

    Box2DState InBox2D;
    /// The body's object, which hears of the shape's contacts as well.
    Ref<GameObject> Carrier;
    std::vector<struct Touch*> Touches;
    uint64_t Number;
    /// The last query that found it.
    uint64_t Query = 0;

    bool IsTrigger() const { return MadeFrom && MadeFrom->IsTrigger; }
    b2Body* Box2DBody() const { return Body ? Body->InBox2D.Body : InBox2D.Body; }
};

/// Two colliders that meet. A trigger's touch lasts while the steps see it, another one while Box2D has
/// contacts for it.
struct Touch {
    ShapeState* First;
    ShapeState* Second;
    bool IsTrigger;
    uint64_t SeenAt = 0;
    std::vector<b2Contact*> Contacts = {};
    /// Who was told that it began, and must be told of its end.
    bool FirstKnows = false;
    bool SecondKnows = false;

    bool IsOver() const { return !First; }
};

}  // namespace vaylorn::physics

namespace vaylorn {

using namespace physics;

/// Runs the bodies and colliders that are switched on through Box2D. Components only hold their settings;
/// what changed in them, or in the transforms, is taken over before each step and each query.
class PhysicsWorld final : private b2ContactListener {
public:
    static PhysicsWorld& Get();

    void Add(RigidBody& body);
    void Remove(RigidBody& body);
    void Add(Collider& collider);
    void Remove(Collider& collider);

    bool AreTouching(const Collider& a, const Collider& b) const;

    void UpdateFromObjects();
    bool DoQueriesFindTriggers = true;
    int64_t LastUpdateFrame = -1;
    /// The probe is in the world.
    Physics::Colliders Overlap(const Hull& probe, uint32_t layers);
    /// Among the colliders as they were at the last update.
    Scratch<CastHit> Cast(Vec2F from, float radius, Vec2F direction, float distance, uint32_t layers);

private:
    PhysicsWorld();

    void Step();
    /// Puts smooth bodies where they are between the last two steps, and back when the picture is drawn.
    void ShowBetweenSteps();
    void EndShow();

    // Objects to Box2D and back.
    void UpdatePlace(Box2DState& state, const GameObject& object);
    Placement Locate(const Transform& transform);
    void UpdateShape(ShapeState& shape);
    void AttachToBody(ShapeState& shape);
    /// The space of the shape in that of its body, and the way up that leads there.
    std::pair<Affine2F, size_t> SpaceOf(ShapeState& shape);
    void MakeFixtures(ShapeState& shape, const ShapeSettings& settings);
    void RemoveFixtures(ShapeState& shape);
    void UpdateMass(BodyState& body);
    void PushEffectors();
    void PushMotion(BodyState& body);
    void PushForces(BodyState& body);
    void PushTowards(Vec2F target, BodyState& body);
    void PullMotion(BodyState& body);

    // Who touches whom.
    void BeginContact(b2Contact* contact) override;
    void EndContact(b2Contact* contact) override;
    void FindInTriggers();
    Touch* FindTouch(const ShapeState& a, const ShapeState& b, bool isTrigger) const;
    Touch& AddTouch(ShapeState& first, ShapeState& second, bool isTrigger);
    void Report();
    void ReportTo(const ShapeState& self, const ShapeState& other, const Touch& touch, bool& knows);
    /// Piles of things touch all the time, and hardly anybody wants to hear of it.
    static bool WantsCollisionStay(const ShapeState& shape);
    void End(Touch& touch);

    template <class Visit>
    void VisitPieces(const b2AABB& area, const Visit& visit) const;
    bool IsWanted(const ShapeState& shape, uint32_t layers) const;

    b2World _box;
    /// Parents before their children.
    std::vector<std::unique_ptr<BodyState>> _bodies;
    std::vector<std::unique_ptr<ShapeState>> _shapes;
    std::vector<std::unique_ptr<Touch>> _touches;
    std::vector<std::pair<b2AABB, const ShapeState::Piece*>> _carried;
    uint64_t _step = 0;
    uint64_t _query = 0;
    uint64_t _lastNumber = 0;
    Subscriptions _frames;

    /// The parent that was looked at last: neighbours in the list often share it.
    struct {
        const Transform* Parent = nullptr;
        Placement Place;
        Affine2F Space;
    } _lastParent;
};

template <class Visit>
void PhysicsWorld::VisitPieces(const b2AABB& area, const Visit& visit) const {
    struct Callback final : b2QueryCallback {
        explicit Callback(const b2AABB& area, const Visit& visit) : Area(area), Found(visit) {}
        bool ReportFixture(b2Fixture* fixture) override {
            // Box2D's own boxes are generous.
            if (b2TestOverlap(fixture->GetAABB(0), Area)) {
                Found(*reinterpret_cast<ShapeState::Piece*>(fixture->GetUserData().pointer));
            }
            return true;
        }
        const b2AABB& Area;
        const Visit& Found;
    } callback(area, visit);
    _box.QueryAABB(&callback, area);
}

}  // namespace vaylorn
