#include "support/InterfaceTest.h"
#include "ui/scrolling/RecyclingScroller.h"

namespace vaylorn {
namespace {

/// Items of 100 with gaps of 10, in a view of 250.
class RecyclingScrollerTest : public InterfaceTest {
protected:
    struct Source : Tracked, IRecyclingScrollerDataSource {
        int32_t Count = 10;
        Ref<RecyclingCellView> Prefab;
        int32_t GetItemCount(RecyclingScroller&) override { return Count; }
        float GetItemSize(RecyclingScroller&, int32_t) override { return 100; }
        RecyclingCellView& GetCellView(RecyclingScroller& list, int32_t, int32_t) override {
            return list.ObtainCellView(Prefab);
        }
    };

    RecyclingScrollerTest() {
        GameObject& object = MakeRect("List", {300, 250}).Object();
        object.Add<ScrollView>();
        List = object.Add<RecyclingScroller>();
        List->Spacing = 10;
        Items.Prefab = MakeRect("Cell", {}).Object().Add<RecyclingCellView>();
        List->SetDataSource(Items);
        List->CellCreated.Subscribe(*List, [this] { ++Created; });
        RunFrames();
    }
    /// How far below the view's upper edge the item begins.
    float TopOf(int32_t item) {
        Layout::Update();
        return List->View().Rect().WorldCorners()[1].Y -
               List->VisibleCellForItem(item)->Get<RectTransform>()->WorldCorners()[1].Y;
    }

    Source Items;
    Ref<RecyclingScroller> List;
    int Created = 0;
};

TEST_F(RecyclingScrollerTest, ShowsAnyPartOfALongListWithAFewCells) {
    EXPECT_EQ(List->ScrollSize(), 1090 - 250);
    EXPECT_EQ(List->ScrollPositionOfCell(3, CellEdge::Leading), 330);
    EXPECT_EQ(List->ScrollPositionOfCell(3, CellEdge::Trailing), 430);
    EXPECT_EQ(List->CellIndexAtPosition(210), 1);
    EXPECT_EQ(List->LastVisibleCellIndex(), 2);
    Items.Count = 100000;
    List->Reload();
    for (const int32_t item : {5, 4, 70000, 70001, 99990}) {
        List->JumpToItem(item);
        RunFrames();
        EXPECT_NEAR(TopOf(item), 10, 2.5) << item;
        EXPECT_NEAR(TopOf(item + 1), 120, 2.5) << item;
    }
    EXPECT_LE(Created, 4);
}

TEST_F(RecyclingScrollerTest, TakesJumpsThatLeadNowhere) {
    LogCapture logged;
    for (const int32_t count : {10, 2, 1, 0}) {
        Items.Count = count;
        List->Reload();
        int completed = 0;
        List->JumpToItem(500, {}, [&] { ++completed; });
        RunFrames(20);
        EXPECT_EQ(completed, 1);
        EXPECT_NEAR(List->ScrollPosition(), List->ScrollSize(), 0.5) << count;
        EXPECT_EQ(static_cast<bool>(List->VisibleCellForItem(count - 1)), count > 0);
    }
    List->SetLoop(true);
    RunFrames();
    EXPECT_EQ(logged.Text(), "");
}

TEST_F(RecyclingScrollerTest, LoopsWithoutASeamAndSnapsWhenItSlowsDown) {
    List->SetLoop(true);
    for (int32_t step = 1; step < 25; ++step) {
        List->JumpToItem(step % 10, {}, {}, LoopJumpMode::Forward);
        RunFrames();
        ASSERT_NEAR(TopOf(step % 10), 10, 0.1) << step;
    }
    std::vector<int32_t> snapped;
    List->Snapped.Subscribe(*List, [&](const SnappedCell& cell) { snapped.push_back(cell.ItemIndex); });
    List->SnapEnabled = true;
    List->SnapVelocityThreshold = 200;
    List->SnapJump.Tween = ScrollTween::Spring;
    List->SnapJump.Duration = 0.3f;
    List->SetLinearVelocity(9000);
    RunFrames(240, 1.0f / 60);
    ASSERT_EQ(snapped.size(), 1u);
    EXPECT_NEAR(TopOf(snapped[0]), 10, 0.1);

    List->SetScrollPosition(List->ScrollPosition() + 30);
    List->Snap();
    EXPECT_FALSE(List->View().HasInertia());
    List->Object().SetActive(false);
    EXPECT_TRUE(List->View().HasInertia()) << "a snap that is cut short";
    EXPECT_FALSE(List->IsTweening());
}

TEST(ScrollTweenTest, FollowsItsCurve) {
    using enum ScrollTween;
    for (const auto& [tween, atAQuarter] : std::map<ScrollTween, float>{{Linear, 25},
                                                                        {EaseOutQuad, 43.75f},
                                                                        {EaseInOutCubic, 6.25f},
                                                                        {EaseInSine, 7.612f},
                                                                        {EaseOutBounce, 47.266f},
                                                                        {EaseInOutBack, -9.968f},
                                                                        {EaseOutElastic, 91.161f}}) {
        EXPECT_NEAR(TweenedPosition(tween, 10, 110, 0.25f), 10 + atAQuarter, 0.01) << static_cast<int>(tween);
    }
    EXPECT_EQ(TweenedPosition(Spring, 10, 110, 1), 110);
}

TEST(CompactListTest, KeepsItsStorage) {
    CompactList<int> list;
    EXPECT_EQ(list.RemoveFront(), 0);
    EXPECT_THROW(list[0], IndexOutOfRange);
    for (int i = 0; i < 65; ++i) list.AddFront(i % 2 + 1);
    EXPECT_EQ(list.Capacity(), 128);
    EXPECT_EQ(list.Remove(1), 1);
    EXPECT_EQ(list.Count(), 64);
    list.Clear();
    EXPECT_EQ(list.First(), 0);
    EXPECT_EQ(list[0], 2);
}

}  // namespace
}  // namespace vaylorn
