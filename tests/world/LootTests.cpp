#include "engine/objects/Prefab.h"
#include "world/VesselTest.h"
#include "world/things/Discovery.h"

namespace vaylorn {
namespace {

TEST_F(VesselTest, TheShipHaulsACrateAboard) {
    GameObject& placed = World::Get().Instantiate(Assets::Load<Prefab>("prefabs/things/Crate")->Root());
    const Ref<GameObject> crate = placed;
    placed.GetTransform().SetWorldPosition(Position() + Vec2F(0, 100));
    Set(Known.Quality131237(), Level(Known.Quality132352()));
    const int32_t before = Level(Known.Quality132088()) + Level(Known.Quality140391());
    RunFrames(5);
    EXPECT_TRUE(Notice().IsShowing());
    Play("tap F\n");
    EXPECT_FALSE(crate);
    EXPECT_GT(Level(Known.Quality132088()) + Level(Known.Quality140391()), before);
    RunSeconds(1);
    EXPECT_NE(Said(), "");
}

}  // namespace
}  // namespace vaylorn
