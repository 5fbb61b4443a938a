#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

struct LocationMenuTexts : Described {
    FIELDS(Described, Exchange, ExchangeTitle, ProspectsNote, BargainsNote, Store, StoreNote, Needs)
    std::string Exchange, ExchangeTitle;
    /// What the exchange has, in home ports and in others.
    std::string ProspectsNote, BargainsNote;
    std::string Store, StoreNote;
    std::string Needs;
};

struct MarketTexts : Described {
    FIELDS(Described, Buy, Sell, BuyAll, SellAll, PutBack, Price, InHold, InStore, InUse, EmptyBasket, Pay,
           Get, Barter, SellsNothing, BuysNothing)
    std::string Buy, Sell, BuyAll, SellAll, PutBack;
    std::string Price, InHold, InStore, InUse;
    /// What the basket comes to.
    std::string EmptyBasket, Pay, Get, Barter;
    std::string SellsNothing, BuysNothing;
};

/// Why a deal is not made. Each may name what it is about.
struct RefusalTexts : Described {
    FIELDS(Described, Funds, Room, Stock, Limit)
    std::string Funds, Room, Stock, Limit;
};

struct ProspectTexts : Described {
    FIELDS(Described, Title, HomeSubtitle, AwaySubtitle, BookFull, EnoughContraband, Offered, Contraband,
           Deliveries, Bargains, NoProspects, NoBargains, ProspectsStand, NewBargains, Terms, Take, Taken,
           Errand, Unmet, Lapsed, Wanted, Deliver, Delivered, InStock, SoldOut, Load, Choose, Details)
    std::string Title, HomeSubtitle, AwaySubtitle;
    /// Follow the subtitle when no more can be taken on.
    std::string BookFull, EnoughContraband;
    // Headings.
    std::string Offered, Contraband, Deliveries, Bargains;
    std::string NoProspects, NoBargains, ProspectsStand, NewBargains;
    std::string Terms, Take, Taken, Errand, Unmet, Lapsed;
    std::string Wanted, Deliver, Delivered;
    std::string InStock, SoldOut, Load;
    std::string Choose, Details;
};

struct ShipyardTexts : Described {
    FIELDS(Described, Exchange, NoShips, NamingTitle, NamingText, Suggest, Confirm, Slots)
    std::string Exchange, NoShips;
    std::string NamingTitle, NamingText, Suggest, Confirm;
    /// By the kind of slot.
    std::map<int32_t, std::string> Slots;
};

struct StoreTexts : Described {
    FIELDS(Described, Title, Subtitle, Move)
    std::string Title, Subtitle, Move;
};

/// What the screens in port say: texts/Port.
class PortTexts final : public Asset {
public:
    FIELDS(Asset, Menu, Market, Refusals, Prospects, Shipyard, Store, Tooltips, Close)

    static const PortTexts& Get() { return *Assets::Load<PortTexts>("texts/Port"); }

    LocationMenuTexts Menu;
    MarketTexts Market;
    RefusalTexts Refusals;
    ProspectTexts Prospects;
    ShipyardTexts Shipyard;
    StoreTexts Store;
    std::string Tooltips, Close;
};

}  // namespace vaylorn
