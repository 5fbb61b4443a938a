#include "narrative/text/TextFormatUtil.h"

#include "content/CategoryCodes.h"
#include "content/entities/Quality.h"
#include "content/holders/QualityLevelMath.h"
#include "content/text/NarrativeText.h"
#include "engine/base/Text.h"
#include "narrative/text/Inflector.h"
#include "narrative/text/Sentence.h"
#include "narrative/text/Wording.h"

namespace vaylorn {

using namespace wording;

namespace {

constexpr int32_t smallUnitsInBig = 100;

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
    for (const std::string_view article : amounts::OwnArticles) {
        if (lower.starts_with(article)) return name.substr(article.size());
    }
    return name;
}

/// Where the word stands that the others belong to: in "Crate of Tea" the crate.
size_t HeadWord(const std::vector<std::string>& words) {
    const auto preposition = std::find_if(words.begin(), words.end(), [](const std::string& word) {
        return IsOneOf(amounts::Prepositions, word);
    });
    const auto head = preposition == words.begin() ? words.end() : preposition;
    return static_cast<size_t>(head - words.begin()) - 1;
}

/// "Fuel" and "Soundings" are called as several of them are, and take no article.
bool IsNamedAsSeveral(const Quality& quality) {
    return TextFormatUtil::PluralName(quality) == TextFormatUtil::DisplayName(quality);
}

std::string StatusAmountText(const Quality& quality, int32_t amount) {
    const std::string name = TextFormatUtil::MarkedName(quality);
    return amount == 0 || amount == 1 ? name : Sentence(amounts::StatusLevel, {amount, name});
}

std::string CountableAmountText(const Quality& quality, int32_t amount) {
    if (amount == 1 && IsNamedAsSeveral(quality)) return TextFormatUtil::NumberText(quality, amount);
    if (amount == 1) {
        return TextFormatUtil::ArticleFor(quality.Name.value_or("")) + TextFormatUtil::MarkedName(quality);
    }
    return Sentence(amount == 0 ? amounts::None : amounts::Count,
                    {amount, TextFormatUtil::MarkedPlural(quality)});
}

std::string LevelAmountText(const Quality& quality, int32_t amount) {
    if (amount != 0) return Sentence(amounts::Level, {amount, TextFormatUtil::MarkedName(quality)});
    return Sentence(amounts::None, {amount, Marked(WithoutArticle(TextFormatUtil::DisplayName(quality)))});
}

}  // namespace

bool TextFormatUtil::IsCountable(const Quality& quality) { return quality.Number7 == Quality::CountedKind; }

bool TextFormatUtil::HasMilestones(const Quality& quality) {
    return !IsCountable(quality) && !CategoryCodes::IsNotInSetOfFourC(quality.Category);
}

std::string TextFormatUtil::DisplayName(const Quality& quality) {
    const std::string name = quality.Name.value_or("");
    if (!name.ends_with(amounts::NameTrail)) return name;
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
    if (count != 1 && count != -1) return MarkedPlural(quality);
    std::vector<std::string> words = Split(WithoutArticle(DisplayName(quality)), " ");
    std::string& head = words[HeadWord(words)];
    if (IsNamedAsSeveral(quality)) head = Inflector::Singularize(head, true);
    return Marked(Join(words, " "));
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
    return Sentence(amounts::Count, {amount, MarkedNameFor(quality, amount)});
}

std::string TextFormatUtil::AmountOrPointsText(const Quality& quality, int32_t amount) {
    if (quality.Flag1 || !quality.UsesChangePoints) return AmountText(quality, amount);
    const int64_t points = QualityLevelMath::PointsFromLevel(amount, 0, quality.PointsCap);
    return Sentence(points == 1 ? amounts::OnePoint : amounts::Points, {points, MarkedName(quality)});
}

std::string TextFormatUtil::RangeText(int32_t low, int32_t high) {
    return Sentence(low == high ? amounts::Exactly : amounts::Range, {low, high});
}

std::string TextFormatUtil::QualityRangeText(const Quality& quality, int32_t low, int32_t high) {
    if (IsCountable(quality)) {
        return Sentence(amounts::Count, {RangeText(low, high), MarkedNameFor(quality, high)});
    }
    if (low == high) return Sentence(amounts::Exactly, {AmountText(quality, high)});
    return Sentence(amounts::Level, {RangeText(low, high), MarkedName(quality)});
}

std::string TextFormatUtil::ArticleFor(std::string_view word) {
    return StartsWithArticle(ToLower(word)) ? "" : NarrativeText::IndefiniteArticle(word) + " ";
}

bool TextFormatUtil::StartsWithArticle(std::string_view text) {
    return std::any_of(std::begin(amounts::OwnArticles), std::end(amounts::OwnArticles),
                       [&](std::string_view article) { return text.starts_with(article); });
}

std::string QualityLevelTag::Format(const Quality& quality, int32_t level) {
    return Sentence(amounts::Tag, {TextFormatUtil::MarkedName(quality),
                                   TextFormatUtil::Aside(Sentence(amounts::TagLevel, {level}))});
}

std::string MoneyText::Format(int32_t amount) {
    const int32_t big = amount / smallUnitsInBig;
    const int32_t small = big < 1 ? amount : amount % smallUnitsInBig;
    const std::string smallText = Sentence(small == 1 ? money::OneSmall : money::Small, {small});
    if (big < 1) return smallText;
    const std::string bigText = Sentence(big == 1 ? money::OneBig : money::Big, {big});
    return small == 0 ? bigText : Sentence(money::Both, {bigText, smallText});
}

std::string MoneyText::FormatDecimal(int32_t amount) {
    return Sentence(money::Decimal, {ToText(amount / double{smallUnitsInBig}, 2)});
}

}  // namespace vaylorn
