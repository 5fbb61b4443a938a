#include "presentation/runtime/DistanceCullers.h"

#include "presentation/runtime/ParticleEmissionScaler.h"
#include "presentation/runtime/ReferencePoint.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

class Prop : public Component {
public:
    FIELDS_HERE(Component)
};

class DistanceCullerTest : public EngineTest {
protected:
    DistanceCullerTest() {
        ReferencePoint::Position = {};
        world.Create("reference").Add<ReferencePoint>();
    }
    GameObject& Create(const std::string& name, Vec3F position, Ref<Transform> parent = nullptr) {
        GameObject& object = world.Create(name, parent);
        object.GetTransform().Position = position;
        return object;
    }
    World& world = World::Get();
};

TEST_F(DistanceCullerTest, MeasuresFromAnObjectThatMayComeLater) {
    RunFrames(2);
    EXPECT_FALSE(ReferencePoint::Target);
    GameObject& target = Create(ReferencePoint::TargetName, {5, 6, 7});
    RunFrames(2);
    EXPECT_EQ(ReferencePoint::Position, Vec3F(5, 6, 7));
    world.Destroy(target);
    RunFrames();
    EXPECT_EQ(ReferencePoint::Position, Vec3F(5, 6, 7));
}

TEST_F(DistanceCullerTest, SwitchesFarChildrenAndLightsOff) {
    GameObject& root = Create("root", {0, 0});
    GameObject& near = Create("near", {2500, 0, 9999}, root.GetTransform());
    GameObject& far = Create("far", {0, 2501}, root.GetTransform());
    GameObject& hidden = Create("hidden", {0, 0}, root.GetTransform());
    hidden.SetActive(false);
    root.Add<DistanceChildCuller>();
    GameObject& lamp = Create("lamp", {2400, 0});
    auto& light = lamp.Add<Light>();
    lamp.Add<DistanceLightCuller>();
    EXPECT_EQ(light.BounceIntensity, 0);
    RunFrames(5);
    EXPECT_TRUE(near.IsActive());
    EXPECT_FALSE(far.IsActive());
    EXPECT_FALSE(hidden.IsActive()) << "what the scene hid stays hidden";
    EXPECT_TRUE(light.IsEnabled());
    ReferencePoint::Position = {-1, 2501};
    RunFrames(5);
    EXPECT_TRUE(far.IsActive());
    EXPECT_FALSE(near.IsActive());
    EXPECT_FALSE(light.IsEnabled());
}

TEST_F(DistanceCullerTest, ExaminesFiveBehavioursAFrame) {
    for (const int32_t count : {3, 12}) {
        GameObject& root = Create("root", {0, 0});
        for (int32_t i = 0; i < count; ++i) Create("prop", {0, 0, 2000}, root.GetTransform()).Add<Prop>();
        root.SetActive(false);
        auto& culler = root.Add<DistanceBehaviourCuller>();
        culler.Kind = "Prop";
        root.SetActive(true);
        std::vector<int64_t> switchedOff;
        for (int32_t frame = 0; frame < 3; ++frame) {
            RunFrames();
            switchedOff.push_back(std::count(culler.Enabled.begin(), culler.Enabled.end(), false));
        }
        EXPECT_EQ(switchedOff,
                  count == 3 ? std::vector<int64_t>({3, 3, 3}) : std::vector<int64_t>({5, 10, 12}));
        EXPECT_EQ(culler.WindowStart, 0u);
        EXPECT_FALSE(culler.Behaviours[0]->IsEnabled());
    }
}

TEST_F(DistanceCullerTest, ActivatesWhatIsNearTheTarget) {
    GameObject& object = Create("object", {0, 0, 1501});
    GameObject& child = Create("child", {0, 0}, object.GetTransform());
    child.Add<Light>();
    auto& prop = object.Add<Prop>();
    object.SetActive(false);
    auto& activator = object.Add<ProximityActivator>();
    activator.BehaviourKind = "Prop";
    activator.ChildKind = "Light";
    object.SetActive(true);
    RunFrames();
    EXPECT_TRUE(prop.IsEnabled()) << "nothing happens without a target";
    GameObject& target = Create(ReferencePoint::TargetName, {0, 0});
    RunFrames(2);
    EXPECT_FALSE(prop.IsEnabled());
    EXPECT_FALSE(child.IsActive());
    target.GetTransform().Position.Z = 10;
    RunFrames();
    EXPECT_TRUE(prop.IsEnabled());
    EXPECT_TRUE(child.IsActive());
}

TEST_F(DistanceCullerTest, HalvesEmissionUnlessTheSceneSaysOtherwise) {
    for (const auto& [factor, rate] : {std::pair(1.0f, 1.5f), {2.0f, 6.0f}}) {
        GameObject& object = world.Create("smoke");
        object.SetActive(false);
        object.Add<ParticleSystem>().RateMultiplier = 3;
        object.Add<ParticleEmissionScaler>().Factor = factor;
        object.SetActive(true);
        EXPECT_EQ(object.Get<ParticleSystem>()->RateMultiplier, rate);
    }
}

}  // namespace
}  // namespace vaylorn
