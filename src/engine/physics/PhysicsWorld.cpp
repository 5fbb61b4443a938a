#include "engine/physics/PhysicsWorld.h"

#include "engine/base/Log.h"
#include "engine/physics/Effector.h"
#include "engine/time/FrameLoop.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

constexpr float gravity = 9.81f;
constexpr int32 velocityPasses = 8;
constexpr int32 positionPasses = 3;
/// Slower bumps than this, in metres a second, don't bounce.
constexpr float slowestBounce = 0.05f;
/// Box2D lets nothing go farther than two metres in a step.
constexpr float longestStep = 1.9f * unitsPerMetre;
/// Half a microsecond: a step that is so nearly due is taken.
constexpr double stepTolerance = 5e-7;
/// A body without solid parts turns like a disc of this radius.
constexpr float usualRadius = 1;

/// The part of the next step that has passed.
float StepProgress() {
    const double steps = (Time::Now() + stepTolerance) / Time::FixedDelta();
    return static_cast<float>(steps - std::floor(steps));
}

void AddFixture(ShapeState& shape, ShapeState::Piece& piece, const b2Shape& form) {
    static const PhysicsMaterial plain;
    const PhysicsMaterial& material = shape.MadeFrom->Material ? *shape.MadeFrom->Material : plain;
    b2FixtureDef definition;
    definition.shape = &form;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(&piece);
    definition.friction = material.Friction;
    definition.restitution = material.Bounce;
    definition.restitutionThreshold = slowestBounce;
    if (shape.IsTrigger()) definition.filter.categoryBits = definition.filter.maskBits = 0;
    shape.Fixtures.push_back(shape.Box2DBody()->CreateFixture(&definition));
}

void AddCircle(ShapeState& shape, ShapeState::Piece& piece, b2Vec2 centre) {
    b2CircleShape circle;
    circle.m_p = centre;
    circle.m_radius = piece.Outline.Radius;
    AddFixture(shape, piece, circle);
}

void AddBox(ShapeState& shape, ShapeState::Piece& piece, const Hull& box) {
    b2PolygonShape polygon;
    polygon.Set(box.Points.data(), box.Count);
    AddFixture(shape, piece, polygon);
}

void AddFixtures(ShapeState& shape, ShapeState::Piece& piece) {
    const Hull& hull = piece.Outline;
    if (hull.Count == 1) return AddCircle(shape, piece, hull.Points[0]);
    if (hull.Count == 4) return AddBox(shape, piece, hull);
    if (hull.Radius == 0) {
        b2EdgeShape edge;
        edge.SetTwoSided(hull.Points[0], hull.Points[1]);
        return AddFixture(shape, piece, edge);
    }
    // Box2D has no capsules: a box between two circles is one.
    b2Vec2 side = hull.Points[1] - hull.Points[0];
    side.Normalize();
    const b2Vec2 up = hull.Radius * b2Vec2(-side.y, side.x);
    const Hull middle{
        {hull.Points[0] - up, hull.Points[1] - up, hull.Points[1] + up, hull.Points[0] + up}, 4, 0};
    if (middle.IsUsable()) AddBox(shape, piece, middle);
    AddCircle(shape, piece, hull.Points[0]);
    AddCircle(shape, piece, hull.Points[1]);
}

}  // namespace

PhysicsWorld& PhysicsWorld::Get() {
    static PhysicsWorld world;
    return world;
}

PhysicsWorld::PhysicsWorld() : _box(b2Vec2(0, -gravity)) {
    _box.SetContactListener(this);
    const auto during = [this](FramePhase phase, void (PhysicsWorld::*work)()) {
        _frames.Add(FrameLoop::Get().During(phase).Subscribe([this, work] { (this->*work)(); }));
    };
    during(FramePhase::Physics, &PhysicsWorld::Step);
    during(FramePhase::BetweenSteps, &PhysicsWorld::ShowBetweenSteps);
    during(FramePhase::EndOfFrame, &PhysicsWorld::EndShow);
}

void PhysicsWorld::Add(RigidBody& body) {
    const auto& state = _bodies.emplace_back(std::make_unique<BodyState>(body));
    b2BodyDef definition;
    definition.type = b2_dynamicBody;
    state->InBox2D.Body = _box.CreateBody(&definition);
    body._state = state.get();
    // What stood still below the object, or belonged to a body farther up, may be its shape from now on.
    const Transform& top = body.GetTransform();
    for (const auto& shape : _shapes) {
        const Transform& place = shape->Owner.GetTransform();
        if (&place == &top || place.IsBelow(top)) shape->PathHash = 0;
    }
}

