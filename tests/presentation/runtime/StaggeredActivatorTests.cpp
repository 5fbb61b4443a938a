#include "presentation/runtime/MaintenanceRegistry.h"
#include "presentation/runtime/StaggeredActivator.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

class StaggeredActivatorTest : public EngineTest {};

TEST_F(StaggeredActivatorTest, SwitchesAFewObjectsOnInEachFrame) {
    GameObject& region = World::Get().Create("region");
    auto& activator = region.Add<StaggeredActivator>();
    activator.PerFrame = 1;
    for (int i = 0; i < 5; ++i) activator.Objects.push_back(World::Get().Create("rock"));
    activator.Deactivate();
    const auto active = [&] {
        return std::count_if(activator.Objects.begin(), activator.Objects.end(),
                             [](const auto& object) { return object->IsActive(); });
    };
    EXPECT_EQ(active(), 0);
    activator.Activate();
    EXPECT_EQ(active(), 2);
    EXPECT_FALSE(StaggeredActivator::ActivationDone);
    RunFrames(2);
    EXPECT_EQ(active(), 5);
    EXPECT_TRUE(StaggeredActivator::ActivationDone);

    activator.Deactivate();
    activator.Activate();
    World::Get().Destroy(region);
    RunFrames(2);
    EXPECT_TRUE(StaggeredActivator::ActivationDone) << "nobody may wait for a region that is gone";
}

TEST_F(StaggeredActivatorTest, MaintenanceRunsOnceInFiveMinutes) {
    struct Wreck : IMaintained, Tracked {
        int Finished = 0;
        std::string MaintenanceName() const override { return "wreck"; }
        void Finish() override { ++Finished; }
    } wreck;
    for (int i = 0; i < 2; ++i) MaintenanceRegistry::Register(Ref<IMaintained>(&wreck));
    MaintenanceRegistry::StartCooldown();
    MaintenanceRegistry::StartCooldown();
    EXPECT_EQ(wreck.Finished, 1);
    RunFrames(static_cast<int>(MaintenanceRegistry::CooldownSeconds) * 10 + 2, 0.1f);
    EXPECT_TRUE(MaintenanceRegistry::IsIdle);
    MaintenanceRegistry::Entries.clear();
}

}  // namespace
}  // namespace vaylorn
