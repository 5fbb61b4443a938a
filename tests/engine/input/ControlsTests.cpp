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
    ASSERT_EQ(Controls::ConflictsOf(*chosen).size(), 1u);
    EXPECT_EQ(Controls::ConflictsOf(*chosen)[0].Action, Open);
    Controls::Unbind(Controls::ConflictsOf(*chosen)[0]);
    Controls::Unbind({Fire, Key::Space});
    Controls::Bind(*chosen);
    Controls::Save();
    EXPECT_EQ(Controls::LabelOf(Fire, DeviceKind::Keyboard), "Return");
    EXPECT_EQ(Controls::LabelOf(Fire, DeviceKind::Gamepad), "Right Trigger");
    EXPECT_EQ(Controls::LabelOf(Open, DeviceKind::Keyboard), std::nullopt);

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
    WriteAsset("user/controls.json", R"({"Keyboard": )");
    Controls::Load();
    EXPECT_THAT(KeysOf(Fire), ElementsAre("Space", "Right Trigger"));
    EXPECT_THAT(log.Text(), HasSubstr("controls.json.damaged"));
}

TEST(ShippedControls, HaveAllTheirKeys) {
    Application::SetUserFolder("/nowhere");
    const LogCapture log;
    Input::Start(false);
    EXPECT_THAT(log.Text(), IsEmpty());
    for (const InputAction& action : Controls::Setup().Actions) {
        // Keyboards have a key for each thing that the quick menu offers.
        const auto device = action.Name == "Quick menu" ? DeviceKind::Gamepad : DeviceKind::Keyboard;
        EXPECT_TRUE(Controls::LabelOf(action.Id, device)) << action.Name;
    }
    EXPECT_TRUE(Controls::FindAction(Controls::Setup().SubmitAction));
    Input::Stop();
}

}  // namespace
}  // namespace vaylorn