void PhysicsWorld::Remove(RigidBody& body) {
    for (const auto& shape : _shapes) {
        if (shape->Body != body._state) continue;
        RemoveFixtures(*shape);
        shape->Body = nullptr;
        shape->PathHash = 0;
    }
    _box.DestroyBody(body._state->InBox2D.Body);
    std::erase_if(_bodies, [&](const auto& state) { return state.get() == body._state; });
    body._state = nullptr;
}

void PhysicsWorld::Add(Collider& collider) {
    _shapes.emplace_back(std::make_unique<ShapeState>(collider, ++_lastNumber));
    collider._state = _shapes.back().get();
    LastUpdateFrame = -1;
}

void PhysicsWorld::Remove(Collider& collider) {
    const auto place = std::find_if(_shapes.begin(), _shapes.end(),
                                    [&](const auto& shape) { return shape.get() == collider._state; });
    // Gone before anybody is told: callbacks may do what they like.
    const std::unique_ptr<ShapeState> shape = std::move(*place);
    _shapes.erase(place);
    collider._state = nullptr;
    RemoveFixtures(*shape);
    if (shape->InBox2D.Body) _box.DestroyBody(shape->InBox2D.Body);
    while (!shape->Touches.empty()) End(*shape->Touches.front());
}

void PhysicsWorld::Step() {
    ++_step;
    UpdateFromObjects();
    PushEffectors();
    for (const auto& body : _bodies) {
        body->Before = body->InBox2D.Place;
        PushMotion(*body);
    }
    _box.Step(Time::FixedDelta(), velocityPasses, positionPasses);
    const auto isAbove = [](const auto& a, const auto& b) {
        return a->InBox2D.Place.Depth < b->InBox2D.Place.Depth;
    };
    if (!std::is_sorted(_bodies.begin(), _bodies.end(), isAbove)) {
        std::stable_sort(_bodies.begin(), _bodies.end(), isAbove);
    }
    _lastParent = {};
    for (const auto& body : _bodies) PullMotion(*body);
    FindInTriggers();
    Report();
}

void PhysicsWorld::ShowBetweenSteps() {
    const float part = StepProgress();
    _lastParent = {};
    for (const auto& body : _bodies) {
        Transform& transform = body->Object.GetTransform();
        const Placement& known = body->InBox2D.Place;
        // One that was moved by hand is there already.
        if (!body->Owner.IsSmooth || body->Before == known || Locate(transform) != known) continue;
        Shown shown{known, transform.Position, transform.Angle};
        transform.SetWorldAngle(Lerp(body->Before.Angle, known.Angle, part));
        transform.SetWorldPosition(
            {Lerp(body->Before.Position, known.Position, part), transform.WorldPosition().Z});
        shown.Place = Locate(transform);
        body->Shown = shown;
    }
}

void PhysicsWorld::EndShow() {
    _lastParent = {};
    for (const auto& body : _bodies) {
        const std::optional<Shown> shown = std::exchange(body->Shown, std::nullopt);
        if (!shown) continue;
        Transform& transform = body->Object.GetTransform();
        const Placement place = Locate(transform);
        if (place.Position == shown->Place.Position) transform.Position = shown->Position;
        if (place.Angle == shown->Place.Angle) transform.Angle = shown->Angle;
    }
}

void PhysicsWorld::UpdateFromObjects() {
    LastUpdateFrame = Time::Frame();
    _lastParent = {};
    for (const auto& body : _bodies) {
        // Whoever asks during the frame hears of the place after the last step.
        if (!body->Shown || Locate(body->Object.GetTransform()) != body->Shown->Place) {
            const Placement stepped = body->InBox2D.Place;
            UpdatePlace(body->InBox2D, body->Object);
            // It has jumped, and is not to be shown on its way there.
            if (body->InBox2D.Place != stepped) body->Before = body->InBox2D.Place;
        }
    }
    for (const auto& shape : _shapes) UpdateShape(*shape);
}

void PhysicsWorld::UpdatePlace(Box2DState& state, const GameObject& object) {
    const Placement place = Locate(object.GetTransform());
    if (place == state.Place) return;
    if (!IsInWorld(place.Position) || !std::isfinite(place.Angle)) {
        if (!std::exchange(state.IsOutside, true)) {
            Log::Write({LogKind::Error, "the object's place is not in the world", object.Path()});
        }
        return;
    }
    state.IsOutside = false;
    if (place.Position != state.Place.Position || place.Angle != state.Place.Angle) {
        state.Body->SetTransform(ToMetres(place.Position), place.Angle * DegreesToRadians);
        state.Body->SetAwake(true);
    }
    state.Place = place;
}

