#include "chart/IGameConfiguration.h"
#include "content/CategoryCodes.h"
#include "state/IGameState.h"
#include "support/SampleWorldTest.h"
#include "world/trade/BasketTrader.h"
#include "world/trade/IProspectBargainService.h"

namespace vaylorn {
namespace {

class TradeTest : public SampleGameTest {
protected:
    // Of the sample world.
    static constexpr int32_t Home = 107259, FarQuay = 107743, Stairs = 201900;
    static constexpr int32_t Tea = 200010, Oil = 200011, Brass = 200012;
    static constexpr int32_t OilForFarQuay = 1, NamelessBrass = 201430, Clappers = 201500,
                             AgentsBook = 201002;

    TradeTest() { Services.Resolve<ICharacterProvider>().CreateCharacter("Ada", false, false, false); }

    CharacterEquipmentModel& Captain() { return *Services.Resolve<ICharacterProvider>().Current(); }
    Shared<Quality> QualityOf(int32_t id) { return Services.Resolve<IQualityRepository>().Get(id); }
    int32_t Level(int32_t id) { return Captain().GetEffectiveLevel(QualityOf(id)); }
    void Set(int32_t id, int32_t level) { Captain().SetQualityValue(QualityOf(id), level); }

    IProspectBargainService& Offers() { return Services.Resolve<IProspectBargainService>(); }
    void Visit(int32_t port, const std::string& tags, int32_t day = 0) {
        Set(IKnownQualities::DayId, day);
        Captain().SetContext(Services.Resolve<IStoryContextRepository>().Get(port));
        Services.Resolve<IGameState>().IsInHomePort = port == Home;
        Offers().VisitLocation(tags);
    }
    std::vector<int32_t> Prospects() {
        std::vector<int32_t> ids;
        for (const auto& offer : Captain().ContextRecords) ids.push_back(offer->TemplateId);
        return ids;
    }

