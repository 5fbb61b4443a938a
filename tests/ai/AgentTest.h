#pragma once

#include "ai/ActorTest.h"
#include "ai/NavigationTest.h"
#include "ai/agents/AgentController.h"
#include "ai/agents/IAgentSpawner.h"
#include "ai/minds/PassionSelector.h"
#include "ai/minds/WrathProvocationManager.h"
#include "ai/navigation/AiLocationRegistry.h"
#include "chart/IGameConfiguration.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/runtime/ReferencePoint.h"
#include "support/StubVessel.h"
#include "world/RandomNamePicker.h"
#include "world/TickSource.h"

namespace vaylorn {

/// Water with a place in it, the player's vessel far in the north, and agents that a test makes up.
class AgentTest : public ActorTest {
protected:
    AgentTest() {
        Services.BindInstance(Vessel).As<IVesselProvider>();
        GameRandom::Shared().Seed(1);
        Services.Resolve<ICharacterProvider>().StartNewCharacter("Ida Harrow", true, "", false);
        Vessel.Object.Tag = tags::Player;
        Vessel.Object.GetTransform().Position = {0, 3000};
        Player.Tags = {PlayerTag};
        ReferencePoint::Target = Vessel.Object.GetTransform();
        ReferencePoint::Position = Vessel.Object.GetTransform().Position;
    }
    ~AgentTest() override {
        World::Get().Clear();
        ReferencePoint::Target = nullptr;
    }

    void MovePlayerTo(Vec2F position) {
        Vessel.Object.GetTransform().Position = position;
        ReferencePoint::Position = position;
    }

    /// Heads north. `prepare` sets what a prefab would.
    AgentController& MakeAgent(Vec2F position, const std::function<void(AgentController&)>& prepare = {}) {
        GameObject& object = World::Get().Create("agent");
        object.SetActive(false);
        object.Tag = tags::Agent;
        object.Layer = Layers::IndexOf(tags::Agent);
        object.GetTransform().Position = position;
        object.Add<RigidBody>();
        object.Add<CircleCollider>().Radius = 20;
        AgentController& agent = object.Add<AgentController>();
        agent.Mass = 1;
        agent.Drag = 0.5f;
        agent.AngularDrag = 2;
        agent.AngularThrust = 2000;
        agent.MaxForwardInput = agent.MaxReverseInput = 4;
        agent.LateralThrust = 40;
        agent.HomePosition = position;
        agent.Tags = {AgentTag};
        if (prepare) prepare(agent);
        object.SetActive(true);
        return agent;
    }
    /// One that has found its place.
    AgentController& MakeReadyAgent(Vec2F position,
                                    const std::function<void(AgentController&)>& prepare = {}) {
        AgentController& agent = MakeAgent(position, prepare);
        Sail(0.1f);
        return agent;
    }
    /// Lasts, unlike a target that nobody has provoked the agent into.
    void Anger(AgentController& agent) {
        agent.GetConfiguredCompanion().AddProvocation(Vessel.Object, 100, 100);
        agent.SetTarget(Vessel.Object);
    }
    static Vec2F PlaceOf(const Component& component) { return component.GetTransform().WorldPosition().XY(); }

    IGameConfiguration& Configuration = Services.Resolve<IGameConfiguration>();
    IGameState& State = Services.Resolve<IGameState>();
    ActorTag AgentTag;
    ActorTag PlayerTag;
    StubVessel Vessel;
    RigidBody& Hull = Vessel.Object.Add<RigidBody>();
    CircleCollider& HullShape = Vessel.Object.Add<CircleCollider>();
    Boat& Player = Vessel.Object.Add<Boat>();
    AiNavigationGraph& Place = MakePlace({{.At = {0, 0}, .Links = {1, 2}},
                                          {.At = {1000, 0}, .Links = {0, 3}},
                                          {.At = {0, 1000}, .Links = {0, 3}},
                                          {.At = {1000, 1000}, .Links = {1, 2}}});
};

}  // namespace vaylorn
