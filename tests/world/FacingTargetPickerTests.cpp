#include "engine/objects/Prefab.h"
#include "engine/physics/Collider.h"
#include "support/EngineTest.h"
#include "world/shots/FacingTargetPicker.h"

namespace vaylorn {
namespace {

class FacingTargetPickerTest : public EngineTest {
protected:
    FacingTargetPickerTest() {
        Assets::Clear();
        RegisterObjectTypes();
        WriteAsset("layers.json", R"({"type": "Layers", "Names": {"8": "Whale"}})");
    }
    static GameObject& Place(const std::string& name, float degreesOff, float distance = 100,
                             int32_t layer = 8) {
        GameObject& object = World::Get().Create(name);
        object.Layer = layer;
        object.GetTransform().Position = Vec2F::FromAngle(90 - degreesOff, distance);
        object.Add<CircleCollider>();
        return object;
    }
    std::string Pick(float cone) const {
        const Ref<Transform> target = Picker.PickFacingTarget("Whale", 200, cone, Origin.GetTransform());
        return target ? target->Object().Name : "";
    }

    FacingTargetPicker Picker;
    GameObject& Origin = World::Get().Create("origin");
};

TEST_F(FacingTargetPickerTest, PicksWhatLiesMostNearlyAhead) {
    EXPECT_EQ(Pick(180), "");
    Place("behind", 170);
    Place("beside", 89);
    EXPECT_EQ(Pick(0), "");
    EXPECT_EQ(Pick(45), "");
    EXPECT_EQ(Pick(90), "beside");
    Place("ahead", 20);
    Place("twin", 20);
    Place("too far", 0, 250);
    Place("no whale", 0, 100, 0);
    EXPECT_EQ(Pick(90), "ahead");
    Origin.GetTransform().Angle = 180;
    EXPECT_EQ(Pick(45), "behind");
}

TEST_F(FacingTargetPickerTest, GivesThePointToAimAt) {
    const GameObject& whale = Place("whale", 0);
    GameObject& heart = World::Get().Create("heart", whale.GetTransform());
    heart.Add<AimPoint>();
    EXPECT_EQ(Pick(45), "heart");
    heart.SetActive(false);
    EXPECT_EQ(Pick(45), "whale");
}

TEST(HeadingTest, ATurnGoesPartOfTheWay) {
    Transform& ship = World::Get().Create("Ship").GetTransform();
    Transform& target = World::Get().Create("Target").GetTransform();
    target.SetWorldPosition({-100, 0, 0});
    for (const auto& [percent, heading] : {std::pair(0.f, 0.f), {50.f, 45.f}, {100.f, 90.f}})
        EXPECT_NEAR(FacingTargetPicker().GetTurnHeading(percent, ship, target), heading, 0.01f);
    World::Get().Clear();
}

}  // namespace
}  // namespace vaylorn
