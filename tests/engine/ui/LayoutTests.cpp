#include "engine/ui/layout/Fitters.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LinearLayout.h"
#include "support/InterfaceTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;

constexpr float endless = std::numeric_limits<float>::max();

/// Counts how often it is asked for its needs.
class Probe final : public InterfaceComponent {
public:
    FIELDS_HERE(InterfaceComponent)
    int Questions = 0;
    Vec2F Size = {10, 10};
    /// As high as a text that wraps.
    float Area = 0;
    void Change(Vec2F size) {
        Size = size;
        LayoutChanged();
    }

protected:
    LayoutWish Wish(Axis axis) override {
        ++Questions;
        const float height = Area > 0 ? Area / Rect().Width() : Size.Y;
        return {0, axis == Axis::X ? Size.X : height, -1};
    }
};

class LayoutTest : public InterfaceTest {
protected:
    static RectF Place(const RectTransform& rect) {
        const auto corners = rect.WorldCorners();
        return RectF::FromCorners(corners[0].XY(), corners[2].XY());
    }
    template <class Group>
    Group& MakeGroup(Vec2F size, Ref<RectTransform> parent = nullptr) const {
        RectTransform& rect = MakeRect("group", size, parent);
        rect.SetAnchors(Anchor::BottomLeft);
        return rect.Object().Add<Group>();
    }
    Probe& MakeProbe(Vec2F size, const InterfaceComponent& parent) const {
        Probe& probe = MakeRect("probe", {1, 1}, parent.Rect()).Object().Add<Probe>();
        probe.Change(size);
        return probe;
    }
};

TEST_F(LayoutTest, RectanglesFollowTheirParentAtOnce) {
    RectTransform& panel = MakeRect("panel", {400, 200});
    panel.SetAnchors(Anchor::TopRight);
    EXPECT_EQ(Place(panel), (RectF{600, 300, 400, 200}));
    RectTransform& bar = MakeRect("bar", {70, 30}, panel);
    bar.SetAnchors(Anchor::FillTop);
    EXPECT_EQ(Place(bar), (RectF{600, 470, 400, 30}));
    bar.SetSize({-20, 30});
    EXPECT_EQ(Place(bar), (RectF{610, 470, 380, 30}));
    panel.SetSize({200, 100});
    panel.SetAnchoredPosition({-10, -10});
    EXPECT_EQ(Place(bar), (RectF{800, 460, 180, 30}));
    EXPECT_EQ(bar.OffsetMin(), (Vec2F{10, -30}));
    bar.SetOffsetMin({0, -50});
    EXPECT_EQ(Place(bar), (RectF{790, 440, 190, 50}));
    bar.SetLength(Axis::X, 100);
    EXPECT_EQ(bar.Width(), 100);
    EXPECT_TRUE(bar.ContainsScreenPoint({840, 450}));

    Screen::SetResolution(2000, 1000, false);
    EXPECT_EQ(Place(panel), (RectF{1790, 890, 200, 100}));
    CanvasObject->Get<Canvas>()->SetReferenceSize({1000, 500});
    EXPECT_EQ(Place(panel), (RectF{1580, 780, 400, 200}));
}

TEST_F(LayoutTest, PositionsCanBeWrittenLikeThoseOfOtherObjects) {
    RectTransform& panel = MakeRect("panel", {400, 200});
    RectTransform& rect = MakeRect("rect", {10, 10}, panel);
    rect.SetAnchors(Anchor::TopLeft);
    rect.Position += Vec3F{30, -40};
    EXPECT_EQ(rect.AnchoredPosition(), (Vec2F{30, -40}));
    panel.SetSize({600, 300});
    EXPECT_EQ(rect.AnchoredPosition(), (Vec2F{30, -40}));
    rect.SetWorldPosition({100, 100});
    EXPECT_EQ(Place(rect), (RectF{100, 90, 10, 10}));
    rect.SetParent(CanvasRect());
    EXPECT_EQ(Place(rect), (RectF{100, 90, 10, 10}));
    EXPECT_EQ(rect.AnchoredPosition(), (Vec2F{100, -400}));
    const Vec2F before = rect.AnchoredPosition();
    rect.SetAnchoredPosition({std::nanf(""), 5});
    EXPECT_EQ(rect.AnchoredPosition(), (Vec2F{before.X, 5}));
    GameObject& copy = World::Get().Instantiate(rect.Object(), CanvasRect());
    EXPECT_EQ(copy.Get<RectTransform>()->WorldPosition(), rect.WorldPosition());
}

