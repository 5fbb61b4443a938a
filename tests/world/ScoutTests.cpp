#include "world/ThingsTest.h"
#include "world/things/scouts/SectorSpawner.h"

namespace vaylorn {

namespace {

constexpr int32_t gull = 133598;

class ScoutTest : public ThingsTest {
protected:
    ScoutTest() {
        Services.BindInstance(Harbour).As<IVesselProvider>();
        Share<IEquipmentService, IHudButtonBarPresenter, IQualityChangeSource, IRegionDataLookup,
              ScoutLibrary, VesselHeatSupplyTicker>();
        Scouts = Sea.Make<SectorSpawner>();
        Scouts->Initialize();
        Captain().SuppliesFraction = 0.9f;
    }
    void Perch() {
        const Shared<Quality> scout = Services.Resolve<IQualityRepository>().Get(gull);
        Captain().ChangeQuality(scout, 1);
        Services.Resolve<IEquipmentService>().EquipEntityById(*scout, true);
    }
    void Launch() { Play("tap R"); }

    std::unique_ptr<SectorSpawner> Scouts;
};

TEST_F(ScoutTest, NobodyIsSentFromAnEmptyPerch) {
    for (const Shared<EquipmentSlot>& slot : Captain().EquipmentSlots) Captain().Unequip(slot, true);
    Launch();
    EXPECT_FALSE(Scouts->IsScoutOut());
    EXPECT_FLOAT_EQ(Captain().SuppliesFraction, 0.9f);
}

TEST_F(ScoutTest, ItIsFedFromAllThatIsAboard) {
    Perch();
    const Shared<Quality> supplies = Services.Resolve<IKnownQualities>().Supplies();
    Captain().SuppliesFraction = 0.1f;
    Captain().SetQualityValue(supplies, 0);
    Launch();
    EXPECT_FALSE(Scouts->IsScoutOut());
    Captain().SetQualityValue(supplies, 10);
    Launch();
    EXPECT_TRUE(Scouts->IsScoutOut());
    EXPECT_EQ(Captain().GetEffectiveLevel(supplies), 9);
}

TEST_F(ScoutTest, OnceTaughtItTouchesNoSupplies) {
    Perch();
    const IKnownQualities& known = Services.Resolve<IKnownQualities>();
    Captain().SetQualityValue(known.FreeScouting(), 1);
    Captain().SetQualityValue(known.Supplies(), 0);
    Captain().SuppliesFraction = 0.1f;
    Launch();
    EXPECT_FLOAT_EQ(Captain().SuppliesFraction, 0.1f);
    Services.Resolve<GameEventHub>().OnSuppliesFractionChanged(0);
    EXPECT_TRUE(Scouts->IsScoutOut()) << "an empty larder is nothing to it";
}

TEST_F(ScoutTest, TheScoutEatsFliesAndComesBackWithNews) {
    Perch();
    GameObject& wreck = World::Get().Create("Wreck");
    wreck.GetTransform().Position = Ship().GetTransform().WorldPosition() + Vec3F(900, 0);
    auto& thing = wreck.Add<Discovery>();
    Launch();
    EXPECT_TRUE(Scouts->IsScoutOut());
    EXPECT_LT(Captain().SuppliesFraction, 0.9f);
    RunSeconds(6.5f);
    EXPECT_FALSE(Scouts->IsScoutOut());
    EXPECT_TRUE(thing.Charted);
}

TEST_F(ScoutTest, ItIsCalledBackWhenTheSuppliesAreGone) {
    Perch();
    Launch();
    ASSERT_TRUE(Scouts->IsScoutOut());
    Services.Resolve<GameEventHub>().OnSuppliesFractionChanged(0);
    EXPECT_FALSE(Scouts->IsScoutOut());
}

}  // namespace

}  // namespace vaylorn
