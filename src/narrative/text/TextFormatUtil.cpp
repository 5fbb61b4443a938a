#include "narrative/text/TextFormatUtil.h"

#include "content/CategoryCodes.h"
#include "content/entities/Quality.h"
#include "content/holders/QualityLevelMath.h"
#include "content/text/NarrativeText.h"
#include "engine/base/Text.h"
#include "narrative/text/Inflector.h"
#include "narrative/text/LineTexts.h"
#include "narrative/text/Marks.h"
#include "narrative/text/Sentence.h"

namespace vaylorn {

namespace {

constexpr int32_t smallUnitsInBig = 100;
/// Names that begin with one of these take no other, and lose it behind a number.
constexpr std::string_view ownArticles[] = {"a ", "an ", "the "};
/// What follows one of these says more about the word before it.
constexpr std::string_view prepositions[] = {"of", "from", "to", "for", "in", "on", "with", "without"};
/// Between a measure and what it measures.
constexpr std::string_view measureOf = " of ";
/// Names can end in one, as the heading of a list does.
constexpr std::string_view nameTrail = ":";

const AmountWords& Amounts() { return LineTexts::Get().Amounts; }

template <size_t Count>
bool IsOneOf(const std::string_view (&words)[Count], std::string_view word) {
    return std::find(std::begin(words), std::end(words), word) != std::end(words);
}

std::string Marked(std::string_view name) {
    return std::string(marks::NameOpen).append(name).append(marks::NameClose);
}

/// Behind a number or "no": "1 Old Map", though the quality is called "An Old Map".
std::string WithoutArticle(const std::string& name) {
    const std::string lower = ToLower(name);
    for (const std::string_view article : ownArticles) {
        if (lower.starts_with(article)) return name.substr(article.size());
    }
    return name;
}

/// Where the word stands that the others belong to: in "Crate of Tea" the crate.
size_t HeadWord(const std::vector<std::string>& words) {
    const auto preposition = std::find_if(
        words.begin(), words.end(), [](const std::string& word) { return IsOneOf(prepositions, word); });
    const auto head = preposition == words.begin() ? words.end() : preposition;
    return static_cast<size_t>(head - words.begin()) - 1;
}

/// "Crowns" are called as several of them are, and "Supplies" come in "Crates of Supplies".
bool IsNamedInBulk(const Quality& quality) {
    const std::string plural = TextFormatUtil::PluralName(quality),
                      name = TextFormatUtil::DisplayName(quality);
    return plural == name || plural.ends_with(std::string(measureOf) + name);
}

/// Behind a number: "1 Crown", "1 Crate of Supplies".
std::string SingularName(const Quality& quality) {
    if (!IsNamedInBulk(quality)) return WithoutArticle(TextFormatUtil::DisplayName(quality));
    std::vector<std::string> words = Split(TextFormatUtil::PluralName(quality), " ");
    std::string& head = words[HeadWord(words)];
    head = Inflector::Singularize(head, true);
    return Join(words, " ");
}

std::string StatusAmountText(const Quality& quality, int32_t amount) {
    const std::string name = TextFormatUtil::MarkedName(quality);
    return amount == 0 || amount == 1 ? name : Sentence(Amounts().StatusLevel, {amount, name});
}

std::string CountableAmountText(const Quality& quality, int32_t amount) {
    if (amount == 1) {
        const std::string name =
            IsNamedInBulk(quality) ? SingularName(quality) : TextFormatUtil::DisplayName(quality);
        // There is no article for "Fuel".
        if (name == TextFormatUtil::PluralName(quality)) return TextFormatUtil::NumberText(quality, amount);
        return TextFormatUtil::ArticleFor(name) + Marked(name);
    }
    return Sentence(amount == 0 ? Amounts().None : Amounts().Count,
                    {amount, TextFormatUtil::MarkedPlural(quality)});
}

std::string LevelAmountText(const Quality& quality, int32_t amount) {
    if (amount != 0) return Sentence(Amounts().Level, {amount, TextFormatUtil::MarkedName(quality)});
    return Sentence(Amounts().None, {amount, Marked(WithoutArticle(TextFormatUtil::DisplayName(quality)))});
}

}  // namespace

bool TextFormatUtil::IsCountable(const Quality& quality) { return quality.Number7 == Quality::CountedKind; }

bool TextFormatUtil::HasMilestones(const Quality& quality) {
    return !IsCountable(quality) && !CategoryCodes::HasNumberedLevels(quality.Category);
}

std::string TextFormatUtil::DisplayName(const Quality& quality) {
    const std::string name = quality.Name.value_or("");
    if (!name.ends_with(nameTrail)) return name;
    return name.substr(0, name.find_last_not_of(':') + 1);
}

std::string TextFormatUtil::PluralName(const Quality& quality) {
    if (quality.Text1 && !quality.Text1->empty()) return *quality.Text1;
    std::vector<std::string> words = Split(WithoutArticle(DisplayName(quality)), " ");
    std::string& head = words[HeadWord(words)];
    head = Inflector::Pluralize(head, true);
    return Join(words, " ");
}

std::string TextFormatUtil::MarkedName(const Quality& quality) { return Marked(DisplayName(quality)); }
std::string TextFormatUtil::MarkedPlural(const Quality& quality) { return Marked(PluralName(quality)); }

std::string TextFormatUtil::MarkedNameFor(const Quality& quality, int64_t count) {
    return count == 1 || count == -1 ? Marked(SingularName(quality)) : MarkedPlural(quality);
}

std::string TextFormatUtil::Aside(std::string_view remark) {
    if (remark.empty()) return "";
    return std::string(marks::AsideOpen).append(remark).append(marks::AsideClose);
}

std::string TextFormatUtil::AmountText(const Quality& quality, int32_t amount) {
    if (quality.Flag1) return StatusAmountText(quality, amount);
    return IsCountable(quality) ? CountableAmountText(quality, amount) : LevelAmountText(quality, amount);
}

std::string TextFormatUtil::NumberText(const Quality& quality, int32_t amount) {
    if (!IsCountable(quality)) return AmountText(quality, amount);
    return Sentence(Amounts().Count, {amount, MarkedNameFor(quality, amount)});
}

std::string TextFormatUtil::AmountOrPointsText(const Quality& quality, int32_t amount) {
    if (quality.Flag1 || !quality.UsesChangePoints) return AmountText(quality, amount);
    const int64_t points = QualityLevelMath::PointsFromLevel(amount, 0, quality.PointsCap);
    return Sentence(points == 1 ? Amounts().OnePoint : Amounts().Points, {points, MarkedName(quality)});
}

std::string TextFormatUtil::RangeText(int32_t low, int32_t high) {
    return Sentence(low == high ? Amounts().Exactly : Amounts().Range, {low, high});
}

std::string TextFormatUtil::QualityRangeText(const Quality& quality, int32_t low, int32_t high) {
    if (IsCountable(quality)) {
        return Sentence(Amounts().Count, {RangeText(low, high), MarkedNameFor(quality, high)});
    }
    if (low == high) return Sentence(Amounts().Exactly, {AmountText(quality, high)});
    return Sentence(Amounts().Level, {RangeText(low, high), MarkedName(quality)});
}

std::string TextFormatUtil::ArticleFor(std::string_view word) {
    return StartsWithArticle(ToLower(word)) ? "" : NarrativeText::IndefiniteArticle(word) + " ";
}

bool TextFormatUtil::StartsWithArticle(std::string_view text) {
    return std::any_of(std::begin(ownArticles), std::end(ownArticles),
                       [&](std::string_view article) { return text.starts_with(article); });
}

std::string QualityLevelTag::Format(const Quality& quality, int32_t level) {
    return Sentence(Amounts().Tag, {TextFormatUtil::MarkedName(quality),
                                    TextFormatUtil::Aside(Sentence(Amounts().TagLevel, {level}))});
}

std::string MoneyText::Format(int32_t amount) {
    const MoneyWords& money = LineTexts::Get().Money;
    const int32_t big = amount / smallUnitsInBig;
    const int32_t small = big < 1 ? amount : amount % smallUnitsInBig;
    const std::string smallText = Sentence(small == 1 ? money.OneSmall : money.Small, {small});
    if (big < 1) return smallText;
    const std::string bigText = Sentence(big == 1 ? money.OneBig : money.Big, {big});
    return small == 0 ? bigText : Sentence(money.Both, {bigText, smallText});
}

std::string MoneyText::FormatDecimal(int32_t amount) {
    return Sentence(LineTexts::Get().Money.Decimal, {ToText(amount / double{smallUnitsInBig}, 2)});
}

}  // namespace vaylorn
