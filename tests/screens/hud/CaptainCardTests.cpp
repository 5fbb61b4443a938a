#include "screens/hud/HudTest.h"
#include "ui/hud/ICharacterStatusPresenter.h"
#include "world/ProgressionService.h"

namespace vaylorn {
namespace {

class CaptainCardTest : public HudTest {
protected:
    CaptainCardTest() { Services.BindInstance(Upgrades).As<IUpgradeScreenService>(); }

    ICharacterStatusPresenter& Card() { return Services.Resolve<ICharacterStatusPresenter>(); }
    std::string LevelText() { return TextOf("ActionCardView/Head/Text/Level"); }
    Button& Portrait() { return *Shown("ActionCardView/Head/Portrait").Get<Button>(); }
    Button& Coat() { return *Shown("ActionCardView/Actions/5").Get<Button>(); }
    bool IsCoatShown() { return Coat().Object().IsActive(); }
    /// Something that belongs to the last of the groups, and can be worn.
    Shared<Quality> MakeCoat() {
        const Shared<Quality> coat = Services.Resolve<IQualityRepository>().Get(200034);
        const Shared<Quality> group = Known().Quality131172();
        group->Flag3 = true;
        group->Number7 = 2;
        Set(group, 1);
        coat->QualityLink1 = group;
        Set(coat, 1);
        return coat;
    }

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
    Set(Known().Quality132996(), 3);
    EXPECT_EQ(LevelText(), "Rank 3");
    Portrait().Click();
    EXPECT_EQ(Upgrades.Opened, 1);

    State().IsTitleMenuShown.Set(true);
    EXPECT_FALSE(Portrait().IsInteractable());
    State().IsTitleMenuShown.Set(false);
    EXPECT_TRUE(Portrait().IsInteractable());
    Captain().Name = "Ida";
    Card().RefreshHeader();
    EXPECT_EQ(TextOf("ActionCardView/Head/Text/Name"), "Ida");
}

TEST_F(CaptainCardTest, ShowsWhatIsWornOfEachGroup) {
    const Shared<Quality> coat = MakeCoat();
    Card().Open();
    EXPECT_FALSE(IsCoatShown()) << "owned, not worn";
    EXPECT_TRUE(Captain().Equip(coat, true).IsSuccess());
    EXPECT_TRUE(IsCoatShown());
    EXPECT_TRUE(Captain().Unequip(coat, true, true).IsSuccess());
    EXPECT_FALSE(IsCoatShown());
}

TEST_F(CaptainCardTest, HasNothingToOfferInThePrologue) {
    Set(Known().Quality138603(), 1);
    Card().Open();
    Set(Known().Quality132996(), 3);
    EXPECT_EQ(LevelText(), "");
    State().IsTitleMenuShown.Set(true);
    State().IsTitleMenuShown.Set(false);
    EXPECT_FALSE(Portrait().IsInteractable());
}

TEST_F(CaptainCardTest, MakesRoomForTheRightPanelAndEndsWithTheWorld) {
    Card().Open();
    State().IsPopupLayerScreenOpen = true;
    EXPECT_FALSE(Shown("ActionCardView").IsActive());
    State().IsPopupLayerScreenOpen = false;
    EXPECT_TRUE(Shown("ActionCardView").IsActive());
    State().IsSceneTransitionActive.Set(true);
    Card().Open();
    EXPECT_EQ(Find("Hud/Element").GetTransform().ChildCount(), 0u) << "the next world is not there yet";
}

}  // namespace
}  // namespace vaylorn
