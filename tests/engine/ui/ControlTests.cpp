#include "engine/input/ControlLetters.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "support/InterfaceTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Panel final : public Component {
public:
    FIELDS_HERE(Component)
    CALLS(Component, Close, Choose)
    int Closed = 0;
    int32_t Chosen = 0;
    void Close() { ++Closed; }
    void Choose(int32_t choice) { Chosen = choice; }
};

class ControlTest : public InterfaceTest {
protected:
    /// Its lower left corner is at the place.
    template <class Control>
    Control& MakeControl(const std::string& name, Vec2F place, Vec2F size = {100, 20}) {
        RectTransform& rect = MakeRect(name, size);
        rect.SetAnchors(Anchor::BottomLeft);
        rect.SetAnchoredPosition(place);
        rect.Object().Add<Image>();
        return rect.Object().Add<Control>();
    }
    std::string Selected() const {
        const Ref<GameObject> selected = EventSystem::Get().Selected();
        return selected ? selected->Name : "";
    }
};

TEST_F(ControlTest, ButtonsTellOfClicksAndSubmits) {
    Button& button = MakeControl<Button>("button", {0, 0});
    int clicks = 0;
    int listened = 0;
    const Subscription stream = button.Clicked().Subscribe([&] { ++clicks; });
    button.Clicked().AddListener([&] { ++listened; });
    ClickAt({10, 10});
    Submit();
    ClickAt({10, 10}, PointerButton::Right);
    EXPECT_EQ(clicks, 2);
    button.Clicked().RemoveListeners();
    button.SetInteractable(false);
    ClickAt({10, 10});
    Submit();
    EXPECT_EQ(clicks, 2);
    button.Click();
    EXPECT_EQ(clicks, 3);
    EXPECT_EQ(listened, 2);
    button.SetInteractable(true);
    CanvasObject->Add<CanvasGroup>().SetInteractable(false);
    ClickAt({10, 10});
    EXPECT_EQ(clicks, 3);
}

TEST_F(ControlTest, AClickMayDestroyItsButton) {
    Button& button = MakeControl<Button>("button", {0, 0});
    const Ref<Button> ref = button;
    bool isCompleted = false;
    std::string after;
    const Subscription end = button.Clicked().Subscribe([] {}, [&] { isCompleted = true; });
    button.Clicked().AddListener([&, name = std::string("a text that must outlive the call")] {
        World::Get().Destroy(button.Object());
        button.Clicked().RemoveListeners();
        after = name;
    });
    ClickAt({10, 10});
    EXPECT_FALSE(ref);
    EXPECT_TRUE(isCompleted);
    EXPECT_THAT(after, HasSubstr("outlive"));
}

TEST_F(ControlTest, TheSelectionMovesAsNavigationSays) {
    // A cross, with one control aside.
    MakeControl<Button>("up", {200, 300});
    MakeControl<Button>("left", {50, 200});
    Button& middle = MakeControl<Button>("middle", {200, 200});
    Button& right = MakeControl<Button>("right", {350, 200});
    MakeControl<Button>("down", {200, 100});
    MakeControl<Button>("aside", {800, 120});
    const Vec2F ways[] = {Vec2F::Up, Vec2F::Down, Vec2F::Left, Vec2F::Right};
    const struct {
        NavigationMode Mode;
        std::vector<std::string> Reached;
    } cases[] = {
        {NavigationMode::Automatic, {"up", "down", "left", "right"}},
        {NavigationMode::Horizontal, {"middle", "middle", "left", "right"}},
        {NavigationMode::Vertical, {"up", "down", "middle", "middle"}},
        {NavigationMode::None, {"middle", "middle", "middle", "middle"}},
        {NavigationMode::Explicit, {"middle", "middle", "right", "middle"}},
    };
    Navigation navigation = middle.Navigation();
    navigation.Left = right;
    for (const auto& [mode, reached] : cases) {
        navigation.Mode = mode;
        middle.SetNavigation(navigation);
        std::vector<std::string> found;
        for (const Vec2F way : ways) {
            middle.Select();
            Steer(way);
            found.push_back(Selected());
        }
        EXPECT_EQ(found, reached) << static_cast<int>(mode);
    }
    EXPECT_EQ(middle.Navigation().Left, &right);
    middle.Select();
    EventSystem::Get().SetNavigation(false);
    Steer(Vec2F::Up);
    EXPECT_EQ(Selected(), "middle");
}

