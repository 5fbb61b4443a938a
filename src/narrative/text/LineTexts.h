#pragma once

#include "engine/assets/Assets.h"

// {0}, {1} … are the places of what a line is about; a comment says what stands there. Names of qualities can
// be anything, "Nerve", "Wounds", "The Harbour Watch": no verb may depend on whether they are plural, and no
// article may stand before them.

namespace vaylorn {

/// The words for chances within limits, ends included.
struct ChanceBand : Described {
    FIELDS(Described, Min, Max, Tier, Text, SpecialText)

    int32_t Min = 0;
    int32_t Max = 0;
    /// 0 certain to 3 hard.
    int32_t Tier = 0;
    std::string Text;
    /// For challenges of luck.
    std::string SpecialText;
};

/// Behind what became of a challenge.
struct ChallengeHints : Described {
    FIELDS(Described, Forced, Hard, Easy)

    std::string Forced;
    std::string Hard;
    std::string Easy;
};

/// Amounts of a quality: 0 the number, 1 the name.
struct AmountWords : Described {
    FIELDS(Described, Count, Level, StatusLevel, None, OnePoint, Points, Exactly, Range, Tag, TagLevel)

    std::string Count;
    std::string Level;
    std::string StatusLevel;
    std::string None;
    std::string OnePoint;
    std::string Points;
    std::string Exactly;
    std::string Range;
    std::string Tag;
    std::string TagLevel;
};

/// 0 the big unit or the whole text, 1 the small one.
struct MoneyWords : Described {
    FIELDS(Described, OneSmall, Small, OneBig, Big, Both, Decimal)

    std::string OneSmall;
    std::string Small;
    std::string OneBig;
    std::string Big;
    std::string Both;
    std::string Decimal;
};

/// What a choice asks for: 0 what is asked, or what the character has; 1 an aside.
struct RequirementWords : Described {
    FIELDS(Described, Need, NeedNone, NeedAtMost, Costs, Have, NotBeyond, NeedStatus, NeedStatusRange,
           NeedNoStatus, NeedStatusAtMost, HaveStatus, HaveNoStatus, HaveStatusAtMost, YouHave, YoursIs,
           AndHave, Needed, AtMost, StatusEnds, StatusHolds, NeedMilestone, NeedNoMilestone, MilestoneHeading)

    // Not met.
    std::string Need;
    std::string NeedNone;
    std::string NeedAtMost;
    std::string Costs;
    // Met.
    std::string Have;
    /// Of a level that is not begun: 0 the name, 1 the limit.
    std::string NotBeyond;
    // A status: 0 its name, 1 the limits, 2 an aside.
    std::string NeedStatus;
    std::string NeedStatusRange;
    std::string NeedNoStatus;
    std::string NeedStatusAtMost;
    std::string HaveStatus;
    std::string HaveNoStatus;
    std::string HaveStatusAtMost;
    // Asides.
    std::string YouHave;
    std::string YoursIs;
    std::string AndHave;
    std::string Needed;
    std::string AtMost;
    // How a status stands.
    std::string StatusEnds;
    std::string StatusHolds;
    // Levels told in words: 0 the name.
    std::string NeedMilestone;
    std::string NeedNoMilestone;
    std::string MilestoneHeading;
};

/// What happened to a quality: 0 its name.
struct ChangeWords : Described {
    FIELDS(Described, Lost, LostProgress, LostQuirk, Gained, GainedProgress, GainedAttention, GainedCondition,
           GainedHardship, GainedLuck, GainedAmbition, GainedQuirk, Rose, Fell, Grew, DidNotGrow, SetTo,
           SetCount, SetCondition, Removed, RemovedCount, RemovedLuck, AtHighest, HelpsUpTo, HelpsFrom,
           Stayed, NowHave, CountRose, CountFell, NoneLeft, LevelRose, LevelFell, DayPassed, DaysPassed,
           Milestone, RoseInWords, FellInWords, Status, StatusFrom, OnRecord, OnePointGathered,
           PointsGathered, MoreToSpend, LessToSpend, Received, ReceivedThrough)

    // Qualities with change points. 1 what the quality says to the new level.
    std::string Lost;
    std::string LostProgress;
    std::string LostQuirk;
    std::string Gained;
    std::string GainedProgress;
    std::string GainedAttention;
    std::string GainedCondition;
    std::string GainedHardship;
    std::string GainedLuck;
    std::string GainedAmbition;
    std::string GainedQuirk;
    // 1 the new level.
    std::string Rose;
    std::string Fell;
    std::string Grew;
    std::string DidNotGrow;

