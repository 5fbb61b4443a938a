#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Dictionary.h"

namespace vaylorn {

class IKnownQualities;
class IQualityRepository;
class IRegionDataLookup;
class SessionStateModel;

/// Fills in what depends on the character.
class ITextPostProcessor {
public:
    virtual ~ITextPostProcessor() = default;
    /// Without a character the text stays as it is.
    virtual std::string Process(std::string_view text, const SessionStateModel* character) = 0;
};

/// What a token asks for: "{value: Nerve, rank}" for the "value" of "Nerve" under the key "rank".
struct TextToken {
    std::string Kind;
    std::string_view Subject;
    /// Only a value has one.
    std::string_view Key;

    /// `token` is what stands between the braces. Nothing when there is no such token.
    static std::optional<TextToken> Read(std::string_view token);
};

/// Expands the tokens that writers put into texts:
///
///     {level: Nerve}          the level of a quality, in words where it has them
///     {value: Nerve, rank}    what the quality has under a key for its level
///     {date: Last Harvest}    the level as a day of the ship's calendar
///     {days until: The Trial} the days from today to that day
///     {way to: Wreck}         where a place of the character's charts lies
///     {ship: name}            the name of the ship
///
/// A quality's id will do in place of its name.
///
/// Anything else in braces stays as it is written.
class QualityChangeTextB final : public ITextPostProcessor {
public:
    QualityChangeTextB(IQualityRepository& qualities, const IKnownQualities& known,
                       IRegionDataLookup& regions)
        : _qualities(qualities), _known(known), _regions(regions) {}

    std::string Process(std::string_view text, const SessionStateModel* character) override;
    /// Each token of the text, in its braces, and what it becomes.
    Dictionary<std::string, std::string> TokenValues(const SessionStateModel& character,
                                                     std::string_view text);

    /// "1st", "22nd"; numbers below 1 have no suffix.
    static std::string Ordinal(int32_t number);
    /// "3rd of March 1906", in a calendar of even months: they have 30 days, and day 0 begins the year 1906.
    /// Not the ship's calendar, in which `{date: …}` counts.
    static std::string GameDate(int32_t day);

private:
    /// `token` is what stands between the braces. What was told of a place holds for the rest of the voyage.
    std::string EvaluateToken(const SessionStateModel& character, std::string_view token);
    std::string LevelText(const SessionStateModel& character, std::string_view name);
    std::string ValueText(const SessionStateModel& character, std::string_view name, std::string_view key);
    std::string DateText(const SessionStateModel& character, std::string_view name);
    std::string DaysUntilText(const SessionStateModel& character, std::string_view name);
    std::string LocationText(const SessionStateModel& character, std::string_view key);
    std::string ShipName(const SessionStateModel& character, std::string_view);

    IQualityRepository& _qualities;
    const IKnownQualities& _known;
    IRegionDataLookup& _regions;
};

}  // namespace vaylorn
