#include "ai/ActorTest.h"
#include "chart/IGameConfiguration.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "support/StubVessel.h"
#include "world/TickSource.h"
#include "world/shots/CollisionDamageHandler.h"
#include "world/shots/ZoneTriggerNotifier.h"
#include "world/vessel/VesselHeatSupplyTicker.h"

namespace vaylorn {
namespace {

class HazardTest : public ActorTest {
protected:
    HazardTest() { Characters.StartNewCharacter("Ida Harrow", true, "", false); }
    int32_t Hull() const { return Characters.Current()->GetEffectiveLevel(Known.Hull()); }

    ICharacterProvider& Characters = Services.Resolve<ICharacterProvider>();
    IKnownQualities& Known = Services.Resolve<IKnownQualities>();
    IGameConfiguration& Configuration = Services.Resolve<IGameConfiguration>();
    IGameState& State = Services.Resolve<IGameState>();
};

TEST_F(HazardTest, AZoneHurtsWhoIsInItAndChangesTheVoyage) {
    Configuration.ZoneDamageTicks = Configuration.ZoneEffectTicks = 2;
    auto& supplies = Services.Resolve<VesselHeatSupplyTicker>();
    const int32_t reserve = 132096;
    GameObject& object = World::Get().Create("fumes");
    auto& area = object.Add<CircleCollider>();
    area.Radius = 100;
    area.IsTrigger = true;
    auto& zone = object.Add<ZoneTriggerNotifier>();
    zone.DamageOverTime = zone.SuppliesCosumptionChange = zone.PeriodicQEffectChance = true;
    zone.Damage = 3;
    zone.ConsumptionMultiplier = 2;
    zone.Chance = 101;
    const auto gain = [&](int32_t amount) {
        SerializedQualityEffect effect;
        effect.QualityId = reserve;
        effect.Value = amount;
        return std::vector{effect};
    };
    zone.EnterEffects = gain(10);
    zone.PeriodicEffects = gain(1);
    zone.ExitEffects = gain(-5);
    const auto held = [&] { return Characters.Current()->GetEffectiveLevel(Known.ReserveSupplies()); };
    const int32_t before = held();

    Boat& agent = MakeBoat({50, 0}, tags::Agent);
    Sail(2.1f);
    EXPECT_EQ(agent.Wounds, std::vector<float>{3});
    EXPECT_EQ(held(), before);
    Boat& vessel = MakeBoat({-50, 0});
    World::Get().Create("bow", vessel.GetTransform()).Tag = tags::Player;
    vessel.GetTransform().Child(0).Object().Add<CircleCollider>().Radius = 5;
    Sail(0.1f);
    EXPECT_EQ(held(), before + 10) << "once, although the vessel has two parts";
    EXPECT_EQ(supplies.ConsumptionMultiplier(), 2);
    Sail(2);
    EXPECT_EQ(vessel.Wounds, std::vector<float>{3});
    EXPECT_EQ(held(), before + 11);
    vessel.GetTransform().Position = {-500, 0};
    Sail(0.1f);
    EXPECT_EQ(held(), before + 6);
    EXPECT_EQ(supplies.ConsumptionMultiplier(), 1);

    vessel.GetTransform().Position = {-50, 0};
    Sail(0.1f);
    EXPECT_EQ(supplies.ConsumptionMultiplier(), 2);
    World::Get().Destroy(object);
    Sail(0.1f);
    EXPECT_EQ(supplies.ConsumptionMultiplier(), 1) << "the zone ended around the vessel";
}

class CollisionTest : public HazardTest {
protected:
    CollisionTest() {
        Given.BindInstance(Provider).As<IVesselProvider>();
        Given.BindInstance(State);
        Given.BindInstance(Characters);
        Given.BindInstance(Known);
        Given.BindInstance(Configuration);
        World::Get().SetServices(&Given);
        Configuration.ImpactDamageMultiplier = 1;
        Configuration.ImpactDamageLight = 1;
        Configuration.ImpactDamageMedium = 2;
        Configuration.ImpactDamageHeavy = 5;
    }
    /// What the vessel loses when it runs into that.
    int32_t Bump(const std::string& material, Vec2F velocity = {0, 100}) {
        Characters.Current()->SetQualityValue(Known.Hull(), 50);
        GameObject& cliff = World::Get().Create("cliff");
        cliff.GetTransform().Position = velocity.Normalized() * 45;
        auto& shape = cliff.Add<CircleCollider>();
        shape.Radius = 20;
        if (!material.empty()) shape.Material = Assets::Load<PhysicsMaterial>("surfaces/" + material);
        Boat& boat = MakeBoat({}, Tag);
        boat.Object().Add<CollisionDamageHandler>();
        boat.Body->Velocity = velocity;
        Sail(0.3f);
        World::Get().Destroy(boat.Object());
        World::Get().Destroy(cliff);
        return 50 - Hull();
    }

    std::string_view Tag = tags::Player;
    StubVessel Provider;
    Container Given;
};

TEST_F(CollisionTest, HurtsByWhatItHitsAndHowFastItGoes) {
    const struct {
        const char* Material;
        std::array<int32_t, 3> AtSpeed;
        int32_t InOverdrive;
    } cases[] = {{"Shore", {0, 0, 1}, 2}, {"Rock", {0, 1, 2}, 5}, {"Reef", {1, 2, 2}, 5}, {"", {0, 0, 0}, 0}};
    for (const auto& [material, atSpeed, inOverdrive] : cases) {
        SCOPED_TRACE(material);
        for (size_t i = 0; i < atSpeed.size(); ++i) {
            Provider.Band = static_cast<VesselSpeedBand>(i + 1);
            EXPECT_EQ(Bump(material), atSpeed[i]);
        }
        State.IsOverdriveMode = true;
        EXPECT_EQ(Bump(material), inOverdrive);
        State.IsOverdriveMode = false;
    }
    Tag = tags::Agent;
    EXPECT_EQ(Bump("Reef"), 0) << "an agent's bumps are its own";
}

TEST_F(CollisionTest, ASecondBumpRightAfterTheFirstCostsNothing) {
    Configuration.ImpactCooldown = 1;
    Characters.Current()->SetQualityValue(Known.Hull(), 50);
    Boat& boat = MakeBoat();
    auto& handler = boat.Object().Add<CollisionDamageHandler>();
    auto& reef = World::Get().Create("reef").Add<CircleCollider>();
    reef.GetTransform().Position = {500, 0};
    reef.Material = Assets::Load<PhysicsMaterial>("surfaces/Reef");
    const auto bump = [&] {
        handler.OnCollisionEnter({reef, nullptr, {{10, 0}}});
        return Hull();
    };
    EXPECT_EQ(bump(), 49);
    EXPECT_EQ(bump(), 49);
    Sail(1.1f);
    EXPECT_EQ(bump(), 48);
    Sail(1.1f);
    reef.Object().Add<ImpactIgnoreMarker>().IsOn = true;
    EXPECT_EQ(bump(), 48);
}

}  // namespace
}  // namespace vaylorn
