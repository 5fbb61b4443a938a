#pragma once

#include <map>

#include "engine/assets/Assets.h"

namespace vaylorn {

/// What the categories and kinds of qualities are called, by their numbers.
struct CategoryTexts : Described {
    FIELDS(Described, Names, OwnNames, CountedNames, Kinds, UnknownKind)

    std::map<int32_t, std::string> Names;
    // Instead of those: as the captain's own, and for things that are counted.
    std::map<int32_t, std::string> OwnNames;
    std::map<int32_t, std::string> CountedNames;
    /// Of a quality's `Number7`.
    std::map<int32_t, std::string> Kinds;
    std::string UnknownKind;
};

/// Why equipment is refused.
struct FittingTexts : Described {
    FIELDS(Described, NobodyToFit, NobodyToTakeOut, OnlyInPort, NotTakenOutAtSea, Indispensable, NoEquipment,
           That, NoSlot, Unknown, NotHeld, NotAble, DoesNotFit, AllFitted)

    std::string NobodyToFit;
    std::string NobodyToTakeOut;
    std::string OnlyInPort;
    std::string NotTakenOutAtSea;
    std::string Indispensable;
    /// {0} is the thing, or `That` if it has no name.
    std::string NoEquipment;
    std::string That;
    std::string NoSlot;
    /// {0} is its id.
    std::string Unknown;
    std::string NotHeld;
    std::string NotAble;
    std::string DoesNotFit;
    std::string AllFitted;
};

/// Why the captain can't put something on or take it off.
struct WearingTexts : Described {
    FIELDS(Described, NotWorn, NoPlace, NoSlot, OnlyThere, AnotherPlace, Equipment, StaysOn)

    std::string NotWorn;
    std::string NoPlace;
    std::string NoSlot;
    /// {0} is the place, {1} what can be changed there; without names they are the next two.
    std::string OnlyThere;
    std::string AnotherPlace;
    std::string Equipment;
    std::string StaysOn;
};

/// Why a storylet or a choice is refused.
struct StoryRefusals : Described {
    FIELDS(Described, NotMet, NotHere, InTheMiddle, NothingNew, NothingBegun, NoLongerMet, NoChoice, NoWayOut)

    std::string NotMet;
    std::string NotHere;
    std::string InTheMiddle;
    std::string NothingNew;
    std::string NothingBegun;
    std::string NoLongerMet;
    std::string NoChoice;
    std::string NoWayOut;
};

/// What a choice took or gave: {0} is the amount.
struct CostTexts : Described {
    FIELDS(Described, Nothing, FromReserve, FromPurse, FromBoth, Purse, Actions, MoreActions, More)

    std::string Nothing;
    std::string FromReserve;
    std::string FromPurse;
    /// {1} is what came from the purse.
    std::string FromBoth;
    std::string Purse;
    std::string Actions;
    std::string MoreActions;
    std::string More;
};

/// How dates are written, on the instruments and in texts.
struct DateTexts : Described {
    FIELDS(Described, OrdinalSuffixes, Long, Short, Dated)

    /// Of numbers that end with 0, and with 4 to 9; with 1, 2 and 3.
    std::vector<std::string> OrdinalSuffixes;
    // 0 the day, 1 the month, 2 the year.
    std::string Long;
    std::string Short;
    /// 0 a short date, 1 what was on that day.
    std::string Dated;

    /// "22nd".
    std::string Ordinal(int32_t number) const;
};

/// What the rules say of their own: texts/Rules.
class RuleTexts final : public Asset {
public:
    FIELDS(Asset, Categories, Fitting, Wearing, Stories, Costs, Dates, WithHeirs, OneLife, UnknownRegion,
           StayedInVain, WayOn)

    static const RuleTexts& Get();

    CategoryTexts Categories;
    FittingTexts Fitting;
    WearingTexts Wearing;
    StoryRefusals Stories;
    CostTexts Costs;
    DateTexts Dates;

    // How a stored voyage is played.
    std::string WithHeirs;
    std::string OneLife;
    /// Of a voyage in waters that the charts no longer have.
    std::string UnknownRegion;

    // What came of a stay at a place: nothing, or the text of the next one.
    std::string StayedInVain;
    std::string WayOn;
};

}  // namespace vaylorn
