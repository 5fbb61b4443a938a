#pragma once

#include "ai/movement/AgentMovementBase.h"
#include "engine/objects/Prefab.h"
#include "engine/time/FrameLoop.h"
#include "engine/time/Timers.h"
#include "presentation/ObjectTags.h"
#include "presentation/audio/MusicPlayer.h"
#include "support/SampleWorldTest.h"

namespace vaylorn {

/// An actor without a will of its own.
class Boat final : public AgentMovementBase {
public:
    FIELDS_HERE(AgentMovementBase)

    std::vector<float> Wounds;
    Vec2F LastPush;
    Ref<Component> LastFoe;

    void FixedUpdate() override { ApplyThrust(true); }
    void TakeDamage(float amount, Vec2F impulse, const Ref<Component>& source) override {
        Wounds.push_back(amount);
        LastPush = impulse;
        LastFoe = source;
        AgentMovementBase::TakeDamage(amount, impulse, source);
    }

protected:
    void UpdatePresentation() override {}
};

/// Open water with all services of the game.
class ActorTest : public SampleGameTest {
protected:
    ActorTest() { World::Get().SetServices(&Services); }
    ~ActorTest() override {
        World::Get().Clear();
        World::Get().SetServices(nullptr);
        StopAllRoutines();
        ResetTimers();
        Time::Reset();
    }

    /// Blasts and shots ask it for their place in the mix.
    MusicPlayer& Sounds = Services.Resolve<MusicPlayer>();

    static void Sail(float seconds) {
        const int steps = RoundToInt(seconds / Time::FixedDelta());
        for (int i = 0; i < steps; ++i) FrameLoop::Get().RunFrame(Time::FixedDelta());
    }

    /// Heads north.
    static Boat& MakeBoat(Vec2F position = {}, std::string_view tag = tags::Player) {
        GameObject& object = World::Get().Create("boat");
        object.Tag = tag;
        object.Layer = Layers::IndexOf(tag);
        object.GetTransform().Position = position;
        object.Add<RigidBody>();
        object.Add<CircleCollider>().Radius = 20;
        Boat& boat = object.Add<Boat>();
        boat.OwnerTag = tag;
        boat.Mass = 1;
        boat.LateralThrust = 400;
        boat.AngularThrust = 2000;
        return boat;
    }
};

}  // namespace vaylorn
