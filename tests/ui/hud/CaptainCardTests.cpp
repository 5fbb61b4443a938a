#include "ui/hud/HudTest.h"
#include "ui/hud/ICharacterStatusPresenter.h"
#include "world/captain/ProgressionService.h"

namespace vaylorn {
namespace {

class CaptainCardTest : public HudTest {
protected:
    CaptainCardTest() { Services.BindInstance(Upgrades).As<IUpgradeScreenService>(); }

    ICharacterStatusPresenter& Card() { return Services.Resolve<ICharacterStatusPresenter>(); }
    std::string LevelText() { return TextOf("ActionCardView/Head/Text/Level"); }
    Button& Portrait() { return *Shown("ActionCardView/Head/Portrait").Get<Button>(); }
    /// In the last of the five places.
    bool IsParrotShown() { return Shown("ActionCardView/Actions/5").IsActive(); }

    FakeUpgrades Upgrades;
};

TEST_F(CaptainCardTest, TellsWhoSailsAndHowFarTheyHaveCome) {
    Card().Open();
    EXPECT_EQ(TextOf("ActionCardView/Head/Text/Name"), "Ada Fenwright");
    EXPECT_EQ(LevelText(), "Rank 1");
    Services.Resolve<IProgressionService>().Initialise();
    Services.Resolve<IProgressionService>().AddExperience(2500, false);
    const Image& progress = *Shown("ActionCardView/Head/Text/Progress/Fill").Get<Image>();
    EXPECT_NEAR(progress.FillAmount(), 0.25f, 0.01f);
    Set(Known().Rank(), 3);
    EXPECT_EQ(LevelText(), "Rank 3");
    Portrait().Click();
    EXPECT_EQ(Upgrades.Opened, 1);

    State().IsInStorylet.Set(true);
    EXPECT_FALSE(Portrait().IsInteractable());
    State().IsInStorylet.Set(false);
    EXPECT_TRUE(Portrait().IsInteractable());
    Captain().Name = "Ida";
    Card().RefreshHeader();
    EXPECT_EQ(TextOf("ActionCardView/Head/Text/Name"), "Ida");
}

TEST_F(CaptainCardTest, ShowsWhatServesTheCaptain) {
    const Shared<Quality> parrot = Services.Resolve<IQualityRepository>().Get(200051);
    Set(parrot->QualityLink1, 1);
    Set(parrot, 1);
    Card().Open();
    EXPECT_FALSE(IsParrotShown()) << "it only sits in the hold";
    EXPECT_TRUE(Captain().Equip(parrot, true).IsSuccess());
    EXPECT_TRUE(IsParrotShown());
    EXPECT_TRUE(Captain().Unequip(parrot, true, true).IsSuccess());
    EXPECT_FALSE(IsParrotShown());
}

TEST_F(CaptainCardTest, HasNothingToOfferInThePrologue) {
    Set(Known().PrologueRuns(), 1);
    Card().Open();
    Set(Known().Rank(), 3);
    EXPECT_EQ(LevelText(), "");
    State().IsInStorylet.Set(true);
    State().IsInStorylet.Set(false);
    EXPECT_FALSE(Portrait().IsInteractable());
}

TEST_F(CaptainCardTest, MakesRoomForTheRightPanelAndEndsWithTheWorld) {
    Card().Open();
    State().IsOverlayPanelOpen = true;
    EXPECT_FALSE(Shown("ActionCardView").IsActive());
    State().IsOverlayPanelOpen = false;
    EXPECT_TRUE(Shown("ActionCardView").IsActive());
    State().IsSceneTransitionActive.Set(true);
    Card().Open();
    EXPECT_EQ(Find("Hud/Element").GetTransform().ChildCount(), 0u) << "the next world is not there yet";
}

}  // namespace
}  // namespace vaylorn