TEST_F(LayoutTest, PutsChildrenInARow) {
    const struct {
        float Room;
        float Flexible;
        bool Expands;
        Align Alignment;
        std::vector<float> Lengths;
        float Start;
    } cases[] = {
        {200, -1, false, Align::TopLeft, {20, 60}, 5},
        {200, -1, false, Align::BottomRight, {20, 60}, 200 - 5 - 90},
        {200, -1, true, Align::TopLeft, {70, 110}, 5},
        {200, 1, false, Align::TopLeft, {20, 160}, 5},
        // Less than both prefer, then less than they need.
        {70, -1, false, Align::TopLeft, {12.5f, 37.5f}, 5},
        {20, -1, false, Align::TopLeft, {5, 15}, 5},
    };
    for (const auto& [room, flexible, expands, alignment, lengths, start] : cases) {
        auto& row = MakeGroup<HorizontalLayout>({room, 50});
        row.SetPadding(Padding(5));
        row.SetSpacing(10);
        row.SetExpands(expands, false);
        row.SetAlignment(alignment);
        Probe& first = MakeProbe({20, 15}, row);
        first.Object().Add<LayoutElement>().SetMinimum({5, -1});
        Probe& second = MakeProbe({60, 99}, row);
        LayoutElement& element = second.Object().Add<LayoutElement>();
        element.SetMinimum({15, -1});
        element.SetFlexible(Axis::X, flexible);
        Layout::Update();
        EXPECT_THAT(std::vector({first.Rect().Width(), second.Rect().Width()}), lengths) << room;
        EXPECT_FLOAT_EQ(Place(first.Rect()).X, start);
        EXPECT_FLOAT_EQ(Place(second.Rect()).X, start + lengths[0] + 10);
        EXPECT_FLOAT_EQ(first.Rect().Height(), 15);
        EXPECT_FLOAT_EQ(second.Rect().Height(), 40);
    }
}

TEST_F(LayoutTest, HeightsThatDependOnWidthsAreFinalAtOnce) {
    auto& list = MakeGroup<VerticalLayout>({100, 0});
    list.SetExpands(true, false);
    list.Object().Add<ContentSizeFitter>().SetFit(SizeFit::None, SizeFit::Preferred);
    auto& row = MakeGroup<HorizontalLayout>({0, 0}, list.Rect());
    Probe& text = MakeProbe({300, 0}, row);
    text.Area = 1000;
    MakeProbe({20, 30}, list);
    Layout::Update();
    EXPECT_FLOAT_EQ(text.Rect().Height(), 10);
    EXPECT_FLOAT_EQ(list.Rect().Height(), 40);
    list.Rect().SetLength(Axis::X, 50);
    Layout::Update();
    EXPECT_FLOAT_EQ(text.Rect().Height(), 20);
    EXPECT_FLOAT_EQ(list.Rect().Height(), 50);
}

TEST_F(LayoutTest, OnlyWhatChangedIsLaidOutAgain) {
    auto& list = MakeGroup<VerticalLayout>({100, 500});
    auto& still = MakeGroup<HorizontalLayout>({100, 50}, list.Rect());
    Probe& quiet = MakeProbe({20, 20}, still);
    Probe& changing = MakeProbe({20, 20}, list);
    RunFrames();
    const int questions = quiet.Questions + changing.Questions;
    RunFrames(3);
    EXPECT_EQ(quiet.Questions + changing.Questions, questions);
    const int before = quiet.Questions;
    changing.Change({30, 30});
    RunFrames();
    EXPECT_FLOAT_EQ(changing.Rect().Height(), 30);
    EXPECT_EQ(quiet.Questions, before);
}

TEST_F(LayoutTest, LeavesOutWhatIsGone) {
    auto& list = MakeGroup<VerticalLayout>({100, 500});
    std::vector<Ref<Probe>> probes;
    for (int i = 0; i < 5; ++i) probes.emplace_back(MakeProbe({20, 20}, list));
    probes[2]->Object().Add<LayoutElement>().SetIgnored(true);
    Layout::Update();
    const auto tops = [&] {
        std::vector<float> all;
        for (const Ref<Probe>& probe : probes) {
            if (probe && probe->Object().IsActive()) all.push_back(500 - Place(probe->Rect()).YMax());
        }
        return all;
    };
    const float ignored = tops()[2];
    EXPECT_THAT(tops(), ElementsAre(0, 20, ignored, 40, 60));
    World::Get().Destroy(probes[0]->Object());
    probes[3]->Object().SetActive(false);
    Layout::Update();
    EXPECT_THAT(tops(), ElementsAre(0, ignored, 20));
    probes[3]->Object().SetActive(true);
    probes[4]->GetTransform().MoveToFront();
    Layout::Update();
    EXPECT_THAT(tops(), ElementsAre(20, ignored, 40, 0));
    // One that had another kind of place before.
    GameObject& guest = World::Get().Create("guest");
    guest.Add<Probe>();
    guest.GetTransform().SetParent(list.Rect());
    guest.GetTransform().MoveToFront();
    Layout::Update();
    EXPECT_THAT(tops(), ElementsAre(30, ignored, 50, 10));
    guest.SetActive(false);
    Layout::Update();
    EXPECT_THAT(tops(), ElementsAre(20, ignored, 40, 0));
}

