#include "engine/base/Random.h"
#include "support/InputTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class ControlsTest : public InputTest {
protected:
    /// What the player answers to "press what you want".
    std::optional<Binding> Answer(DeviceKind device, const std::string& steps) {
        std::optional<Binding> answer;
        const Subscription listening = Controls::Listen(device, [&](const auto& chosen) { answer = chosen; });
        Do(steps);
        return answer;
    }
    static std::vector<std::string> KeysOf(int32_t action) {
        std::vector<std::string> keys;
        for (const Binding& binding : Controls::Bindings()) {
            if (binding.Action == action) keys.push_back(binding.ToText());
        }
        return keys;
    }
};

TEST_F(ControlsTest, ThePlayerChoosesAnotherKeyAndKeepsIt) {
    std::optional<Binding> chosen = Answer(DeviceKind::Keyboard, "set Left Stick X 1\nframes 1\ndown Return");
    ASSERT_TRUE(chosen);
    EXPECT_EQ(chosen->ToText(), "Return");
    Do("frames 2");
    EXPECT_FALSE(Actions::IsHeld(Open) || Actions::IsHeld(Turn)) << "the answer itself must work nothing";

    chosen->Action = Fire;
    const KeyChoice choice = Controls::Choose(*chosen);
    EXPECT_TRUE(choice.IsDone);
    ASSERT_EQ(choice.Others.size(), 1u);
    EXPECT_EQ(choice.Others[0].Action, Open);
    Controls::Save();
    EXPECT_EQ(Controls::LabelOf(Fire, DeviceKind::Keyboard), "Return");
    EXPECT_EQ(Controls::LabelOf(Fire, DeviceKind::Gamepad), "Right Trigger");
    EXPECT_EQ(Controls::LabelOf(Open, DeviceKind::Keyboard), "Space") << "they change places";

    Controls::RestoreDefaults(DeviceKind::Keyboard);
    EXPECT_THAT(KeysOf(Fire), ElementsAre("Right Trigger", "Space"));
    Input::Start(false);
    EXPECT_THAT(KeysOf(Fire), ElementsAre("Return", "Right Trigger"));
}

TEST_F(ControlsTest, ListeningTakesWhatTheDeviceOffersAndEscapeEndsIt) {
    const struct {
        DeviceKind Device;
        const char* Steps;
        const char* Answer;
    } cases[] = {
        {DeviceKind::Mouse, "down Space\nframes 1\ndown Right Mouse Button", "Right Mouse Button"},
        {DeviceKind::Mouse, "scroll -1", "-Mouse Wheel"},
        {DeviceKind::Gamepad, "down Y Button", "Y Button"},
        {DeviceKind::Gamepad, "set Left Stick Y 0.5\nframes 1\nset Left Stick Y -0.7", "-Left Stick Y"},
        {DeviceKind::Gamepad, "tap Escape\ntap B Button", ""},
        {DeviceKind::Keyboard, "tap Escape\ntap B", ""}};
    for (const auto& [device, steps, answer] : cases) {
        const std::optional<Binding> chosen = Answer(device, steps);
        EXPECT_EQ(chosen ? chosen->ToText() : "", answer) << steps;
    }
    // Whoever stops listening gives the actions back.
    (void)Answer(DeviceKind::Keyboard, "");
    Do("frames 2\ndown D");
    EXPECT_TRUE(Actions::IsHeld(Turn));
}

TEST_F(ControlsTest, FaultsInFilesHaveAPlace) {
    const struct {
        const char* Actions;
        const char* Error;
    } cases[] = {
        {R"([{"Id": 1, "Name": "Dive", "Keys": ["Q", "Fin"]}])",
         "data/Input.json: Actions[Dive]: there is no key, button or stick \"Fin\""},
        {R"([{"Id": 1, "Name": "Dive", "Keys": ["-Q"]}])", "\"-Q\" pushes the other way"},
        {R"([{"Id": 1, "Name": "Dive"}, {"Id": 1, "Name": "Rise"}])", "\"Rise\" and \"Dive\" have the same"},
        {R"([{"Id": "one"}])", "Actions[0].Id: a number was expected"},
    };
    for (const auto& [actions, error] : cases) {
        WriteAsset("data/Input.json", std::string(R"({"type": "InputSetup", "Actions": )") + actions + "}");
        Assets::Clear();
        const LogCapture log;
        Input::Start(false);
        EXPECT_THAT(log.Text(), HasSubstr(error));
        Do("tap Q");
        EXPECT_EQ(Actions::Value(1), 0);
    }
}

