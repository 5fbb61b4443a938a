#include "ai/ActorTest.h"
#include "chart/IGameConfiguration.h"
#include "game/IGameState.h"
#include "rules/KnownQualities.h"
#include "world/ICharacterProvider.h"
#include "world/TickSource.h"
#include "world/VesselHeatSupplyTicker.h"
#include "world/shots/ZoneTriggerNotifier.h"

namespace vaylorn {
namespace {

class HazardTest : public ActorTest {
protected:
    HazardTest() { Characters.StartNewCharacter("Ida Harrow", true, "", false); }
    int32_t Hull() const { return Characters.Current()->GetEffectiveLevel(Known.Quality131237()); }

    ICharacterProvider& Characters = Services.Resolve<ICharacterProvider>();
    IKnownQualities& Known = Services.Resolve<IKnownQualities>();
    IGameConfiguration& Configuration = Services.Resolve<IGameConfiguration>();
    IGameState& State = Services.Resolve<IGameState>();
};

TEST_F(HazardTest, AZoneHurtsWhoIsInItAndChangesTheVoyage) {
    Configuration.ZoneStreamCountA = Configuration.ZoneStreamCountB = 2;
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
    const auto held = [&] { return Characters.Current()->GetEffectiveLevel(Known.Quality132096()); };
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

}  // namespace
}  // namespace vaylorn
