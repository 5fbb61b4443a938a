#include "rules/expressions/ExpressionParser.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace vaylorn {

namespace {

constexpr std::string_view addition = "+";
constexpr std::string_view subtraction = "-";
constexpr std::string_view multiplication = "*";
constexpr std::string_view separator = ",";

constexpr std::string_view letKeyword = "let";
constexpr std::string_view letSeparator = " be ";
constexpr std::string_view equality = "=";
constexpr std::string_view assignment = ":=";

bool IsBlank(char32_t c) {
    return (c >= 9 && c <= 13) || c == ' ' || c == 0x85 || c == 0xA0 || c == 0x1680 ||
           (c >= 0x2000 && c <= 0x200A) || c == 0x2028 || c == 0x2029 || c == 0x202F || c == 0x205F ||
           c == 0x3000;
}

bool IsDigit(char32_t c) { return c >= '0' && c <= '9'; }
/// Whatever else stands outside ASCII counts as a letter: names may be written in any language.
bool IsLetter(char32_t c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= 0x80 && !IsBlank(c));
}

std::string WithoutComments(std::string text) {
    constexpr std::pair<std::string_view, std::string_view> comments[] = {{"/*", "*/"}, {"//", "\n"}};
    for (const auto& [opening, closing] : comments) {
        for (size_t start = text.find(opening); start != std::string::npos;
             start = text.find(opening, start)) {
            const size_t end = text.find(closing, start + opening.size());
            text.erase(start, end == std::string::npos ? end : end + closing.size() - start);
        }
    }
    return text;
}

std::string ReplaceIgnoringCase(std::string text, std::string_view part, std::string_view replacement) {
    for (size_t place = 0; place < text.size(); ++place) {
        if (EqualsIgnoringCase(std::string_view(text).substr(place, part.size()), part)) {
            text.replace(place, part.size(), replacement);
        }
    }
    return text;
}

}  // namespace

ExpressionParser::ExpressionParser(unsigned tables) {
    if (tables & BuiltInOperators) AddBuiltInOperators(*this);
    if (tables & BuiltInFunctions) AddBuiltInFunctions(*this);
    if (tables & Constants) AddConstants(*this);
}

std::vector<std::string> ExpressionParser::GetTokens(std::string_view text) const {
    std::string folded = ReplaceAll(text, "+-", subtraction);
    folded = ReplaceAll(folded, "-+", subtraction);
    folded = ReplaceAll(folded, "--", addition);
    const std::u32string characters = ToCodePoints(folded);

    std::vector<std::string> tokens;
    for (size_t i = 0; i < characters.size();) {
        const char32_t c = characters[i];
        if (IsBlank(c)) {
            ++i;
            continue;
        }
        const char32_t before = i > 0 ? characters[i - 1] : U'\0';
        const char32_t next = i + 1 < characters.size() ? characters[i + 1] : U'\0';
        const bool isSign =
            (c == '+' || c == '-') && IsDigit(next) &&
            (i == 0 || before == '(' || std::ranges::count(Operators, ToUtf8({&before, 1})) > 0);
        const size_t start = i++;
        const auto takeWhile = [&](auto test) {
            while (i < characters.size() && test(characters[i])) ++i;
        };
        if ((IsLetter(c) || c == '(') && (IsDigit(before) || before == ')'))
            tokens.emplace_back(multiplication);
        if (IsLetter(c)) {
            takeWhile([](char32_t more) { return IsLetter(more) || IsDigit(more); });
        } else if (IsDigit(c) || isSign) {
            takeWhile([](char32_t more) { return IsDigit(more) || more == '.'; });
        }
        tokens.push_back(ToUtf8(std::u32string_view(characters).substr(start, i - start)));
    }
    return tokens;
}

