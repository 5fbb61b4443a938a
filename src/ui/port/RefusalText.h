#pragma once

#include "narrative/text/Sentence.h"
#include "ui/port/PortTexts.h"
#include "world/trade/BasketTrader.h"

namespace vaylorn {

/// Empty for a deal that can be made.
inline std::string RefusalText(const TradeRefusal& refusal) {
    const RefusalTexts& texts = PortTexts::Get().Refusals;
    const std::string name = refusal.About ? refusal.About->Name.value_or("") : "";
    switch (refusal.Reason) {
        case TradeRefusal::Funds:
            return Sentence(texts.Funds, {name});
        case TradeRefusal::Room:
            return texts.Room;
        case TradeRefusal::Stock:
            return Sentence(texts.Stock, {name});
        case TradeRefusal::Limit:
            return Sentence(texts.Limit, {name});
        case TradeRefusal::None:
            break;
    }
    return "";
}

}  // namespace vaylorn
