#include "demos/widgets/ChartRowFiller.h"
#include "demos/widgets/ColorWheelPicker.h"
#include "demos/widgets/DraggablePanel.h"
#include "demos/widgets/InsetFrame.h"
#include "demos/widgets/ParticleStartScaler.h"
#include "demos/widgets/PointingIndicator.h"
#include "demos/widgets/UiZoomControl.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/graphics/Mask.h"
#include "ui/widgets/LabelButtonItemView.h"
#include "ui/widgets/WidgetsTest.h"
#include "world/WorldLabels.h"

namespace vaylorn {
namespace {

class PointerTest : public WidgetsTest {
protected:
    /// From a file's text.
    template <class T>
    T& Build(const std::string& text, const Ref<Transform>& parent) {
        Assets::SetFolder(User.Path);
        std::filesystem::create_directories(User.Path / "prefabs");
        std::ofstream(User.Path / "prefabs/Built.json") << text;
        const Ref<T> original = Assets::Load<T>("prefabs/Built");
        Assets::SetFolder("assets");
        return World::Get().Instantiate(original, parent);
    }
    Transform& Screens() { return Flow().ScreenRoot(); }
};

class PanelDragTest : public PointerTest {
protected:
    /// At (200, −200) in the parent, 100 by 80.
    DraggablePanel& MakePanel(int32_t abilities) {
        GameObject& object = World::Get().Create("Panel", Ref(Screens()));
        DraggablePanel& panel = object.Add<DraggablePanel>();
        RectTransform& rect = *object.Get<RectTransform>();
        rect.SetAnchors({0, 1}, {0, 1});
        rect.SetSize({100, 80});
        rect.SetAnchoredPosition({200, -200});
        panel.MinimumSize = {60, 60};
        panel.Abilities = abilities;
        return panel;
    }
    /// In units of the canvas.
    void Drag(DraggablePanel& panel, Vec2F way) {
        const float scale = panel.GetInParents<Canvas>()->ScaleFactor();
        PointerEvent event;
        event.PressPosition = panel.GetTransform().WorldPosition().XY();
        event.Position = event.PressPosition + Vec2F{way.X * scale, way.Y * scale};
        panel.OnBeginDrag(event);
        panel.OnDrag(event);
        panel.OnEndDrag(event);
    }
};

TEST_F(PanelDragTest, PanelsMoveAndGrowInsideTheirParent) {
    const struct {
        int32_t Abilities;
        Vec2F Way, Position, Size;
    } cases[] = {{DraggablePanel::Movable, {30, -20}, {230, -220}, {100, 80}},
                 {DraggablePanel::Movable, {-900, 900}, {0, 0}, {100, 80}},
                 {DraggablePanel::LeftEdge, {-40, 10}, {180, -200}, {140, 80}},
                 {DraggablePanel::LeftEdge, {90, 0}, {220, -200}, {60, 80}},
                 {DraggablePanel::RightEdge | DraggablePanel::BottomEdge, {20, -30}, {210, -215}, {120, 110}},
                 {0, {50, 50}, {200, -200}, {100, 80}}};
    for (const auto& [abilities, way, position, size] : cases) {
        DraggablePanel& panel = MakePanel(abilities);
        Drag(panel, way);
        const RectTransform& rect = *panel.Get<RectTransform>();
        EXPECT_NEAR(rect.AnchoredPosition().X, position.X, 0.1f) << abilities;
        EXPECT_NEAR(rect.AnchoredPosition().Y, position.Y, 0.1f) << abilities;
        EXPECT_NEAR(rect.Size().X, size.X, 0.1f) << abilities;
        EXPECT_NEAR(rect.Size().Y, size.Y, 0.1f) << abilities;
    }
}

TEST_F(PointerTest, OnlyOneHasTheMouse) {
    using Pointer = PointerHoverHelper;
    Pointer::Claim first, second;
    const auto press = [this](const std::string& steps) { Play(steps); };
    press("point 20 20\ndown Left Mouse Button\n");
    // A press that began before counts for nobody.
    EXPECT_FALSE(Pointer::TryBeginWorldDrag(MouseButton::Left, first));
    press("up Left Mouse Button\n");

    struct Dragger final : Component {
        FIELDS_HERE(Component)
        Pointer::Claim Claim;
        bool IsDragging = false;
        void Update() override { IsDragging = Pointer::TryBeginWorldDrag(MouseButton::Left, Claim); }
    };
    Dragger& one = World::Get().Create("One").Add<Dragger>();
    Dragger& other = World::Get().Create("Other").Add<Dragger>();
    press("down Left Mouse Button\nframes 3\n");
    EXPECT_TRUE(one.IsDragging);
    EXPECT_FALSE(other.IsDragging);
    World::Get().Destroy(one.Object());
    RunFrames(2);
    press("up Left Mouse Button\nframes 2\ndown Left Mouse Button\nframes 2\n");
    EXPECT_TRUE(other.IsDragging) << "whoever ends gives the mouse back";
    press("up Left Mouse Button\n");
    EXPECT_FALSE(other.IsDragging);

    LabelButtonItemView& button = Make<LabelButtonItemView>();
    RunFrames(2);
    press("point " + PlaceOf(button) + "down Left Mouse Button\nframes 2\npoint 20 20\nframes 2\n");
    EXPECT_FALSE(other.IsDragging) << "it began on the interface";
    press("up Left Mouse Button\n");
}

TEST_F(PointerTest, WheelsColourTheirLights) {
    ColorWheelPicker& wheel = Build<ColorWheelPicker>(R"({
        "name": "Wheel", "RectTransform": {"Size": [200, 200]}, "Image": {},
        "ColorWheelPicker": {"Shown": "#Shown", "Marker": "#Marker"},
        "children": [{"name": "Shown", "Image": {"IsRayTarget": false}, "RectTransform": {"Size": [10, 10]}},
                     {"name": "Marker", "RectTransform": {}}]})",
                                                      Ref(Screens()));
    Texture colours(2, 1);
    colours.SetPixel(0, 0, {1, 0, 0, 1});
    colours.SetPixel(1, 0, {0, 0, 1, 1});
    Sprite sprite{Ref(colours)};
    wheel.Get<Image>()->SetSprite(sprite);
    Light& light = World::Get().Create("Light").Add<Light>();
    wheel.Lights = {light};
    RunFrames(2);
    const Vec3F middle = wheel.GetTransform().WorldPosition();
    const auto pointAt = [&](float x) {
        Play("point " + std::to_string(int(middle.X + x)) + " " + std::to_string(int(middle.Y)) +
             "\nframes 2\ndown Left Mouse Button\nframes 2\nup Left Mouse Button\n");
    };
    pointAt(30);
    EXPECT_EQ(light.Tint, (Colour{0, 0, 1, 1}));
    pointAt(-30);
    EXPECT_EQ(light.Tint, (Colour{1, 0, 0, 1}));
    wheel.Get<Image>()->SetSprite(nullptr);
}