    // Set to a level: 1 the level.
    std::string SetTo;
    /// The first that there are, or what they are set to: 0 the amount, 1 what the quality says to it.
    std::string SetCount;
    std::string SetCondition;
    std::string Removed;
    std::string RemovedCount;
    std::string RemovedLuck;

    // Limits: 1 the level, 2 the limit.
    std::string AtHighest;
    std::string HelpsUpTo;
    std::string HelpsFrom;

    // Counts and levels without change points: 1 the new level, 2 what the quality says to it, 3 the change.
    std::string Stayed;
    std::string NowHave;
    std::string CountRose;
    std::string CountFell;
    /// In place of the new count.
    std::string NoneLeft;
    std::string LevelRose;
    std::string LevelFell;

    // The date moves on: 0 how many days.
    std::string DayPassed;
    std::string DaysPassed;

    // Levels told in words: 1 the words, 2 the change.
    std::string Milestone;
    std::string RoseInWords;
    std::string FellInWords;

    // A status: 1 its level, 2 what it comes from.
    std::string Status;
    std::string StatusFrom;

    /// After every change of a quality that belongs to the captain's record and not to one voyage.
    std::string OnRecord;

    // On the way to the next level: 0 the points gathered, 1 those that lack, 2 the next level.
    std::string OnePointGathered;
    std::string PointsGathered;

    // Actions: 0 how many.
    std::string MoreToSpend;
    std::string LessToSpend;

    // Exchanges: 0 the amount, 1 what it came through.
    std::string Received;
    std::string ReceivedThrough;
};

struct ChallengeWords : Described {
    FIELDS(Described, LuckName, Chances, Chance, LuckChance, NoChance, HaveForIt, NeedForIt, LuckHeld,
           LuckFailed, Passed, Failed, Sufficed, Unaided, FellShort, Missing, PassedHints, FailedHints)

    /// Tests of this quality are left to chance and have words of their own.
    std::string LuckName;

    std::vector<ChanceBand> Chances;
    std::string Chance;
    std::string LuckChance;
    std::string NoChance;

    // What it takes of another quality: 0 the amount.
    std::string HaveForIt;
    std::string NeedForIt;

    // How it ended: 0 the quality, 1 a hint, 2 the target.
    std::string LuckHeld;
    std::string LuckFailed;
    std::string Passed;
    std::string Failed;
    // The same of what is no skill; the second of each two is for who has none of it.
    std::string Sufficed;
    std::string Unaided;
    std::string FellShort;
    std::string Missing;
    // They compare the level with what was asked: the odds have words of their own, and may say otherwise.
    ChallengeHints PassedHints;
    ChallengeHints FailedHints;
};

/// Held qualities: 0 the name, 1 the level.
struct HeldWords : Described {
    FIELDS(Described, NameAndText, NameAndLevel, NameAndNumber, Raised, Lowered)

    std::string NameAndText;
    std::string NameAndLevel;
    std::string NameAndNumber;
    // From equipment: 0 the level, 1 what is added, with its sign.
    std::string Raised;
    std::string Lowered;
};

/// Tokens of narrative texts.
struct TokenWords : Described {
    FIELDS(Described, UnnamedShip, Place, CloseBy, FarOut, OwnSign, QuestionMark, PlaceInMiddle, Middle,
           InOtherWaters, UnknownPlace, CompassPoints)

    std::string UnnamedShip;

    // Where a place lies: 0 its name, 1 the middle of its region, 2 the direction, 3 how far out, 4 what
    // stands for it on the chart.
    std::string Place;
    /// Only of the farthest waters: their first ring, and the others.
    std::string CloseBy;
    std::string FarOut;
    /// Of what was found, and the sign of what wasn't.
    std::string OwnSign;
    std::string QuestionMark;
    std::string PlaceInMiddle;
    /// Of what the middle is named after: 1 the region.
    std::string Middle;
    /// What stands for the middle of a region in which the captain isn't: 0 the middle, 1 the region.
    std::string InOtherWaters;
    std::string UnknownPlace;
    /// Clockwise from straight up.
    std::vector<std::string> CompassPoints;
};

/// What all composed lines say: texts/Lines.
class LineTexts final : public Asset {
public:
    FIELDS(Asset, Amounts, Money, Requirements, Changes, Challenges, Held, Tokens, GoOn, WordSpreads,
           PlaceOpens, ActionsNote)

    static const LineTexts& Get();

    AmountWords Amounts;
    MoneyWords Money;
    RequirementWords Requirements;
    ChangeWords Changes;
    ChallengeWords Challenges;
    HeldWords Held;
    TokenWords Tokens;

    /// A choice whose button says nothing of its own.
    std::string GoOn;
    // These always say the same.
    std::string WordSpreads;
    std::string PlaceOpens;
    /// What actions are.
    std::string ActionsNote;
};

}  // namespace vaylorn
