#include "ui/hud/HudTest.h"
#include "ui/hud/hints/TutorialPromptPanel.h"

namespace vaylorn {
namespace {

class TutorialPromptTest : public HudTest {
protected:
    TutorialPromptTest() : Vessel(World::Get().Create("Vessel")) {
        Vessel.GetTransform().SetWorldPosition({500, 300});
        Vessel.GetTransform().Angle = 90;
    }

    void Launch() {
        Panel = World::Get().Instantiate(Assets::Load<TutorialPromptPanel>("prefabs/ui/TutorialPromptPanel"),
                                         Vessel.GetTransform());
        RunFrames();
    }
    /// What the player reads, if anything.
    std::string Prompt() const {
        if (!Panel || Panel->Group->Alpha() == 0) return "";
        return Panel->PromptBar->GetText(PromptKind::TutorialStep) +
               Panel->PromptBar->GetText(PromptKind::NextTutorialStep);
    }

    GameObject& Vessel;
    Ref<TutorialPromptPanel> Panel;
};

TEST_F(TutorialPromptTest, TellsOfTheQuickMenuAndThenOfTheChart) {
    Launch();
    EXPECT_EQ(Prompt(), "") << "the mouse needs no telling";
    UseGamepad();
    EXPECT_EQ(Prompt(), "Ship's menu");
    EXPECT_EQ(Panel->GetTransform().WorldPosition(), (Vec3F{500, 100, 0}));
    EXPECT_NEAR(Panel->GetTransform().WorldAngle(), 0, 0.01);

    for (const bool isInStorylet : {true, false}) {
        State().IsInStorylet.Set(isInStorylet);
        EXPECT_EQ(Prompt(), isInStorylet ? "" : "Ship's menu") << "a story leaves nothing in it to use";
    }
    State().IsRadialMenuOpen.Set(true);
    EXPECT_EQ(Prompt(), "");
    State().IsRadialMenuOpen.Set(false);
    RunSeconds(0.9f);
    EXPECT_EQ(Prompt(), "") << "not at once";
    RunSeconds(0.3f);
    EXPECT_EQ(Prompt(), "Chart");
    UseGamepad(false);
    EXPECT_EQ(Prompt(), "");
    State().IsChartOpen.Set(true);
    State().IsChartOpen.Set(false);
    UseGamepad();
    EXPECT_EQ(Prompt(), "Chart") << "opened with the keyboard, that taught nothing about the gamepad";
    State().IsChartOpen.Set(true);
    EXPECT_FALSE(Panel);

    Launch();
    EXPECT_FALSE(Panel) << "once in a captain's life";
}

TEST_F(TutorialPromptTest, WaitsThroughThePrologue) {
    State().IsPrologue = true;
    UseGamepad();
    Launch();
    EXPECT_EQ(Prompt(), "");
    Set(Known().OpensTutorial(), 0);
    EXPECT_EQ(Prompt(), "");
    Set(Known().OpensTutorial(), 1);
    EXPECT_EQ(Prompt(), "Ship's menu");
}

}  // namespace
}  // namespace vaylorn