TEST_F(PointerTest, PointersEndWithWhatTheyPointAt) {
    PointingIndicator& arrow = Build<PointingIndicator>(
        R"({"name": "Arrow", "Animator": {}, "PointingIndicator": {"Motion": "#"}})", nullptr);
    GameObject& ship = World::Get().Create("Ship");
    GameObject& port = World::Get().Create("Port");
    arrow.Source = ship.GetTransform();
    arrow.Target = port.GetTransform();
    port.GetTransform().SetWorldPosition({0, 50, 0});
    RunFrames();
    EXPECT_NEAR(DeltaAngle(arrow.GetTransform().WorldAngle(), 180), 0, 0.01f);
    const Ref<PointingIndicator> kept = arrow;
    World::Get().Destroy(port);
    RunFrames(2);
    EXPECT_FALSE(kept);
}

TEST_F(PointerTest, FramesDrawInAndLeaveOutWhatIsUnframed) {
    const std::string text = R"({
        "name": "Frame", "RectTransform": {"AnchorMin": [0, 0], "AnchorMax": [1, HIGH], "Size": [0, 0]},
        "InsetFrame": {"HasBackground": true, "InsetSteps": 2},
        "children": [{"name": "Text", "RectTransform": {}}, {"name": "Sky", "tag": "Unframed", "RectTransform": {}}]})";
    InsetFrame& frame = Build<InsetFrame>(ReplaceAll(text, "HIGH", "1"), Ref(Screens()));
    EXPECT_EQ(frame.GetTransform().ChildCount(), 1u);
    EXPECT_TRUE(frame.Get<Mask>());
    const Transform& behind = Screens().Child(frame.GetTransform().SiblingIndex() - 1);
    EXPECT_EQ(behind.Child(0).Object().Name, "Sky");
    frame.ApplyInset();
    EXPECT_EQ(frame.Get<RectTransform>()->AnchorMin(), (Vec2F{0.1f, 0.1f}));

    Assets::Clear();
    EXPECT_FALSE(Build<InsetFrame>(ReplaceAll(text, "HIGH", "0"), Ref(Screens())).IsEnabled());
}

