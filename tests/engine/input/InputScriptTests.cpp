#include "engine/base/Values.h"
#include "support/InputTest.h"

namespace vaylorn {
namespace {

using testing::HasSubstr;

class InputScriptTest : public InputTest {
protected:
    std::string ReadFile(const std::string& name) const { return Assets::ReadFile(name); }
};

TEST_F(InputScriptTest, WaitsForConditionsButNotForEver) {
    int asked = 0;
    InputScript::AddCondition("screen",
                              [&](const std::string& name) { return name == "Main menu" && ++asked == 3; });
    Do("    # the menu comes up\n    wait 5 screen Main menu\n    down Space");
    EXPECT_EQ(asked, 3);
    EXPECT_TRUE(Actions::IsHeld(Fire));

    const LogCapture log;
    Do("wait 2 screen Chart\nup Space");
    EXPECT_THAT(log.Text(), HasSubstr("waited 2 frames in vain for \"screen Chart\" [" +
                                      (AssetFolder / "steps").string() + ":1]"));
    EXPECT_TRUE(Actions::IsHeld(Fire)) << "the rest of a failed recording is left out";
}

TEST_F(InputScriptTest, SeeksWhereverItStandsButNotForEver) {
    int taps = 0;
    InputScript::AddCondition("selected", [&](const std::string& name) {
        return Actions::IsHeld(Fire) || name == "None" ? false : ++taps == 4;
    });
    Do("seek Space: The Patience");
    EXPECT_EQ(taps, 4);
    EXPECT_FALSE(Actions::IsHeld(Fire));
    const LogCapture log;
    Do("seek Space: None\nseek Space");
    EXPECT_THAT(log.Text(), HasSubstr("a key, a colon and a name was expected"));
    Do("seek Space: None");
    EXPECT_THAT(log.Text(), HasSubstr("sought \"None\" in vain"));
}

TEST_F(InputScriptTest, ClicksWhatHasAName) {
    InputScript::SetFinder([](const std::string& name) {
        return name == "Menu/Start" ? std::optional(Vec2F(40, 50)) : std::nullopt;
    });
    Do("click Menu/Start");
    EXPECT_EQ(Mouse::Position(), Vec2F(40, 50));
    const LogCapture log;
    Do("click Menu/End");
    EXPECT_THAT(log.Text(), HasSubstr("nothing on the screen has the name \"Menu/End\""));
}

TEST_F(InputScriptTest, NamesTheLineOfAFault) {
    const struct {
        const char* Steps;
        const char* Error;
    } cases[] = {
        {"tap A\njump", "steps:2: there is no step \"jump\""},
        {"tap Ab", "a key, button or stick was expected"},
        {"down Left Stick X", "a key or button was expected"},
        {"set Left Stick X", "a key, button or stick was expected"},
        {"set Left Stick X far", "a number was expected"},
        {"wait title", "a number of frames and a condition was expected"},
        {"frames -1", "a number of frames was expected"},
        {"point", "a point such as 640 360 was expected"},
        {"wait 1 rain", "there is no condition \"rain\""},
        {"screenshot a.png", "nothing draws the game"},
        {"screenshot ../a.png", "a file name without a folder was expected"},
        {"screenshot ..", "a file name without a folder was expected"},
        {"play beside", "there is no recording "},
        {"play /dev/zero", "leads out of"},
        {"play ../log.txt", "leads out of"},
        {"play steps\nplay steps", "recordings play one another without an end"},
        {"play half\nplay half", "steps:2: the recordings are too long"},
        {"frames 1\nplay line", "line:1 can't be read, or is too long"},
    };
    WriteAsset("half", std::string(1'000'000, '\n'));
    WriteAsset("line", std::string(1'000'000, 'a'));
    for (const auto& [steps, error] : cases) {
        const LogCapture log;
        Do(steps);
        EXPECT_THAT(log.Text(), HasSubstr(error)) << steps;
    }
    const LogCapture log;
    InputScript::Play(AssetFolder / "missing");
    EXPECT_THAT(log.Text(), HasSubstr("missing can't be read"));
    InputScript::Record("/nowhere/recording");
    EXPECT_THAT(log.Text(), HasSubstr("/nowhere/recording"));
}

TEST_F(InputScriptTest, ARecordingGivesTheProgramNoOptionThatWritesFiles) {
    const auto play = [&](const std::string& options) {
        WriteAsset("steps", "# options: " + options + "\nframes 1\n");
        return std::system(("tools/play-run /bin/true " + (AssetFolder / "steps").string() + " >&2").c_str());
    };
    EXPECT_EQ(play("--developer --scene Port --size 1280x720"), 0);
    for (const std::string options : {"--record play", "--scene", "--scene --census", "--size 1x1 --sound a"})
        EXPECT_NE(play(options), 0) << options;
}

TEST_F(InputScriptTest, ARecordingPlaysAsItWasMade) {
    const std::string steps =
        "point 10 20.5\ndown Space\nframes 12\nup Space\nset Left Stick X -0.25\nscroll 1\ntype Ada  L \n"
        "down Key 135\nframes 6\ndisconnect\n";
    InputScript::Record(AssetFolder / "recording");
    Do(steps);
    const std::string recording = ReadFile("recording");
    EXPECT_EQ(recording,
              "frames 5\npoint 10 20.5\ndown Space\nframes 72\nup Space\nconnect\nset Left Stick X -0.25\n"
              "scroll 1\ntype Ada  L \ndown Key 135\nframes 36\ndisconnect\n");
}

}  // namespace
}  // namespace vaylorn
