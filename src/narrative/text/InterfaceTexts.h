#pragma once

#include <map>

#include "engine/assets/Assets.h"

namespace vaylorn {

/// How the parts of an item's description are put; a "{}" stands for what the part tells.
struct DescriptionTexts : Described {
    FIELDS(Described, Break, Effects, Effect, SkillNote, CrewLimit, HullLimit, Load, Damage, Pause, Heat,
           Range, BoostHeading, Speed, Fuel, BoostSpeed, Met, Unmet, Requirement, Gain, Loss, Category)

    /// Between two parts.
    std::string Break;

    std::string Effects;
    /// The change, and what changes.
    std::string Effect;
    /// Behind effects that raise a skill.
    std::string SkillNote;
    // What two qualities are called there.
    std::string CrewLimit;
    std::string HullLimit;

    std::string Load;

    // Weapons.
    std::string Damage;
    std::string Pause;
    std::string Heat;
    std::string Range;

    // Boosts.
    std::string BoostHeading;
    std::string Speed;
    std::string Fuel;
    std::string BoostSpeed;

    /// What is needed, and the level.
    std::string Requirement;
    std::string Category;

    // Starts of coloured texts, which all end with "</colour>".
    std::string Met;
    std::string Unmet;
    std::string Gain;
    std::string Loss;
};

/// When the hold is too full.
struct DiscardTexts : Described {
    FIELDS(Described, Title, OverloadedTitle, Text, OverloadedText, KeyboardHint, Kept, Discarded, Cancel,
           Confirm)

    std::string Title;
    std::string OverloadedTitle;
    std::string Text;
    /// {0} is how much too much.
    std::string OverloadedText;
    /// Either text, for players whose prompts don't say it.
    std::string KeyboardHint;
    std::string Kept;
    std::string Discarded;
    std::string Cancel;
    std::string Confirm;
};

struct JournalTexts : Described {
    FIELDS(Described, Finished, Details)

    /// The name of a story that has ended.
    std::string Finished;
    /// What it is about, and how it stands.
    std::string Details;
};

struct NamingTexts : Described {
    FIELDS(Described, Missing, Ready)

    std::string Missing;
    std::string Ready;
};

struct ShipTradeTexts : Described {
    FIELDS(Described, Price, ToPay, ToGet, TooDear, Figures, SlotsNote)

    /// Of the new ship, and what the present one brings.
    std::string Price;
    // The difference.
    std::string ToPay;
    std::string ToGet;
    std::string TooDear;
    /// Hull, hold, berths and how long fuel lasts.
    std::string Figures;
    std::string SlotsNote;
};

/// Of the chart, for developers.
struct ReadoutTexts : Described {
    FIELDS(Described, Cell, Empty, Item, Visited, Unvisited, Heading)

    /// Its place, and what lies there.
    std::string Cell;
    std::string Empty;
    /// A name and a number.
    std::string Item;
    std::string Visited;
    std::string Unvisited;
    std::string Heading;
};

/// What the interface says of its own: texts/Interface.
class InterfaceTexts final : public Asset {
public:
    FIELDS(Asset, Close, Accept, Descriptions, Funds, NothingToDo, Delivery, LevelWords, UseNote, FixedCount,
           Discard, Journal, Naming, ShipTrade, Voyages, Readout)

    static const InterfaceTexts& Get();

    // Buttons of dialogs that name none.
    std::string Close;
    std::string Accept;

    DescriptionTexts Descriptions;

    std::string Funds;
    /// Below the description of a place without a story.
    std::string NothingToDo;
    /// Its description, and how much of it is on board.
    std::string Delivery;
    /// The words for a level, on a line of their own.
    std::string LevelWords;
    /// Of the box that puts a possession to use.
    std::string UseNote;
    /// How many there are of what can't be moved.
    std::string FixedCount;
    DiscardTexts Discard;
    JournalTexts Journal;
    NamingTexts Naming;
    ShipTradeTexts ShipTrade;
    /// To read on the way to another region.
    std::vector<std::string> Voyages;
    ReadoutTexts Readout;
};

}  // namespace vaylorn