    BasketTrader Trader() {
        return {Services.Resolve<ICharacterProvider>(), Services.Resolve<IKnownQualities>(),
                Services.Resolve<ITradeRules>()};
    }
    TradeLine Line(int32_t goods, int32_t amount, int32_t price, int32_t payment = IKnownQualities::MoneyId) {
        const auto offer = MakeShared<MarketOffer>();
        offer->Quality = QualityOf(goods);
        offer->SecondQuality = QualityOf(payment);
        offer->Number1 = offer->Number2 = price;
        return {offer, amount};
    }
};

TEST_F(TradeTest, ProspectsLapseUnlessTheyAreTakenOnAndNoneIsOfferedTwice) {
    Services.Resolve<IGameConfiguration>().ProspectCountFirstPool = 2;
    Visit(Home, "TERN landing; Far Quay Contraband");
    ASSERT_EQ(Prospects().size(), 2u);
    EXPECT_EQ(Prospects().front(), OilForFarQuay) << "it has priority";
    const std::vector<int32_t> first = Prospects();
    Captain().ContextRecords[0]->Accepted = true;

    Visit(Home, "Tern Landing", 29);
    EXPECT_EQ(Prospects(), first);
    EXPECT_EQ(Offers().DaysUntilRefresh(), 1);
    Visit(FarQuay, "Far Quay, Far Quay Contraband", 30);
    EXPECT_EQ(Prospects(), std::vector{OilForFarQuay}) << "a tag with a space before it is another";
    Visit(FarQuay, "Tern Landing,Far Quay Contraband", 30);
    EXPECT_EQ(Prospects(), (std::vector{OilForFarQuay, NamelessBrass}));
    EXPECT_TRUE(Captain().ContextRecords[1]->SecondPool);

    Visit(Home, "Tern Landing", 31);
    EXPECT_EQ(std::ranges::count(Prospects(), OilForFarQuay), 1);
    EXPECT_EQ(Prospects().size(), 4u) << "one taken on long ago leaves room for two";
    Offers().ReduceProspectDemand(OilForFarQuay, 3);
    Visit(Stairs, "", 31);
    EXPECT_EQ(std::ranges::count(Prospects(), OilForFarQuay), 0);
}

TEST_F(TradeTest, GivingAProspectUpTakesBackAllButItsHiddenMarks) {
    Visit(Home, "Tern Landing");
    const Shared<Venture> prospect = Offers().GetProspectTemplate(OilForFarQuay);
    const auto sample = MakeShared<VentureEffect>();
    sample->Quality = QualityOf(Tea);
    prospect->Effects.Add(sample);
    Set(Tea, 1);
    Set(AgentsBook, 1);
    Offers().RemoveProspect(prospect);
    EXPECT_EQ(Level(Tea), 0);
    EXPECT_EQ(Level(AgentsBook), 1);
    EXPECT_EQ(Offers().GetProspectDemand(OilForFarQuay), 0);
}

TEST_F(TradeTest, ABargainThatIsSoldOutComesBackOnlyAfterItsTime) {
    Set(IKnownQualities::NerveId, 10);
    Visit(FarQuay, "Far Quay");
    EXPECT_TRUE(Offers().GetBargainsHere().empty());
    EXPECT_EQ(Offers().DaysUntilRefresh(), 0);
    Set(IKnownQualities::NerveId, 100);
    Visit(FarQuay, "Far Quay", 10);
    Offers().BuyBargain(Clappers, 3);
    EXPECT_EQ(Level(Brass), 3);
    Visit(FarQuay, "Far Quay", 39);
    EXPECT_TRUE(Offers().GetBargainsHere().empty());
    Visit(FarQuay, "Far Quay", 40);
    EXPECT_EQ(Offers().GetBargainStock(Clappers), 3);
    Visit(Stairs, "Far Quay", 41);
    EXPECT_TRUE(Offers().GetBargainsHere().empty()) << "it is on offer elsewhere";
}

TEST_F(TradeTest, ABasketIsTradedWholeOrRefusedWithItsReason) {
    using Known = IKnownQualities;
    constexpr int32_t most = std::numeric_limits<int32_t>::max();
    const struct {
        const char* What;
        Basket Wanted;
        TradeRefusal::Kind Refusal;
        int32_t Money, Oil, Stowed;
    } cases[] = {
        {"the last crown", {true, true, {Line(Oil, 2, 250)}}, TradeRefusal::None, 0, 5, 2},
        {"together too dear",
         {true, true, {Line(Oil, 1, 300), Line(Tea, 1, 201)}},
         TradeRefusal::Funds,
         500,
         3,
         2},
        {"a price that overflows", {true, true, {Line(Oil, 4, 1 << 30)}}, TradeRefusal::Funds, 500, 3, 2},
        {"in kind, with too little", {true, true, {Line(Tea, 1, 4, Oil)}}, TradeRefusal::Funds, 500, 3, 2},
        {"in kind", {true, true, {Line(Tea, 1, 2, Oil)}}, TradeRefusal::None, 500, 1, 2},
        {"the last room", {true, true, {Line(Oil, 7, 1)}}, TradeRefusal::None, 493, 10, 2},
        {"too bulky", {true, true, {Line(Oil, 8, 1)}}, TradeRefusal::Room, 500, 3, 2},
        {"the store has room", {true, false, {Line(Oil, 50, 1)}}, TradeRefusal::None, 450, 3, 52},
        {"guns take room", {true, true, {Line(Known::DefaultWeaponId, 8, 1)}}, TradeRefusal::Room, 500, 3, 2},
        {"fuel takes none", {true, true, {Line(Known::FuelId, 50, 1)}}, TradeRefusal::None, 450, 3, 2},
        {"more men than berths", {true, true, {Line(Known::CrewId, 1, 1)}}, TradeRefusal::Limit, 500, 3, 2},
        {"two passes", {true, true, {Line(Known::HarbourPassId, 2, 1)}}, TradeRefusal::Limit, 500, 3, 2},
        {"listed twice", {false, true, {Line(Oil, 2, 9), Line(Oil, 2, 9)}}, TradeRefusal::Stock, 500, 3, 2},
        {"a fitted gun", {false, true, {Line(Known::DefaultWeaponId, 1, 9)}}, TradeRefusal::Stock, 500, 3, 2},
        {"more than is stowed", {false, false, {Line(Oil, 3, 9)}}, TradeRefusal::Stock, 500, 3, 2},
        {"out of the store", {false, false, {Line(Oil, 2, 9)}}, TradeRefusal::None, 518, 3, 0},
        {"more than a purse holds", {false, true, {Line(Oil, 1, most)}}, TradeRefusal::Limit, 500, 3, 2},
    };
    Services.Resolve<ICharacterProvider>().EquipStartingLoadout();
    for (const auto& one : cases) {
        SCOPED_TRACE(one.What);
        Set(Known::MoneyId, 500);
        Set(Tea, 0);
        Set(Oil, 3);
        Set(Known::HoldCapacityId, Level(Known::HoldLoadId) + 7);
        Captain().QualityValues.Set(QualityOf(Oil), 2);
        EXPECT_EQ(Trader().Weigh(one.Wanted).Refusal.Reason, one.Refusal);
        EXPECT_EQ(Trader().Trade(one.Wanted), one.Refusal == TradeRefusal::None);
        EXPECT_EQ(Level(Known::MoneyId), one.Money);
        EXPECT_EQ(Level(Oil), one.Oil);
        EXPECT_EQ(Trader().Available(QualityOf(Oil), false), one.Stowed);
    }
}

TEST_F(TradeTest, AYardPaysForAShipWhatItAsksItself) {
    constexpr int32_t wagtail = 200001, obligation = 200002;
    auto& trade = Services.Resolve<ITradeRules>();
    const auto sell = [&](int32_t port, int32_t ship, int32_t price,
                          int32_t payment = IKnownQualities::MoneyId) {
        const auto stall = MakeShared<MarketStall>();
        stall->Offers = {Line(ship, 1, price, payment).Offer};
        trade.GetStalls(port).Add(stall);
    };
    Visit(Home, "");
    EXPECT_EQ(trade.GetPrice(QualityOf(obligation)), 6000);
    sell(FarQuay, obligation, 9000);
    sell(Stairs, wagtail, 2, Tea);
    sell(Stairs, obligation, 0);
    EXPECT_EQ(trade.GetPrice(QualityOf(obligation)), 6000) << "what others ask is nothing to it";
    Visit(FarQuay, "");
    EXPECT_EQ(trade.GetPrice(QualityOf(obligation)), 9000);
    Visit(Stairs, "");
    EXPECT_EQ(trade.GetPrice(QualityOf(obligation)), 6000) << "it sells none, and pays the lowest price";
    EXPECT_EQ(trade.GetPrice(QualityOf(wagtail)), 1500) << "a price in tea is none in crowns";
}

TEST_F(TradeTest, EveryPortFeedsAShipAndOnlyAVoyageMakesAGain) {
    struct Prices {
        int32_t Asked = std::numeric_limits<int32_t>::max(), Paid = 0;
    };
    std::map<int32_t, std::map<int32_t, Prices>> ports;
    for (const int32_t port : {Home, FarQuay, Stairs}) {
        for (const auto& stall : Services.Resolve<ITradeRules>().GetStalls(port)) {
            for (const auto& offer : stall->Offers) {
                Prices& prices = ports[port][offer->Quality->Id];
                if (offer->Number1 > 0) prices.Asked = std::min(prices.Asked, offer->Number1);
                prices.Paid = std::max(prices.Paid, offer->Number2);
            }
        }
    }
    const auto bestGain = [&](int32_t from, int32_t to) {
        int32_t best = 0;
        for (const auto& [goods, prices] : ports[from])
            best = std::max(best, ports[to][goods].Paid - prices.Asked);
        return best;
    };
    for (const int32_t from : {Home, FarQuay, Stairs}) {
        EXPECT_LT(ports[from][IKnownQualities::FuelId].Asked, 100) << from;
        EXPECT_LT(ports[from][IKnownQualities::SuppliesId].Asked, 100) << from;
        for (const int32_t to : {Home, FarQuay, Stairs})
            EXPECT_EQ(bestGain(from, to) > 0, from != to) << from << " to " << to;
    }
    for (const Shared<Quality>& goods : Services.Resolve<IQualityRepository>().GetAll()) {
        if (goods->Category != Categories::Cargo && goods->Category != Categories::FixedCargo) continue;
        EXPECT_EQ(Trader().RoomFor(*goods), 1) << *goods->Name << " must take room in the hold";
    }
}

}  // namespace
}  // namespace vaylorn