TEST_F(PointerTest, ThingsGrowInSteps) {
    UiZoomControl& zoom = Build<UiZoomControl>(R"({
        "name": "Map", "RectTransform": {}, "UiZoomControl": {"Target": "#", "Source": "#"}})",
                                               Ref(Screens()));
    for (int i = 0; i < 4; ++i) zoom.ZoomIn();
    EXPECT_FLOAT_EQ(zoom.GetTransform().Scale.X, 1.4f);
    zoom.ZoomOut();
    zoom.ZoomOut();
    EXPECT_FLOAT_EQ(zoom.Scale(), 1);

    GameObject& sign = World::Get().Create("Sign");
    WorldText& text = sign.Add<WorldText>();
    text.Text = "Far Quay";
    text.Format.FontSize = 10;
    BoxCollider& collider = sign.Add<BoxCollider>();
    sign.Add<ColliderTextSizeScaler>().Collider = collider;
    const float width = collider.Size.X;
    State().IsTextLarge.Set(true);
    EXPECT_FLOAT_EQ(text.Format.FontSize, 15);
    EXPECT_GT(collider.Size.X, width * 1.3f);

    GameObject& smoke = World::Get().Create("Smoke");
    ParticleSystem& particles = smoke.Add<ParticleSystem>();
    ParticleStartScaler& scaler = smoke.Add<ParticleStartScaler>();
    scaler.Scale = 2;
    scaler.Apply();
    EXPECT_EQ(particles.SizeMultiplier, 2);
    EXPECT_EQ(particles.LifetimeMultiplier, 1.5f);
}

TEST_F(PointerTest, ChartsFillWithRows) {
    ChartRowFiller& chart = Build<ChartRowFiller>(R"({
        "name": "Chart", "RectTransform": {},
        "ChartRowFiller": {"Container": "#Rows", "RowCount": 3, "RowLabel": "Port", "Row": "#Row"},
        "children": [{"name": "Rows", "RectTransform": {}},
                     {"name": "Row", "RectTransform": {}, "Image": {},
                      "ChartRow": {"Icon": "#Row", "Name": "#Row/Name", "Caption": "#Row/Caption",
                                   "FirstBar": "#Row/First", "SecondBar": "#Row/Second"},
                      "children": [{"name": "Name", "Label": {}}, {"name": "Caption", "Label": {}},
                                   {"name": "First", "RectTransform": {}},
                                   {"name": "Second", "RectTransform": {}}]}]})",
                                                  Ref(Screens()));
    for (int i = 0; i < 2; ++i) chart.Fill();
    ASSERT_EQ(chart.GetTransform().FindChild("Rows")->ChildCount(), 3u);
    EXPECT_EQ(TextAt(chart, "Rows/Row/Name"), "Port 1");
    chart.Clear();
    EXPECT_EQ(chart.GetTransform().FindChild("Rows")->ChildCount(), 0u);
}

}  // namespace
}  // namespace vaylorn