TEST_F(ControlTest, HeldMovesRepeat) {
    std::vector<Ref<Button>> column;
    for (int i = 0; i < 9; ++i) {
        column.emplace_back(MakeControl<Button>(std::to_string(i), {0, 450.0f - 50 * static_cast<float>(i)}));
    }
    column[0]->Select();
    Player.Hands.Navigation = Vec2F::Down;
    RunFrames(1, 0.05f);
    EXPECT_EQ(Selected(), "1");
    RunFrames(9, 0.05f);
    EXPECT_EQ(Selected(), "1");
    RunFrames(10, 0.05f);
    EXPECT_EQ(Selected(), "6");
}

TEST_F(ControlTest, ATremblingHandStepsOnce) {
    using enum Direction;
    struct Push {
        std::vector<Vec2F> Way;
        std::vector<Direction> Steps;
    };
    const Push pushes[] = {
        {{{0.5f, -0.5f}, {0.66f, -0.68f}, {0.68f, -0.66f}, {0.64f, -0.7f}, {0.7f, -0.65f}, {0.4f, -0.4f}},
         {Down}},
        {{{0.61f, 0}, {0.58f, 0}, {0.62f, 0}, {0.5f, 0}, {0.61f, 0}}, {Right}},
        {{{1, 0}, {0.8f, 0.7f}, {0.4f, 0.9f}}, {Right, Up}},
        {{{1, 0}, {-1, 0}}, {Right, Left}},
        // Keys, pressed one before the other is up.
        {{{0, 1}, {-1, 1}, {-1, 0}}, {Up, Left}}};
    std::vector<Direction> steps;
    const Subscription heard = EventSystem::Steps().Subscribe([&](Direction step) { steps.push_back(step); });
    for (const Push& push : pushes) {
        steps.clear();
        for (const Vec2F place : push.Way) {
            Player.Hands.Navigation = place;
            RunFrames(1, 0.016f);
        }
        Player.Hands.Navigation = {};
        RunFrames(1, 0.016f);
        EXPECT_EQ(steps, push.Steps) << "push " << &push - pushes;
    }
}

TEST_F(ControlTest, ControlsShowTheirState) {
    Button& button = MakeControl<Button>("button", {0, 0});
    StateColours colours;
    colours.Highlighted = {1, 0, 0, 1};
    colours.Pressed = {0, 1, 0, 1};
    colours.Selected = {0, 0, 1, 1};
    colours.Disabled = {0, 0, 0, 1};
    button.SetColours(colours);
    const auto shown = [&] {
        // Fades run on real time, also in a pause.
        Time::SetScale(0);
        RunFrames(3);
        return CaptureScreen()->GetPixel(5, 5).ToHex();
    };
    EXPECT_EQ(shown(), "FFFFFF");
    PointAt({5, 5});
    EXPECT_EQ(shown(), "FF0000");
    Press();
    EXPECT_EQ(shown(), "00FF00");
    Release();
    EXPECT_EQ(shown(), "0000FF");
    button.SetInteractable(false);
    EXPECT_EQ(shown(), "000000");
}

TEST_F(ControlTest, TogglesTellOfChangesButNotSilentOnes) {
    Toggle& toggle = MakeControl<Toggle>("toggle", {0, 0});
    std::vector<bool> told;
    toggle.Changed().AddListener([&](bool isOn) { told.push_back(isOn); });
    ClickAt({10, 10});
    toggle.SetOn(true);
    toggle.SetOnSilently(false);
    toggle.SetOn(true);
    Submit();
    EXPECT_THAT(told, ElementsAre(true, true, false));
}

