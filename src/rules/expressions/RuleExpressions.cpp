#include "content/entities/NarrativeRuleEvaluator.h"
#include "content/entities/Quality.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "rules/challenges/DiceRoller.h"
#include "rules/expressions/ExpressionCheck.h"
#include "rules/expressions/ExpressionParser.h"

namespace vaylorn {

namespace {

constexpr std::string_view heldTag = "[held:", levelTag = "[level:", pointsTag = "[points:", dieTag = "[die:";
/// Stands for numbers that cannot be told, and in front of a leading minus.
constexpr std::string_view zero = "0";
constexpr char closing = ']';
constexpr char partSeparator = '|';
/// Behind a sign, which the parser joins with the number's own, and inside another tag a number stands bare.
constexpr std::string_view bareBehind = "+-:";

Decimal Choose(std::span<const Decimal> arguments) {
    if (arguments.empty()) throw IndexOutOfRange("a condition is missing");
    if (arguments[0] != 1) return arguments.size() == 3 ? arguments[2] : Decimal();
    if (arguments.size() < 2) throw IndexOutOfRange("the value for a met condition is missing");
    return arguments[1];
}

const ExpressionParser& RuleParser() {
    static const ExpressionParser parser = [] {
        ExpressionParser made;
        made.Functions.Add("if", Choose);
        return made;
    }();
    return parser;
}

/// Puts the result of `replace` in the place of every "[tag:content]".
template <class Replace>
std::string ReplaceTags(std::string_view text, std::string_view tag, Replace replace) {
    std::string result;
    size_t done = 0;
    for (size_t start = text.find(tag); start != std::string_view::npos; start = text.find(tag, done)) {
        const size_t content = start + tag.size();
        const size_t end = text.find(closing, content);
        if (end == std::string_view::npos) break;
        result.append(text.substr(done, start - done));
        result.append(replace(text.substr(content, end - content)));
        done = end + 1;
    }
    return result.append(text.substr(done));
}

/// The same for tags that hold a number. Parentheses keep its digits and its sign from what stands before it.
template <class ValueOf>
std::string ReplaceNumberTags(std::string_view text, std::string_view tag, ValueOf valueOf,
                              bool needsNumber = false) {
    return ReplaceTags(text, tag, [&](std::string_view content) {
        const std::optional<int32_t> number = ParseInt(content);
        if (!number && needsNumber)
            throw FormatError(std::string(tag).append(content).append("] holds no number"));
        const std::string value = number ? std::to_string(valueOf(*number)) : std::string(zero);
        const auto start = static_cast<size_t>(content.data() - text.data()) - tag.size();
        const bool isBare = start > 0 && bareBehind.find(text[start - 1]) != std::string_view::npos;
        return isBare ? value : "(" + value + ")";
    });
}

const IQualityState& Present(const IQualityState* state) {
    if (!state) throw NullReference("there is no character to ask");
    return *state;
}

/// "Storylet 313050, BranchRequirement 12 (Wounds)", for the log.
std::string PlaceOf(const IdentifiedEntity* owner) {
    if (!owner) return "";
    const auto* record = dynamic_cast<const QualityReference*>(owner);
    const int32_t story = record ? record->StoryletId : 0;
    std::string place = story == 0 ? "" : "Storylet " + std::to_string(story) + ", ";
    place.append(owner->ClassName()).append(" ").append(std::to_string(owner->Id));
    const auto* named = record ? record->Quality.TryGet() : dynamic_cast<const NamedEntity*>(owner);
    if (named) place += " (" + named->Name.value_or("") + ")";
    return place;
}

/// Splits "the shown text|target"; logs what leads nowhere.
template <class Find, class Target>
std::optional<std::string> ReplaceLinks(const std::optional<std::string>& text, std::string_view tag,
                                        Find find, Target target) {
    if (!text || text->empty()) return std::nullopt;
    return ReplaceTags(*text, tag, [&](std::string_view content) -> std::string {
        const size_t separator = content.find(partSeparator);
        const Shared<NamedEntity> entity = separator == std::string_view::npos
                                               ? nullptr
                                               : find(std::string(Trim(content.substr(separator + 1))));
        if (!entity) {
            Log::Error("the link \"" + std::string(content) + "\" leads nowhere");
            return "";
        }
        return "[" + std::string(Trim(content.substr(0, separator))) + "](" + target(*entity) + ")";
    });
}

}  // namespace

std::optional<int32_t> NarrativeRuleEvaluator::EvaluateText(const IQualityState* state,
                                                            const std::string& text,
                                                            const IdentifiedEntity* owner) {
    try {
        std::string expression = SubstituteHeldLevels(text, state);
        expression = SubstituteQualityLevels(expression, state);
        expression = SubstituteQualityValues(expression, state);
        const std::optional<std::string> rolled = SubstituteDiceRolls(expression);
        if (!rolled) throw FormatError("its dice cannot be rolled");
        return EvaluateToInt(*rolled);
    } catch (const std::exception& error) {
        Log::Write({LogKind::Error, "the expression \"" + text + "\" has no value: " + error.what(),
                    PlaceOf(owner)});
        return std::nullopt;
    }
}

int32_t NarrativeRuleEvaluator::EvaluateToInt(std::string_view text) {
    std::string whole(text.starts_with('-') ? zero : "");
    return RuleParser().Parse(whole.append(text)).ToInt();
}

void CheckExpression(std::string_view text, const std::function<bool(int32_t id)>& isQuality) {
    static const ExpressionParser parser = [] {
        ExpressionParser strict = RuleParser();
        strict.RefusesRest = true;
        return strict;
    }();
    std::string sample(text);
    // In the game's order, so that one may hold another. Each becomes a 1, which divides and is a condition.
    for (const std::string_view tag : {heldTag, levelTag, pointsTag, dieTag}) {
        const auto valueOf = [&](int32_t number) {
            if (tag != dieTag && !isQuality(number))
                throw FormatError("there is no quality " + std::to_string(number));
            return 1;
        };
        sample = ReplaceNumberTags(sample, tag, valueOf, true);
    }
    if (const size_t tag = sample.find('['); tag != std::string::npos)
        throw FormatError("\"" + sample.substr(tag, sample.find(closing, tag) - tag + 1) +
                          "\" is no [level:…], [held:…], [points:…] or [die:…]");
    if (sample.starts_with('-')) sample.insert(0, zero);
    const std::vector<std::string> tokens = parser.GetTokens(sample);
    for (const std::string& token : tokens) {
        const bool isName = std::isalpha(static_cast<unsigned char>(token[0])) != 0;
        if (isName && !parser.Functions.Contains(token) && !parser.Variables.Contains(token))
            throw FormatError("\"" + token + "\" is no function");
    }
    if (std::ranges::count(tokens, "(") > std::ranges::count(tokens, ")"))
        throw FormatError("a bracket isn't closed");
    try {
        parser.ParseTokens(tokens).ToInt();
    } catch (const ArithmeticError&) {
        // With other levels it may have a value.
    } catch (const GameError& error) {
        throw FormatError(error.what());
    }
}

std::string NarrativeRuleEvaluator::SubstituteHeldLevels(std::string_view text, const IQualityState* state) {
    return ReplaceNumberTags(text, heldTag, [&](int32_t id) { return Present(state).GetLevelByKey(id); });
}

std::string NarrativeRuleEvaluator::SubstituteQualityLevels(std::string_view text,
                                                            const IQualityState* state) {
    return ReplaceNumberTags(text, levelTag,
                             [&](int32_t id) { return Present(state).GetEffectiveLevelByKey(id); });
}

std::string NarrativeRuleEvaluator::SubstituteQualityValues(std::string_view text,
                                                            const IQualityState* state) {
    return ReplaceNumberTags(text, pointsTag, [&](int32_t id) { return Present(state).GetPointsByKey(id); });
}

std::optional<std::string> NarrativeRuleEvaluator::SubstituteDiceRolls(std::string_view text) {
    try {
        return ReplaceNumberTags(text, dieTag,
                                 [](int32_t sides) { return DiceRoller::Instance().Roll(sides); });
    } catch (const std::exception& error) {
        Log::Error("no dice for \"" + std::string(text) + "\": " + error.what());
        return std::nullopt;
    }
}

std::optional<std::string> NarrativeRuleEvaluator::SubstituteKeyedLinks(
    const std::optional<std::string>& text,
    const std::function<Shared<NamedEntity>(const std::string& key)>& finder) {
    return ReplaceLinks(text, "[link:", finder,
                        [](const NamedEntity& entity) { return std::to_string(entity.Id); });
}

std::optional<std::string> NarrativeRuleEvaluator::SubstituteIdLinks(
    const std::optional<std::string>& text, const std::function<Shared<NamedEntity>(int32_t id)>& finder) {
    return ReplaceLinks(
        text, "[entity:",
        [&](const std::string& id) {
            const std::optional<int32_t> number = ParseInt(id);
            return number ? finder(*number) : nullptr;
        },
        [](const NamedEntity& entity) { return entity.Name.value_or(""); });
}

}  // namespace vaylorn