Placement PhysicsWorld::Locate(const Transform& transform) {
    const Ref<Transform> parent = transform.Parent();
    if (!parent) return {transform.Position.XY(), transform.Angle, transform.Scale.XY()};
    if (parent.TryGet() != _lastParent.Parent) {
        const Placement above = Locate(*parent);
        _lastParent = {parent.TryGet(), above, parent->ToWorld()};
    }
    const Placement& above = _lastParent.Place;
    return {_lastParent.Space.Apply(transform.Position.XY()),
            above.Angle + transform.Angle,
            {above.Scale.X * transform.Scale.X, above.Scale.Y * transform.Scale.Y},
            above.Depth + 1,
            above.PathHash * 31 + reinterpret_cast<size_t>(_lastParent.Parent)};
}

void PhysicsWorld::UpdateShape(ShapeState& shape) {
    const Collider& owner = shape.Owner;
    if (!owner.IsAlive()) return RemoveFixtures(shape);
    auto [space, pathHash] = SpaceOf(shape);
    if (pathHash == 0 || pathHash != shape.PathHash) {
        AttachToBody(shape);
        std::tie(space, shape.PathHash) = SpaceOf(shape);
    }
    const ShapeSettings settings{space, owner.Offset, owner.Extent(), owner.IsTrigger,
                                 owner.Material.TryGet()};
    if (shape.MadeFrom != settings) MakeFixtures(shape, settings);
}

void PhysicsWorld::AttachToBody(ShapeState& shape) {
    RemoveFixtures(shape);
    if (b2Body* const old = std::exchange(shape.InBox2D, {}).Body) _box.DestroyBody(old);
    const Ref<RigidBody> body = shape.Owner.AttachedBody();
    shape.Body = body ? body->_state : nullptr;
    shape.Carrier = shape.Body ? Ref<GameObject>(body->Object()) : nullptr;
    if (!shape.Body) {
        const b2BodyDef definition;
        shape.InBox2D.Body = _box.CreateBody(&definition);
    }
}

std::pair<Affine2F, size_t> PhysicsWorld::SpaceOf(ShapeState& shape) {
    const auto scaled = [](Vec2F scale) { return Affine2F{scale.X, 0, 0, scale.Y, 0, 0}; };
    if (!shape.Body) {
        if (!shape.InBox2D.Body) return {{}, 0};
        UpdatePlace(shape.InBox2D, shape.Object);
        return {scaled(shape.InBox2D.Place.Scale), shape.InBox2D.Place.PathHash};
    }
    const Affine2F outer = scaled(shape.Body->InBox2D.Place.Scale);
    if (&shape.Object == &shape.Body->Object) return {outer, 1};
    const Transform* const top = &shape.Body->Object.GetTransform();
    Affine2F space;
    size_t pathHash = 1;
    for (const Transform* level = &shape.Object.GetTransform(); level != top;
         level = level->Parent().TryGet()) {
        if (!level) return {{}, 0};
        space = Affine2F::From(level->Position.XY(), level->Angle, level->Scale.XY()) * space;
        pathHash = pathHash * 31 + reinterpret_cast<size_t>(level);
    }
    return {outer * space, pathHash};
}

void PhysicsWorld::MakeFixtures(ShapeState& shape, const ShapeSettings& settings) {
    RemoveFixtures(shape);
    shape.MadeFrom = settings;
    std::vector<Hull> hulls;
    shape.Owner.AddHulls(settings.Space, hulls);
    shape.Pieces.reserve(hulls.size());
    for (const Hull& hull : hulls) {
        if (!hull.IsUsable()) continue;
        shape.Pieces.push_back({hull, &shape});
        AddFixtures(shape, shape.Pieces.back());
    }
}

void PhysicsWorld::RemoveFixtures(ShapeState& shape) {
    if (shape.Body) shape.Body->Mass = 0;
    for (b2Fixture* const fixture : std::exchange(shape.Fixtures, {}))
        shape.Box2DBody()->DestroyFixture(fixture);
    shape.Pieces.clear();
    shape.MadeFrom.reset();
}

void PhysicsWorld::UpdateMass(BodyState& body) {
    const float mass = body.Owner.UsableMass();
    if (mass == body.Mass && body.IsRotationFrozen == body.Owner.IsRotationFrozen) return;
    body.Mass = mass;
    body.IsRotationFrozen = body.Owner.IsRotationFrozen;
    float area = 0;
    float inertia = 0;
    for (const b2Fixture* fixture = body.InBox2D.Body->GetFixtureList(); fixture;
         fixture = fixture->GetNext()) {
        if (fixture->GetFilterData().maskBits == 0) continue;
        b2MassData part;
        fixture->GetShape()->ComputeMass(&part, 1);
        area += part.mass;
        inertia += part.I;
    }
    b2MassData whole;
    whole.center.SetZero();
    whole.mass = mass;
    whole.I = mass * (area > 0 ? inertia / area : usualRadius * usualRadius / 2);
    body.Inertia = whole.I * unitsPerMetre * unitsPerMetre;
    if (body.IsRotationFrozen) whole.I = 0;
    body.InBox2D.Body->SetMassData(&whole);
}