Decimal ExpressionParser::ParseTokens(std::vector<std::string> tokens) const {
    for (std::string& token : tokens) {
        if (const Decimal* value = Variables.Find(token)) token = value->ToText();
    }
    for (size_t open = tokens.size(); open-- > 0;) {
        if (tokens[open] != "(") continue;
        const auto first = tokens.begin() + static_cast<std::ptrdiff_t>(open);
        const auto close = std::find(first, tokens.end(), ")");
        if (close == tokens.end()) {
            throw ArithmeticError("a parenthesis is not closed; it is token " + std::to_string(open));
        }
        const Function* function = open > 0 ? Functions.Find(tokens[open - 1]) : nullptr;
        const std::span<const std::string> group(first + 1, close);
        *first = (function ? Call(*function, group) : EvaluateFlat(group)).ToText();
        tokens.erase(first + 1, close + 1);
        if (function) tokens.erase(first - 1);
    }
    return EvaluateFlat(tokens);
}

Decimal ExpressionParser::Call(const Function& function, std::span<const std::string> group) const {
    std::vector<Decimal> arguments;
    for (auto start = group.begin(); start < group.end() || arguments.empty();) {
        const auto end = std::find(start, group.end(), separator);
        arguments.push_back(EvaluateFlat({start, end}));
        if (end == group.end()) break;
        start = end + 1;
    }
    return function(arguments);
}

/// The value of tokens without parentheses.
Decimal ExpressionParser::EvaluateFlat(std::span<const std::string> tokens) const {
    if (tokens.empty()) return 0;
    if (tokens.size() == 1) return Decimal::Parse(tokens[0]);
    if (tokens.size() == 2) {
        const Decimal value = Decimal::Parse(tokens[1]);
        if (tokens[0] == subtraction) return -value;
        if (tokens[0] == addition) return value;
        const Operation* operation = OperatorActions.Find(tokens[0]);
        if (!operation) throw KeyNotFound("\"" + tokens[0] + "\" is not an operator");
        return (*operation)(0, value);
    }
    std::vector<std::string> rest(tokens.begin(), tokens.end());
    for (const std::string& symbol : Operators) {
        size_t kept = 0;
        for (size_t i = 0; i < rest.size(); ++i) {
            if (rest[i] != symbol) {
                if (kept != i) rest[kept] = std::move(rest[i]);
                ++kept;
                continue;
            }
            if (kept == 0 || i + 1 == rest.size()) {
                throw IndexOutOfRange("the operator " + symbol + " lacks a number beside it");
            }
            std::string& left = rest[kept - 1];
            left = OperatorActions.At(symbol)(Decimal::Parse(left), Decimal::Parse(rest[++i])).ToText();
        }
        rest.resize(kept);
    }
    if (RefusesRest && rest.size() > 1) throw FormatError("\"" + rest[1] + "\" is left over");
    return Decimal::Parse(rest[0]);
}

Decimal ExpressionParser::ParseStatement(std::string text, bool correctsSpelling, bool stripsComments) {
    if (stripsComments) text = WithoutComments(std::move(text));
    if (correctsSpelling) text = CorrectSpellings(text);

    const size_t let = text.find(letKeyword);
    std::string_view separatorText = assignment;
    size_t start = 0;
    if (let != std::string::npos) {
        separatorText = text.find(letSeparator) != std::string::npos ? letSeparator : equality;
        start = let + letKeyword.size();
    } else if (text.find(assignment) == std::string::npos) {
        return Parse(text);
    }
    const size_t end = text.find(separatorText, start);
    if (end == std::string::npos) throw FormatError("\"" + text + "\" names a variable but no value");
    const std::string name = text.substr(start, end - start);
    std::string rest = ReplaceAll(text, name + std::string(separatorText), "");
    if (let != std::string::npos) rest = ReplaceAll(rest, letKeyword, "");
    const Decimal value = Parse(rest);
    Variables.Set(ReplaceAll(name, " ", ""), value);
    return value;
}

std::string ExpressionParser::CorrectSpellings(std::string_view text) {
    return ReplaceIgnoringCase(ReplaceIgnoringCase(std::string(text), "squareroot", "sqrt"), "absolute",
                               "abs");
}

}  // namespace vaylorn
