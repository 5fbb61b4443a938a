#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Dictionary.h"
#include "rules/expressions/Decimal.h"

namespace vaylorn {

/// Reads arithmetic as content authors write it and gives its value: "2(level + 1) > 5". It rewrites a list
/// of tokens until one number is left: names by their values, the innermost groups and calls by their
/// results, then each operator from left to right, in the order of `Operators`.
class ExpressionParser {
public:
    using Operation = std::function<Decimal(const Decimal& left, const Decimal& right)>;
    using Function = std::function<Decimal(std::span<const Decimal> arguments)>;
    enum Tables : unsigned { None = 0, BuiltInFunctions = 1, BuiltInOperators = 2, Constants = 4, All = 7 };

    explicit ExpressionParser(unsigned tables = All);

    /// One character each, the tightest first: every one is worked off before the next has its turn.
    std::vector<std::string> Operators;
    Dictionary<std::string, Operation> OperatorActions;
    Dictionary<std::string, Function> Functions;
    Dictionary<std::string, Decimal> Variables;
    /// What is left over when all operators are done, "x 2" of "7 x 2", is an error; otherwise it is ignored.
    bool RefusesRest = false;

    /// An empty text gives 0. Throws `FormatError`, `ArithmeticError`, `IndexOutOfRange` or `KeyNotFound`.
    Decimal Parse(std::string_view text) const { return ParseTokens(GetTokens(text)); }
    Decimal ParseTokens(std::vector<std::string> tokens) const;
    /// As `Parse`, but "let speed = 3 * 2", "let speed be 6" and "speed := 6" also store a variable.
    Decimal ParseStatement(std::string text, bool correctsSpelling, bool stripsComments);

    std::vector<std::string> GetTokens(std::string_view text) const;
    /// Puts the names of functions in place of other ways to write them.
    static std::string CorrectSpellings(std::string_view text);

private:
    Decimal EvaluateFlat(std::span<const std::string> tokens) const;
    Decimal Call(const Function& function, std::span<const std::string> group) const;
};

/// The tables that every parser starts with; defined beside the arithmetic itself.
void AddBuiltInOperators(ExpressionParser& parser);
void AddBuiltInFunctions(ExpressionParser& parser);
void AddConstants(ExpressionParser& parser);

}  // namespace vaylorn