TEST_F(ControlsTest, OwnKeysThatMakeNoSenseAreLeftOut) {
    WriteAsset("user/controls.json", R"({"Keyboard": {"Fire": ["Q", "Fin"], "Old action": ["W"]}})");
    const LogCapture log;
    Controls::Load();
    EXPECT_THAT(KeysOf(Fire), ElementsAre("Q", "Right Trigger"));
    EXPECT_THAT(log.Text(),
                HasSubstr("the player's keys for \"Fire\": there is no key, button or stick \"Fin\""));
    WriteAsset("user/controls.json", R"({"Keyboard": {"Fire": ["Q")" +
                                         ReplaceAll(std::string(100'000, '.'), ".", ", \"Q\"") + "]}}");
    Controls::Load();
    EXPECT_LT(KeysOf(Fire).size(), 100u);
    WriteAsset("user/controls.json", R"({"Keyboard": )");
    Controls::Load();
    EXPECT_THAT(KeysOf(Fire), ElementsAre("Space", "Right Trigger"));
    EXPECT_THAT(log.Text(), HasSubstr("controls.json.damaged"));
}

/// The game's own keys.
class ShippedKeysTest : public testing::Test {
protected:
    ShippedKeysTest() {
        std::filesystem::remove_all(Folder);
        std::filesystem::create_directories(Folder);
        Application::SetUserFolder(Folder);
        Input::Start(false);
    }
    ~ShippedKeysTest() override {
        Input::Stop();
        std::filesystem::remove_all(Folder);
    }

    /// A minus before the action means the other way of its axis.
    static KeyChoice Choose(std::string_view action, const std::string& key) {
        Binding chosen = *Binding::Parse(key);
        chosen.IsNegative = action.starts_with('-');
        chosen.Action = Controls::FindAction(action.substr(chosen.IsNegative ? 1 : 0))->Id;
        return Controls::Choose(chosen);
    }
    static std::string KeysOf(std::string_view action) {
        std::vector<std::string> keys;
        for (const Binding& binding : Controls::Bindings()) {
            if (binding.Action == Controls::FindAction(action)->Id) keys.push_back(binding.ToText());
        }
        std::ranges::sort(keys);
        return Join(keys, ", ");
    }
    static std::set<std::pair<int32_t, std::string>> All() {
        std::set<std::pair<int32_t, std::string>> all;
        for (const Binding& binding : Controls::Bindings()) all.emplace(binding.Action, binding.ToText());
        return all;
    }

    const std::filesystem::path Folder =
        std::filesystem::temp_directory_path() / ("vaylorn-keys-" + std::to_string(getpid()));
    const LogCapture Log;
};

TEST_F(ShippedKeysTest, AreThereForEachAction) {
    EXPECT_THAT(Log.Text(), IsEmpty());
    for (const InputAction& action : Controls::Setup().Actions) {
        EXPECT_FALSE(KeysOf(action.Name).empty()) << action.Name;
    }
    EXPECT_TRUE(Controls::FindAction(Controls::Setup().SubmitAction));
}

TEST_F(ShippedKeysTest, ChangePlacesOrStayButNothingLosesItsLast) {
    const struct {
        const char* Action;
        const char* Key;
        bool IsDone;
        const char* Other;
        const char* KeysOfOther;
    } cases[] = {
        {"Back", "A Button", false, "Choose", "A Button, Keypad Enter, Return"},
        {"Pause or resume", "Return", false, "Choose", "A Button, Keypad Enter, Return"},
        {"Back", "Left Mouse Button", false, "Click and scroll",
         "-Mouse Wheel, Left Mouse Button, Mouse Wheel"},
        {"Open Chart", "B Button", true, "Back", "Backspace, X Button"},
        {"Back", "Start Button", true, "Pause or resume", "Escape, X Button"},
        // Escape can't be chosen, so it stays, and there is nothing to give for Backspace.
        {"Pause or resume", "Backspace", false, "Back", "Backspace, Start Button"},
        {"Pause or resume", "P", true, nullptr, ""},
        {"Engage Scout", "P", true, "Pause or resume", "Escape, R, X Button"},
        // The gun still has its key.
        {"Cruise Control", "Left Mouse Button", true, "Engage primary weapon", "Right Trigger, Space"},
        // At sea nobody goes back, and on screens nobody cruises.
        {"Cruise Control", "Backspace", true, nullptr, ""},
        // The quick menu is left with the same button as a screen.
        {"Choose in the quick menu", "Start Button", false, "Back", "Backspace, Start Button"},
        {"Back", "Right Stick X", false, "Point in the quick menu", "Right Stick X, Right Stick Y"},
        // Only developers have a use for it.
        {"First ship screen", "F12", true, nullptr, ""},
    };
    for (const auto& [action, key, isDone, other, keysOfOther] : cases) {
        const KeyChoice choice = Choose(action, key);
        EXPECT_EQ(choice.IsDone, isDone) << action << " on " << key;
        ASSERT_EQ(choice.Others.size(), other ? 1u : 0u) << action << " on " << key;
        if (!other) continue;
        EXPECT_EQ(Controls::FindAction(choice.Others[0].Action)->Name, other);
        EXPECT_EQ(KeysOf(other), keysOfOther) << action << " on " << key;
    }
}

TEST_F(ShippedKeysTest, TriggersPushAnAxisOneWayEach) {
    EXPECT_FALSE(Choose("Move Vertical", "Right Trigger").IsDone) << "it fires";
    Choose("Engage primary weapon", "B Button");
    Choose("Engage secondary weapon", "Paddle 1");
    Choose("Move Vertical", "Right Trigger");
    Choose("-Move Vertical", "Left Trigger");
    EXPECT_EQ(KeysOf("Move Vertical"), "-Left Trigger, -S, Left Stick Y, Right Trigger, W");
    Choose("Move Vertical", "Right Stick Y");
    EXPECT_EQ(KeysOf("Move Vertical"), "-S, Right Stick Y, W") << "a stick does all";
}

TEST_F(ShippedKeysTest, NeverLockThePlayerOut) {
    std::vector<std::string> keys;
    for (const Binding& binding : Controls::Bindings()) keys.push_back(binding.Element.Name());
    for (const char* unused : {"P", "Paddle 1", "Forward Mouse Button"}) keys.emplace_back(unused);
    GameRandom random(7);
    int done = 0;
    for (int i = 0; i < 400; ++i) {
        const InputAction& action = random.PickOne(Controls::Setup().Actions);
        const std::string& key = random.PickOne(keys);
        if (action.IsFixed || !action.IsWorkedBy(Binding::Parse(key)->Element.Device())) continue;
        done += Choose(action.Name, key).IsDone;
        if (i % 10 != 0) continue;
        // Whatever contradicts itself would be left out.
        const auto chosen = All();
        Controls::Save();
        Controls::Load();
        ASSERT_EQ(All(), chosen) << action.Name << " on " << key;
    }
    EXPECT_GT(done, 50);
}

TEST_F(ShippedKeysTest, ThatLockedThePlayerOutBeforeAreHealed) {
    std::ofstream(Folder / "controls.json") << R"({
        "Keyboard": {"Quick menu": ["G"], "Ship objects on or off": [], "Horn": ["J"]},
        "Mouse": {"Back": ["Left Mouse Button"]},
        "Gamepad": {"Back": ["A Button"], "Open Chart": ["B Button"], "First ship screen": ["Y Button"],
                    "Engage Scout": [], "Horn": ["Paddle 1"]}})";
    Controls::Load();
    EXPECT_EQ(KeysOf("Back"), "B Button, Backspace");
    EXPECT_EQ(KeysOf("Open Chart"), "F, X Button");
    EXPECT_EQ(KeysOf("Ship objects on or off"), "D-Pad Down, G");
    EXPECT_EQ(KeysOf("Quick menu"), "Right Stick Button");
    EXPECT_EQ(KeysOf("First ship screen"), "1");
    EXPECT_EQ(KeysOf("Engage Scout"), "R, Y Button");
    EXPECT_EQ(KeysOf("Horn"), "J, Paddle 1") << "what harms nobody stays";
}

}  // namespace
}  // namespace vaylorn
