#include "engine/objects/Prefab.h"
#include "world/VesselTest.h"
#include "world/things/Discovery.h"

namespace vaylorn {
namespace {

TEST_F(VesselTest, TheShipHaulsACrateAboard) {
    GameObject& placed = World::Get().Instantiate(Assets::Load<Prefab>("prefabs/things/Crate")->Root());
    const Ref<GameObject> crate = placed;
    placed.GetTransform().SetWorldPosition(Position() + Vec2F(0, 100));
    Set(Known.Hull(), Level(Known.MostHull()));
    const int32_t before = Level(Known.Supplies()) + Level(Known.Fuel());
    RunFrames(5);
    EXPECT_TRUE(Notice().IsShowing());
    Play("tap F\n");
    EXPECT_FALSE(crate);
    EXPECT_GT(Level(Known.Supplies()) + Level(Known.Fuel()), before);
    RunSeconds(1);
    EXPECT_NE(Said(), "");
}

}  // namespace
}  // namespace vaylorn
