#include "ai/ActorTest.h"
#include "ai/weapons/AgentWeapon.h"
#include "chart/IGameConfiguration.h"
#include "narrative/above/ICharacterProvider.h"
#include "state/IGameState.h"
#include "world/shots/ProximitySensor.h"
#include "world/vessel/VesselHeatSupplyTicker.h"

namespace vaylorn {
namespace {

class WeaponTest : public ActorTest {
protected:
    WeaponTest() { Characters.StartNewCharacter("Ida Harrow", true, "", false); }

    /// In the middle of the boat; its shots go ahead.
    AgentWeapon& Arm(Boat& boat, const std::string& shot = "Shell") const {
        auto& weapon = World::Get().Create("gun", boat.GetTransform()).Add<AgentWeapon>();
        weapon.ProjectilePrefab =
            Assets::Find<Prefab>("prefabs/shots/" + shot)->Root().Get<ProjectileMotion>();
        weapon.Muzzle = weapon;
        weapon.Damage = 10;
        weapon.ProjectileSpeed = 400;
        weapon.Range = 1000;
        boat.PrimaryWeapon = weapon;
        if (boat.OwnerTag == tags::Player) boat.HeatSink = &Voyage;
        return weapon;
    }
    /// Those in flight.
    static std::vector<Ref<ProjectileMotion>> Shots() {
        std::vector<Ref<ProjectileMotion>> shots = World::Get().FindAll<ProjectileMotion>();
        std::erase_if(shots, [](const auto& shot) { return shot->IsStopped(); });
        return shots;
    }
    static ProjectileMotion& OneShot(Boat& boat) {
        boat.FirePrimary();
        return *Shots().back();
    }

