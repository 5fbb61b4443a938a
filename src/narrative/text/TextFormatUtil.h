#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace vaylorn {

class Quality;

/// How all lines write a quality and an amount of it: "3 crates of tea", "a lantern", "Nerve 4". Names stand
/// between marks that the text service turns into markup.
class TextFormatUtil {
public:
    /// The name without the colons that head a list.
    static std::string DisplayName(const Quality& quality);
    /// The quality's own plural, or that of the word that its name is about: "Letters from Home".
    static std::string PluralName(const Quality& quality);
    static std::string MarkedName(const Quality& quality);
    static std::string MarkedPlural(const Quality& quality);
    static std::string MarkedNameFor(const Quality& quality, int64_t count);
    /// A remark beside what a line says; nothing for an empty one.
    static std::string Aside(std::string_view remark);

    static std::string AmountText(const Quality& quality, int32_t amount);
    /// The same without an article: "1 Lantern".
    static std::string NumberText(const Quality& quality, int32_t amount);
    /// The same in change points for qualities that use them.
    static std::string AmountOrPointsText(const Quality& quality, int32_t amount);
    /// "3 to 5", "exactly 3".
    static std::string RangeText(int32_t low, int32_t high);
    static std::string QualityRangeText(const Quality& quality, int32_t low, int32_t high);

    /// With a blank; empty for a name that has one of its own.
    static std::string ArticleFor(std::string_view word);
    static bool StartsWithArticle(std::string_view text);

    /// Things have a count; other qualities are measured in levels.
    static bool IsCountable(const Quality& quality);
    /// Each level has a text of its own that says it all, as in the journal.
    static bool HasMilestones(const Quality& quality);
};

/// "— Nerve (4)".
class QualityLevelTag {
public:
    static std::string Format(const Quality& quality, int32_t level);
};

/// Money is counted in its small unit, of which 100 make a big one.
class MoneyText {
public:
    static std::string Format(int32_t amount);
    static std::string FormatDecimal(int32_t amount);
};

}  // namespace vaylorn
