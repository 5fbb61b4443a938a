#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "support/InterfaceTest.h"

namespace vaylorn {
namespace {

class ReadingGuardTest : public InterfaceTest {
protected:
    ReadingGuardTest() { PointAt({50, 10}); }

    /// A row with a text and a button, where the pointer is.
    Button& MakeRow(const std::string& words, const std::string& label) {
        RectTransform& row = MakeRect("row", {200, 20});
        row.SetAnchors(Anchor::BottomLeft);
        RectTransform& text = MakeRect("text", {100, 20}, row);
        text.Object().Add<Label>().SetText(words);
        RectTransform& place = MakeRect("button", {100, 20}, row);
        place.SetAnchors(Anchor::BottomLeft);
        place.Object().Add<Image>();
        MakeRect("label", {100, 20}, place).Object().Add<Label>().SetText(label);
        Button& button = place.Object().Add<Button>();
        button.Clicked().Subscribe(button, [this] { ++Chosen; });
        Row = row;
        return button;
    }
    /// Both ways to choose; how many of them did.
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

    Ref<RectTransform> Row;
    int Chosen = 0;
};

TEST_F(ReadingGuardTest, NothingIsChosenBeforeItCanBeRead) {
    Button& button = MakeRow("The end of the voyage", "Write it down");
    EXPECT_EQ(Choose(button), 0) << "it has only just come";
    RunFrames(1, 0.4f);
    EXPECT_EQ(Choose(button), 2);

    CanvasGroup& group = Row->Object().Add<CanvasGroup>();
    for (const auto& [alpha, wait, chosen] : std::initializer_list<std::tuple<float, float, int>>{
             {0, 0.4f, 0}, {0.3f, 0.4f, 0}, {0.8f, 0, 0}, {1, 0.4f, 2}, {0.1f, 0.4f, 0}, {1, 0, 0}}) {
        group.SetAlpha(alpha);
        RunFrames(1, wait);
        EXPECT_EQ(Choose(button), chosen) << "at " << alpha << " after " << wait;
    }
}

TEST_F(ReadingGuardTest, TheOtherHalfOfADoublePressOnlyCounts) {
    struct {
        const char* First;
        const char* Label;
        const char* Then;
        const char* NextLabel;
        int Chosen;
    } const cases[] = {{"Tea: 3", "Buy 1", "Tea: 2", "Buy 1", 2},
                       {"Tea: 1", "Buy 1", "Gunpowder: 4", "Buy 1", 0},
                       {"Tea: 1", "+", "Gunpowder: 4", "+", 0},
                       {"Tea: 1", "+", "Tea: 0", "+", 2},
                       {"You wake at sea.", "Go on", "She is gone.", "Go on", 0},
                       {"Delete it?", "Yes", "Delete it?", "No", 0}};
    for (const auto& [first, label, then, nextLabel, chosen] : cases) {
        Button& button = MakeRow(first, label);
        RunFrames(1, 0.7f);
        EXPECT_EQ(Choose(button), 2);
        World::Get().Destroy(Row->Object());
        Button& next = MakeRow(then, nextLabel);
        RunFrames(1, 0.1f);
        EXPECT_EQ(Choose(next), chosen) << then << nextLabel;
        // Every third of a second is no double press.
        RunFrames(1, 0.21f);
        EXPECT_EQ(Choose(next), 2) << then << nextLabel;
        World::Get().Destroy(Row->Object());
        RunFrames(1, 0.7f);
    }
}

TEST_F(ReadingGuardTest, WhatComesByItselfWaitsForAButtonThatIsInUse) {
    RunFrames(50);
    const auto fire = [this](float pause) {
        Press();
        Release();
        RunFrames(1, pause);
    };
    fire(0.2f);
    Button& button = MakeRow("A sail!", "Run out the guns");
    for (int shot = 0; shot < 4; ++shot) fire(0.3f);
    EXPECT_EQ(Chosen, 0);
    RunFrames(1, 0.7f);
    EXPECT_EQ(Choose(button), 2);

    World::Get().Destroy(Row->Object());
    RunFrames(50);
    Button& next = MakeRow("Another sail!", "Run out the guns");
    RunFrames(1, 0.4f);
    EXPECT_EQ(Choose(next), 0) << "nobody was asked yet";
    RunFrames(1, 0.4f);
    EXPECT_EQ(Choose(next), 2);
}

}  // namespace
}  // namespace vaylorn
