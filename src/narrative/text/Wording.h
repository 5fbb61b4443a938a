#pragma once

#include "narrative/text/QualityChangeText.h"

// The words of all composed lines: one table for each family. {0}, {1} … are the places of what a line is
// about; a comment says what stands there. Names of qualities can be anything, "Nerve", "Wounds", "The
// Harbour Watch": no verb may depend on whether they are plural, and no article may stand before them.

namespace vaylorn::wording {

using Words = std::string_view;

/// Around parts that look different on the screen. Nobody can type them into a content file by mistake.
namespace marks {
constexpr Words NameOpen = "\x11", NameClose = "\x12";
constexpr Words AsideOpen = "\x13", AsideClose = "\x14";
constexpr Words ListOpen = "\x15", ListClose = "\x16";
constexpr Words CurrentItem = "\x17", OtherItem = "\x18", ItemClose = "\x19";

constexpr TextReplacement Markup[] = {
    {NameOpen, "<b>"}, {NameClose, "</b>"}, {AsideOpen, "<i>"},       {AsideClose, "</i>"},
    {ListOpen, ""},    {ListClose, ""},     {OtherItem, "\n\u2022 "}, {CurrentItem, "\n\u25b8 "},
    {ItemClose, ""},
};

// Writers put these into the texts of journal entries; only the game reads them.
constexpr Words Finished = "[done]";
constexpr Words MainStory = "[main]";
/// In the heading of a quality: its changes are told as those of a journal's story.
constexpr Words ToldAsStory = "[story]";
}  // namespace marks

/// Whatever the parts of a line bring along, no two blanks stand side by side.
constexpr TextReplacement Substitutions[] = {{"  ", " "}};

/// Amounts of a quality: 0 the number, 1 the name.
namespace amounts {
constexpr Words Count = "{0} {1}";
constexpr Words Level = "{1} {0}";
constexpr Words StatusLevel = "{1} at {0}";
constexpr Words None = "no {1}";
constexpr Words OnePoint = "{0} point of {1}";
constexpr Words Points = "{0} points of {1}";
constexpr Words Exactly = "exactly {0}";
constexpr Words Range = "{0} to {1}";
constexpr Words Tag = " \u2013 {0}{1}";
constexpr Words TagLevel = " ({0})";
/// Names that begin with one of these take no other, and lose it behind a number.
constexpr Words OwnArticles[] = {"a ", "an ", "the "};
/// What follows one of these says more about the word before it.
constexpr Words Prepositions[] = {"of", "from", "to", "for", "in", "on", "with", "without"};
/// Names can end in one, as the heading of a list does.
constexpr Words NameTrail = ":";
}  // namespace amounts

/// 0 the big unit or the whole text, 1 the small one.
namespace money {
constexpr Words OneSmall = "{0} penny";
constexpr Words Small = "{0} pence";
constexpr Words OneBig = "a crown";
constexpr Words Big = "{0} crowns";
constexpr Words Both = "{0} and {1}";
constexpr Words Decimal = "{0} crowns";
}  // namespace money

/// What a choice asks for: 0 what is asked, or what the character has; 1 an aside.
namespace requirements {
// Not met.
constexpr Words Need = "You need {0}{1}";
constexpr Words NeedNone = "You must have {0}";
constexpr Words NeedAtMost = "You must have at most {0}{1}";
constexpr Words Costs = "This uses up {0}";
// Met.
constexpr Words Have = "You have {0}{1}";
/// Of a level that is not begun: 0 the name, 1 the limit.
constexpr Words NotBeyond = "For those with {0} at {1} or less";
// A status: 0 its name, 1 the limits, 2 an aside.
constexpr Words NeedStatus = "You need the status {0}{1}";
constexpr Words NeedStatusRange = "You need the status {0} at {1}{2}";
constexpr Words NeedNoStatus = "You must not have the status {0}";
constexpr Words NeedStatusAtMost = "You must not have the status {0} above {1}";
constexpr Words HaveStatus = "You have the status {0}{1}";
constexpr Words HaveNoStatus = "You do not have the status {0}{1}";
constexpr Words HaveStatusAtMost = "You do not have the status {0} above {1}";
// Asides.
constexpr Words YouHave = " (you have {0})";
constexpr Words YoursIs = " (yours is {0})";
constexpr Words AndHave = " (and have {0})";
constexpr Words Needed = " ({0} needed)";
constexpr Words AtMost = " (up to {0} allowed)";
// How a status stands.
constexpr Words StatusEnds = "ends";
constexpr Words StatusHolds = "holds";
// Levels told in words: 0 the name.
constexpr Words NeedMilestone = "You need {0}";
constexpr Words NeedNoMilestone = "You must not have {0}";
constexpr Words MilestoneHeading = "You need {0}:";
}  // namespace requirements

/// What happened to a quality: 0 its name.
namespace changes {
// Qualities with change points. 1 what the quality says to the new level.
constexpr Words Lost = "Nothing is left of {0}{1}.";
constexpr Words LostProgress = "You have put {0} behind you.";
constexpr Words LostQuirk = "You have shed a quirk: {0}.";
constexpr Words Gained = "You now have {0}{1}.";
constexpr Words GainedProgress = "You have begun {0}{1}.";
constexpr Words GainedAttention = "You have drawn {0}{1}.";
constexpr Words GainedCondition = "Your condition has changed: {0}{1}.";
constexpr Words GainedHardship = "A hardship has found you: {0}{1}.";
constexpr Words GainedLuck = "Luck has found you: {0}{1}.";
constexpr Words GainedAmbition = "You have a new ambition: {0}{1}.";
constexpr Words GainedQuirk = "Your quirk shows: {0}{1}.";
// 1 the new level.
constexpr Words Rose = "{0} rose to {1}.";
constexpr Words Fell = "{0} fell to {1}.";
constexpr Words Grew = "{0} grew a little.";
constexpr Words DidNotGrow = "{0} did not grow.";

// Set to a level: 1 the level.
constexpr Words SetTo = "{0}: now {1}.";
constexpr Words SetCount = "You now have {0}.";
constexpr Words SetCondition = "Your condition is now {0}.";
constexpr Words Removed = "You no longer have {0}.";
constexpr Words RemovedCount = "You have no {0} left.";
constexpr Words RemovedLuck = "Luck has left you: {0}.";

// Limits: 1 the level, 2 the limit.
constexpr Words AtHighest = "{0} reached the highest level, {1}.";
constexpr Words HelpsUpTo = "{0} stayed at {1}: this helps only up to {2}.";
constexpr Words HelpsFrom = "{0} stayed at {1}: this helps only from {2} on.";

// Counts and levels without change points: 1 the new level, 2 what the quality says to it, 3 the change.
constexpr Words Stayed = "{0} stayed at {1}.";
constexpr Words NowHave = "{0}: now {1}{2}.";
constexpr Words NowHaveCount = "You now have {1} {0}{2}.";
constexpr Words CountRose = "You gained {3} {0}: now {1}{2}.";
constexpr Words CountFell = "You lost {3} {0}: now {1}{2}.";
constexpr Words LevelRose = "You gained {3} in {0}: now {1}{2}.";
constexpr Words LevelFell = "You lost {3} in {0}: now {1}{2}.";

// Levels told in words: 1 the words.
constexpr Words Milestone = "{0}: {1}";

// A status: 1 its level, 2 what it comes from.
constexpr Words Status = "{0} ({1})";
constexpr Words StatusFrom = "{0} from {2} ({1})";

/// After every change of a quality that belongs to the captain's record and not to one voyage.
constexpr Words OnRecord = " This goes on your record.";

// On the way to the next level: 0 the points gathered, 1 those that lack, 2 the next level.
constexpr Words OnePointGathered = "{0} point gathered, {1} more to reach {2}";
constexpr Words PointsGathered = "{0} points gathered, {1} more to reach {2}";

// Actions: 0 how many.
constexpr Words MoreToSpend = "You have {0} more to spend.";
constexpr Words LessToSpend = "You have {0} less to spend.";

// Exchanges: 0 the amount, 1 what it came through.
constexpr Words Received = "You receive {0}.";
constexpr Words ReceivedThrough = "Through {1} you receive {0}.";
}  // namespace changes

namespace challenges {
/// Tests of this quality are left to chance and have words of their own.
constexpr Words LuckName = "Luck";

constexpr ChanceBand Chances[] = {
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
constexpr Words Chance = "{0} of success";
constexpr Words LuckChance = "A matter of luck: {0}";
constexpr Words NoChance = "Nobody can tell the odds";

// What it takes of another quality: 0 the amount.
constexpr Words HaveForIt = "You have {0} for the attempt";
constexpr Words NeedForIt = "You need {0} for the attempt";

// How it ended: 0 the quality, 1 a hint, 2 the target.
constexpr Words LuckHeld = "Luck was with you.";
constexpr Words LuckFailed = "Luck was against you.";
constexpr Words Passed = "You passed a test of {0}.{1}";
constexpr Words Failed = "You failed a test of {0}, which asked for {2}.{1}";

struct Hints {
    Words Forced, Hard, Easy;
};
// They compare the level with what was asked: the odds have words of their own, and may say otherwise.
constexpr Hints PassedHints = {" It could not fail.", " It asked for more than you have.",
                               " You have what it asked for."};
constexpr Hints FailedHints = {" It could only fail.", " That is more than you have.",
                               " You have that much, but had no luck."};
}  // namespace challenges

/// Held qualities: 0 the name, 1 the level.
namespace held {
constexpr Words NameAndText = "{0}: {1}";
constexpr Words NameAndLevel = "{0} ({1})";
constexpr Words NameAndNumber = "{0} {1}";
// From equipment: 0 the level, 1 what is added, with its sign.
constexpr Words Raised = "{0} (+{1})";
constexpr Words Lowered = "{0} ({1})";
}  // namespace held

/// Tokens of narrative texts.
namespace tokens {
constexpr Words OrdinalSuffixes[] = {"th", "st", "nd", "rd"};
/// 0 the day, 1 the month, 2 the year.
constexpr Words Date = "{0} of {1} {2}";
constexpr Words MonthFormat = "%B";
constexpr Words UnnamedShip = "your ship";

// Where a place lies: 0 its name, 1 the middle of its region, 2 the direction, 3 how far out.
constexpr Words Place = "{0} lies{3} to the {2} of {1}";
/// Only of the farthest waters: their first ring, and the others.
constexpr Words CloseBy = " close by,", FarOut = " far out,";
constexpr Words PlaceInMiddle = "{0} lies at {1}";
constexpr Words UnknownPlace = "Nobody knows the way to {0}";
/// Clockwise from straight up.
constexpr Words CompassPoints[] = {"north", "north-north-east", "north-east", "east-north-east",
                                   "east",  "east-south-east",  "south-east", "south-south-east",
                                   "south", "south-south-west", "south-west", "west-south-west",
                                   "west",  "west-north-west",  "north-west", "north-north-west"};
}  // namespace tokens

namespace lines {
/// A quality's description is followed by what it contains.
constexpr Words BetweenDescriptions = " ";
// These always say the same.
constexpr Words WordSpreads = "Word of this will spread.";
constexpr Words PlaceOpens = "You are welcome here for a while.";
}  // namespace lines

}  // namespace vaylorn::wording
