#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "engine/ui/graphics/Label.h"
#include "support/GameTest.h"

namespace vaylorn {
namespace {

/// How a device goes on, and back.
struct Hands {
    const char* Choose;
    const char* Back;
};

/// What a press does on the game's own screens, whenever it comes and whatever it is made with.
class PressTest : public GameTest {
protected:
    static bool Shows(const std::string& text) {
        return std::ranges::any_of(ReadScreen(),
                                   [&](const auto& line) { return line.find(text) != std::string::npos; });
    }
    /// Steps as recordings have them, without a frame more.
    void Do(const std::string& steps) const {
        const std::filesystem::path file = User.Path / "steps";
        std::ofstream(file) << steps;
        InputScript::Play(file);
        while (InputScript::IsPlaying()) RunFrames();
    }
    static std::string PlaceOf(const std::string& text) {
        for (const Ref<Label>& label : World::Get().FindAll<Label>()) {
            if (label->Text() != text) continue;
            const Vec2F place = label->GetCanvas()->ToScreenPoint(
                label->Rect().ToWorld().Apply(label->Rect().Rect().Center()));
            return ToText(place.X) + " " + ToText(place.Y);
        }
        throw GameError("nothing says " + text);
    }

    /// Until no page is open, or at the title its menu is.
    void GoBack(const Hands& hands) {
        const auto isBack = [this] {
            return State().IsTitleActive ? Shows("Credits") : !State().IsScreenOpen;
        };
        for (int i = 0; i < 4 && !isBack(); ++i)
            Do("frames 25\ntap " + std::string(hands.Back) + "\nframes 25\n");
        Do("frames 25\n");
        ASSERT_TRUE(isBack());
    }
    /// Opens something again and again, and presses a little later each time: "-" for a press that did
    /// nothing, "+" for one that chose what then shows `chosen`.
    std::string PressLaterAndLater(const std::string& open, const Hands& hands, const std::string& chosen) {
        std::string answers;
        for (int wait = 0; wait <= 60; wait += 4) {
            Do(open + "frames " + std::to_string(wait) + "\ntap " + hands.Choose + "\nframes 30\n");
            answers += Shows(chosen) ? '+' : '-';
            GoBack(hands);
        }
        return answers;
    }
};

constexpr Hands keys{"Return", "Escape"}, mouse{"Left Mouse Button", "Escape"},
    gamepad{"A Button", "B Button"};

/// Never, and from some moment on always.
MATCHER(IsSettledOnce, "") {
    const size_t first = arg.find('+');
    return first > 0 && first != std::string::npos && arg.find('-', first) == std::string::npos;
}

TEST_F(PressTest, FromTheMomentThatAChoiceCanBeReadEveryPressCounts) {
    StartGame();
    Do("seek Down: Options\nframes 30\n");
    EXPECT_THAT(PressLaterAndLater("tap Return\n", keys, "Effects"), IsSettledOnce());
    const std::string options = PlaceOf("Options");
    Do("tap Return\nframes 60\n");
    const std::string sound = PlaceOf("Sound");
    GoBack(keys);
    EXPECT_THAT(
        PressLaterAndLater("point " + options + "\nframes 20\ntap Left Mouse Button\npoint " + sound + "\n",
                           mouse, "Effects"),
        IsSettledOnce());
    Do("connect\ntap D-Pad Up\nframes 20\nseek D-Pad Down: Options\nframes 20\n");
    EXPECT_THAT(PressLaterAndLater("tap A Button\n", gamepad, "Effects"), IsSettledOnce());
    Do("disconnect\npoint 5 5\nframes 3\npoint 50 50\nframes 30\n");

    PlayVoyage("play @to-sea\nclick No more hints\nframes 30\n");
    EXPECT_THAT(PressLaterAndLater("tap 1\n", {"F", "1"}, "Back to the ship"), IsSettledOnce());
    EXPECT_THAT(
        PressLaterAndLater("tap Escape\nframes 40\nseek Down: Options\ntap Return\n", keys, "Effects"),
        IsSettledOnce());
}

/// In port, at a stall.
class PressAtMarketTest : public PressTest {
protected:
    PressAtMarketTest() {
        StartGame();
        PlayVoyage(
            "play @to-sea\ngrant Crowns 900\nclick No more hints\nplay @dock-at-home\nplay @open-trade\n"
            "click Peat and Provisions\nframes 60\n");
    }
    /// What is to be paid or gained, and for what.
    static std::string Deal() {
        std::string deal;
        for (const std::string& line : ReadScreen()) {
            if (line.find("crowns") != std::string::npos) deal += line + "\n";
        }
        return deal;
    }
};

TEST_F(PressAtMarketTest, NothingChangesBehindWhatLiesOverAScreen) {
    const std::string more = PlaceOf("+"), selling = PlaceOf("Selling");
    Do("point " + more + "\nframes 30\ntap Left Mouse Button\nframes 30\n");
    const std::string before = Deal();
    EXPECT_THAT(before, testing::HasSubstr("You pay"));
    const struct {
        const char* Open;
        const char* Close;
        bool IsClicked;
    } covers[] = {{"F", "F", false}, {"F8", "Escape", true}, {"M", "M", true}};
    for (const auto& [open, close, isClicked] : covers) {
        Do("tap " + std::string(open) + "\nframes 40\n");
        for (const char* const key : {"X", "Z", "H", "Right"})
            Do("tap " + std::string(key) + "\nframes 22\n");
        // The drawer's own entries lie where the page has its buttons.
        for (const std::string& place : {more, selling}) {
            if (isClicked) Do("point " + place + "\ntap Left Mouse Button\nscroll -3\nframes 22\n");
        }
        Do("tap " + std::string(close) + "\nframes 60\n");
        EXPECT_EQ(Deal(), before) << "behind " << open;
    }
}

TEST_F(PressAtMarketTest, SixPressesInASecondCountWhereThatIsMeant) {
    const auto press = [this](const std::string& button) {
        for (int i = 0; i < 6; ++i) Do("tap " + button + "\nframes 7\n");
        Do("frames 30\n");
        return Deal();
    };
    Do("point " + PlaceOf("+") + "\nframes 30\n");
    EXPECT_THAT(press("Left Mouse Button"), testing::HasSubstr("You pay 360 crowns"));
    Do("tap Down\nframes 20\n");
    EXPECT_THAT(press("Right"), testing::HasSubstr("You pay 720 crowns"));
}

}  // namespace
}  // namespace vaylorn
