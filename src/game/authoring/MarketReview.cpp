#include "game/authoring/MarketReview.h"

#include "engine/base/Text.h"
#include "game/authoring/RecordFields.h"

namespace vaylorn {

namespace {

/// For each `Given` the captain gets so many of `Got`.
struct Exchange {
    int32_t Given, Got;
    double Rate;
};
using Exchanges = std::vector<Exchange>;

/// What one of the first of them has come to, after each exchange for the next.
struct Round {
    double Worth = 0;
    std::vector<std::string> Way;
};

/// More than calculating can be wrong by.
constexpr double gain = 1 + 1e-9;

Exchanges ExchangesOf(const JsonNode& stall) {
    Exchanges exchanges;
    for (const JsonNode& offer : ListIn(stall, "Offers")) {
        const int32_t good = IdIn(offer, "Quality"), payment = IdIn(offer, "SecondQuality");
        const int32_t price = NumberIn(offer, "Number1").value_or(0);
        const int32_t paid = NumberIn(offer, "Number2").value_or(0);
        if (price > 0) exchanges.push_back({payment, good, 1.0 / price});
        if (paid > 0) exchanges.push_back({good, payment, static_cast<double>(paid)});
    }
    return exchanges;
}

/// The shortest way to come back to more than one had, as the ids of what changes hands; empty if there is
/// none.
std::string FindCircle(const Exchanges& exchanges) {
    std::map<int32_t, std::map<int32_t, Round>> best;
    for (const Exchange& exchange : exchanges)
        best[exchange.Given][exchange.Given] = {1, {std::to_string(exchange.Given)}};
    // A circle passes through each thing once.
    for (size_t length = 0; length < best.size(); ++length) {
        bool isBetter = false;
        for (auto& [start, reached] : best) {
            const std::map<int32_t, Round> before = reached;
            for (const Exchange& exchange : exchanges) {
                const auto from = before.find(exchange.Given);
                if (from == before.end()) continue;
                const double worth = from->second.Worth * exchange.Rate;
                Round& round = reached[exchange.Got];
                if (worth <= round.Worth * gain) continue;
                round = {worth, from->second.Way};
                round.Way.push_back(std::to_string(exchange.Got));
                if (exchange.Got == start) return Join(round.Way, " for ");
                isBetter = true;
            }
        }
        if (!isBetter) return "";
    }
    return "";
}

void CheckOffers(const JsonNode& stall, std::vector<std::string>& faults) {
    // Goods with what they are paid with, by the side of the counter.
    std::set<std::tuple<std::string, int32_t, int32_t>> prices;
    for (const JsonNode& offer : ListIn(stall, "Offers")) {
        const int32_t good = IdIn(offer, "Quality");
        const std::string place = "Stalls, Offers, Quality " + std::to_string(good) + ": ";
        bool isOnOffer = false, isOnlyOne = true;
        for (const char* const side : {"Number1", "Number2"}) {
            if (NumberIn(offer, side).value_or(0) == 0) continue;
            isOnOffer = true;
            isOnlyOne = prices.emplace(side, good, IdIn(offer, "SecondQuality")).second && isOnlyOne;
        }
        if (!isOnOffer)
            faults.push_back(place + "it can be neither bought nor sold: Number1 and Number2 are 0");
        if (!isOnlyOne) faults.push_back(place + "the stall has two prices for it");
    }
}

/// A stall with a ship is a yard: it shows nothing else, and its port no other yard. The old ship is taken in
/// part payment.
void CheckShips(const JsonNode& market, const std::set<int32_t>& ships, std::vector<std::string>& faults) {
    bool hasYard = false;
    for (const JsonNode& stall : ListIn(market, "Stalls")) {
        const JsonNode& offers = ListIn(stall, "Offers");
        const std::string place = "Stalls, Id " + std::to_string(NumberIn(stall, "Id").value_or(0));
        size_t count = 0;
        for (const JsonNode& offer : offers) {
            const int32_t ship = IdIn(offer, "Quality");
            if (ships.contains(IdIn(offer, "SecondQuality")))
                faults.push_back(place + ", Offers, Quality " + std::to_string(ship) +
                                 ": a ship is no money, or the captain would be left without one");
            if (!ships.contains(ship)) continue;
            ++count;
            if (NumberIn(offer, "Number2").value_or(0) != 0)
                faults.push_back(place + ", Offers, Quality " + std::to_string(ship) +
                                 ": Number2 does nothing for a ship, which is only taken in exchange");
        }
        if (count == 0) continue;
        if (count < offers.size())
            faults.push_back(place +
                             ": it sells a ship, so nobody sees its other goods; ships need a stall "
                             "of their own");
        if (std::exchange(hasYard, true))
            faults.push_back(place + ": nobody sees it; a port has one stall with ships, the first");
    }
}

}  // namespace

std::vector<std::string> FaultsOfMarket(const JsonNode& market, const std::set<int32_t>& ships) {
    std::vector<std::string> faults;
    CheckShips(market, ships, faults);
    Exchanges always;
    std::vector<Exchanges> sometimes;
    for (const JsonNode& stall : ListIn(market, "Stalls")) {
        CheckOffers(stall, faults);
        const Exchanges exchanges = ExchangesOf(stall);
        if (ListIn(stall, "Requirements").empty()) {
            always.insert(always.end(), exchanges.begin(), exchanges.end());
        } else {
            sometimes.push_back(exchanges);
        }
    }
    // Two stalls with requirements may never be open together.
    std::string circle = FindCircle(always);
    for (Exchanges& exchanges : sometimes) {
        if (!circle.empty()) break;
        exchanges.insert(exchanges.end(), always.begin(), always.end());
        circle = FindCircle(exchanges);
    }
    if (!circle.empty())
        faults.push_back("Stalls: who trades " + circle + " has more than before, and that never ends");
    return faults;
}

}  // namespace vaylorn