TEST_F(LayoutTest, ChildrenThatSayNothingKeepTheSizeTheyWereGiven) {
    auto& list = MakeGroup<VerticalLayout>({100, 500});
    list.SetExpands(true, false);
    RectTransform& child = MakeRect("picture", {30, 40}, list.Rect());
    Layout::Update();
    EXPECT_EQ(child.Rect().Size(), (Vec2F{100, 40}));
    list.SetExpands(false, false);
    Layout::Update();
    EXPECT_EQ(child.Rect().Size(), (Vec2F{30, 40}));
    list.SetControls(false, false);
    child.SetSize({50, 60});
    MakeRect("below", {10, 10}, list.Rect());
    Layout::Update();
    EXPECT_EQ(child.Rect().Size(), (Vec2F{50, 60}));
    EXPECT_EQ(Place(*child.Parent().As<RectTransform>()->FindChild("below").As<RectTransform>()).YMax(), 440);
}

TEST_F(LayoutTest, FillsGrids) {
    auto& grid = MakeGroup<GridLayout>({100, 200});
    grid.SetCellSize({30, 20});
    grid.SetSpacing({5, 10});
    grid.Object().Add<ContentSizeFitter>().SetFit(SizeFit::None, SizeFit::Preferred);
    RectTransform* last = nullptr;
    for (int i = 0; i < 4; ++i) last = &MakeRect("cell", {1, 1}, grid.Rect());
    Layout::Update();
    EXPECT_FLOAT_EQ(grid.Rect().Height(), 50);
    EXPECT_EQ(Place(*last), (RectF{0, 0, 30, 20}));
    grid.SetColumns(2);
    Layout::Update();
    EXPECT_EQ(Place(*last), (RectF{35, 0, 30, 20}));
}

TEST_F(LayoutTest, KeepsProportions) {
    const struct {
        AspectMode Mode;
        Vec2F Size;
    } cases[] = {
        {AspectMode::WidthControlsHeight, {60, 30}},
        {AspectMode::HeightControlsWidth, {200, 100}},
        {AspectMode::FitInParent, {400, 200}},
        {AspectMode::CoverParent, {600, 300}},
    };
    RectTransform& room = MakeRect("room", {200, 300});
    for (const auto& [mode, size] : cases) {
        RectTransform& rect = MakeRect("picture", {60, 100}, room);
        auto& fitter = rect.Object().Add<AspectRatioFitter>();
        fitter.SetRatio(2);
        fitter.SetMode(mode);
        room.SetSize({200, 300});
        Layout::Update();
        room.SetSize({400, 300});
        Layout::Update();
        EXPECT_EQ(rect.Rect().Size(), size);
    }
}

TEST_F(LayoutTest, StaysSoundInAnEndlessView) {
    RectTransform& view = MakeRect("view", {100, 200});
    RectTransform& content = MakeRect("content", {0, 0}, view);
    content.SetAnchors(Anchor::Fill);
    auto& list = content.Object().Add<VerticalLayout>();
    list.SetExpands(true, true);
    std::vector<Ref<RectTransform>> all = {view, content};
    for (int i = 0; i < 3; ++i) all.emplace_back(MakeProbe({20, 20}, list).Rect());
    Layout::Update();
    const RectF before = Place(*all.back());
    view.SetSize({100, endless});
    Layout::Update();
    EXPECT_EQ(view.Height(), endless);
    for (const Ref<RectTransform>& rect : all) {
        for (const Vec3F& corner : rect->WorldCorners()) {
            EXPECT_FALSE(std::isnan(corner.X) || std::isnan(corner.Y));
        }
    }
    view.SetSize({100, 200});
    Layout::Update();
    EXPECT_EQ(Place(*all.back()), before);
}

}  // namespace
}  // namespace vaylorn
