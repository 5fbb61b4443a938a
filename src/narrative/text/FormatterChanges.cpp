#include <cmath>

#include "content/CategoryCodes.h"
#include "content/entities/Quality.h"
#include "content/holders/QualityLevelMath.h"
#include "content/results/QualityChange.h"
#include "engine/base/Log.h"
#include "narrative/text/LineTexts.h"
#include "narrative/text/QualityChangeFormatter.h"
#include "narrative/text/Sentence.h"
#include "narrative/text/TextFormatUtil.h"
#include "rules/KnownQualities.h"

namespace vaylorn {

namespace {

struct GainPattern {
    int32_t Category;
    std::string ChangeWords::*Pattern;
};
constexpr GainPattern gains[] = {
    {Categories::Progress, &ChangeWords::GainedProgress},
    {Categories::Attention, &ChangeWords::GainedAttention},
    {Categories::Condition, &ChangeWords::GainedCondition},
    {Categories::Hardship, &ChangeWords::GainedHardship},
    {Categories::Luck, &ChangeWords::GainedLuck},
    {Categories::Ambition, &ChangeWords::GainedAmbition},
    {Categories::Quirk, &ChangeWords::GainedQuirk},
};

const ChangeWords& Changes() { return LineTexts::Get().Changes; }

std::string Name(const Quality& quality) { return TextFormatUtil::MarkedName(quality); }

std::string NameFor(const Quality& quality, int64_t count) {
    return TextFormatUtil::IsCountable(quality) ? TextFormatUtil::MarkedNameFor(quality, count)
                                                : Name(quality);
}

/// What the quality says to a level, to stand behind its name.
std::string Detail(const Quality& quality, int32_t level) {
    const std::string text = quality.ComposeContentText(level);
    return text.empty() || text.starts_with(' ') ? text : " " + text;
}

/// The words of a level may be a name, a clause or whole sentences: they only fit behind a colon. `change`
/// says how far the level moved.
std::optional<std::string> InWords(const Quality& quality, int32_t level, int64_t change = 0) {
    const std::string words = quality.FindLevelText(level).value_or("");
    if (words.empty() || TextFormatUtil::IsCountable(quality)) return std::nullopt;
    const bool isEnded = std::string_view(".!?\"").find(words.back()) != std::string_view::npos;
    const std::string& moved = change > 0 ? Changes().RoseInWords : Changes().FellInWords;
    return Sentence(change == 0 ? Changes().Milestone : moved,
                    {Name(quality), isEnded ? words : words + ".", std::abs(change)});
}

std::string StatusText(const QualityChangeEntry& change, const Quality& quality) {
    if (!change.IsEquipChange || !change.EquipItem->Name) {
        return Sentence(Changes().Status, {Name(quality), quality.GetLevelTextOrNumber(change.LevelAfter)});
    }
    return Sentence(Changes().StatusFrom, {Name(quality), quality.GetLevelTextOrNumber(change.EquipValue),
                                           change.EquipItem->Name.value_or("")});
}

std::string RemovedText(const Quality& quality) {
    if (quality.Category == Categories::Luck) return Sentence(Changes().RemovedLuck, {Name(quality)});
    if (quality.Category == Categories::Quirk) return Sentence(Changes().LostQuirk, {Name(quality)});
    if (TextFormatUtil::IsCountable(quality)) {
        return Sentence(Changes().RemovedCount, {TextFormatUtil::MarkedPlural(quality)});
    }
    return Sentence(Changes().Removed, {Name(quality)});
}

std::string SetText(const Quality& quality, int32_t level) {
    if (level <= 0) return RemovedText(quality);
    if (quality.Category == Categories::Condition) return Sentence(Changes().SetCondition, {Name(quality)});
    if (quality.Category == Categories::Quirk) return Sentence(Changes().GainedQuirk, {Name(quality), ""});
    if (TextFormatUtil::IsCountable(quality)) {
        return Sentence(Changes().SetCount, {TextFormatUtil::AmountText(quality, level), ""});
    }
    return InWords(quality, level).value_or(Sentence(Changes().SetTo, {Name(quality), level}));
}

std::string LostText(const QualityChangeEntry& change, const Quality& quality) {
    if (quality.Category == Categories::Progress) return Sentence(Changes().LostProgress, {Name(quality)});
    if (quality.Category == Categories::Quirk) return Sentence(Changes().LostQuirk, {Name(quality)});
    return Sentence(Changes().Lost,
                    {Name(quality), change.LevelInfo ? Detail(quality, change.LevelAfter) : ""});
}

std::string GainedText(const QualityChangeEntry& change, const Quality& quality) {
    const auto gain = std::find_if(std::begin(gains), std::end(gains), [&](const GainPattern& each) {
        return each.Category == quality.Category;
    });
    return Sentence(gain == std::end(gains) ? Changes().Gained : Changes().*gain->Pattern,
                    {Name(quality), Detail(quality, change.LevelAfter)});
}

std::string PointsText(const QualityChangeEntry& change, const Quality& quality) {
    if (change.LevelAfter == 0) return LostText(change, quality);
    if (change.LevelBefore == 0 || quality.Category == Categories::Quirk) return GainedText(change, quality);
    if (change.LevelAfter == change.LevelBefore) {
        return Sentence(change.PointsDelta >= 1 ? Changes().Grew : Changes().DidNotGrow, {Name(quality)});
    }
    const std::string& pattern = change.LevelAfter > change.LevelBefore ? Changes().Rose : Changes().Fell;
    return InWords(quality, change.LevelAfter, change.LevelDelta)
        .value_or(Sentence(pattern, {Name(quality), change.LevelAfter}));
}

std::string CountText(const QualityChangeEntry& change, const Quality& quality, const std::string& remark) {
    if (change.LevelBefore < 1) {
        return Sentence(Changes().SetCount, {TextFormatUtil::AmountText(quality, change.LevelAfter), remark});
    }
    const int64_t amount = std::abs(int64_t{change.LevelDelta});
    const std::string level =
        change.LevelAfter == 0 ? Changes().NoneLeft : quality.GetLevelTextOrNumber(change.LevelAfter);
    return Sentence(change.LevelDelta > 0 ? Changes().CountRose : Changes().CountFell,
                    {NameFor(quality, amount), level, remark, amount});
}

std::string LevelText(const QualityChangeEntry& change, const Quality& quality) {
    if (change.LevelDelta == 0) {
        return Sentence(Changes().Stayed, {NameFor(quality, change.LevelBefore), change.LevelBefore});
    }
    const int64_t amount = std::abs(int64_t{change.LevelDelta});
    const bool hasRisen = change.LevelDelta > 0;
    if (quality.Id == IKnownQualities::DayId && hasRisen) {
        return Sentence(amount == 1 ? Changes().DayPassed : Changes().DaysPassed, {amount});
    }
    // Regions and favours show their number, and the text for it behind that.
    const bool showsBoth = quality.Category == Categories::Region || quality.Category == Categories::Favour;
    const int32_t moved = change.LevelBefore < 1 ? 0 : change.LevelDelta;
    if (const auto words = InWords(quality, change.LevelAfter, moved); words && !showsBoth) return *words;
    const std::string remark = showsBoth ? quality.FormatLevelText(change.LevelAfter) : "";
    if (TextFormatUtil::IsCountable(quality)) return CountText(change, quality, remark);
    const std::string level =
        showsBoth ? std::to_string(change.LevelAfter) : quality.GetLevelTextOrNumber(change.LevelAfter);
    if (change.LevelBefore < 1) return Sentence(Changes().NowHave, {Name(quality), level, remark});
    return Sentence(hasRisen ? Changes().LevelRose : Changes().LevelFell,
                    {Name(quality), level, remark, amount});
}

std::string LimitText(const QualityChangeEntry& change, const Quality& quality) {
    const std::string name = NameFor(quality, change.LevelAfter);
    switch (change.LimitKind) {
        case 0:
            return Sentence(Changes().AtHighest, {name, change.LevelAfter});
        case 1:
            return Sentence(Changes().HelpsUpTo, {name, change.LevelAfter, change.LimitValue});
        case 2:
            return Sentence(Changes().HelpsFrom, {name, change.LevelAfter, change.LimitValue});
        default:
            Log::Error("there is no text for limits of kind " + std::to_string(change.LimitKind));
            return "";
    }
}

bool IsLimited(const QualityChangeEntry& change, const Quality& quality) {
    if (quality.Flag1 || change.IsSetTo) return false;
    const bool wasAtHighest = quality.MaxLevel && change.LevelBefore >= *quality.MaxLevel;
    return change.LimitKind != 0 || (wasAtHighest && !change.IsDecrease);
}

std::string Compose(const QualityChangeEntry& change, const Quality& quality) {
    if (IsLimited(change, quality)) return LimitText(change, quality);
    const auto ownText = quality.FindConditionalText(change.LevelAfter, change.IsDecrease);
    if (ownText && !ownText->empty()) return TextFormatUtil::Aside(*ownText);
    if (quality.Flag1) return StatusText(change, quality);
    if (TextFormatUtil::HasMilestones(quality) && change.LevelAfter > 0 && change.LevelInfo) {
        return Sentence(Changes().Milestone, {Name(quality), *change.LevelInfo});
    }
    if (change.IsSetTo) return SetText(quality, change.LevelAfter);
    return quality.UsesChangePoints ? PointsText(change, quality) : LevelText(change, quality);
}

}  // namespace

std::string QualityChangeFormatter::ChangeText(const QualityChangeEntry& change, const Quality& quality) {
    std::string text = Compose(change, quality);
    if (quality.Number6 == HolderKinds::StoredCharacter) text += Changes().OnRecord;
    return text;
}

std::string QualityChangeFormatter::ProgressLine(const Quality& quality, int32_t level, int32_t points) {
    const int64_t nextLevel = int64_t{level} + 1;
    const int64_t needed =
        std::abs(QualityLevelMath::PointsBetweenLevels(level, nextLevel, quality.PointsCap));
    return Sentence(points == 1 ? Changes().OnePointGathered : Changes().PointsGathered,
                    {points, needed - points, nextLevel});
}

double QualityChangeFormatter::ProgressPercent(const Quality& quality, int32_t levelBefore,
                                               int32_t levelAfter, int64_t points) {
    const int64_t goal = levelAfter == levelBefore ? int64_t{levelAfter} + 1 : levelAfter;
    const int64_t span = QualityLevelMath::PointsBetweenLevels(levelBefore, goal, quality.PointsCap);
    if (span == 0) return 0;
    return std::nearbyint(static_cast<double>(points) / static_cast<double>(span) * 100);
}

std::string QualityChangeFormatter::SignedAmount(int32_t amount) {
    return Sentence(amount >= 1 ? Changes().MoreToSpend : Changes().LessToSpend, {std::abs(int64_t{amount})});
}

std::string QualityChangeFormatter::ExchangeText(const Quality& quality, const Quality& counterpart,
                                                 bool isGift, int32_t amount) {
    return Sentence(isGift ? Changes().Received : Changes().ReceivedThrough,
                    {TextFormatUtil::AmountText(quality, amount), counterpart.Name.value_or("")});
}

}  // namespace vaylorn