TEST_F(ControlTest, SlidersFollowThePointerAndMoves) {
    Slider& slider = MakeControl<Slider>("slider", {100, 0}, {200, 20});
    std::vector<float> told;
    slider.Changed().AddListener([&](float value) { told.push_back(value); });
    slider.SetLimits(10, 20);
    ClickAt({200, 10});
    slider.SetValue(99);
    slider.SetValue(std::nanf(""));
    PointAt({150, 10});
    Press();
    PointAt({-50, 10});
    Release();
    EXPECT_THAT(told, ElementsAre(10, 15, 20, 12.5f, 10));
    slider.SetWhole(true);
    slider.Select();
    Steer(Vec2F::Right);
    EXPECT_EQ(slider.Value(), 11);
    Steer(Vec2F::Left);
    slider.SetValueSilently(13.4f);
    EXPECT_EQ(slider.Value(), 13);
    EXPECT_EQ(told.size(), 7u);
}

class InputFieldTest : public ControlTest {
protected:
    InputFieldTest() : field(MakeControl<InputField>("field", {0, 0})) {
        field.Changed().AddListener([&](const std::string& text) { told.push_back(text); });
        field.Ended().AddListener([&](const std::string& text) { ended.push_back(text); });
        field.Submitted().AddListener([&] { ++submitted; });
    }
    InputField& field;
    int submitted = 0;
    std::vector<std::string> told;
    std::vector<std::string> ended;
};

TEST_F(InputFieldTest, TakesWhatIsTyped) {
    Type("lost");
    ClickAt({10, 10});
    EXPECT_TRUE(Player.IsTyping);
    Type("né", {EditKey::Left, EditKey::Backspace});
    Type("m", {EditKey::Home, EditKey::Delete, EditKey::End, EditKey::Delete});
    Type("x", {EditKey::Enter});
    Type("lost");
    EXPECT_THAT(told, ElementsAre("né", "é", "mé", "é", "éx"));
    EXPECT_THAT(ended, ElementsAre("éx"));
    EXPECT_EQ(submitted, 1);
    EXPECT_FALSE(Player.IsTyping);
    field.SetText("code");
    field.SetText("code");
    field.SetTextSilently("quiet");
    EXPECT_THAT(told.back(), "code");
    EXPECT_EQ(told.size(), 6u);
}

TEST_F(InputFieldTest, SelectsAllOrNothing) {
    const std::string all(1, selectAllLetter);
    field.SetCharacterLimit(5);
    struct {
        std::string Typed;
        std::vector<EditKey> Keys;
        std::string Then;
        std::string Text;
    } cases[] = {{all, {}, "xy", "xy"},
                 {all + "xy", {}, "z", "xyz"},
                 {all, {EditKey::Backspace}, "x", "x"},
                 {all, {EditKey::Delete}, "", ""},
                 {all, {EditKey::Left, EditKey::Delete}, "x", "xdge"},
                 {all, {EditKey::End, EditKey::Backspace}, "", "edg"},
                 {all, {}, "\t", "edge"}};
    for (const auto& [typed, keys, then, text] : cases) {
        field.SetText("edge");
        field.Select();
        Type(typed, keys);
        Type(then);
        EXPECT_EQ(field.Text(), text);
        EventSystem::Get().Select(nullptr);
    }
    field.SetText("edge");
    field.Select();
    Type(all);
    ClickAt({10, 10});
    Type("s", {EditKey::Enter});
    EXPECT_EQ(field.Text(), "edges");
}

TEST_F(InputFieldTest, KeepsItsLimitAndTakesBackWhatIsCancelled) {
    field.SetCharacterLimit(5);
    field.SetText("too long");
    EXPECT_EQ(field.Text(), "too l");
    field.SetText("ab");
    field.Select();
    Type("cdefg", {EditKey::Home});
    Type("x");
    EXPECT_EQ(field.Text(), "abcde");
    std::vector<std::string> selections;
    field.Selected().AddListener([&] { selections.push_back("in"); });
    field.Deselected().AddListener([&] { selections.push_back("out"); });
    Cancel();
    EXPECT_EQ(field.Text(), "ab");
    EventSystem::Get().Select(nullptr);
    field.Select();
    field.Object().SetActive(false);
    EXPECT_THAT(ended, ElementsAre("ab", "ab"));
    EXPECT_EQ(submitted, 0);
    EXPECT_THAT(selections, ElementsAre("out", "in"));
    EXPECT_FALSE(Player.IsTyping);
}

