#include "content/CategoryCodes.h"

#include <algorithm>
#include <iterator>

#include "content/entities/Quality.h"
#include "content/text/RuleTexts.h"
#include "engine/base/Text.h"

namespace vaylorn {

namespace {

constexpr int32_t allCodes[] = {100,   106,   150,   200,   300,   400,   500,   600,   700,   800,   900,
                                1000,  2000,  3000,  4000,  5000,  5002,  5004,  5025,  5050,  5100,  5200,
                                5500,  6000,  6661,  7000,  8000,  9000,  11000, 15000, 18000, 34000, 35000,
                                36000, 37000, 40000, 70004, 70005, 70006, 70007, 70008, 70009, 70010};

template <size_t Count>
bool IsIn(const int32_t (&codes)[Count], int32_t code) {
    return std::find(std::begin(codes), std::end(codes), code) != std::end(codes);
}

constexpr int32_t ownedKinds[] = {1, 2, 6, 12};
constexpr int32_t knownKinds[] = {0, 5, 6, 12};
constexpr int32_t protectedCodes[] = {4000, 5002, 5004, 7000, 8000, 11000};
constexpr int32_t conditionCodes[] = {5025, 5050, 5100, 5200, 5500, 6000};
constexpr int32_t onceOnlyCodes[] = {7000, 8000, 11000, 15000};
constexpr int32_t possessionCodes[] = {100,   106,   150,   200,   300,   400,   500,   600,
                                       700,   800,   900,   3000,  15000, 18000, 35000, 37000,
                                       40000, 70004, 70005, 70006, 70007, 70008, 70009, 70010};
constexpr int32_t toldInOwnWords[] = {5100, 5200, 36000, 37000};
constexpr int32_t storyCodes[] = {2000, 3000, 4000, 5000,  5002,  5004,  5025,  5050,  6000,
                                  7000, 8000, 9000, 11000, 34000, 35000, 36000, 37000, 40000};
constexpr int32_t milestoneCodes[] = {150, 34000, 35000, 40000};
/// Workings of the game, and what has a place of its own on the screen.
constexpr int32_t hiddenCodes[] = {6661, 5500, 5100, 5200};

std::string TextOr(const std::map<int32_t, std::string>& texts, int32_t number, std::string usual) {
    const auto text = texts.find(number);
    return text == texts.end() ? std::move(usual) : text->second;
}

}  // namespace

std::vector<int32_t> CategoryCodes::AllCodes() {
    std::vector<int32_t> codes(std::begin(allCodes), std::end(allCodes));
    std::ranges::sort(codes, {}, NameOf);
    return codes;
}

std::string CategoryCodes::NameOf(int32_t code) {
    return TextOr(RuleTexts::Get().Categories.Names, code, "");
}

std::string CategoryCodes::DisplayNameOf(int32_t code) {
    return TextOr(RuleTexts::Get().Categories.OwnNames, code, NameOf(code));
}

std::string CategoryCodes::DisplayNameOf(int32_t code, int32_t kind) {
    const std::string name = NameOf(code);
    return kind == Quality::CountedKind ? TextOr(RuleTexts::Get().Categories.CountedNames, code, name) : name;
}

std::string CategoryCodes::DescribeKind(int32_t kind) {
    const CategoryTexts& texts = RuleTexts::Get().Categories;
    return TextOr(texts.Kinds, kind, ReplaceAll(texts.UnknownKind, "{0}", std::to_string(kind)));
}

bool CategoryCodes::IsProtected(int32_t code) { return IsIn(protectedCodes, code); }
bool CategoryCodes::IsMeasureOfCondition(int32_t code) { return IsIn(conditionCodes, code); }
bool CategoryCodes::IsGainedOnce(int32_t code) { return IsIn(onceOnlyCodes, code); }
bool CategoryCodes::IsPossession(int32_t code) { return IsIn(possessionCodes, code); }
bool CategoryCodes::IsShownOnSheet(int32_t code) { return IsIn(allCodes, code) && !IsIn(hiddenCodes, code); }
bool CategoryCodes::IsToldInOwnWords(int32_t code) { return IsIn(toldInOwnWords, code); }
bool CategoryCodes::IsMarkOfStory(int32_t code) { return IsIn(storyCodes, code); }
bool CategoryCodes::HasNumberedLevels(int32_t code) { return !IsIn(milestoneCodes, code); }

bool CategoryCodes::IsOwnedKind(int32_t kind) { return IsIn(ownedKinds, kind); }
bool CategoryCodes::IsKnownKind(int32_t kind) { return IsIn(knownKinds, kind); }

}  // namespace vaylorn
