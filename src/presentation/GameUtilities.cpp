#include "presentation/GameUtilities.h"

#include "content/entities/EnumerableExtensions.h"
#include "content/text/RuleTexts.h"
#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "engine/input/Controls.h"
#include "engine/objects/GameObject.h"
#include "presentation/input/IInputDeviceService.h"

namespace vaylorn {

namespace {

const DateTime epoch(1905, 3, 14);

struct ActionToken {
    std::string_view Token;
    int32_t Action;
    bool IsNegative = false;
};
constexpr ActionToken actionTokens[] = {{"[interact]", 17},   {"[scout]", 3},
                                        {"[fire]", 7},        {"[fire second]", 8},
                                        {"[ahead]", 1},       {"[astern]", 1, true},
                                        {"[port]", 0, true},  {"[starboard]", 0},
                                        {"[slide port]", 11}, {"[slide starboard]", 10},
                                        {"[cruise]", 16},     {"[lamps]", 30},
                                        {"[horn]", 42}};

/// An axis has a key for each way, but one stick for both.
std::string GlyphOf(const ActionToken& token, const IInputDeviceService& input) {
    const std::string glyph = input.GetActionGlyph(token.Action);
    if (glyph != Controls::LabelOf(token.Action, DeviceKind::Keyboard)) return glyph;
    const std::span<const Binding> bindings = Controls::Bindings();
    const auto key = std::ranges::find_if(bindings, [&](const Binding& binding) {
        return binding.Action == token.Action && binding.IsNegative == token.IsNegative &&
               binding.Element.Device() == DeviceKind::Keyboard;
    });
    return key == bindings.end() ? glyph : key->Element.Label();
}

MessagePick Pick(const std::vector<std::pair<int32_t, const MessageEntry*>>& candidates,
                 IRandomSource& random) {
    const auto picked = random.PickWeighted(candidates);
    return picked ? (*picked)->PickVariant(random) : MessagePick();
}

}  // namespace

bool MessageEntry::IsAvailableFor(const IQualityState& character) const {
    return AreMet(Requirements, character);
}

MessagePick MessageEntry::PickVariant(IRandomSource& random) const {
    return {random.PickOne(Variants).Lines, IsDated, Requirements};
}

bool MessagePick::HoldsFor(const IQualityState& character) const { return AreMet(Requirements, character); }

bool QualityCondition::Evaluate(IQualityRepository& qualities, const IQualityState& subject,
                                std::span<const int32_t> heldIds) const {
    if (std::ranges::count(heldIds, QualityId) > 0 ? RejectsHeld : RejectsUnheld) return false;
    QualityRequirement requirement;
    requirement.Quality = qualities.Get(QualityId);
    if (!requirement.Quality) return false;
    if (MinLevel != -1) requirement.LowerBound = MinLevel;
    if (MaxLevel != -1) requirement.UpperBound = MaxLevel;
    return requirement.IsSatisfied(&subject);
}

std::string GameUtilities::FormatGameDate(int32_t day, bool isLong) {
    const DateTime date = epoch.AddDays(day);
    const DateTexts& words = RuleTexts::Get().Dates;
    std::string text = ReplaceAll(isLong ? words.Long : words.Short, "{0}", words.Ordinal(date.Day()));
    text = ReplaceAll(text, "{1}", date.Format("%B"));
    return ReplaceAll(text, "{2}", std::to_string(date.Year()));
}

std::string GameUtilities::FormatGameDateWith(const std::string& text, int32_t day) {
    const std::string dated = ReplaceAll(RuleTexts::Get().Dates.Dated, "{0}", FormatGameDate(day, false));
    return ReplaceAll(dated, "{1}", text);
}

float GameUtilities::TruncateToDecimals(float value, int32_t decimals) {
    const double factor = std::pow(10.0, decimals);
    return static_cast<float>(std::trunc(double{value} * factor) / factor);
}

bool GameUtilities::HasTag(const Ref<GameObject>& object, std::string_view tag) {
    return object && object->Tag == tag;
}

MessagePick GameUtilities::PickEntry(const std::vector<MessageEntry>& table, IRandomSource& random,
                                     const IQualityState& character, const Quality& about) {
    std::vector<std::pair<int32_t, const MessageEntry*>> candidates;
    for (const MessageEntry& entry : table) {
        const bool isAbout = std::any_of(entry.Requirements.begin(), entry.Requirements.end(),
                                         [&](const auto& one) { return one.QualityId == about.Id; });
        if (isAbout && entry.IsAvailableFor(character)) candidates.emplace_back(entry.Weight, &entry);
    }
    return Pick(candidates, random);
}

MessagePick GameUtilities::PickEntryByKey(const std::vector<MessageEntry>& table, IRandomSource& random,
                                          const IQualityState& character) {
    std::vector<std::pair<int32_t, const MessageEntry*>> all, preferred;
    for (const MessageEntry& entry : table) {
        if (!entry.IsAvailableFor(character)) continue;
        all.emplace_back(entry.Weight, &entry);
        if (entry.IsPreferred) preferred.emplace_back(entry.Weight, &entry);
    }
    return Pick(preferred.empty() ? all : preferred, random);
}

std::string GameUtilities::ReplaceActionTokens(std::string text, const IInputDeviceService& input) {
    for (const ActionToken& token : actionTokens) {
        if (text.find(token.Token) == std::string::npos) continue;
        const std::string glyph = "<b>[" + ToLower(GlyphOf(token, input)) + "]</b>";
        // "[ahead] / [astern]" names a stick once.
        text = ReplaceAll(ReplaceAll(text, token.Token, glyph), glyph + " / " + glyph, glyph);
    }
    return text;
}

bool GameUtilities::IsActionToken(std::string_view token) {
    return std::ranges::count(actionTokens, token, &ActionToken::Token) > 0;
}

}  // namespace vaylorn
