#pragma once

#include "narrative/text/QualityChangeText.h"

// The words of all composed lines: one table for each family. {0}, {1} … are the places of what a line is
// about; a comment says what stands there. Names of qualities can be anything, "Nerve", "Wounds", "The
// Harbour Watch": no verb may depend on whether they are plural, and no article may stand before them.

namespace vaylorn::wording {

/// Around parts that look different on the screen. Nobody can type them into a content file by mistake.
namespace marks {
inline constexpr std::string_view NameOpen = "\x11", NameClose = "\x12";
inline constexpr std::string_view AsideOpen = "\x13", AsideClose = "\x14";
inline constexpr std::string_view ListOpen = "\x15", ListClose = "\x16";
inline constexpr std::string_view CurrentItem = "\x17", OtherItem = "\x18", ItemClose = "\x19";

inline constexpr TextReplacement Markup[] = {
    {NameOpen, "<b>"}, {NameClose, "</b>"}, {AsideOpen, "<i>"},       {AsideClose, "</i>"},
    {ListOpen, ""},    {ListClose, ""},     {OtherItem, "\n\u2022 "}, {CurrentItem, "\n\u25b8 "},
    {ItemClose, ""},
};

// Writers put these into the texts of journal entries; only the game reads them.
inline constexpr std::string_view Finished = "[done]";
inline constexpr std::string_view MainStory = "[main]";
}  // namespace marks

/// Whatever the parts of a line bring along, no two blanks stand side by side.
inline constexpr TextReplacement Substitutions[] = {{"  ", " "}};

/// Amounts of a quality: 0 the number, 1 the name.
namespace amounts {
inline constexpr std::string_view Count = "{0} {1}";
inline constexpr std::string_view Level = "{1} {0}";
inline constexpr std::string_view StatusLevel = "{1} at {0}";
inline constexpr std::string_view None = "no {1}";
inline constexpr std::string_view OnePoint = "{0} point of {1}";
inline constexpr std::string_view Points = "{0} points of {1}";
inline constexpr std::string_view Exactly = "exactly {0}";
inline constexpr std::string_view Range = "{0} to {1}";
inline constexpr std::string_view Tag = " \u2013 {0}{1}";
inline constexpr std::string_view TagLevel = " ({0})";
/// Names that begin with one of these take no other, and lose it behind a number.
inline constexpr std::string_view OwnArticles[] = {"a ", "an ", "the "};
/// What follows one of these says more about the word before it.
inline constexpr std::string_view Prepositions[] = {"of", "from", "to", "for", "in", "on", "with", "without"};
/// Names can end in one, as the heading of a list does.
inline constexpr std::string_view NameTrail = ":";
}  // namespace amounts

/// 0 the big unit or the whole text, 1 the small one.
namespace money {
inline constexpr std::string_view OneSmall = "{0} penny";
inline constexpr std::string_view Small = "{0} pence";
inline constexpr std::string_view OneBig = "a crown";
inline constexpr std::string_view Big = "{0} crowns";
inline constexpr std::string_view Both = "{0} and {1}";
inline constexpr std::string_view Decimal = "{0} crowns";
}  // namespace money

/// What a choice asks for: 0 what is asked, or what the character has; 1 an aside.
namespace requirements {
// Not met.
inline constexpr std::string_view Need = "You need {0}{1}";
inline constexpr std::string_view NeedNone = "You must have {0}";
inline constexpr std::string_view NeedAtMost = "You must have at most {0}{1}";
inline constexpr std::string_view Costs = "This uses up {0}";
// Met.
inline constexpr std::string_view Have = "You have {0}{1}";
// A status: 0 its name, 1 the limits, 2 an aside.
inline constexpr std::string_view NeedStatus = "You need the status {0}{1}";
inline constexpr std::string_view NeedStatusRange = "You need the status {0} at {1}{2}";
inline constexpr std::string_view NeedNoStatus = "You must not have the status {0}";
inline constexpr std::string_view NeedStatusAtMost = "You must not have the status {0} above {1}";
inline constexpr std::string_view HaveStatus = "You have the status {0}{1}";
inline constexpr std::string_view HaveNoStatus = "You do not have the status {0}{1}";
inline constexpr std::string_view HaveStatusAtMost = "You do not have the status {0} above {1}";
// Asides.
inline constexpr std::string_view YouHave = " (you have {0})";
inline constexpr std::string_view YoursIs = " (yours is {0})";
inline constexpr std::string_view AndHave = " (and have {0})";
inline constexpr std::string_view Needed = " ({0} needed)";
inline constexpr std::string_view AtMost = " (up to {0} allowed)";
// How a status stands.
inline constexpr std::string_view StatusEnds = "ends";
inline constexpr std::string_view StatusHolds = "holds";
// Levels told in words: 0 the name.
inline constexpr std::string_view NeedMilestone = "You need {0}";
inline constexpr std::string_view NeedNoMilestone = "You must not have {0}";
inline constexpr std::string_view MilestoneHeading = "You need {0}:";
}  // namespace requirements

/// What happened to a quality: 0 its name.
namespace changes {
// Qualities with change points. 1 what the quality says to the new level.
inline constexpr std::string_view Lost = "Nothing is left of {0}{1}.";
inline constexpr std::string_view LostProgress = "You have put {0} behind you.";
inline constexpr std::string_view LostQuirk = "You have shed a quirk: {0}.";
inline constexpr std::string_view Gained = "You now have {0}{1}.";
inline constexpr std::string_view GainedProgress = "You have begun {0}{1}.";
inline constexpr std::string_view GainedAttention = "You have drawn {0}{1}.";
inline constexpr std::string_view GainedCondition = "Your condition has changed: {0}{1}.";
inline constexpr std::string_view GainedHardship = "A hardship has found you: {0}{1}.";
inline constexpr std::string_view GainedLuck = "Luck has found you: {0}{1}.";
inline constexpr std::string_view GainedAmbition = "You have a new ambition: {0}{1}.";
inline constexpr std::string_view GainedQuirk = "Your quirk shows: {0}{1}.";
// 1 the new level.
inline constexpr std::string_view Rose = "{0} rose to {1}.";
inline constexpr std::string_view Fell = "{0} fell to {1}.";
inline constexpr std::string_view Grew = "{0} grew a little.";
inline constexpr std::string_view DidNotGrow = "{0} did not grow.";

// Set to a level: 1 the level.
inline constexpr std::string_view SetTo = "You now have {0} at {1}.";
inline constexpr std::string_view SetCount = "You now have {0}.";
inline constexpr std::string_view SetCondition = "Your condition is now {0}.";
inline constexpr std::string_view SetQuirk = "Your quirk shows: {0}.";
inline constexpr std::string_view Removed = "You no longer have {0}.";
inline constexpr std::string_view RemovedCount = "You have no {0} left.";
inline constexpr std::string_view RemovedLuck = "Luck has left you: {0}.";

// Limits: 1 the level, 2 the limit.
inline constexpr std::string_view AtHighest = "{0} reached the highest level, {1}.";
inline constexpr std::string_view HelpsUpTo = "{0} stayed at {1}: this helps only up to {2}.";
inline constexpr std::string_view HelpsFrom = "{0} stayed at {1}: this helps only from {2} on.";

// Counts and levels without change points: 1 the new level, 2 what the quality says to it, 3 the change.
inline constexpr std::string_view Stayed = "{0} stayed at {1}.";
inline constexpr std::string_view NowHave = "You now have {0} at {1}{2}.";
inline constexpr std::string_view NowHaveCount = "You now have {1} {0}{2}.";
inline constexpr std::string_view CountRose = "You gained {3} {0}: now {1}{2}.";
inline constexpr std::string_view CountFell = "You lost {3} {0}: now {1}{2}.";
inline constexpr std::string_view LevelRose = "You gained {3} in {0}: now {1}{2}.";
inline constexpr std::string_view LevelFell = "You lost {3} in {0}: now {1}{2}.";

// Levels told in words: 1 the words.
inline constexpr std::string_view Milestone = "{0}: {1}";

// A status: 1 its level, 2 what it comes from.
inline constexpr std::string_view Status = "{0} ({1})";
inline constexpr std::string_view StatusFrom = "{0} from {2} ({1})";

/// After every change of a quality that belongs to the captain's record and not to one voyage.
inline constexpr std::string_view OnRecord = " This goes on your record.";

// On the way to the next level: 0 the points gathered, 1 those that lack, 2 the next level.
inline constexpr std::string_view OnePointGathered = "{0} point gathered, {1} more to reach {2}";
inline constexpr std::string_view PointsGathered = "{0} points gathered, {1} more to reach {2}";

// Actions: 0 how many.
inline constexpr std::string_view MoreToSpend = "You have {0} more to spend.";
inline constexpr std::string_view LessToSpend = "You have {0} less to spend.";

// Exchanges: 0 the amount, 1 what it came through.
inline constexpr std::string_view Received = "You receive {0}.";
inline constexpr std::string_view ReceivedThrough = "Through {1} you receive {0}.";
}  // namespace changes

namespace challenges {
/// Tests of this quality are left to chance and have words of their own.
inline constexpr std::string_view LuckName = "Luck";

inline constexpr ChanceBand Chances[] = {
    {0, 10, 3, "Almost no chance", "hardly a hope"},
    {11, 30, 3, "A slim chance", "long odds"},
    {31, 40, 3, "A poor chance", "the odds are against you"},
    {41, 50, 2, "A doubtful chance", "it could go either way"},
    {51, 60, 2, "An even chance", "it could go either way"},
    {61, 70, 2, "A fair chance", "the odds are with you"},
    {71, 80, 1, "A good chance", "the odds are with you"},
    {81, 90, 1, "A very good chance", "very good odds"},
    {91, 99, 1, "An excellent chance", "little can go wrong"},
    {100, 100, 0, "A certainty", "nothing can go wrong"},
};
inline constexpr std::string_view Chance = "{0} of success";
inline constexpr std::string_view LuckChance = "A matter of luck: {0}";
inline constexpr std::string_view NoChance = "Nobody can tell the odds";

// What it takes of another quality: 0 the amount.
inline constexpr std::string_view HaveForIt = "You have {0} for the attempt";
inline constexpr std::string_view NeedForIt = "You need {0} for the attempt";

// How it ended: 0 the quality, 1 a hint, 2 the target.
inline constexpr std::string_view LuckHeld = "Luck was with you.";
inline constexpr std::string_view LuckFailed = "Luck was against you.";
inline constexpr std::string_view Passed = "You passed a test of {0}.{1}";
inline constexpr std::string_view Failed = "{0} {2} proved too much for you.{1}";

struct Hints {
    std::string_view Forced, Hard, Easy;
};
inline constexpr Hints PassedHints = {" It could not fail.", " It was a hard one.", " It was an easy one."};
inline constexpr Hints FailedHints = {" It could only fail.", " It was a hard one.",
                                      " You should have managed it."};
}  // namespace challenges

/// Held qualities: 0 the name, 1 the level.
namespace held {
inline constexpr std::string_view NameAndText = "{0}: {1}";
inline constexpr std::string_view NameAndLevel = "{0} ({1})";
inline constexpr std::string_view NameAndNumber = "{0} {1}";
// From equipment: 0 the level, 1 what is added, with its sign.
inline constexpr std::string_view Raised = "{0} (+{1} from equipment)";
inline constexpr std::string_view Lowered = "{0} ({1} from equipment)";
}  // namespace held

/// Tokens of narrative texts.
namespace tokens {
inline constexpr std::string_view OrdinalSuffixes[] = {"th", "st", "nd", "rd"};
/// 0 the day, 1 the month, 2 the year.
inline constexpr std::string_view Date = "{0} of {1} {2}";
inline constexpr std::string_view MonthFormat = "%B";
inline constexpr std::string_view UnnamedShip = "your ship";

// Where a place lies: 0 its name, 1 the direction, 2 the middle of its region.
inline constexpr std::string_view Place = "{0} lies to the {1} of {2}";
inline constexpr std::string_view PlaceMiddle = "{0} lies at {2}";
inline constexpr std::string_view PlaceNear = "{0} lies close in, to the {1} of {2}";
inline constexpr std::string_view PlaceFar = "{0} lies far out, to the {1} of {2}";
inline constexpr std::string_view UnknownPlace = "nobody knows the way to {0}";
/// Clockwise from straight up.
inline constexpr std::string_view CompassPoints[] = {
    "north",      "north-north-east", "north-east", "east-north-east",  "east",       "east-south-east",
    "south-east", "south-south-east", "south",      "south-south-west", "south-west", "west-south-west",
    "west",       "west-north-west",  "north-west", "north-north-west"};
}  // namespace tokens

namespace lines {
/// A quality's description is followed by what it contains.
inline constexpr std::string_view BetweenDescriptions = " ";
// These always say the same.
inline constexpr std::string_view WordSpreads = "Word of this will spread.";
inline constexpr std::string_view PlaceOpens = "A place is open to you for a while.";
}  // namespace lines

}  // namespace vaylorn::wording
