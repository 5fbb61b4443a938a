#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// What the upgrade screen says: texts/Upgrades.
class UpgradeTexts final : public Asset {
public:
    FIELDS(Asset, Promoted, Facets, NoFacetTitle, NoFacetText, Waiting, NoneWaiting, StatReady, NoStatReady,
           Hint, Choose, Close, Back, TakeUp, Practise, Offers, NoOffers, OffersHint, Or, Continue, Confirm,
           Tooltips, Change, Separator, Stats, StepsLeft, Mastered, Price, Buy, TooDear, Skills, Progress,
           Complete, Points)

    static const UpgradeTexts& Get() { return *Assets::Load<UpgradeTexts>("texts/Upgrades"); }

    /// {0} is the rank.
    std::string Promoted;

    // The facets that the captain has.
    std::string Facets;
    std::string NoFacetTitle;
    std::string NoFacetText;
    /// {0} counts promotions.
    std::string Waiting;
    std::string NoneWaiting;
    std::string StatReady;
    std::string NoStatReady;
    std::string Hint;
    std::string Choose;
    std::string Close;
    std::string Back;
    std::string TakeUp;
    std::string Practise;

    // Choosing one.
    std::string Offers;
    std::string NoOffers;
    std::string OffersHint;
    std::string Or;
    std::string Continue;
    std::string Confirm;
    std::string Tooltips;
    /// An amount with its sign, and a name.
    std::string Change;
    std::string Separator;

    // Buying stats.
    std::string Stats;
    std::string StepsLeft;
    std::string Mastered;
    std::string Price;
    std::string Buy;
    std::string TooDear;

    // The side panel.
    std::string Skills;
    /// Gained, and needed.
    std::string Progress;
    std::string Complete;
    std::string Points;
};

}  // namespace vaylorn
