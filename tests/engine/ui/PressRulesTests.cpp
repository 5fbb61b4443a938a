#include "engine/time/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/events/PressRules.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "support/InterfaceTest.h"

namespace vaylorn {
namespace {

/// A page over a game that stands still, with a pointer that lies on its button.
class PressRulesTest : public InterfaceTest {
protected:
    PressRulesTest() {
        Time::SetScale(0);
        PointAt(middle);
    }
    ~PressRulesTest() override { Time::SetScale(1); }

    Button& MakeButton(const std::string& name, const std::string& words, bool isForQuickPresses = false) {
        RectTransform& place = MakeRect(name, {100, 20});
        place.SetAnchors(Anchor::BottomLeft);
        place.Object().Add<Image>();
        MakeRect("label", {100, 20}, place).Object().Add<Label>().SetText(words);
        Button& button = place.Object().Add<Button>();
        button.SetForQuickPresses(isForQuickPresses);
        button.Clicked().Subscribe(button, [this] { ++Chosen; });
        Made = place;
        return button;
    }
    /// Both ways to choose, in a fiftieth of a second; how many of them did.
    int Choose(Button& button) {
        Chosen = 0;
        button.Select();
        Player.Hands.Submit = true;
        Player.Hands.Buttons[0] = {.IsHeld = true, .WentDown = true};
        RunFrames(1, 0.01f);
        Player.Hands.Buttons[0] = {.WentUp = true};
        RunFrames(1, 0.01f);
        return Chosen;
    }

