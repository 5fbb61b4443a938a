#include "narrative/text/TemplateTokens.h"

#include <cmath>
#include <numbers>

#include "chart/ChartGeometry.h"
#include "chart/IRegionDataLookup.h"
#include "content/text/RuleTexts.h"
#include "content/text/TextHelpers.h"
#include "engine/base/DateTime.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "narrative/text/LineTexts.h"
#include "narrative/text/Sentence.h"
#include "presentation/GameUtilities.h"
#include "rules/KnownQualities.h"
#include "rules/session/CharacterEquipmentModel.h"

namespace vaylorn {

namespace {

const TokenWords& Tokens() { return LineTexts::Get().Tokens; }

constexpr std::string_view valueKind = "value";
constexpr int32_t daysInMonth = 30;
constexpr int32_t monthsInYear = 12;
constexpr int32_t firstYear = 1906;
/// Of regions.
constexpr int32_t farthestKind = 3;

/// The first quality of that name or id that the character holds.
Shared<CharacterQuality> FindHeld(const SessionStateModel& character, std::string_view name) {
    const std::optional<int32_t> id = ParseInt(name);
    for (const Shared<CharacterQuality>& held : character.Qualities) {
        if (held->Quality->Name == name || held->Quality->Id == id) return held;
    }
    return nullptr;
}

std::string_view CompassPoint(Vec2F direction) {
    const std::vector<std::string>& points = Tokens().CompassPoints;
    if (points.empty()) return "";
    const auto count = static_cast<int32_t>(points.size());
    const double clockwise = std::atan2(direction.X, direction.Y) / (2 * std::numbers::pi);
    // Half-way between two points the first one counts.
    const int32_t index = RoundToInt(std::ceil(clockwise * count - 0.5));
    return points[static_cast<size_t>((index + count) % count)];
}

struct ChartedMark {
    Ref<RegionData> Region;
    Shared<ChartCell> Cell;
    ChartMarker Marker;
};

/// The first of the marks with a name that is meant. Without one, a mark is no place to be told of.
std::optional<ChartedMark> FindMark(const RegionChart& chart, IRegionDataLookup& regions,
                                    const std::function<bool(const ChartMarker&)>& isMeant) {
    const Ref<RegionData> region = regions.GetRegionData(chart);
    if (!region) return std::nullopt;
    for (const Shared<ChartCell>& cell : chart.GetAllCells()) {
        const Ref<SceneData> scene = cell->Entry ? regions.GetSceneData(cell->Entry) : nullptr;
        if (!scene) continue;
        for (const ChartMarker& marker : scene->ChartMarkers) {
            if (!marker.Name.empty() && isMeant(marker)) return ChartedMark{region, cell, marker};
        }
    }
    return std::nullopt;
}

std::string InSentence(std::string name) {
    if (name.starts_with("The ")) name.front() = 't';
    return name;
}

std::string PlaceText(const RegionData& region, const ChartCell& cell, const ChartMarker& marker,
                      bool isInTheseWaters) {
    const RegionChart& chart = *cell.Chart;
    const Shared<ChartEntryInfo>& middle = chart.GetRing(0)[0]->Entry;
    const bool isMiddle = middle && marker.Name == middle->ItemName;
    std::string middleName = InSentence(middle && !isMiddle ? middle->ItemName : region.Title);
    // The title of the region names its waters already.
    if (middle && !isMiddle && !isInTheseWaters)
        middleName = Sentence(Tokens().InOtherWaters, {middleName, InSentence(region.Title)});
    // The farthest waters are one cell, in which things still lie apart.
    const bool isApart = chart.Kind == farthestKind && !isMiddle;
    if (cell.Address.Ring == 0 && !isApart)
        return Sentence(isMiddle ? Tokens().Middle : Tokens().PlaceInMiddle, {marker.Name, middleName});
    const Vec2F fromCentre = ChartGeometry::MarkerWorldPosition(region, cell, marker) - region.Centre;
    const std::string distance = chart.Kind != farthestKind ? ""
                                 : cell.Address.Ring <= 1   ? Tokens().CloseBy
                                                            : Tokens().FarOut;
    const Shared<ChartCellRef> onChart = cell.Entry->FindRef(marker.Target);
    const bool hasSign = marker.Kind == ChartMarkerKind::Port || (onChart && onChart->Flag);
    return Sentence(Tokens().Place, {marker.Name, middleName, CompassPoint(fromCentre), distance,
                                     hasSign ? Tokens().OwnSign : Tokens().QuestionMark});
}

const CharacterEquipmentModel& WithCharts(const SessionStateModel& character) {
    const auto* model = dynamic_cast<const CharacterEquipmentModel*>(&character);
    if (!model) throw InvalidCast("only the character of a running game has charts");
    return *model;
}

}  // namespace

std::string QualityChangeTextB::Process(std::string_view text, const SessionStateModel* character) {
    if (!character) return std::string(text);
    return TextHelpers::ReplaceMatches(
        text, [&](std::string_view token) { return EvaluateToken(*character, token); });
}

Dictionary<std::string, std::string> QualityChangeTextB::TokenValues(const SessionStateModel& character,
                                                                     std::string_view text) {
    Dictionary<std::string, std::string> values;
    TextHelpers::ReplaceMatches(text, [&](std::string_view token) {
        return values["{" + std::string(token) + "}"] = EvaluateToken(character, token);
    });
    return values;
}

std::optional<TextToken> TextToken::Read(std::string_view token) {
    constexpr std::string_view kinds[] = {"level", "date", "days until", "way to", "ship", valueKind};
    const size_t colon = token.find(':');
    const std::string kind = ToLower(token.substr(0, colon));
    if (colon == std::string_view::npos || std::ranges::find(kinds, kind) == std::end(kinds))
        return std::nullopt;
    const std::string_view argument = Trim(token.substr(colon + 1));
    // The name may have a comma, too.
    const size_t comma = kind == valueKind ? argument.rfind(',') : std::string_view::npos;
    if (comma == std::string_view::npos) return TextToken{kind, argument, ""};
    return TextToken{kind, Trim(argument.substr(0, comma)), Trim(argument.substr(comma + 1))};
}

std::string QualityChangeTextB::EvaluateToken(const SessionStateModel& character, std::string_view token) {
    using Evaluation = std::string (QualityChangeTextB::*)(const SessionStateModel&, std::string_view);
    static const std::unordered_map<std::string, Evaluation> evaluations = {
        {"level", &QualityChangeTextB::LevelText},
        {"date", &QualityChangeTextB::DateText},
        {"days until", &QualityChangeTextB::DaysUntilText},
        {"way to", &QualityChangeTextB::LocationText},
        {"ship", &QualityChangeTextB::ShipName},
    };
    const std::optional<TextToken> read = TextToken::Read(token);
    if (!read) return "{" + std::string(token) + "}";
    if (read->Kind == valueKind) return ValueText(character, read->Subject, read->Key);
    return (this->*evaluations.at(read->Kind))(character, read->Subject);
}

std::string QualityChangeTextB::LevelText(const SessionStateModel& character, std::string_view name) {
    const Shared<CharacterQuality> held = FindHeld(character, name);
    return held ? held->Quality->DescribeLevel(held->EffectiveAmount()) : "";
}

std::string QualityChangeTextB::ValueText(const SessionStateModel& character, std::string_view name,
                                          std::string_view key) {
    if (key.empty()) return "";
    const std::optional<int32_t> id = ParseInt(name);
    const Shared<Quality> quality = id ? _qualities.Get(*id) : _qualities.GetByKey(std::string(name));
    if (!quality) {
        Log::Warning("a text asks for the unknown quality of {value: " + std::string(name) + ", " +
                     std::string(key) + "}");
        return "";
    }
    return quality->FindEntryValue(std::string(key), character.GetEffectiveLevel(quality));
}

std::string QualityChangeTextB::DateText(const SessionStateModel& character, std::string_view name) {
    const Shared<CharacterQuality> held = FindHeld(character, name);
    // The player compares it with the date on the instruments.
    return held ? GameUtilities::FormatGameDate(held->EffectiveAmount(), true) : "";
}

std::string QualityChangeTextB::DaysUntilText(const SessionStateModel& character, std::string_view name) {
    const Shared<CharacterQuality> held = FindHeld(character, name);
    if (!held) return "";
    const int64_t today = character.GetEffectiveLevel(_known.Day());
    return std::to_string(std::max<int64_t>(0, held->EffectiveAmount() - today));
}

std::string QualityChangeTextB::LocationText(const SessionStateModel& character, std::string_view key) {
    const ChartRingData& charts = *WithCharts(character).ChartSet;
    const auto isMeant = [key](const ChartMarker& mark) { return mark.Target == key; };
    const auto isGate = [&charts](const ChartMarker& mark) {
        return bool(charts.FindChartByKey(mark.Target));
    };
    std::optional<ChartedMark> found;
    // All waters have a Gate, and whoever asks the way to other waters means the one in these.
    if (const Shared<RegionChart> here = charts.FindChart(); here && charts.FindChartByKey(std::string(key)))
        found = FindMark(*here, _regions, isGate);
    for (const Shared<RegionChart>& chart : charts.Charts) {
        if (!found) found = FindMark(*chart, _regions, isMeant);
    }
    if (!found) return Sentence(Tokens().UnknownPlace, {key});
    // A point of the compass is too coarse to sail by: from some sides of a harbour it leads past the place.
    found->Cell->Report(found->Marker.Target);
    return PlaceText(*found->Region, *found->Cell, found->Marker,
                     found->Cell->Chart->Key == charts.CurrentRegionKey);
}

std::string QualityChangeTextB::ShipName(const SessionStateModel& character, std::string_view) {
    const Shared<CharacterQuality> slot = character.GetEntry(_known.ShipSlot());
    const bool hasName = slot && slot->EquippedEntry && !slot->EquippedEntry->Text.value_or("").empty();
    return hasName ? *slot->EquippedEntry->Text : Tokens().UnnamedShip;
}

std::string QualityChangeTextB::Ordinal(int32_t number) { return RuleTexts::Get().Dates.Ordinal(number); }

std::string QualityChangeTextB::GameDate(int32_t day) {
    // Days before the first year count back from it.
    constexpr int32_t daysInYear = daysInMonth * monthsInYear;
    const int32_t dayOfYear = (day % daysInYear + daysInYear) % daysInYear;
    const int64_t year = (int64_t{day} - dayOfYear) / daysInYear + firstYear;
    const int32_t month = dayOfYear / daysInMonth + 1;
    return Sentence(RuleTexts::Get().Dates.Long,
                    {Ordinal(dayOfYear % daysInMonth + 1), DateTime(firstYear, month, 1).Format("%B"), year});
}

}  // namespace vaylorn
