#include "ai/AgentTest.h"

namespace vaylorn {

namespace {

class WrathTest : public AgentTest {
protected:
    WrathTest() { MovePlayerTo({0, 500}); }

    static WrathProvocationManager& WrathOf(AgentController& agent) { return agent.GetConfiguredCompanion(); }
    int32_t CountOf(AgentController& agent, const GameObject& actor) {
        const int32_t* const count = WrathOf(agent).Provocations().Find(const_cast<GameObject&>(actor));
        return count ? *count : 0;
    }
    /// Until the next evaluation.
    static void Wait() { Sail(1); }

    const int32_t Threshold = RoundToInt(Configuration.WrathThreshold);
};

TEST_F(WrathTest, AnIncreaseCountsInFullUntilTheCapIsReached) {
    AgentController& agent = MakeReadyAgent({});
    for (const auto& [amount, count] : {std::pair{99, 99}, {5, 104}, {5, 104}, {-10, 94}, {0, 94}}) {
        WrathOf(agent).AddProvocation(Vessel.Object, amount, 100);
        EXPECT_EQ(CountOf(agent, Vessel.Object), count);
    }
}

TEST_F(WrathTest, EventsProvokeByTheirKindAndNotTooOften) {
    Provocation damage, bump;
    damage.Kind = ProvocationKind::Damage;
    damage.Amount = 2;
    bump.Kind = ProvocationKind::Collision;
    bump.Amount = 5;
    AgentController& agent = MakeReadyAgent({}, [&](AgentController& made) {
        made.Provocations = {damage, bump};
    });
    agent.TakeDamage(3.7f, {}, Ref<Component>(Player));
    EXPECT_EQ(CountOf(agent, Vessel.Object), 6);
    WrathOf(agent).ProvokeByCollision(Player);
    WrathOf(agent).ProvokeByCollision(Player);
    EXPECT_EQ(CountOf(agent, Vessel.Object), 11);
    Sail(Configuration.GetProvocationCooldown(4) + 1);
    WrathOf(agent).ProvokeByCollision(Player);
    EXPECT_EQ(CountOf(agent, Vessel.Object), 16);
    WrathOf(agent).ProvokeByCollision(nullptr);
}

TEST_F(WrathTest, ItsOwnKindMayDoAnything) {
    Provocation damage;
    damage.Kind = ProvocationKind::Damage;
    damage.Amount = 1;
    damage.IgnoreMatchingTags = true;
    AgentController& agent = MakeReadyAgent({}, [&](AgentController& made) { made.Provocations = {damage}; });
    AgentController& brother = MakeReadyAgent({100, 0});
    agent.TakeDamage(1, {}, Ref<Component>(brother));
    agent.TakeDamage(1, {}, Ref<Component>(Player));
    EXPECT_EQ(CountOf(agent, brother.Object()), 0);
    EXPECT_EQ(CountOf(agent, Vessel.Object), 1);
}

TEST_F(WrathTest, WhoIsTooNearProvokesAndWhoKeepsAwayIsForgiven) {
    Provocation nearby, calm;
    nearby.TargetTags = calm.TargetTags = {PlayerTag};
    nearby.Range = 600;
    nearby.Amount = 10;
    calm.Range = 5000;
    calm.Amount = -1;
    AgentController& agent = MakeReadyAgent({}, [&](AgentController& made) {
        made.Provocations = {nearby, calm};
    });
    Wait();
    EXPECT_EQ(CountOf(agent, Vessel.Object), 9);
    Wait();
    Wait();
    EXPECT_EQ(agent.Target, &Vessel.Object);
    MovePlayerTo({0, 1500});
    Wait();
    EXPECT_EQ(CountOf(agent, Vessel.Object), 26);
    Sail(27);
    EXPECT_FALSE(agent.Target);
}

TEST_F(WrathTest, GoesForWhoeverProvokedItMost) {
    AgentController& agent = MakeReadyAgent({});
    AgentController& first = MakeReadyAgent({200, 0});
    AgentController& second = MakeReadyAgent({300, 0});
    WrathOf(agent).AddProvocation(first.Object(), Threshold + 10, 100);
    WrathOf(agent).AddProvocation(second.Object(), Threshold + 10, 100);
    Wait();
    EXPECT_EQ(agent.Target, &first.Object()) << "of equals the first";
    WrathOf(agent).AddProvocation(second.Object(), 5, 100);
    Wait();
    EXPECT_EQ(agent.Target, &second.Object());
    second.Despawn();
    Wait();
    EXPECT_EQ(agent.Target, &first.Object()) << "the dead are no targets";
}

TEST_F(WrathTest, LeavesAVesselInPortAlone) {
    AgentController& agent = MakeReadyAgent({});
    WrathOf(agent).AddProvocation(Vessel.Object, Threshold, 100);
    Wait();
    ASSERT_EQ(agent.Target, &Vessel.Object);
    State.IsVesselDocked.Set(true);
    Wait();
    EXPECT_FALSE(agent.Target);
    EXPECT_EQ(CountOf(agent, Vessel.Object), 0);
}

TEST_F(WrathTest, APackFightsTogether) {
    AgentTag.IsPack = true;
    AgentController& angry = MakeReadyAgent({});
    AgentController& mate = MakeReadyAgent({300, 0});
    WrathOf(angry).AddProvocation(Vessel.Object, Threshold, 100);
    Wait();
    Wait();
    EXPECT_EQ(angry.Target, &Vessel.Object);
    EXPECT_EQ(mate.Target, &Vessel.Object);
    // Whoever kills one of them has the others after him.
    angry.TakeDamage(1000, {}, Ref<Component>(Player));
    EXPECT_EQ(CountOf(mate, Vessel.Object), Configuration.WrathChainAmount);
}

TEST_F(WrathTest, APackDoesntFightItselfNorForAShipInPort) {
    AgentTag.IsPack = true;
    AgentController& angry = MakeReadyAgent({});
    AgentController& mate = MakeReadyAgent({300, 0});
    WrathOf(angry).AddProvocation(Vessel.Object, Threshold, 100);
    Wait();
    Wait();
    ASSERT_EQ(mate.Target, &Vessel.Object);
    State.IsVesselDocked.Set(true);
    Wait();
    Wait();
    EXPECT_FALSE(angry.Target || mate.Target);

    // One that was hit by the other goes for it; who is hunted doesn't join the hunt.
    WrathOf(angry).AddProvocation(mate.Object(), Threshold, 100);
    Wait();
    Wait();
    EXPECT_EQ(angry.Target, &mate.Object());
    EXPECT_FALSE(mate.Target);
    angry.TakeDamage(1000, {}, Ref<Component>(mate));
    EXPECT_EQ(CountOf(mate, mate.Object()), 0);
}

}  // namespace

}  // namespace vaylorn
