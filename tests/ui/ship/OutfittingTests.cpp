#include "content/entities/Venture.h"
#include "engine/ui/Interface.h"
#include "ui/PanelModeSwitcher.h"
#include "ui/flow/ScreensTest.h"
#include "ui/ship/outfitting/ListDetailPresenter.h"
#include "ui/ship/outfitting/NumberTextView.h"
#include "ui/ship/outfitting/SlotEntryView.h"

namespace vaylorn {
namespace {

class OutfittingTest : public ScreensTest {
protected:
    static constexpr int32_t Cannon = 200003, Plating = 200013;

    OutfittingTest() : ScreensTest(true) {
        RegisterInterfaceTypes();
        Services.Resolve<ICharacterProvider>().StartNewCharacter("Ida Harrow", true, "", false);
        Services.Resolve<IEquipmentService>().Initialize();
        Services.Resolve<PanelModeSwitcher>();
        Services.Resolve<IScreenStack>().Start();
        State().IsVesselDocked.Set(true);
    }
    CharacterEquipmentModel& Captain() { return *Services.Resolve<ICharacterProvider>().Current(); }
    Shared<Quality> Of(int32_t id) { return Services.Resolve<IQualityRepository>().Get(id); }
    void Give(int32_t id, int32_t level) { Captain().SetQualityValue(Of(id), level); }
    int32_t Fitted(int32_t id) { return Services.Resolve<IEquipmentService>().CountEquipped(Captain(), id); }
    ListDetailPresenter& Screen() { return Services.Resolve<ListDetailPresenter>(); }
    void Open() {
        Screen().Open();
        RunSeconds(0.4f);
    }
    size_t Highlighted() {
        return static_cast<size_t>(
            std::ranges::count_if(Frame().GetAllInChildren<EquipmentSlotView>(),
                                  [](const auto& slot) { return slot->IsHighlighted(); }));
    }
    static std::string Drag(const std::string& from, const std::string& to) {
        return "point " + from + "\ndown Left Mouse Button\nframes 2\npoint " + to + "\nframes 2\n";
    }
    const std::string Drop = "up Left Mouse Button\nframes 2\n";
};

TEST_F(OutfittingTest, TheGamepadPlacesAnItemOrThinksBetterOfIt) {
    Give(Plating, 1);
    UseGamepad();
    Open();
    Play("tap Return\nwait 5 selected B/Plating\n");
    EXPECT_EQ(Highlighted(), 1u);
    Play("tap Up\nframes 3\ntap Right\nframes 3\nwait 1 selected B/Plating\ntap Backspace\n");
    EXPECT_EQ(Highlighted(), 0u);
    EXPECT_TRUE(Screen().IsOpen());
    Play("tap Down\nwait 5 selected Copper Plating\nframes 20\ntap Return\nframes 20\ntap Return\n");
    EXPECT_EQ(Fitted(Plating), 1);
    EXPECT_TRUE(Screen().GetItems().empty());
}

TEST_F(OutfittingTest, ASecondGunGoesToTheFreeMount) {
    constexpr int32_t gun = IKnownQualities::DefaultWeaponId;
    Give(gun, 2);
    UseGamepad();
    Open();
    Play("tap Return\nframes 20\ntap Return\nframes 3\n");
    EXPECT_EQ(Fitted(gun), 2);
}

TEST_F(OutfittingTest, ADragThatGoesAstrayChangesNothing) {
    Give(Plating, 1);
    Open();
    Play(Drag("Copper Plating", "Purse"));
    EXPECT_EQ(Highlighted(), 1u);
    Play(Drop);
    EXPECT_EQ(Highlighted(), 0u);
    Play(Drag("Copper Plating", "Purse"));
    Screen().GiveUpFocus();
    RunFrames(2);
    EXPECT_EQ(Highlighted(), 0u) << "cut short";
    Play("point B/Plating\n" + Drop);
    EXPECT_EQ(Fitted(Plating), 0);
    EXPECT_EQ(Captain().GetEffectiveLevel(Of(Plating)), 1);
}

TEST_F(OutfittingTest, PlatingThatIsDraggedOutTakesItsHullWithIt) {
    Give(Plating, 1);
    Open();
    Play("click Copper Plating\nframes 2\nclick B/Plating\n");
    Give(IKnownQualities::HullId, 20);
    Play(Drag("B/Plating", "Purse") + "point B/Plating\nframes 2\n" + Drop);
    EXPECT_EQ(Fitted(Plating), 1) << "dropped where it came from";
    Play(Drag("B/Plating", "Purse") + Drop);
    EXPECT_EQ(Fitted(Plating), 0);
    EXPECT_EQ(Captain().GetEffectiveLevel(Of(IKnownQualities::HullId)), 15);
}

TEST_F(OutfittingTest, WhatTheCaptainCantUseIsRefusedWithAReason) {
    Give(Cannon, 1);
    Open();
    Play("click Deck Cannon\n");
    EXPECT_EQ(Highlighted(), 0u);
    Play(Drag("Deck Cannon", "Heavy mount") + Drop + "wait 5 text able to use it\n");
    EXPECT_EQ(Fitted(Cannon), 0);
}

TEST_F(OutfittingTest, ADeliveryIsGivenUpOnlyAfterAQuestion) {
    const auto offer = MakeShared<ProspectOffer>();
    offer->Template = Services.Resolve<IVentureRepository>().GetAll()[0];
    offer->TemplateId = offer->Template->Id;
    offer->Accepted = true;
    offer->Demand = 2;
    Captain().ContextRecords.Add(offer);
    Open();
    Play("click SlotEntryView\nframes 20\n");
    EXPECT_EQ(Captain().ContextRecords.Count(), 1u);
    Play("click Give up\n");
    EXPECT_EQ(Captain().ContextRecords.Count(), 0u);
}

TEST_F(OutfittingTest, PromptsTellWhatTheButtonsDoToWhatIsSelected) {
    Give(Plating, 1);
    UseGamepad();
    Open();
    const ButtonPromptBar& prompts = Flow().PromptBar();
    const auto slots = Frame().GetAllInChildren<EquipmentSlotView>();
    const auto empty = std::ranges::find_if(slots, [](const auto& slot) { return !slot->Slot()->Item; });
    const struct {
        Ref<Button> Selected;
        std::string Choice;
        bool CanChoose, HasNote;
    } cases[] = {{Frame().GetInChildren<UiEntryView>()->Button, "Refit", true, true},
                 {Frame().GetInChildren<SlotEntryView>()->Button, "Give up", false, false},
                 {(*empty)->Button, "Refit", false, true}};
    for (const auto& [selected, choice, canChoose, hasNote] : cases) {
        UiSelection::Select(selected->Object());
        RunFrames(2);
        EXPECT_EQ(prompts.GetText(PromptKind::Choose), choice);
        EXPECT_EQ(prompts.GetState(PromptKind::Choose), StateOf(canChoose)) << choice;
        EXPECT_EQ(prompts.GetState(PromptKind::OtherSection), StateOf(hasNote)) << choice;
    }
}

TEST_F(OutfittingTest, OnlySparePiecesGoOverboardAndAnEmptyHoldHoldsNobody) {
    IDiscardScreen& discard = Services.Resolve<IDiscardScreen>();
    constexpr int32_t gun = IKnownQualities::DefaultWeaponId;
    State().IsVesselDocked.Set(false);
    Give(gun, 2);
    Give(IKnownQualities::HoldCapacityId, 0);
    Services.Resolve<ICharacterProvider>().RecomputeCargoLoad();
    ASSERT_TRUE(discard.IsNeeded());
    discard.Open();
    Play("frames 3\ntap Backspace\nframes 2\n");
    EXPECT_FALSE(Frame().GetInChildren<NumberTextView>()->ConfirmButton().IsInteractable())
        << "nothing would change";
    Play("click Harpoon Gun\nframes 2\nclick Let it go\n");
    EXPECT_EQ(Captain().GetEffectiveLevel(Of(gun)), 1);
    EXPECT_EQ(Fitted(gun), 1);
    EXPECT_FALSE(State().IsScreenOpen);
    Give(IKnownQualities::HoldLoadId, 5);
    EXPECT_FALSE(discard.IsNeeded());
}

}  // namespace
}  // namespace vaylorn
