#pragma once

#include "engine/physics/Effector.h"
#include "engine/physics/Physics.h"
#include "support/EngineTest.h"

namespace vaylorn {

/// Writes down every contact that its object hears of: "ship enters dock".
class Ear : public Component {
public:
    inline static std::vector<std::string> Heard;
    std::function<void(Collider&)> OnEnter;

    void OnTriggerEnter(Collider& other) override {
        Note("enters", other);
        if (OnEnter) OnEnter(other);
    }
    void OnTriggerStay(Collider& other) override { Note("stays in", other); }
    void OnTriggerExit(Collider& other) override { Note("leaves", other); }
    void OnCollisionEnter(const Collision& collision) override { Note("hits", *collision.Other); }
    void OnCollisionExit(const Collision& collision) override { Note("parts from", *collision.Other); }

private:
    void Note(const char* what, const Collider& other) {
        Heard.push_back(Object().Name + " " + what + " " + other.Object().Name);
    }
};

class PhysicsTest : public EngineTest {
protected:
    PhysicsTest() { Ear::Heard.clear(); }

    static void Steps(int count = 1) { RunFrames(count, Time::FixedDelta()); }
    static std::vector<std::string> Heard() { return std::exchange(Ear::Heard, {}); }

    template <class T = CircleCollider>
    static T& MakeShape(const std::string& name, Vec2F position, Ref<Transform> parent = nullptr) {
        GameObject& object = World::Get().Create(name, std::move(parent));
        object.GetTransform().Position = position;
        return object.Add<T>();
    }
    static CircleCollider& MakeCircle(const std::string& name, Vec2F position, float radius,
                                      bool isTrigger = false) {
        auto& circle = MakeShape(name, position);
        circle.Radius = radius;
        circle.IsTrigger = isTrigger;
        return circle;
    }
    static BoxCollider& MakeBox(const std::string& name, Vec2F position, Vec2F size) {
        auto& box = MakeShape<BoxCollider>(name, position);
        box.Size = size;
        return box;
    }
    /// A circle of radius 20 that moves and has an ear.
    static RigidBody& MakeShip(const std::string& name, Vec2F position, Vec2F velocity = {}) {
        GameObject& object = MakeCircle(name, position, 20).Object();
        object.Add<Ear>();
        RigidBody& body = object.Add<RigidBody>();
        body.Velocity = velocity;
        return body;
    }
};

}  // namespace vaylorn