    ICharacterProvider& Characters = Services.Resolve<ICharacterProvider>();
    VesselHeatSupplyTicker& Voyage = Services.Resolve<VesselHeatSupplyTicker>();
};

TEST_F(WeaponTest, AVolleySpreadsAndSharesItsPush) {
    Boat& boat = MakeBoat();
    Boat& target = MakeBoat({0, 60}, tags::Agent);
    AgentWeapon& weapon = Arm(boat);
    weapon.ProjectileCount = 5;
    weapon.Knockback = 100;
    weapon.Recoil = 30;
    boat.Fire(true);
    EXPECT_EQ(boat.Body->Velocity, Vec2F(0, -30));
    std::set<float> speeds;
    for (const Ref<ProjectileMotion>& shot : Shots()) {
        const Vec2F velocity = shot->Get<RigidBody>()->Velocity;
        EXPECT_NEAR(velocity.Angle(), 90, 20);
        EXPECT_NEAR(velocity.Length(), 400, 50);
        speeds.insert(velocity.Length());
    }
    EXPECT_EQ(speeds.size(), 5u);

    Sail(0.5f);
    EXPECT_EQ(target.Wounds, std::vector<float>(5, 10));
    EXPECT_NEAR(target.LastPush.Length(), 20, 0.01f);
    EXPECT_EQ(target.LastFoe, &boat);
    EXPECT_TRUE(boat.Wounds.empty()) << "shots spare who fired them";
    EXPECT_TRUE(Shots().empty());
}

TEST_F(WeaponTest, FiresBurstsAndCoolsDownUnlessTheGameIsPaused) {
    Boat& boat = MakeBoat();
    AgentWeapon& weapon = Arm(boat);
    weapon.ShotsPerBurst = 3;
    weapon.BurstInterval = 0.5f;
    weapon.Cooldown = 4;
    weapon.CooldownJitter = 0.25f;
    boat.Fire(true);
    Sail(0.4f);
    EXPECT_EQ(Shots().size(), 0u);
    IGameState& state = Services.Resolve<IGameState>();
    state.IsPaused = true;
    Sail(1);
    state.IsPaused = false;
    EXPECT_EQ(Shots().size(), 0u);
    Sail(0.2f);
    EXPECT_EQ(Shots().size(), 1u);
    Sail(1);
    EXPECT_EQ(Shots().size(), 3u);
    boat.Fire(true);
    Sail(2.8f);
    EXPECT_TRUE(weapon.Busy);
    Sail(2.4f);
    EXPECT_FALSE(weapon.Busy);

    // Switched off in the middle of it, as in port.
    boat.Fire(true);
    boat.Object().SetActive(false);
    Sail(0.1f);
    boat.Object().SetActive(true);
    Sail(5.2f);
    EXPECT_FALSE(weapon.Busy);
}

TEST_F(WeaponTest, ABurstOfNothingOnlyCoolsDown) {
    Boat& boat = MakeBoat();
    AgentWeapon& weapon = Arm(boat);
    weapon.ShotsPerBurst = 0;
    weapon.Cooldown = 1;
    boat.Fire(true);
    Sail(0.5f);
    EXPECT_TRUE(weapon.Busy && Shots().empty());
    Sail(0.7f);
    EXPECT_FALSE(weapon.Busy);

    weapon.ShotsPerBurst = 1;
    weapon.SpeedScale = 0.5f;
    EXPECT_NEAR(OneShot(boat).Get<RigidBody>()->Velocity.Length(), 200, 0.1f);
}

TEST_F(WeaponTest, OnlyThePlayersWeaponsHeatTheEngine) {
    Boat& agent = MakeBoat({500, 0}, tags::Agent);
    Arm(agent).HeatCost = 30;
    agent.Fire(true);
    EXPECT_EQ(Characters.Current()->Heat(), 0);

    Boat& boat = MakeBoat();
    AgentWeapon& weapon = Arm(boat);
    weapon.HeatCost = 30;
    boat.Fire(true);
    EXPECT_EQ(Characters.Current()->Heat(), 30);
    Services.Resolve<IGameState>().IsPaused = true;
    weapon.Busy = false;
    boat.Fire(true);
    EXPECT_FALSE(weapon.Busy) << "without energy nothing happens";
    EXPECT_EQ(Shots().size(), 2u);
}

TEST_F(WeaponTest, ShotsEndWhereTheirRangeEnds) {
    Boat& boat = MakeBoat();
    Arm(boat).Range = 200;
    OneShot(boat);
    Sail(0.48f);
    ASSERT_EQ(Shots().size(), 1u);
    EXPECT_NEAR(Shots()[0]->GetTransform().WorldPosition().Y, 192, 9);
    Sail(0.1f);
    EXPECT_TRUE(Shots().empty());
}

TEST_F(WeaponTest, HomingShotsTurnTowardsTheOtherSideAndKeepTheirSpeed) {
    Boat& boat = MakeBoat();
    AgentWeapon& weapon = Arm(boat);
    Boat& target = MakeBoat({300, 500}, tags::Agent);
    const auto hits = [&] {
        weapon.Busy = false;
        ProjectileMotion& shot = OneShot(boat);
        Sail(0.5f);
        EXPECT_NEAR(shot.Get<RigidBody>()->Velocity.Length(), 400, 1);
        Sail(1.5f);
        return !std::exchange(target.Wounds, {}).empty();
    };
    EXPECT_FALSE(hits());
    weapon.HomingStrength = 1000;
    weapon.HomingRadius = 700;
    weapon.HomingAngle = 45;
    EXPECT_TRUE(hits());
    weapon.HomingAngle = 10;
    EXPECT_FALSE(hits()) << "it is outside the cone";

    // An easy game helps the player to aim.
    weapon.HomingStrength = 0;
    weapon.Homing = true;
    Services.Resolve<IGameConfiguration>().AimAssistForceLevels = {0, 2000};
    Services.Resolve<IGameConfiguration>().AimAssistRangeLevels = {0, 700};
    Services.Resolve<IGameConfiguration>().AimAssistAngleLevels = {0, 90};
    EXPECT_FALSE(hits());
    Characters.Current()->PlayerLevel = 1;
    EXPECT_TRUE(hits());
}

TEST_F(WeaponTest, HelpLetsThePlayersShotsHitThatWouldHaveMissed) {
    constexpr int32_t asUsual = 0, withHelp = 1, withoutHelp = 2;
    const std::map<int32_t, std::vector<float>> degreesThatHit = {
        {withoutHelp, {0}}, {asUsual, {0, 6}}, {withHelp, {0, 6, 16}}};
    Boat& boat = MakeBoat();
    for (const char* gun : {"HarpoonGun", "DeckCannon"}) {
        const Ref<AgentWeapon> item =
            Assets::Load<GameObject>("prefabs/items/" + std::string(gun))->Get<AgentWeapon>();
        AgentWeapon& weapon = World::Get().Instantiate(item, boat.GetTransform());
        weapon.ProjectileCount = 1;
        boat.PrimaryWeapon = weapon;
        for (const auto& [level, expected] : degreesThatHit) {
            Characters.Current()->PlayerLevel = level;
            std::vector<float> hits;
            for (const float degrees : {0.0f, 6.0f, 16.0f, 30.0f}) {
                Boat& target = MakeBoat(Vec2F::FromAngle(90 + degrees, 450), tags::Agent);
                boat.GetTransform().Position = {};
                boat.Body->Velocity = {};
                OneShot(boat);
                Sail(1.2f);
                if (!target.Wounds.empty()) hits.push_back(degrees);
                World::Get().Destroy(target.Object());
            }
            EXPECT_EQ(hits, expected) << gun << ", level " << level;
        }
    }
}

TEST_F(WeaponTest, ExplosionsHurtLessFartherAwayAndSetMinesOff) {
    Boat& boat = MakeBoat({0, -300});
    Arm(boat);
    Boat& hit = MakeBoat({0, 0}, tags::Agent);
    Boat& near = MakeBoat({75, -20}, tags::Agent);
    Boat& far = MakeBoat({150, 0}, tags::Agent);
    ProjectileMotion& shot = OneShot(boat);
    shot.ExplosionRadius = 100;
    shot.ExplosionDamage = 40;
    shot.ExplosionPush = 50;
    Sail(1);
    ASSERT_EQ(hit.Wounds.size(), 2u);
    EXPECT_EQ(hit.Wounds[0], 10);
    ASSERT_EQ(near.Wounds.size(), 1u);
    EXPECT_NEAR(near.Wounds[0], 25, 3) << "half of it at the rim";
    EXPECT_GT(near.LastPush.X, 20);
    EXPECT_TRUE(far.Wounds.empty());
}

TEST_F(WeaponTest, ATetheredShotGoesOffWhenItsOwnerLetsItOrItsTimeIsOver) {
    Boat& boat = MakeBoat();
    AgentWeapon& weapon = Arm(boat);
    weapon.Kind = WeaponKind::Tethered;
    weapon.ProjectileSpeed = 50;
    weapon.ActiveTime = 3;
    weapon.ArmDelay = 0.5f;
    weapon.FuseTime = 0.2f;
    const auto pull = [&] { weapon.FireOrDetonate(boat.OwnerTag, &Voyage, boat, false); };
    pull();
    ASSERT_EQ(Shots().size(), 1u);
    Sail(0.3f);
    pull();
    Sail(0.5f);
    EXPECT_EQ(Shots().size(), 1u) << "too early to let it go off";
    pull();
    Sail(0.3f);
    EXPECT_EQ(Shots().size(), 0u);

    pull();
    Sail(2.9f);
    EXPECT_EQ(Shots().size(), 1u);
    Sail(0.2f);
    EXPECT_EQ(Shots().size(), 0u);
    weapon.FireOrDetonate(boat.OwnerTag, &Voyage, boat, true);
    EXPECT_EQ(Shots().size(), 0u) << "an overheated weapon fires no new one";
}

class MineTest : public WeaponTest {
protected:
    MineTest() {
        AgentWeapon& weapon = Arm(Layer, "Mine");
        weapon.Kind = WeaponKind::ProximityMine;
        weapon.ProjectileSpeed = 0;
        weapon.ActiveTime = 10;
        weapon.ArmDelay = 1;
        weapon.FuseTime = 0.5f;
        weapon.AlarmRadius = 100;
        OneShot(Layer);
        Layer.GetTransform().Position = {0, -1000};
    }

    Boat& Layer = MakeBoat();
};

TEST_F(MineTest, WaitsForSomebodyToComeClose) {
    Sail(1.1f);
    Boat& victim = MakeBoat({80, 0}, tags::Agent);
    Sail(0.4f);
    EXPECT_TRUE(victim.Wounds.empty());
    Sail(0.2f);
    EXPECT_FALSE(victim.Wounds.empty());
    EXPECT_TRUE(Shots().empty());
}

TEST_F(MineTest, GoesOffByItselfInTheEnd) {
    Sail(11.4f);
    EXPECT_EQ(Shots().size(), 1u);
    Sail(0.2f);
    EXPECT_TRUE(Shots().empty());
    Sail(4);
    EXPECT_FALSE(World::Get().FindFirst<ProjectileMotion>()) << "nothing stays when the smoke is gone";
}

TEST_F(MineTest, CanBeShot) {
    Boat& boat = MakeBoat({0, -200});
    Arm(boat);
    OneShot(boat);
    Sail(1);
    EXPECT_TRUE(Shots().empty());
}

}  // namespace
}  // namespace vaylorn
