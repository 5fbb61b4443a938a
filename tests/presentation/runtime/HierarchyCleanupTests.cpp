#include "presentation/runtime/HierarchyCleanup.h"

#include "support/EngineTest.h"

namespace vaylorn {
namespace {

class Lent final : public Component, public IReleasable {
public:
    FIELDS_HERE(Component)
    void Release() override { IsReleased = true; }
    bool IsReleased = false;
};

using HierarchyCleanupTest = EngineTest;

TEST_F(HierarchyCleanupTest, DestroysOrReleasesTheChildren) {
    Transform& parent = World::Get().Create("Parent").GetTransform();
    World::Get().Create("Plain").GetTransform().SetParent(parent);
    const Ref<Lent> lent = World::Get().Create("Lent").Add<Lent>();
    lent->Object().GetTransform().SetParent(parent);

    HierarchyCleanup::DestroyChildren(parent);
    EXPECT_EQ(parent.ChildCount(), 1u);
    EXPECT_TRUE(lent && lent->IsReleased);
    HierarchyCleanup::DestroyChildObjects(parent);
    EXPECT_EQ(parent.ChildCount(), 0u);
    EXPECT_FALSE(lent);
}

}  // namespace
}  // namespace vaylorn
