#include "chart/IGameConfiguration.h"
#include "content/entities/Branch.h"
#include "content/entities/Storylet.h"
#include "rules/KnownQualities.h"
#include "state/IGameSettings.h"
#include "support/BlankChart.h"
#include "support/HandClock.h"
#include "support/LogCapture.h"
#include "support/OpenGate.h"
#include "support/SampleWorldTest.h"
#include "world/RandomNamePicker.h"
#include "world/captain/ProgressionService.h"
#include "world/captain/SuccessorBuilder.h"
#include "world/things/ConditionalActivator.h"
#include "world/trade/TradeRules.h"
#include "world/vessel/VesselHeatSupplyTicker.h"
#include "world/vessel/fittings/IEquipmentService.h"

namespace vaylorn {
namespace {

class VoyageTest : public SampleGameTest {
protected:
    VoyageTest() {
        Characters.StartNewCharacter("Ida Harrow", true, "", false);
        Voyage.Initialise();
    }
    void Pass(int32_t days) {
        for (int32_t i = 0; i < days * VesselHeatSupplyTicker::TicksPerDay; ++i) Clock.Beat.Send();
    }
    Shared<CharacterEquipmentModel> Captain() const { return Characters.Current(); }
    int32_t Level(const Shared<Quality>& quality) const { return Captain()->GetEffectiveLevel(quality); }

