#include "ai/AgentTest.h"
#include "ai/weapons/AgentWeapon.h"
#include "ai/weapons/AgentWeaponMount.h"

namespace vaylorn {
namespace {

class TurretTest : public AgentTest {
protected:
    /// An agent that fights without moving, with a turret that points north.
    AgentWeaponMount& MakeTurret() {
        AgentController& agent = MakeReadyAgent({}, [&](AgentController& made) {
            made.Tactics = {Stand};
            made.MaxForwardInput = made.MaxReverseInput = made.AngularThrust = made.LateralThrust = 0;
        });
        GameObject& object = World::Get().Create("turret", agent.GetTransform());
        object.SetActive(false);
        auto& mount = object.Add<AgentWeaponMount>();
        mount.Agent = agent;
        mount.Turret = object.GetTransform();
        mount.TurnTime = 30;
        mount.Weapon = Assets::Find<Prefab>("prefabs/agents/Popgun")->Root().Get<AgentWeapon>();
        object.SetActive(true);
        Sail(0.1f);
        mount.Weapon->Measures.clear();
        mount.Weapon->Range = 400;
        return mount;
    }
    void Provoke(const AgentWeaponMount& turret, const Boat& foe, int32_t more) const {
        const auto threshold = static_cast<int32_t>(Configuration.WrathThreshold);
        turret.Agent->Get<WrathProvocationManager>()->AddProvocation(foe.Object(), threshold + more, 1000);
    }

    Tactic Stand;
};

TEST_F(TurretTest, AimsAtTheWorstOffenderInReach) {
    AgentWeaponMount& turret = MakeTurret();
    Boat& far = MakeBoat({0, 2000});
    Boat& near = MakeBoat({300, 0});
    Boat& harmless = MakeBoat({-300, 0});
    Provoke(turret, far, 50);
    Provoke(turret, near, 0);
    Provoke(turret, harmless, -1);
    Sail(7);
    EXPECT_NEAR(AngleBetween(turret.Turret->Up(), Vec2F::Right), 0, 5);
    EXPECT_FALSE(near.Wounds.empty());
    EXPECT_TRUE(harmless.Wounds.empty());
}

TEST_F(TurretTest, FiresWhenItIsToldAndRestsWithoutItsWeapon) {
    AgentWeaponMount& turret = MakeTurret();
    turret.FireNow();
    EXPECT_TRUE(turret.Weapon->Busy);
    World::Get().Destroy(turret.Weapon->Object());
    turret.RestTarget = World::Get().Create("port").GetTransform();
    turret.RestTarget->Position = {900, 0};
    Sail(1);
    EXPECT_NEAR(AngleBetween(turret.Turret->Up(), Vec2F::Right), 0, 5);
}

TEST_F(TurretTest, IsGoneWithItsAgent) {
    AgentWeaponMount& turret = MakeTurret();
    turret.Agent->IsDead = true;
    Sail(0.1f);
    EXPECT_FALSE(turret.Weapon);
}

TEST_F(TurretTest, WhoEntersItsZoneProvokesAnAgentThatSeesIt) {
    Provocation trespass;
    trespass.Kind = ProvocationKind::ContactFrom;
    trespass.Amount = 10;
    AgentController& agent =
        MakeReadyAgent({}, [&](AgentController& made) { made.Provocations = {trespass}; });
    GameObject& zone = World::Get().Create("zone", agent.GetTransform());
    zone.Tag = tags::Provoking;
    zone.Layer = Layers::IndexOf(tags::Agent);
    auto& area = zone.Add<CircleCollider>();
    area.Radius = 200;
    area.IsTrigger = true;
    const auto wrathAgainst = [&](Boat& boat) {
        Sail(0.1f);
        EXPECT_TRUE(boat.InAgentLayerZone || State.AreShipObjectsOff);
        const auto& counts = agent.Get<WrathProvocationManager>()->Provocations();
        return counts.Contains(boat.Object()) ? counts.At(boat.Object()) : 0;
    };
    State.AreShipObjectsOff = true;
    EXPECT_EQ(wrathAgainst(MakeBoat({100, 0})), 0);
    State.AreShipObjectsOff = false;
    EXPECT_EQ(wrathAgainst(MakeBoat({-100, 0})), 10);
}

}  // namespace
}  // namespace vaylorn
