#include "engine/base/Log.h"
#include "engine/physics/PhysicsWorld.h"

namespace vaylorn {

namespace {

ShapeState& ShapeOf(b2Fixture* fixture) {
    return *reinterpret_cast<ShapeState::Piece*>(fixture->GetUserData().pointer)->Shape;
}

/// The objects that hear of a collider's contacts: its own and its body's.
using Listeners = std::array<Ref<GameObject>, 2>;

Listeners ListenersOf(const ShapeState& shape) {
    return {shape.Object, shape.Carrier == &shape.Object ? nullptr : shape.Carrier};
}

/// Calls all components, also disabled ones: they would lose count of who is in and who is out.
template <class Call>
void Tell(const Listeners& listeners, const Call& call) {
    for (const Ref<GameObject>& object : listeners) {
        for (size_t i = 0; object && i < object->Components().size(); ++i) {
            Component& component = *object->Components()[i];
            if (component.IsAlive()) Guarded([&] { return component.Describe(); }, [&] { call(component); });
        }
    }
}

Ref<RigidBody> BodyOf(const ShapeState& shape) {
    return shape.Body ? Ref<RigidBody>(shape.Body->Owner) : nullptr;
}

Collision MakeCollision(const Touch& touch, const ShapeState& other) {
    Collision collision{other.Owner, BodyOf(other), {}};
    for (const b2Contact* const contact : touch.Contacts) {
        b2WorldManifold manifold;
        contact->GetWorldManifold(&manifold);
        for (int32 i = 0; i < contact->GetManifold()->pointCount; ++i) {
            collision.Points.push_back(ToUnits(manifold.points[i]));
        }
    }
    return collision;
}

}  // namespace

bool PhysicsWorld::AreTouching(const Collider& a, const Collider& b) const {
    if (!a._state || !b._state) return false;
    const Touch* const inTrigger = FindTouch(*a._state, *b._state, true);
    if (inTrigger && inTrigger->SeenAt == _step) return true;
    const Touch* const solid = FindTouch(*a._state, *b._state, false);
    return solid && !solid->Contacts.empty();
}

Touch* PhysicsWorld::FindTouch(const ShapeState& a, const ShapeState& b, bool isTrigger) const {
    const bool isShorter = a.Touches.size() <= b.Touches.size();
    const ShapeState& other = isShorter ? b : a;
    for (Touch* const touch : (isShorter ? a : b).Touches) {
        if (touch->IsTrigger == isTrigger && (touch->First == &other || touch->Second == &other))
            return touch;
    }
    return nullptr;
}

Touch& PhysicsWorld::AddTouch(ShapeState& first, ShapeState& second, bool isTrigger) {
    Touch& touch = *_touches.emplace_back(new Touch{&first, &second, isTrigger});
    first.Touches.push_back(&touch);
    second.Touches.push_back(&touch);
    return touch;
}

void PhysicsWorld::BeginContact(b2Contact* contact) {
    ShapeState& first = ShapeOf(contact->GetFixtureA());
    ShapeState& second = ShapeOf(contact->GetFixtureB());
    Touch* const known = FindTouch(first, second, false);
    (known ? *known : AddTouch(first, second, false)).Contacts.push_back(contact);
}

void PhysicsWorld::EndContact(b2Contact* contact) {
    Touch* const touch = FindTouch(ShapeOf(contact->GetFixtureA()), ShapeOf(contact->GetFixtureB()), false);
    if (touch) std::erase(touch->Contacts, contact);
}

void PhysicsWorld::FindInTriggers() {
    const auto meet = [&](const ShapeState::Piece& piece, const ShapeState::Piece& other) {
        ShapeState& trigger = *piece.Shape;
        ShapeState& shape = *other.Shape;
        if (shape.Box2DBody() == trigger.Box2DBody()) return;
        Touch* touch = FindTouch(trigger, shape, true);
        if (touch && touch->SeenAt == _step) return;
        if (DistanceBetween(piece.Outline, trigger.Box2DBody()->GetTransform(), other.Outline,
                            shape.Box2DBody()->GetTransform()) > 0) {
            return;
        }
        if (!touch) touch = &AddTouch(trigger, shape, true);
        touch->SeenAt = _step;
    };
    // Most triggers stand still and only what moves can enter them. That is little: looking through it is
    // quicker than asking Box2D, which finds all the others that stand around.
    _carried.clear();
    if (std::none_of(_shapes.begin(), _shapes.end(), [](const auto& shape) { return shape->IsTrigger(); }))
        return;
    for (const auto& shape : _shapes) {
        for (const ShapeState::Piece& piece : shape->Pieces) {
            if (shape->Body)
                _carried.push_back({piece.Outline.BoundsAt(shape->Box2DBody()->GetTransform()), &piece});
        }
    }
    for (const auto& trigger : _shapes) {
        if (!trigger->IsTrigger()) continue;
        for (const ShapeState::Piece& piece : trigger->Pieces) {
            const b2AABB bounds = piece.Outline.BoundsAt(trigger->Box2DBody()->GetTransform());
            if (trigger->Body) {
                VisitPieces(bounds, [&](const ShapeState::Piece& other) { meet(piece, other); });
                continue;
            }
            for (const auto& [area, other] : _carried) {
                if (b2TestOverlap(area, bounds)) meet(piece, *other);
            }
        }
    }
}

void PhysicsWorld::Report() {
    // Callbacks may end any touch but begin none.
    for (const std::unique_ptr<Touch>& touch : _touches) {
        if (touch->IsOver()) continue;
        const bool isTouching = touch->IsTrigger ? touch->SeenAt == _step : !touch->Contacts.empty();
        if (!isTouching || !touch->First->Owner.IsAlive() || !touch->Second->Owner.IsAlive()) {
            End(*touch);
            continue;
        }
        ReportTo(*touch->First, *touch->Second, *touch, touch->FirstKnows);
        if (!touch->IsOver()) ReportTo(*touch->Second, *touch->First, *touch, touch->SecondKnows);
    }
    std::erase_if(_touches, [](const auto& touch) { return touch->IsOver(); });
}

void PhysicsWorld::ReportTo(const ShapeState& self, const ShapeState& other, const Touch& touch,
                            bool& knows) {
    const bool isNew = !std::exchange(knows, true);
    if (touch.IsTrigger) {
        Collider& collider = other.Owner;
        Tell(ListenersOf(self), [&](Component& component) {
            if (isNew) {
                component.OnTriggerEnter(collider);
            } else {
                component.OnTriggerStay(collider);
            }
        });
    } else if (isNew || WantsCollisionStay(self)) {
        const Collision collision = MakeCollision(touch, other);
        Tell(ListenersOf(self), [&](Component& component) {
            if (isNew) {
                component.OnCollisionEnter(collision);
            } else {
                component.OnCollisionStay(collision);
            }
        });
    }
}

bool PhysicsWorld::WantsCollisionStay(const ShapeState& shape) {
    const auto wants = [](const Ref<GameObject>& object) {
        return object && std::any_of(object->Components().begin(), object->Components().end(),
                                     [](const auto& part) { return part->_type->HasCollisionStay; });
    };
    return wants(shape.Object) || wants(shape.Carrier);
}

void PhysicsWorld::End(Touch& touch) {
    ShapeState& first = *std::exchange(touch.First, nullptr);
    ShapeState& second = *touch.Second;
    std::erase(first.Touches, &touch);
    std::erase(second.Touches, &touch);
    // Read beforehand: a callback may switch off either collider.
    const struct {
        bool Knows;
        Listeners Ears;
        Collider& Other;
        Collision Parting;
    } sides[] = {{touch.FirstKnows, ListenersOf(first), second.Owner, {second.Owner, BodyOf(second), {}}},
                 {touch.SecondKnows, ListenersOf(second), first.Owner, {first.Owner, BodyOf(first), {}}}};
    for (const auto& side : sides) {
        if (!side.Knows) continue;
        Tell(side.Ears, [&](Component& component) {
            if (touch.IsTrigger) {
                component.OnTriggerExit(side.Other);
            } else {
                component.OnCollisionExit(side.Parting);
            }
        });
    }
}

}  // namespace vaylorn