void PhysicsWorld::PushEffectors() {
    // Once for each body, however many of its parts are in the field.
    Scratch<std::pair<const Effector*, const BodyState*>> pushed;
    const auto push = [&](const ShapeState& field, const ShapeState& shape) {
        if (!field.Owner.IsUsedByEffector || shape.IsTrigger() || !shape.Body) return;
        const Ref<Effector> effector = field.Owner.Get<Effector>();
        if (!effector || !effector->IsActiveAndEnabled()) return;
        const std::pair<const Effector*, const BodyState*> pair(effector.TryGet(), shape.Body);
        if (std::find(pushed.begin(), pushed.end(), pair) != pushed.end()) return;
        pushed.push_back(pair);
        RigidBody& body = shape.Body->Owner;
        body.AddForce(effector->ForceAt(body.Position()));
    };
    for (const auto& touch : _touches) {
        if (touch->IsOver()) continue;
        push(*touch->First, *touch->Second);
        push(*touch->Second, *touch->First);
    }
}

void PhysicsWorld::PushMotion(BodyState& state) {
    RigidBody& body = state.Owner;
    b2Body& box = *state.InBox2D.Body;
    const b2BodyType type = body.Type == BodyType::Dynamic ? b2_dynamicBody : b2_kinematicBody;
    if (box.GetType() != type) {
        box.SetType(type);
        state.Mass = 0;
    }
    UpdateMass(state);
    PushForces(state);
    if (body.Velocity != state.LastVelocity) box.SetLinearVelocity(ToMetres(body.Velocity));
    if (body.AngularVelocity != state.LastSpin) {
        box.SetAngularVelocity(body.AngularVelocity * DegreesToRadians);
    }
    box.SetLinearDamping(std::max(body.Drag, 0.0f));
    box.SetAngularDamping(std::max(body.AngularDrag, 0.0f));
    box.SetGravityScale(body.GravityScale);
    box.SetBullet(body.IsBullet);
    if (body._target) PushTowards(*body._target, state);
}

void PhysicsWorld::PushForces(BodyState& state) {
    RigidBody& body = state.Owner;
    const Vec2F force = std::exchange(body._force, {});
    const float torque = std::exchange(body._torque, 0.0f);
    if (body.Type == BodyType::Dynamic) {
        body.Velocity += force * (Time::FixedDelta() / state.Mass);
        body.AngularVelocity += torque * (Time::FixedDelta() / state.Inertia) * RadiansToDegrees;
    }
    if (body.IsRotationFrozen) body.AngularVelocity = 0;
    if (!std::isfinite(body.Velocity.X + body.Velocity.Y + body.AngularVelocity)) {
        Log::Write({LogKind::Error, "the body's velocity is not a number", body.Describe()});
        body.Velocity = state.LastVelocity;
        body.AngularVelocity = state.LastSpin;
    }
}

void PhysicsWorld::PushTowards(Vec2F target, BodyState& state) {
    b2Body& box = *state.InBox2D.Body;
    const Vec2F way = target - state.InBox2D.Place.Position;
    if (way.Length() <= longestStep) {
        box.SetLinearVelocity(ToMetres(way / Time::FixedDelta()));
    } else {
        box.SetTransform(ToMetres(target), box.GetAngle());
        box.SetLinearVelocity({0, 0});
    }
    box.SetLinearDamping(0);
    box.SetGravityScale(0);
}

void PhysicsWorld::PullMotion(BodyState& state) {
    RigidBody& body = state.Owner;
    const b2Body& box = *state.InBox2D.Body;
    Transform& transform = state.Object.GetTransform();
    state.LastVelocity = ToUnits(box.GetLinearVelocity());
    state.LastSpin = box.GetAngularVelocity() * RadiansToDegrees;
    if (!std::exchange(body._target, std::nullopt)) body.Velocity = state.LastVelocity;
    body.AngularVelocity = state.LastSpin;

    const Placement& known = state.InBox2D.Place;
    const Vec2F position = ToUnits(box.GetPosition());
    const bool hasTurned = box.GetAngle() != known.Angle * DegreesToRadians || state.InBox2D.IsOutside;
    if (!hasTurned && position == known.Position) return;
    if (hasTurned) transform.SetWorldAngle(box.GetAngle() * RadiansToDegrees);
    transform.SetWorldPosition({position, transform.WorldPosition().Z});
    state.InBox2D.Place = Locate(transform);
}

}  // namespace vaylorn
