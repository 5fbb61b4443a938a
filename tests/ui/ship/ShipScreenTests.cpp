#include "rules/KnownQualities.h"
#include "ui/PanelModeSwitcher.h"
#include "ui/flow/ScreensTest.h"
#include "ui/ship/GroupedListScreenPresenter.h"
#include "ui/ship/ItemIconView.h"
#include "ui/ship/ShipTypes.h"

namespace vaylorn {
namespace {

class CaptainScreensTest : public ScreensTest {
protected:
    static constexpr int32_t Pass = 200040, GunnersDrill = 200035, HomeWaters = 136736;
    static constexpr int32_t Surgeon = 200050, Parrot = 200051, OldLetter = 210007;

    CaptainScreensTest() : ScreensTest(true) {
        Services.Resolve<ICharacterProvider>().StartNewCharacter("Ida Harrow", true, "", false);
        Tabs = &Services.Resolve<PanelModeSwitcher>();
    }
    void Give(int32_t quality, int32_t level) {
        Captain().SetQualityValue(Services.Resolve<IQualityRepository>().Get(quality), level);
    }
    CharacterEquipmentModel& Captain() { return *Services.Resolve<ICharacterProvider>().Current(); }
    bool IsInUse(int32_t item) {
        const std::vector<Shared<Quality>> used = Captain().GetEquippedItems();
        return std::ranges::count(used, item, [](const auto& quality) { return quality->Id; }) == 1;
    }
    IScreenPresenter& Tab(ScreenId screen) {
        return *Tabs->Find(static_cast<int32_t>(screen) - static_cast<int32_t>(ScreenId::Outfitting));
    }
    bool Shows(const std::string& text) {
        return std::ranges::any_of(Frame().GetAllInChildren<Label>(), [&](const Ref<Label>& label) {
            return label->Object().IsActive() && label->Text().find(text) != std::string::npos;
        });
    }

    PanelModeSwitcher* Tabs = nullptr;
};

TEST_F(CaptainScreensTest, TheSheetTellsWhoTheCaptainIs) {
    Give(GunnersDrill, 1);
    Give(HomeWaters, 1);
    UseGamepad();
    Tab(ScreenId::CharacterSheet).Open();
    RunFrames(3);
    EXPECT_TRUE(Shows("Ida Harrow"));
    EXPECT_TRUE(Shows("Travels"));
    EXPECT_FALSE(Shows("The Home Waters")) << "its section is closed";
    // The first section is selected; the travels are below it.
    Play("tap Down\nframes 3\ntap Return\nframes 3\n");
    EXPECT_TRUE(Shows("The Home Waters"));
    Tab(ScreenId::CharacterSheet).RefreshIfOpen();
    RunFrames(3);
    EXPECT_TRUE(Shows("The Home Waters")) << "it is remembered";
}

TEST_F(CaptainScreensTest, PossessionsArePutToUseOnlyInPort) {
    const auto serves = [&] { return IsInUse(Surgeon); };
    UseGamepad();
    Tab(ScreenId::ItemGrid).Open();
    RunFrames(3);
    Play("tap Return\nframes 3\n");
    EXPECT_TRUE(serves()) << "he has come with the ship";
    EXPECT_TRUE(Shows("Not at sea"));
    Play("frames 10\ntap Return\nframes 10\n");
    EXPECT_FALSE(Shows("Not at sea"));

    State().IsVesselDocked.Set(true);
    Play("tap Return\nframes 3\n");
    EXPECT_FALSE(serves());
    Play("tap Return\nframes 3\n");
    EXPECT_TRUE(serves()) << "the gamepad has found him again";

    Play("tap Down\nframes 3\nwait 1 selected A Brass Parrot\ntap Return\nframes 3\n");
    EXPECT_FALSE(IsInUse(Parrot)) << "it adds to nothing, and would take the slot of somebody who does";
}

TEST_F(CaptainScreensTest, TheFirstPromptOfAPossessionNamesWhatChoosingItDoes) {
    Give(OldLetter, 1);
    UseGamepad();
    Tab(ScreenId::ItemGrid).Open();
    const ButtonPromptBar& prompts = Flow().PromptBar();
    const std::tuple<int32_t, std::string, PromptState> cases[] = {{OldLetter, "Story", PromptState::Enabled},
                                                                   {Surgeon, "Use", PromptState::Enabled},
                                                                   {Parrot, "Use", PromptState::Disabled}};
    for (const auto& [item, text, state] : cases) {
        for (const Ref<ItemIconView>& view : Frame().GetAllInChildren<ItemIconView>()) {
            if (view->ItemId() == item) view->Button->Select();
        }
        RunFrames(2);
        EXPECT_EQ(prompts.GetText(PromptKind::Choose), text) << item;
        EXPECT_EQ(prompts.GetState(PromptKind::Choose), state) << item;
    }
}

TEST_F(CaptainScreensTest, TheTabsGoRound) {
    Tab(ScreenId::Outfitting).Open();
    Tabs->Step(false);
    EXPECT_FALSE(Tab(ScreenId::Outfitting).IsOpen());
    EXPECT_FALSE(Tab(ScreenId::CharacterSheet).IsOpen()) << "before the first comes the last";
    Tabs->Step(true);
    EXPECT_TRUE(Tab(ScreenId::Outfitting).IsOpen());
}

TEST_F(CaptainScreensTest, LeavingThePapersLeadsBack) {
    auto& papers = Services.Resolve<GroupedListScreenPresenter>();
    Tab(ScreenId::Journal).Open();
    papers.SetReturnTarget(&Tab(ScreenId::Journal));
    papers.Open();
    RunFrames(2);
    Play("tap Backspace\nframes 3\n");
    EXPECT_FALSE(papers.IsOpen());
    EXPECT_TRUE(Tab(ScreenId::Journal).IsOpen());
}

}  // namespace
}  // namespace vaylorn
