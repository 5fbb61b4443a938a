#include "ui/port/PortTest.h"

#include "ui/port/menu/ModalPopupView.h"
#include "ui/port/prospects/ItemDetailDialogView.h"
#include "ui/port/shipyard/StatComparisonEntryView.h"
#include "ui/port/shipyard/TextLineView.h"
#include "ui/ship/outfitting/ListDetailPresenter.h"
#include "world/above/IEventScreen.h"
#include "world/captain/GameEventHub.h"

namespace vaylorn {
namespace {

constexpr int32_t ropeWalk = 201901, longRoom = 201902, walkingBackwards = 301000, theSeaComesIn = 300400;
constexpr int32_t lampOil = 200011, brass = 200012, oilForFarQuay = 1, clappers = 201500;
using Known = IKnownQualities;

/// Locked ones in brackets.
std::vector<std::string> MenuEntries() {
    std::vector<std::string> names;
    const Ref<ModalPopupView> menu = World::Get().FindAll<ModalPopupView>().at(0);
    for (const auto& entry : menu->Object().GetAllInChildren<LocationMenuEntryView>(true))
        names.push_back(entry->IsLocked() ? "(" + entry->Object().Name + ")" : entry->Object().Name);
    return names;
}

Ref<OfferEntryView> CardOf(int32_t id) {
    for (const Ref<OfferEntryView>& card : World::Get().FindAll<OfferEntryView>()) {
        if (card->Id() == id) return card;
    }
    return nullptr;
}

void Press(OfferEntryView& card, const std::string& amount = "") {
    if (!amount.empty()) card.Object().GetInChildren<InputField>()->SetText(amount);
    card.Button->Click();
}

TEST_F(PortTest, TheMenuListsWhatIsOpenToTheCaptain) {
    using Names = std::vector<std::string>;
    LocationMenuData town;
    town.Venues = {Venue(longRoom), Venue(ropeWalk)};
    Set(Known::RankId, 0);
    Enter(Home, "", town);
    EXPECT_EQ(MenuEntries(), (Names{"The Rope Walk", "The Exchange", "Peat and Provisions", "Under Seal",
                                    "(Osier & Daughter, Chandlers)", "The Hulls", "(The Bonded Store)"}));
    EXPECT_EQ(Captain().CurrentGroup->Id, ropeWalk);
    Set(Known::HarbourPassId, 1);
    EXPECT_EQ(MenuEntries().back(), "The Bonded Store");

    town.IsLimited = true;
    Enter(Home, "", town);
    EXPECT_EQ(MenuEntries(), (Names{"The Long Room", "The Rope Walk"}));
    Enter(FarQuay);
    EXPECT_EQ(MenuEntries().back(), "What the Crane Brought Up") << "only home ports have a store";
}

TEST_F(PortTest, TheMenuFollowsThePointerAndLeavesOnlyStoriesThatMayBeLeft) {
    const LogCapture log;
    LocationMenuData town;
    town.Venues = {Venue(ropeWalk)};
    Enter(Home, "", town);
    IPopup& menu = Services.Resolve<IPopup>();
    Play("point Handle/Places\nframes 60\n");
    EXPECT_TRUE(menu.IsMenuShown());
    Play("point 1200 400\nframes 60\n");
    EXPECT_FALSE(menu.IsMenuShown());
    EXPECT_EQ(Level(Known::AshoreId), 0) << "looking is not using";

    IEventScreen& stories = Services.Resolve<IEventScreen>();
    stories.OpenStorylet(walkingBackwards);
    ASSERT_TRUE(Captain().CurrentStorylet);
    GoTo("Under Seal");
    EXPECT_TRUE(Services.Resolve<IScreenStack>().IsFocused(ScreenId::Market));
    EXPECT_FALSE(Captain().CurrentStorylet);
    EXPECT_FALSE(menu.IsMenuShown());
    EXPECT_TRUE(State().IsScreenOpen);
    EXPECT_EQ(Level(Known::AshoreId), 1);

    Set(Known::HullId, 0);
    stories.OpenStorylet(theSeaComesIn);
    ASSERT_TRUE(State().IsInStorylet);
    Play("tap F\npoint Handle/Trade\nframes 5\n");
    EXPECT_FALSE(menu.IsMenuShown());
}

TEST_F(PortTest, TakingAProspectOnTouchesNoGoodsAndTheLastOneLocksTheOthers) {
    Services.Resolve<IGameConfiguration>().MaxTakenProspects = 1;
    Enter(Home, "Tern Landing");
    GoTo("The Exchange");
    const Subscription goods = Services.Resolve<IQualityChangeSource>().ObserveQuality(
        QualityOf(lampOil), [](const auto&) { ADD_FAILURE() << "a deed could be earned by that"; });
    Press(*CardOf(oilForFarQuay));
    RunFrames(5);
    for (const Ref<OfferEntryView>& card : World::Get().FindAll<OfferEntryView>()) Press(*card);
    for (const Shared<ProspectOffer>& offer : Captain().ContextRecords)
        EXPECT_EQ(offer->Accepted, offer->TemplateId == oilForFarQuay);
    EXPECT_EQ(Captain().ContextRecords[0]->Destination->Id, FarQuay);
}

TEST_F(PortTest, ADealOnTheExchangeIsMadeOnceAndOnlyWhileItStands) {
    Enter(Home, "Tern Landing");
    GoTo("The Exchange");
    Press(*CardOf(oilForFarQuay));
    Enter(FarQuay, "Far Quay");
    Set(Known::MoneyId, 139);
    Set(lampOil, 5);
    GoTo("The Exchange");
    const auto pressTwice = [this](int32_t card, const std::string& amount) {
        Press(*CardOf(card), amount);
        RunFrames(10);
        Press(*CardOf(card));
        RunFrames(10);
    };

    pressTwice(clappers, "2");
    EXPECT_EQ(Level(brass), 0) << "a crown short";
    Set(Known::MoneyId, 140);
    pressTwice(clappers, "2");
    EXPECT_EQ(Level(brass), 2);
    pressTwice(oilForFarQuay, "1");
    EXPECT_EQ(Level(Known::MoneyId), 180);
    EXPECT_EQ(Offers().GetProspectDemand(oilForFarQuay), 2);

    // Both are gone, and the cards don't know yet.
    for (const int32_t card : {clappers, oilForFarQuay})
        CardOf(card)->Object().GetInChildren<InputField>()->SetText("1");
    Captain().ContextRecords.Clear();
    Captain().DrawnRecords.Clear();
    pressTwice(clappers, "");
    pressTwice(oilForFarQuay, "");
    EXPECT_EQ(Level(Known::MoneyId), 180);
    EXPECT_EQ(Level(brass), 2);
    EXPECT_EQ(Level(lampOil), 4);
}

TEST_F(PortTest, TheHomePortTakesInWhatItAskedFor) {
    Enter(Home, "Tern Landing");
    GoTo("The Exchange");
    Press(*CardOf(oilForFarQuay));
    Captain().ContextRecords[0]->Destination = Captain().CurrentContext;
    Enter(Home, "Tern Landing");
    Set(lampOil, 2);
    GoTo("The Exchange");
    Press(*CardOf(oilForFarQuay), "2");
    EXPECT_EQ(Level(lampOil), 0);
    EXPECT_EQ(Offers().GetProspectDemand(oilForFarQuay), 1);
}

TEST_F(PortTest, TheKeysCanAskWhatABargainRequires) {
    Enter(FarQuay, "Far Quay");
    Set(Known::NerveId, 50);
    GoTo("The Exchange");
    CardOf(clappers)->Button->Select();
    Play("tap Right\n");
    EXPECT_EQ(CardOf(clappers)->Object().GetInChildren<InputField>()->Text(), "") << "not for this captain";
    Play("tap H\n");
    EXPECT_TRUE(State().IsPopupListOpen);
    Play("tap Backspace\nframes 5\n");
    EXPECT_FALSE(State().IsDialogOpen);
    EXPECT_TRUE(CardOf(clappers)->IsSelected());
    Play("tap Backspace\n");
    EXPECT_FALSE(State().IsScreenOpen);
}

TEST_F(PortTest, AnOfferThatTheKeysReachIsSeenWhole) {
    State().IsTextLarge.Set(true);
    Enter(Home, "Tern Landing");
    GoTo("The Exchange");
    Play("tap Down\ntap Down\ntap Down\ntap Down\nframes 60\ntap Up\nframes 30\ntap Up\nframes 60\n");
    const std::vector<Ref<OfferEntryView>> cards = World::Get().FindAll<OfferEntryView>();
    const auto selected = std::ranges::find_if(cards, [](const auto& card) { return card->IsSelected(); });
    ASSERT_NE(selected, cards.end());
    const Ref<ScrollView> list = (*selected)->Object().GetInParents<ScrollView>();
    ASSERT_GT(list->ContentBounds().Height, list->Viewport().Height());
    EXPECT_FALSE(UiUtility::PositionToShow(*list, (*selected)->GetRectTransform()));
}

TEST_F(PortTest, AShipIsHadForTheLastCrownAndASmallerOneHasFewerSlots) {
    const auto slots = [this] {
        return std::ranges::count_if(Captain().EquipmentSlots,
                                     [](const auto& slot) { return slot->IsAvailable; });
    };
    const auto before = slots();
    Enter(Home);
    // A wreck fetches 500 less.
    Set(Known::HullId, 4);
    Set(Known::MoneyId, 4999);
    GoTo("The Hulls");
    Play("click The Old Obligation\n");
    EXPECT_FALSE(State().IsDialogOpen);
    Set(Known::MoneyId, 5000);
    GoTo("The Hulls");
    Play("click The Old Obligation\nclick Ask the painter\nclick Paint it\nframes 5\n");
    EXPECT_EQ(Level(Known::MoneyId), 0);
    EXPECT_GT(slots(), before);

    Set(Known::CrewId, 20);
    Play("click The Wagtail\n");
    EXPECT_EQ(Level(Known::MoneyId), 4500) << "a ship that was just bought is whole";
    EXPECT_EQ(slots(), before);
    EXPECT_EQ(Level(Known::CrewId), 17) << "two of them by the surgeon's care";
    EXPECT_EQ(Level(Known::HullId), 15);
    State().IsSceneTransitionActive.Set(true);
    EXPECT_FALSE(State().IsDialogOpen || State().IsMenuFlowBusy) << "the question ends with its world";
}

TEST_F(PortTest, TheShipyardFollowsWhatIsFittedAndASmallerShipCarriesTheRestInItsHold) {
    constexpr int32_t plating = 200013;
    auto& equipment = Services.Resolve<IEquipmentService>();
    Enter(Home);
    Set(Known::MoneyId, 5000);
    GoTo("The Hulls");
    Play("click The Old Obligation\ntype <i>{}\nframes 2\n");
    InputField& name = *World::Get().FindAll<TextLineView>().at(0)->Object().GetInChildren<InputField>();
    EXPECT_EQ(name.Text(), "i");
    name.SetText("  ");
    Play("click Paint it\n");
    EXPECT_TRUE(State().IsDialogOpen) << "spaces are no name";
    name.SetText("");
    name.Select();
    // Enter leads on to what confirms the name, and no arrow to what would replace it.
    Play("type Wet Foot\ntap Return\ntap Down\ntap Return\nframes 5\n");
    EXPECT_FALSE(State().IsDialogOpen);
    EXPECT_EQ(Captain().GetEntry(QualityOf(Known::ShipSlotId))->EquippedEntry->Text, "Wet Foot");

    // Plating that is not yet made sound counts as damage.
    Set(plating, 3);
    Services.Resolve<ListDetailPresenter>().Open();
    RunSeconds(1);
    for (int32_t i = 0; i < 3; ++i) {
        Play("click Copper Plating\nframes 2\n");
        for (const auto& slot : World::Get().FindAll<EquipmentSlotView>()) {
            if (slot && slot->IsHighlighted() && !slot->Slot()->Item) slot->Button->Click();
        }
        RunSeconds(0.1f);
    }
    ASSERT_EQ(equipment.CountEquipped(Captain(), plating), 3);
    const Ref<StatComparisonEntryView> wagtail = World::Get().FindAll<StatComparisonEntryView>().at(0);
    std::string words;
    for (const Ref<Label>& label : wagtail->Object().GetAllInChildren<Label>()) words += label->Text() + "\n";
    EXPECT_THAT(words, testing::HasSubstr("and get 4000 crowns"));
    EXPECT_THAT(words, testing::HasSubstr("Hull 20 ")) << "she has room for one";

    const int32_t load = Level(Known::HoldLoadId);
    Play("click The Wagtail\n");
    EXPECT_EQ(Level(plating), 3);
    EXPECT_EQ(equipment.CountEquipped(Captain(), plating), 1);
    EXPECT_EQ(Level(Known::HullId), 20);
    EXPECT_EQ(Level(Known::HoldLoadId), load + 2);
}

}  // namespace
}  // namespace vaylorn
