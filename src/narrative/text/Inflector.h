#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vaylorn {

/// How the end of a word changes: "y" becomes "ies". The letters that both ends begin with stay as they are
/// written, so "Mouse" becomes "Mice".
class InflectionRule {
public:
    InflectionRule(std::string_view ending, std::string_view replacement);

    /// Absent when the word ends otherwise, whatever its case.
    std::optional<std::string> Apply(std::string_view word) const;

private:
    std::string _ending;
    /// Replaces all of the ending but its first letters, which stay.
    std::string _replacement;
    size_t _kept;
};

/// Rules for nouns; a later rule goes before an earlier one.
class InflectionVocabulary {
public:
    void AddPlural(std::string_view ending, std::string_view replacement);
    void AddSingular(std::string_view ending, std::string_view replacement);
    void AddIrregular(std::string_view singular, std::string_view plural);
    void AddUncountable(std::string_view word);
    bool IsUncountable(std::string_view word) const;

    /// Unless it is known to be a singular, a word that is a plural already stays. Absent when no rule fits.
    std::optional<std::string> Pluralize(std::string_view word, bool isKnownSingular) const;
    /// Unless it is known to be a plural, a word that is a singular already stays.
    std::string Singularize(std::string_view word, bool isKnownPlural) const;

private:
    using Rules = std::vector<InflectionRule>;
    std::optional<std::string> Apply(const Rules& rules, std::string_view word) const;

    Rules _plurals, _singulars;
    std::vector<std::string> _uncountables;
};

/// English nouns.
class Inflector {
public:
    static const InflectionVocabulary& DefaultVocabulary();
    static std::string Pluralize(std::string_view word, bool isKnownSingular);
    static std::string Singularize(std::string_view word, bool isKnownPlural);
};

}  // namespace vaylorn