    ICharacterProvider& Characters = Services.Resolve<ICharacterProvider>();
    IKnownQualities& Known = Services.Resolve<IKnownQualities>();
    IGameState& State = Services.Resolve<IGameState>();
    GameEventHub& Hub = Services.Resolve<GameEventHub>();
    HandClock Clock;
    VesselHeatSupplyTicker Voyage{Hub,       Hub, Known, Clock, State, Services.Resolve<IGameConfiguration>(),
                                  Characters};
};

TEST_F(VoyageTest, AHundredDaysUseUpWhatIsOnBoard) {
    const int32_t supplies = Level(Known.Supplies());
    EXPECT_GT(supplies, 0);
    Captain()->SetQualityValue(Known.ReserveSupplies(), 2);
    Pass(50);
    EXPECT_EQ(Level(Known.Day()), 50);
    EXPECT_LT(Level(Known.Supplies()), supplies);
    EXPECT_GT(Level(Known.Supplies()), 0);
    EXPECT_EQ(Level(Known.ReserveSupplies()), 2) << "the reserve comes last";

    // In port and while a screen is open nothing passes.
    State.IsVesselDocked.Set(true);
    Pass(5);
    State.IsVesselDocked.Set(false);
    State.IsPaused = true;
    Pass(5);
    State.IsPaused = false;
    EXPECT_EQ(Level(Known.Day()), 50);

    Pass(200);
    EXPECT_EQ(Level(Known.Supplies()) + Level(Known.ReserveSupplies()), 0);
    EXPECT_EQ(Level(Known.ReserveSuppliesEaten()), 2);
    EXPECT_EQ(Level(Known.OutOfSupplies()), 1) << "the larder is empty";
    Captain()->ChangeQuality(Known.Supplies(), 10);
    Pass(1);
    EXPECT_EQ(Level(Known.OutOfSupplies()), 0);

    State.IsSceneTransitionActive.Set(true);
    Pass(5);
    EXPECT_EQ(Level(Known.Day()), 251);
}

TEST_F(VoyageTest, HeatOverheatsCoolsAndCostsHull) {
    EXPECT_EQ(Voyage.AddHeat(60, false), HeatIntake::Taken);
    EXPECT_EQ(Voyage.AddHeat(60, false), HeatIntake::Taken);
    EXPECT_TRUE(Voyage.IsOverheated());
    const int32_t hull = Level(Known.Hull());
    EXPECT_EQ(Voyage.AddHeat(1, false), HeatIntake::Vented);
    EXPECT_LT(Level(Known.Hull()), hull);
    EXPECT_TRUE(Voyage.IsCooling());
    EXPECT_EQ(Voyage.AddHeat(1, false), HeatIntake::Refused);
    for (int i = 0; i < 100; ++i) Voyage.TickHeatState(0.1f);
    EXPECT_EQ(Captain()->Heat(), 0);
    EXPECT_FALSE(Voyage.IsCooling());
}

TEST_F(VoyageTest, TerrorRisesInTheDarkAndFallsByTheShore) {
    for (int i = 0; i < 600; ++i) Voyage.Tick(0.1f, 2, false);
    const int32_t terror = Level(Known.Terror());
    EXPECT_GT(terror, 5);
    for (int i = 0; i < 600; ++i) Voyage.Tick(0.1f, -1, false);
    EXPECT_LT(Level(Known.Terror()), terror);
    Voyage.ChangeTerror(500);
    EXPECT_EQ(Level(Known.Terror()), 100);
}

TEST_F(VoyageTest, ExperienceBecomesLevelsAndThenUpgrades) {
    auto& progress = Services.Resolve<IProgressionService>();
    progress.Initialise();
    std::vector<int32_t> reached;
    const Subscription levels =
        progress.LevelReached().Subscribe([&](int32_t level) { reached.push_back(level); });
    progress.AddExperience(10000, false);
    progress.AddExperience(20000, true);
    progress.AddExperience(15000, true);
    EXPECT_EQ(reached, (std::vector<int32_t>{2, 4, 5}));
    EXPECT_EQ(progress.GetRaisableLevels(), 4);
    EXPECT_EQ(progress.GetProgressInLevel(), 5000);
    EXPECT_FALSE(progress.CanAffordAnyUpgrade());

    Captain()->SetQualityValue(Known.Seniority(), 20);
    progress.AddExperience(155000, false);
    const Shared<Quality> gunnery = Known.Gunnery();
    EXPECT_EQ(progress.GetUnspentUpgradePoints(), 10000);
    ASSERT_TRUE(progress.CanBuyUpgrade(gunnery));
    progress.BuyUpgrade(gunnery);
    EXPECT_FALSE(progress.CanAffordAnyUpgrade());
    EXPECT_EQ(progress.GetTotalUpgradeCount(), 1);
    const LogCapture log;
    EXPECT_FALSE(progress.CanBuyUpgrade(Known.Money()));
    EXPECT_EQ(progress.DrawOffers().size(), 5u);
}

TEST_F(VoyageTest, AnHeirGoesOnWithWhatIsLeft) {
    auto& heirs = Services.Resolve<SuccessorBuilder>();
    State.IsVesselDocked.Set(true);
    auto& equipment = Services.Resolve<IEquipmentService>();
    ASSERT_EQ(equipment.CountEquipped(*Captain(), 131234), 1) << "a new captain is armed";
    Captain()->SetQualityValue(Known.Money(), 701);
    const Shared<CharacterEquipmentModel> lost = Captain();

    heirs.BeginSuccession(nullptr, lost);
    EXPECT_EQ(Captain().TryGet(), lost.TryGet()) << "until the succession is confirmed";
    EXPECT_FALSE(heirs.TransferLoadout(*lost, true)) << "the only weapon is never lost";
    const int32_t money = heirs.Successor()->GetEffectiveLevel(Known.Money());
    heirs.InheritHalfPurse(*lost);
    heirs.InheritLevel(*lost);
    lost->SetQualityValue(Known.FriendOfTariffOffice(), 45);
    const auto friends = heirs.InheritListedQualities(*lost, {135650});
    ASSERT_EQ(friends.size(), 1u);
    EXPECT_EQ(friends[0].QualityName, "Standing with the Tariff Office: 3 of 45");

    const Shared<CharacterEquipmentModel> heir = heirs.Successor();
    EXPECT_EQ(heir->GetEffectiveLevel(Known.Money()), money + 350);
    EXPECT_EQ(heir->SessionKey, lost->SessionKey);
    EXPECT_EQ(equipment.CountEquipped(*heir, 131234), 1);
    EXPECT_EQ(equipment.CountEquipped(*heir, 133598), 1) << "there is always a scout";
    EXPECT_EQ(heir->GetEntry(Known.ShipSlot())->EquippedEntry->Quality->Id, 200001);
    Characters.SetCurrent(heir);
    Characters.SaveCurrent();
    EXPECT_EQ(Characters.LoadLatestCharacter()->GetEffectiveLevel(Known.Money()), money + 350);
}

TEST_F(VoyageTest, AnHeirOfTheUnarmedHasAGunThatFires) {
    State.IsVesselDocked.Set(true);
    const Shared<CharacterEquipmentModel> lost = Captain();
    lost->SetQualityValue(Known.DefaultWeapon(), 0);
    for (const int32_t mount : {1, 2}) EXPECT_FALSE(Characters.GetWeaponInSlot(mount)) << "it is gone";

    auto& heirs = Services.Resolve<SuccessorBuilder>();
    heirs.BeginSuccession(nullptr, lost);
    heirs.TransferLoadout(*lost, true);
    Characters.SetCurrent(heirs.Successor());
    EXPECT_TRUE(Characters.GetWeaponInSlot(1)) << "where a new captain has hers";
    heirs.BeginSuccession(nullptr, Captain());
    EXPECT_FALSE(heirs.TransferLoadout(*Captain(), true)) << "it is the only one";
}

TEST_F(VoyageTest, AnHeirHasAGunThatHeCanWork) {
    State.IsVesselDocked.Set(true);
    const Shared<CharacterEquipmentModel> lost = Captain();
    const Shared<Quality> cannon = Services.Resolve<IQualityRepository>().Get(200003);
    lost->SetQualityValue(Known.Gunnery(), 120);
    lost->SetQualityValue(Known.DefaultWeapon(), 0);
    lost->SetQualityValue(cannon, 1);
    Services.Resolve<IEquipmentService>().EquipEntity(*cannon);

    auto& heirs = Services.Resolve<SuccessorBuilder>();
    for (const bool isGunner : {true, false}) {
        heirs.BeginSuccession(nullptr, lost);
        heirs.TransferLoadout(*lost, false);
        Characters.SetCurrent(heirs.Successor());
        // As a past does, which is chosen after the gun was handed over.
        Captain()->SetQualityValue(Known.Gunnery(), isGunner ? 120 : 0);
        heirs.FitOut();
        const Ref<IEquippableItem> first = Characters.GetWeaponInSlot(1),
                                   second = Characters.GetWeaponInSlot(2);
        ASSERT_TRUE(first || second) << isGunner;
        EXPECT_EQ((first ? first : second)->ItemQuality(), isGunner ? cannon : Known.DefaultWeapon());
    }
}

TEST_F(VoyageTest, AnHeirTakesOverAWholeShip) {
    State.IsVesselDocked.Set(true);
    const Shared<Quality> plating = Services.Resolve<IQualityRepository>().Get(200013);
    Captain()->SetQualityValue(plating, 1);
    Services.Resolve<IEquipmentService>().EquipEntity(*plating);
    Captain()->SetQualityValue(Known.Hull(), 3);
    auto& heirs = Services.Resolve<SuccessorBuilder>();
    heirs.BeginSuccession(nullptr, Captain());
    heirs.TransferLoadout(*Captain(), false);
    Characters.SetCurrent(heirs.Successor());
    EXPECT_EQ(Level(Known.Hull()), 20) << "plating and all";
}

TEST_F(VoyageTest, WhatTheLateCaptainEmptiedSinceTheLastSaveStaysEmpty) {
    Characters.SaveCurrent();
    Captain()->ChartSet->GetCell().Entry->FindOrAddRef("Strongbox")->IsEmptied = true;
    auto& heirs = Services.Resolve<SuccessorBuilder>();
    heirs.BeginSuccession(Characters.LoadLatestCharacter(), Captain());
    const auto box = heirs.Successor()->ChartSet->GetCell().Entry->FindRef("Strongbox");
    EXPECT_TRUE(box && box->IsEmptied);
}

TEST_F(VoyageTest, EachMountHasTheGunOfItsOpenSlot) {
    State.IsVesselDocked.Set(true);
    auto& equipment = Services.Resolve<IEquipmentService>();
    const Shared<Quality> gun = Known.DefaultWeapon();
    Captain()->SetQualityValue(gun, 2);
    for (const int32_t ship : {200001, 200002}) {
        const Shared<Quality> quality = Services.Resolve<IQualityRepository>().Get(ship);
        Captain()->SetQualityValue(quality, 1);
        Captain()->Equip(quality, true);
        equipment.Initialize();
        int32_t guns = 0;
        for (const Shared<EquipmentSlot>& slot : Captain()->GetAvailableSlots()) {
            if (!slot->Accepts(*gun)) continue;
            ++guns;
            if (!slot->Item) equipment.Equip(slot, equipment.GetUnequippedItems(*Captain()).at(0));
        }
        EXPECT_EQ(guns, 2) << *quality->Name;
        EXPECT_TRUE(Characters.GetWeaponInSlot(1) && Characters.GetWeaponInSlot(2)) << *quality->Name;
    }
}

TEST_F(VoyageTest, SessionsThatCantBeReadLeaveTheCaptainAtHand) {
    Characters.SaveCurrent();
    const Shared<CharacterEquipmentModel> ida = Captain();
    const LogCapture log;
    EXPECT_FALSE(Characters.LoadSession("voyage-99", false));
    EXPECT_EQ(Captain().TryGet(), ida.TryGet());
    ida->SetQualityValue(Known.Hull(), 0);
    ida->GetEntry(Known.ShipSlot())->EquippedEntry->Text = "";
    Characters.SaveCurrent();
    EXPECT_TRUE(Characters.LoadLatestSession(false));
    EXPECT_EQ(Level(Known.Hull()), 7) << "towed home";
    EXPECT_NE(Captain()->GetEntry(Known.ShipSlot())->EquippedEntry->Text.value_or(""), "");
    for (int32_t day = 0; day < 9; ++day) Characters.RecordHistoryEntry(day);
    EXPECT_EQ(Captain()->History.Count(), 7u);
    EXPECT_EQ(Captain()->History[0]->Value, 2);
}

TEST_F(VoyageTest, HintsHiddenInAVoyageOfAnEarlierVersionBecomeASettingOnce) {
    auto& settings = Services.Resolve<IGameSettings>();
    Captain()->HintState.HintsHidden = true;
    Characters.SaveCurrent();
    ASSERT_TRUE(Characters.LoadLatestSession(false));
    EXPECT_TRUE(settings.AreHintsHidden());
    settings.SetHintsHidden(false);
    Characters.SaveCurrent();
    ASSERT_TRUE(Characters.LoadLatestSession(false));
    EXPECT_FALSE(settings.AreHintsHidden());
}

TEST_F(VoyageTest, WithOneLifeNobodyWakesUpWhereTheShipIsLostAgain) {
    auto& storylets = Services.Resolve<IStoryletRepository>();
    auto& contexts = Services.Resolve<IStoryContextRepository>();
    constexpr int32_t atSea = 106858, inPort = 107259;
    for (const bool withHeirs : {true, false}) {
        Captain()->SummaryFlag = withHeirs;
        Captain()->CurrentContext = contexts.Get(atSea);
        Captain()->CurrentStorylet = storylets.Get(311150)->Branches[1]->Outcome2;
        for (const Shared<Quality>& empty : {Known.Crew(), Known.Fuel()})
            Captain()->SetQualityValue(empty, 0);
        Captain()->SetQualityValue(Known.ShipIsLost(), 1);
        EXPECT_EQ(Characters.CanSave(), withHeirs);
        // As earlier versions did.
        Characters.SaveCurrent();
        ASSERT_TRUE(Characters.LoadLatestSession(false));
        EXPECT_EQ(bool(Captain()->CurrentStorylet), withHeirs) << "an heir follows";
        EXPECT_EQ(Level(Known.ShipIsLost()), withHeirs ? 1 : 0);
        EXPECT_EQ(Level(Known.Crew()), withHeirs ? 0 : 3);
        EXPECT_EQ(Level(Known.Fuel()), withHeirs ? 0 : 3);
    }
    Captain()->CurrentContext = contexts.Get(inPort);
    Captain()->SetQualityValue(Known.Fuel(), 0);
    Characters.SaveCurrent();
    ASSERT_TRUE(Characters.LoadLatestSession(false));
    EXPECT_EQ(Level(Known.Fuel()), 0) << "it would be sold there, again and again";
    // Left over from a loss that was not stored to its end.
    Captain()->SummaryFlag = true;
    Captain()->SetQualityValue(Known.ShipIsLost(), 1);
    Characters.SaveCurrent();
    ASSERT_TRUE(Characters.LoadLatestSession(false));
    EXPECT_EQ(Level(Known.ShipIsLost()), 0);
}

TEST_F(VoyageTest, TradeFollowsThePurseAndTheStock) {
    auto& trade = Services.Resolve<ITradeRules>();
    const auto stalls = trade.GetStalls(107259);
    ASSERT_EQ(stalls.Count(), 4u);
    const auto& offers = stalls[1]->Offers;
    const MarketOffer& tea = **std::find_if(offers.begin(), offers.end(),
                                            [](const auto& offer) { return offer->Quality->Id == 200010; });
    Captain()->SetQualityValue(Known.Money(), 250);
    EXPECT_TRUE(trade.CanTrade(true, tea, 2));
    EXPECT_FALSE(trade.CanTrade(true, tea, 3));
    EXPECT_FALSE(trade.CanTrade(true, tea, std::numeric_limits<int32_t>::max()));
    EXPECT_FALSE(trade.CanTrade(false, tea, 1));
    trade.ApplyTrade(tea.SecondQuality, tea.Quality, 2, -240);
    EXPECT_TRUE(trade.CanTrade(false, tea, 2));
    Captain()->SetQualityValue(Known.Hull(), Level(Known.MostHull()) - 4);
    EXPECT_EQ(trade.GetPrice(stalls[3]->Offers[0]->Quality), 1488);
}

TEST_F(VoyageTest, ScenesDependOnWhoComesBy) {
    OpenGate gate;
    gate.Opened = false;
    BlankChart chart;
    Services.BindInstance(gate).As<IActivationGate>();
    Services.BindInstance(chart).As<IChartPresenter>();
    World::Get().SetServices(&Services);
    GameObject& scene = World::Get().Create("quay");
    GameObject& lamp = World::Get().Create("lamp");
    auto& activator = scene.Add<ConditionalActivator>();
    activator.Groups.resize(2);
    activator.Groups[0].Requirements.emplace_back(131137, 1'000'000, std::nullopt);
    activator.Groups[0].Deactivate.push_back(lamp);
    activator.Groups[1].Requirements.emplace_back(131137, 1, std::nullopt);
    activator.Groups[1].Activate.push_back(lamp);
    lamp.SetActive(false);
    activator.Apply();
    EXPECT_FALSE(lamp.IsActive()) << "no world runs";
    gate.Opened = true;
    activator.Apply();
    EXPECT_TRUE(lamp.IsActive());
    Captain()->SetQualityValue(Known.Money(), 1'000'000);
    activator.StopAtFirst = true;
    activator.Apply();
    EXPECT_FALSE(lamp.IsActive());
    World::Get().SetServices(nullptr);
}

TEST_F(VoyageTest, NamesAreDrawnOnce) {
    auto& names = Services.Resolve<IRandomNamePicker>();
    names.FillPools();
    int32_t drawn = 0;
    while (!names.DrawName(1).empty()) ++drawn;
    EXPECT_EQ(drawn, 290);
    for (int i = 0; i < 2; ++i) names.ReturnName(1, "Ida Fenwick");
    EXPECT_EQ(names.DrawName(1), "Ida Fenwick");
    EXPECT_EQ(names.DrawName(1), "") << "no name is there twice";
    EXPECT_EQ(names.KindText(1), "Mail packet");
    EXPECT_EQ(names.KindText(21), "");
    EXPECT_TRUE(names.TryUseKind(4));
    EXPECT_FALSE(names.TryUseKind(4));
}

}  // namespace
}  // namespace vaylorn