TEST_F(ControlTest, PrefabsDescribeControlsAndNameMethods) {
    RegisterComponent<Panel>();
    WriteAsset("prefabs/Panel.json",
               R"({"name": "Panel", "RectTransform": {"Anchor": "Fill"}, "Panel": {}, "children": [
        {"name": "Back", "RectTransform": {"Anchor": "BottomLeft", "Size": [100, 20]}, "Image": {},
         "Button": {"Calls": [{"Target": "#", "Method": "Close"}, {"Target": "#", "Method": "Choose", "Number": 3}],
                    "Navigation": {"Mode": "Explicit", "Up": "#Next"}},
         "children": [{"name": "Text", "Label": {"Text": "Back", "FontSize": 12, "Alignment": "Center"}}]},
        {"name": "Next", "Image": {}, "Button": {}}]})");
    GameObject& object =
        World::Get().Instantiate(Assets::Load<Prefab>("prefabs/Panel")->Root(), CanvasRect());
    const Panel& panel = *object.Get<Panel>();
    ClickAt({10, 10});
    EXPECT_EQ(panel.Closed, 1);
    EXPECT_EQ(panel.Chosen, 3);
    Steer(Vec2F::Up);
    EXPECT_EQ(Selected(), "Next");
    // An object without a transform in the file has the kind that its components need.
    EXPECT_EQ(object.GetInChildren<Label>()->Rect().Rect().Size(), (Vec2F{100, 100}));
}

TEST_F(ControlTest, DropdownsOpenAListToChooseFrom) {
    WriteAsset("prefabs/Dropdown.json",
               R"({"name": "Dropdown", "RectTransform": {"Anchor": "BottomLeft", "Size": [100, 20]},
        "Image": {}, "Dropdown": {"Caption": "#Caption", "List": "#List", "Item": "#List/Item", "Options": ["a", "b", "c"]},
        "children": [
            {"name": "Caption", "RectTransform": {"Anchor": "Fill"}, "Label": {}},
            {"name": "List", "active": false, "RectTransform": {"Anchor": "BottomLeft", "AnchoredPosition": [0, 20], "Size": [100, 60]},
             "VerticalLayout": {"ExpandsWidth": true}, "children": [
                {"name": "Item", "RectTransform": {"Size": [100, 20]}, "Image": {}, "Button": {},
                 "children": [{"name": "Text", "RectTransform": {"Anchor": "Fill"}, "Label": {}}]}]}]})");
    GameObject& object =
        World::Get().Instantiate(Assets::Load<Prefab>("prefabs/Dropdown")->Root(), CanvasRect());
    Dropdown& dropdown = *object.Get<Dropdown>();
    std::vector<int32_t> told;
    dropdown.Changed().AddListener([&](int32_t value) { told.push_back(value); });
    EXPECT_EQ(dropdown.Caption()->Text(), "a");
    ClickAt({10, 10});
    ASSERT_EQ(dropdown.ItemLabels().size(), 3u);
    EXPECT_EQ(dropdown.ItemLabels()[1]->Text(), "b");
    ClickAt({10, 50});
    EXPECT_EQ(dropdown.Caption()->Text(), "b");
    EXPECT_THAT(dropdown.ItemLabels(), IsEmpty());
    EXPECT_EQ(Selected(), "Dropdown");
    RunFrames();
    Submit();
    Steer(Vec2F::Down);
    Submit();
    EXPECT_THAT(told, ElementsAre(1, 2));
    Submit();
    Cancel();
    EXPECT_FALSE(dropdown.IsOpen());
    dropdown.Open();
    ClickAt({500, 400});
    EXPECT_FALSE(dropdown.IsOpen());
    dropdown.SetOptions({"d"});
    EXPECT_EQ(dropdown.Caption()->Text(), "d");
    dropdown.SetValue(7);
    EXPECT_EQ(told.size(), 2u);
}

}  // namespace
}  // namespace vaylorn