    static constexpr Vec2F middle = {50, 10};
    Ref<RectTransform> Made;
    int Chosen = 0;
};

TEST_F(PressRulesTest, NothingIsChosenBeforeItCouldBeRead) {
    Button& button = MakeButton("page", "Write it down");
    EXPECT_EQ(Choose(button), 0) << "it has only just come";
    RunFrames(1, 0.4f);
    EXPECT_EQ(Choose(button), 2);

    CanvasGroup& group = Made->Object().Add<CanvasGroup>();
    WriteAsset("prefabs/Fade.json",
               R"({"name": "Fade", "CanvasGroup": {"CoversScreen": true, "BlocksRays": false, "Alpha": 0}})");
    CanvasGroup& cover = World::Get().Instantiate(Assets::Load<CanvasGroup>("prefabs/Fade"), CanvasRect());
    Label& words = *button.GetInChildren<Label>();
    const struct {
        float Alpha;
        float Cover;
        const char* Words;
        float Wait;
        int Chosen;
    } cases[] = {{0, 0, "Write it down", 0.4f, 0},    {0.3f, 0, "Write it down", 0.4f, 0},
                 {0.8f, 0, "Write it down", 0.1f, 0}, {0.8f, 0, "Write it down", 0.4f, 2},
                 {1, 0.6f, "Write it down", 0.4f, 0}, {1, 0.4f, "Write it down", 0.1f, 0},
                 {1, 0, "Write it down", 0.4f, 2},    {1, 0, "Take command", 0.1f, 0},
                 {1, 0, "Take command", 0.4f, 2},     {1, 0, "Take command 2", 0.4f, 2}};
    for (const auto& [alpha, covered, text, wait, chosen] : cases) {
        group.SetAlpha(alpha);
        cover.SetAlpha(covered);
        words.SetText(text);
        RunFrames(1, 0.01f);
        RunFrames(1, wait);
        EXPECT_EQ(Choose(button), chosen)
            << text << " at " << alpha << " behind " << covered << " after " << wait;
        RunFrames(1, 0.3f);
    }
}

TEST_F(PressRulesTest, KeysReachWhatAClickWouldMeet) {
    Button& button = MakeButton("row", "Trade her");
    RectTransform& menu = MakeRect("menu", {300, 300});
    menu.SetAnchors(Anchor::BottomLeft);
    menu.Object().Add<Image>();
    RunFrames(1, 0.4f);
    EXPECT_EQ(Choose(button), 0);
    menu.Object().SetActive(false);
    EXPECT_EQ(Choose(button), 2);
    // Beside the page, it leaves that to both.
    menu.Object().SetActive(true);
    menu.SetAnchoredPosition({200, 0});
    RunFrames(1, 0.4f);
    EXPECT_EQ(Choose(button), 2);
}

TEST_F(PressRulesTest, ADoublePressDoesOneThingButWhereItIsMeantToDoMore) {
    const struct {
        const char* First;
        const char* Second;
        bool IsForQuickPresses;
        int Chosen;
    } cases[] = {{"Go on", "Go on", false, 0}, {"More", "More", true, 2}, {"A coat", "More", true, 0}};
    for (const auto& [first, second, isForQuickPresses, chosen] : cases) {
        Button& button = MakeButton(first, first, isForQuickPresses);
        RunFrames(1, 0.7f);
        ASSERT_EQ(Choose(button), 2);
        if (first == std::string(second)) {
            RunFrames(1, 0.1f);
            EXPECT_EQ(Choose(button), chosen) << first;
            // Every third of a second is no double press.
            RunFrames(1, 0.31f);
            EXPECT_EQ(Choose(button), 2) << first;
        }
        World::Get().Destroy(Made->Object());
        // Lists make their rows anew.
        Button& next = MakeButton(second, second, isForQuickPresses);
        RunFrames();
        RunFrames(1, 0.16f);
        EXPECT_EQ(Choose(next), chosen) << first << ", then " << second;
        RunFrames(1, 0.31f);
        EXPECT_EQ(Choose(next), 2) << second;
        World::Get().Destroy(Made->Object());
    }
}

TEST_F(PressRulesTest, AGunsButtonChoosesNothingThatCameWhileItFired) {
    const auto count = [this](float wait, bool interrupts, Vec2F pointer) {
        RunFrames(50);
        PressRules::Get().NoteShot(MouseButton::Left);
        RunFrames(1, 0.2f);
        MakeButton("page", "Run out the guns");
        if (interrupts) PressRules::Get().NoteInterruption();
        RunFrames();
        PointAt(pointer);
        PointAt(middle);
        RunFrames(static_cast<int>(wait * 10));
        Chosen = 0;
        Press();
        Release();
        World::Get().Destroy(Made->Object());
        return Chosen;
    };
    const Vec2F farAway = {400, 400};
    EXPECT_EQ(count(1, false, middle), 0);
    EXPECT_EQ(count(2.3f, false, middle), 1) << "nobody overlooks it for so long";
    EXPECT_EQ(count(1, false, farAway), 1) << "the player has looked for something";
    EXPECT_EQ(count(1, true, farAway), 0) << "it has interrupted him";

    // What has stood there before takes every click.
    Button& icon = MakeButton("icon", "Chart");
    RunFrames(50);
    PressRules::Get().NoteShot(MouseButton::Left);
    EXPECT_EQ(Choose(icon), 2);
}

TEST_F(PressRulesTest, WhatInterruptsThePlayerWaitsForHim) {
    PressRules::Get().NoteInterruption();
    Button& button = MakeButton("page", "A sail!");
    Button& other = MakeButton("beside", "Run");
    other.Rect().SetAnchoredPosition({300, 0});
    const auto steps = [&] {
        button.Select();
        Steer({1, 0});
        return other.IsSelected();
    };
    RunFrames(1, 0.01f);
    RunFrames(1, 0.2f);
    EXPECT_FALSE(steps());
    EXPECT_EQ(Choose(button), 0);
    RunFrames(1, 0.3f);
    EXPECT_TRUE(steps());
    EXPECT_EQ(Choose(button), 2);
}

TEST_F(PressRulesTest, APressBelongsToThePlaceWhereItWasMade) {
    Button& button = MakeButton("page", "Sail on");
    RunFrames(1, 0.5f);
    Player.Hands.Buttons[0] = {.WentDown = true, .WentUp = true, .DownAt = middle, .UpAt = middle};
    PointAt({800, 400});
    EXPECT_EQ(Chosen, 1) << "the pointer was away again before the frame ended";
    Player.Hands.Buttons[0] = {
        .WentDown = true, .WentUp = true, .DownAt = Vec2F(800, 400), .UpAt = Vec2F(800, 400)};
    PointAt(middle);
    EXPECT_EQ(Chosen, 1);
    EXPECT_FALSE(button.IsSelected());
}

}  // namespace
}  // namespace vaylorn
