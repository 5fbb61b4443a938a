#include "narrative/text/Inflector.h"

#include <algorithm>
#include <cctype>

#include "engine/base/Text.h"

namespace vaylorn {

namespace {

struct Change {
    std::string_view From, To;
};

/// The first one fits every word.
constexpr Change plurals[] = {
    {"", "s"},        {"s", "s"},      {"ss", "sses"}, {"us", "uses"},    {"x", "xes"},
    {"z", "zes"},     {"ch", "ches"},  {"sh", "shes"}, {"is", "es"},      {"y", "ies"},
    {"ay", "ays"},    {"ey", "eys"},   {"oy", "oys"},  {"ero", "eroes"},  {"lf", "lves"},
    {"eaf", "eaves"}, {"ife", "ives"}, {"man", "men"}, {"uman", "umans"},
};

constexpr Change singulars[] = {
    {"s", ""},          {"ss", "ss"},      {"us", "us"},      {"is", "is"},
    {"sses", "ss"},     {"uses", "us"},    {"ouses", "ouse"}, {"auses", "ause"},
    {"xes", "x"},       {"axes", "axe"},   {"zes", "z"},      {"izes", "ize"},
    {"azes", "aze"},    {"ches", "ch"},    {"shes", "sh"},    {"crises", "crisis"},
    {"oases", "oasis"}, {"yses", "ysis"},  {"ies", "y"},      {"eroes", "ero"},
    {"lves", "lf"},     {"eaves", "eaf"},  {"ives", "ife"},   {"hives", "hive"},
    {"men", "man"},     {"umans", "uman"},
};

constexpr Change irregulars[] = {
    {"child", "children"}, {"person", "people"}, {"mouse", "mice"},  {"goose", "geese"},   {"foot", "feet"},
    {"tooth", "teeth"},    {"thief", "thieves"}, {"loaf", "loaves"}, {"wharf", "wharves"},
};

constexpr std::string_view uncountables[] = {
    "aircraft",    "cattle", "coal",   "deer",   "equipment", "fish",    "fuel", "gold",
    "information", "money",  "salmon", "series", "sheep",     "species", "tea",
};

InflectionVocabulary BuildVocabulary() {
    InflectionVocabulary vocabulary;
    for (const Change& change : plurals) vocabulary.AddPlural(change.From, change.To);
    for (const Change& change : singulars) vocabulary.AddSingular(change.From, change.To);
    for (const Change& pair : irregulars) vocabulary.AddIrregular(pair.From, pair.To);
    for (const std::string_view word : uncountables) vocabulary.AddUncountable(word);
    return vocabulary;
}

}  // namespace

InflectionRule::InflectionRule(std::string_view ending, std::string_view replacement) : _ending(ending) {
    const auto [same, rest] =
        std::mismatch(ending.begin(), ending.end(), replacement.begin(), replacement.end());
    _kept = static_cast<size_t>(same - ending.begin());
    _replacement.assign(rest, replacement.end());
}

std::optional<std::string> InflectionRule::Apply(std::string_view word) const {
    if (word.size() < _ending.size()) return std::nullopt;
    const size_t start = word.size() - _ending.size();
    const auto isSame = [](char expected, char letter) {
        return expected == std::tolower(static_cast<unsigned char>(letter));
    };
    if (!std::equal(_ending.begin(), _ending.end(), word.begin() + static_cast<std::ptrdiff_t>(start),
                    isSame))
        return std::nullopt;
    return std::string(word.substr(0, start + _kept)) + _replacement;
}

void InflectionVocabulary::AddPlural(std::string_view ending, std::string_view replacement) {
    _plurals.emplace_back(ending, replacement);
}

void InflectionVocabulary::AddSingular(std::string_view ending, std::string_view replacement) {
    _singulars.emplace_back(ending, replacement);
}

void InflectionVocabulary::AddIrregular(std::string_view singular, std::string_view plural) {
    AddPlural(singular, plural);
    AddSingular(plural, singular);
}

void InflectionVocabulary::AddUncountable(std::string_view word) { _uncountables.push_back(ToLower(word)); }

bool InflectionVocabulary::IsUncountable(std::string_view word) const {
    return std::find(_uncountables.begin(), _uncountables.end(), ToLower(word)) != _uncountables.end();
}

std::optional<std::string> InflectionVocabulary::Apply(const Rules& rules, std::string_view word) const {
    if (IsUncountable(word)) return std::string(word);
    for (auto rule = rules.rbegin(); rule != rules.rend(); ++rule) {
        if (std::optional<std::string> result = rule->Apply(word)) return result;
    }
    return std::nullopt;
}

std::optional<std::string> InflectionVocabulary::Pluralize(std::string_view word,
                                                           bool isKnownSingular) const {
    std::optional<std::string> plural = Apply(_plurals, word);
    if (isKnownSingular) return plural;
    const std::optional<std::string> singular = Apply(_singulars, word);
    const bool isPlural = singular && singular != word && *singular + "s" != word &&
                          Apply(_plurals, *singular) == word && plural != word;
    return isPlural ? std::string(word) : plural;
}

std::string InflectionVocabulary::Singularize(std::string_view word, bool isKnownPlural) const {
    const std::string singular = Apply(_singulars, word).value_or(std::string(word));
    if (isKnownPlural) return singular;
    const std::optional<std::string> plural = Apply(_plurals, word);
    const bool isSingular =
        plural && plural != word && std::string(word) + "s" != plural && Apply(_singulars, *plural) == word;
    return isSingular ? std::string(word) : singular;
}

const InflectionVocabulary& Inflector::DefaultVocabulary() {
    static const InflectionVocabulary vocabulary = BuildVocabulary();
    return vocabulary;
}

std::string Inflector::Pluralize(std::string_view word, bool isKnownSingular) {
    return DefaultVocabulary().Pluralize(word, isKnownSingular).value_or(std::string(word));
}

std::string Inflector::Singularize(std::string_view word, bool isKnownPlural) {
    return DefaultVocabulary().Singularize(word, isKnownPlural);
}

}  // namespace vaylorn
