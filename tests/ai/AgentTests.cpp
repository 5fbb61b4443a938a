#include "ai/AgentTest.h"
#include "ai/weapons/AgentWeapon.h"

namespace vaylorn {

namespace {

class AgentMindTest : public AgentTest {
protected:
    static AiMeasure When(AiQuantity kind, float lower, float upper) {
        AiMeasure measure;
        measure.Kind = kind;
        measure.Lower = lower;
        measure.Upper = upper;
        return measure;
    }
    int Engaged() { return Vessel.EngagedAgents().Get(); }
    /// A prefab in a file would do the same.
    AgentWeapon& MakeWeapon(WeaponKind kind, float damage) {
        GameObject& object = World::Get().Create("weapon");
        object.SetActive(false);
        AgentWeapon& weapon = object.Add<AgentWeapon>();
        weapon.Kind = kind;
        weapon.Damage = damage;
        weapon.Cooldown = 100;
        weapon.Range = 1000;
        object.SetActive(true);
        return weapon;
    }
    Tactic Idle;
    Passion Stay;
};

TEST_F(AgentMindTest, JoinsThePlaceWhereItIsAndLeavesItWhenItGoes) {
    AgentController& agent = MakeReadyAgent({500, 500});
    EXPECT_EQ(agent.NavigationGraph, &Place);
    ASSERT_EQ(Place.Agents.size(), 1u);
    EXPECT_FALSE(agent.NearestOtherAgent());
    AgentController& other = MakeReadyAgent({600, 500});
    EXPECT_EQ(agent.NearestOtherAgent(), &other.Object());
    other.Despawn();
    Sail(0.02f);
    EXPECT_EQ(Place.Agents.size(), 1u);
}

TEST_F(AgentMindTest, AMeasureFindsTheNearestOtherAgentWhenItWantsIt) {
    AgentController& agent = MakeReadyAgent({500, 500});
    MakeReadyAgent({1500, 500});
    const AgentController& nearest = MakeReadyAgent({500, 200});
    MovePlayerTo({500, 1000});
    agent.Tactics = {Idle};
    agent.SetTarget(Vessel.Object);
    Sail(0.04f);
    ASSERT_TRUE(agent.GetLastContext());
    AiMeasureContext context = *agent.GetLastContext();
    AiMeasure measure;
    measure.Kind = AiQuantity::TargetToNearestOther;
    EXPECT_FLOAT_EQ(measure.Evaluate(context),
                    Distance(nearest.GetTransform().Position.XY(), Vec2F(500, 1000)));
}

TEST_F(AgentMindTest, SleepsWhileThePlayerIsFarAway) {
    Stay.Locus = PassionLocus::Hold;
    AgentController& agent = MakeReadyAgent({}, [&](AgentController& made) { made.Passions = {Stay}; });
    MovePlayerTo({0, Configuration.WrathForgetDistance});
    Sail(0.02f);
    EXPECT_FALSE(agent.IsDormant) << "just near enough";
    agent.Body->Velocity = {50, 0};
    MovePlayerTo({0, Configuration.WrathForgetDistance + 1});
    Sail(0.1f);
    EXPECT_TRUE(agent.IsDormant);
    const Vec2F place = PlaceOf(agent);
    Sail(0.5f);
    EXPECT_EQ(PlaceOf(agent), place);
    MovePlayerTo({0, 1000});
    Sail(0.02f);
    EXPECT_FALSE(agent.IsDormant);
    EXPECT_EQ(agent.Body->Type, BodyType::Dynamic);
}

TEST_F(AgentMindTest, ThePlayerKnowsHowManyAgentsAreEngaged) {
    AgentController& first = MakeReadyAgent({});
    AgentController& second = MakeReadyAgent({100, 0});
    MovePlayerTo({0, Configuration.AgentEngageDistance - 200});
    first.SetTarget(Vessel.Object);
    second.SetTarget(Vessel.Object);
    Sail(0.04f);
    EXPECT_EQ(Engaged(), 2);
    first.SetTarget(second.Object());
    EXPECT_EQ(Engaged(), 1);
    State.IsSceneTransitionActive.Set(true);
    second.SetTarget(nullptr);
    EXPECT_TRUE(second.Target) << "nobody changes his mind while scenes are swapped";
    State.IsSceneTransitionActive.Set(false);
    World::Get().Destroy(second.Object());
    Sail(0.04f);
    EXPECT_EQ(Engaged(), 0);
}

TEST_F(AgentMindTest, TacticsFollowOneAnotherByConditionOrTime) {
    Tactic close, circle, rest;
    close.Requirement = When(AiQuantity::TargetDistance, -1, 400);
    close.Next = circle;
    circle.Limit = 0.5f;
    circle.FollowUp = rest;
    AgentController& agent = MakeReadyAgent({}, [&](AgentController& made) { made.Tactics = {close}; });
    MovePlayerTo({0, 1000});
    Anger(agent);
    Sail(1);
    EXPECT_EQ(agent.CurrentTactic, &close);
    MovePlayerTo({0, 300});
    Sail(0.02f);
    EXPECT_EQ(agent.CurrentTactic, &circle);
    Sail(0.48f);
    EXPECT_EQ(agent.CurrentTactic, &circle);
    Sail(0.06f);
    EXPECT_EQ(agent.CurrentTactic, &rest);
}

TEST_F(AgentMindTest, GoesWhereItsPassionLeads) {
    Passion wander;
    wander.Locus = PassionLocus::Node;
    wander.Completion = When(AiQuantity::TargetDistance, -1, 150);
    Stay.Locus = PassionLocus::Hold;
    wander.NextPassion = Stay;
    AgentController& agent =
        MakeReadyAgent({10, 10}, [&](AgentController& made) { made.Passions = {wander}; });
    ASSERT_TRUE(agent.GoalNode);
    const Vec2F goal = agent.GoalNode->GetCachedWorldPosition();
    for (int second = 0; agent.CurrentPassion == &wander && second < 60; ++second) Sail(1);
    EXPECT_EQ(agent.CurrentPassion, &Stay);
    EXPECT_LT(Distance(PlaceOf(agent), goal), 300);
}

TEST_F(AgentMindTest, GoesOnToTheNextPassionWithAGoal) {
    Passion first, second;
    first.Locus = second.Locus = PassionLocus::Node;
    first.Completion = When(AiQuantity::TargetDistance, -1, 150);
    second.Completion = AiMeasure::Never();
    first.NextPassion = second;
    AgentController& agent =
        MakeReadyAgent({10, 10}, [&](AgentController& made) { made.Passions = {first}; });
    for (int step = 0; agent.CurrentPassion == &first && step < 3000; ++step) Sail(0.02f);
    EXPECT_EQ(agent.CurrentPassion, &second);
    EXPECT_TRUE(agent.GoalNode);

    // Where one ends with leaving the world, nothing follows.
    second.Completion = first.Completion;
    second.DespawnOnCompletion = true;
    second.NextPassion = first;
    const LogCapture log;
    const Ref<AgentController> gone(agent);
    for (int step = 0; gone && step < 3000; ++step) Sail(0.02f);
    EXPECT_FALSE(gone);
    EXPECT_THAT(log.Lines, testing::IsEmpty());
}

TEST_F(AgentMindTest, GoesOnByAWaypointWhereItWasBefore) {
    // From the second to the fourth, an agent passes the first.
    World::Get().Destroy(Place.GetTransform().Parent()->Object());
    const AiNavigationGraph& lane = MakePlace({{.At = {0, 0}, .Links = {2, 3}},
                                               {.At = {400, 0}, .Links = {2}},
                                               {.At = {200, 400}, .Links = {0, 1}},
                                               {.At = {-1500, 0}, .Links = {0}}},
                                              {}, 0);
    Sail(0.02f);
    Passion first, second;
    first.Completion = When(AiQuantity::TargetDistance, -1, 150);
    second.Locus = PassionLocus::Node;
    second.Tethered = true;
    second.HomeRadius = 100;
    second.Completion = AiMeasure::Never();
    first.NextPassion = second;
    AgentController& agent = MakeReadyAgent({190, 0}, [&](AgentController& made) {
        made.Passions = {first};
        made.HomePosition = {-1500, 0};
    });
    Sail(0.1f);
    agent.GoalNode = *lane.Nodes[1];
    agent.GetTransform().SetWorldPosition({300, 0});
    Sail(0.1f);
    EXPECT_EQ(agent.Destination.XY(), Vec2F(0, 0));
    agent.GetTransform().SetWorldPosition({0, 0});
    Sail(0.1f);
    EXPECT_EQ(agent.Destination.XY(), Vec2F(-1500, 0));
}

TEST_F(AgentMindTest, WantsSomethingElseWhenAPassionLeadsNowhere) {
    Passion visit;
    visit.Locus = PassionLocus::Player;
    AgentController& agent =
        MakeReadyAgent({10, 10}, [&](AgentController& made) { made.Passions = {visit}; });
    EXPECT_EQ(agent.CurrentPassion, &visit);
    Stay.Locus = PassionLocus::Hold;
    agent.Passions = {Stay};
    Sail(2.5f);
    EXPECT_EQ(agent.CurrentPassion, &Stay);
    EXPECT_LT(Distance(PlaceOf(agent), {10, 10}), 20);
}

TEST_F(AgentMindTest, GoesAroundWhatIsInItsWay) {
    Tactic ram;
    ram.ContactAttack = true;
    Tactic ahead;
    ahead.Requirement = When(AiQuantity::TargetDistance, -1, -1);
    ahead.Next = ram;
    MakeRock({0, 400});
    AgentController& agent = MakeReadyAgent({}, [&](AgentController& made) { made.Tactics = {ahead}; });
    MovePlayerTo({0, 900});
    Anger(agent);
    float nearest = 1e9f;
    for (int i = 0; i < 200 && Distance(PlaceOf(agent), {0, 900}) > 150; ++i) {
        Sail(0.1f);
        nearest = std::min(nearest, Distance(PlaceOf(agent), {0, 400}));
    }
    EXPECT_LT(Distance(PlaceOf(agent), {0, 900}), 150);
    EXPECT_GT(nearest, 38) << "it touched the rock";
}

TEST_F(AgentMindTest, RamsOncePerAttack) {
    Tactic ram;
    ram.ContactAttack = true;
    Tactic ahead;
    ahead.Requirement = When(AiQuantity::TargetDistance, -1, -1);
    ahead.Next = ram;
    AgentController& agent = MakeReadyAgent({}, [&](AgentController& made) {
        made.Tactics = {ahead};
        made.PrimaryWeapon = MakeWeapon(WeaponKind::Ram, 12);
    });
    Collider& hull = *Vessel.Object.Get<Collider>();
    agent.OnContact(hull);
    EXPECT_TRUE(Player.Wounds.empty()) << "it has no target yet";
    Anger(agent);
    Sail(0.1f);
    ASSERT_TRUE(agent.InRamTactic);
    agent.OnContact(hull);
    agent.OnContact(hull);
    EXPECT_EQ(Player.Wounds, std::vector<float>{12});
}

TEST_F(AgentMindTest, HealsWhileItHasNoTarget) {
    Stay.Locus = PassionLocus::Hold;
    AgentController& agent = MakeReadyAgent({}, [&](AgentController& made) { made.Passions = {Stay}; });
    agent.TakeDamage(50.6f, {}, nullptr);
    EXPECT_EQ(agent.GetPercent(), 49);
    Sail(30);
    EXPECT_NEAR(agent.Health, 59.4f, 0.1f);
    Anger(agent);
    Sail(3);
    EXPECT_NEAR(agent.Health, 59.4f, 0.1f);
}

TEST_F(AgentMindTest, DiesOnceAndGoes) {
    AgentController& agent = MakeReadyAgent({});
    const Ref<GameObject> object = agent.Object();
    agent.TakeDamage(130, {}, nullptr);
    EXPECT_EQ(agent.Health, 0);
    EXPECT_TRUE(agent.IsDead);
    EXPECT_FALSE(object) << "there is no animation to wait for";
    EXPECT_TRUE(Place.Agents.empty());
}

}  // namespace

}  // namespace vaylorn
