#include "content/CategoryCodes.h"

#include <algorithm>
#include <iterator>

namespace vaylorn {

namespace {

struct Category {
    int32_t Code;
    std::string_view Name;
};

constexpr Category categories[] = {
    {100, "Provisions"},
    {106, "Things to use"},
    {150, "Papers"},
    {200, "Cargo"},
    {300, "Curiosities"},
    {400, "Letters"},
    {500, "Keepsakes"},
    {600, "Instruments"},
    {700, "Charts"},
    {800, "Relics"},
    {900, "Trophies"},
    {1000, "Skills"},
    {2000, "Standing"},
    {3000, "Acquaintances"},
    {4000, "Debts"},
    {5000, "Progress"},
    {5002, "Errands"},
    {5004, "Rumours"},
    {5025, "Attention"},
    {5050, "Condition"},
    {5100, "Hardship"},
    {5200, "Luck"},
    {5500, "Experience"},
    {6000, "Accounts"},
    {6661, "Workings"},
    {7000, "Ambitions"},
    {8000, "Quirks"},
    {9000, "Ports"},
    {11000, "Pasts"},
    {15000, "Officers"},
    {18000, "Fixed cargo"},
    {34000, "Character"},
    {35000, "Journal"},
    {36000, "Regions"},
    {37000, "Favours"},
    {40000, "Journal entries"},
    {70004, "Hull fittings"},
    {70005, "Engines"},
    {70006, "Bridge"},
    {70007, "Light weapons"},
    {70008, "Heavy weapons"},
    {70009, "Scouts"},
    {70010, "Special fittings"},
};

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

}  // namespace

std::vector<int32_t> CategoryCodes::AllCodes() {
    std::vector<Category> sorted(std::begin(categories), std::end(categories));
    std::sort(sorted.begin(), sorted.end(),
              [](const Category& a, const Category& b) { return a.Name < b.Name; });
    std::vector<int32_t> codes;
    for (const Category& category : sorted) codes.push_back(category.Code);
    return codes;
}

std::string_view CategoryCodes::NameOf(int32_t code) {
    const auto found = std::find_if(std::begin(categories), std::end(categories),
                                    [code](const Category& category) { return category.Code == code; });
    return found == std::end(categories) ? std::string_view() : found->Name;
}

std::string_view CategoryCodes::DisplayNameOf(int32_t code) {
    if (code == 11000) return "Your past";
    if (code == 15000) return "Your officers";
    return NameOf(code);
}

std::string_view CategoryCodes::DisplayNameOf(int32_t code, int32_t kind) {
    if (kind == 2 && code == 5000) return "Tokens of progress";
    if (kind == 2 && code == 5050) return "Remedies";
    if (kind == 2 && code == 37000) return "Favours owed";
    return NameOf(code);
}

std::string CategoryCodes::DescribeKind(int32_t kind) {
    switch (kind) {
        case 0:
            return "a measure";
        case 1:
            return "a thing";
        case 2:
            return "equipment";
        case 5:
            return "a place";
        case 6:
            return "a person";
        case 12:
            return "a secret";
        default:
            return "kind " + std::to_string(kind);
    }
}

bool CategoryCodes::IsInSetOfSixA(int32_t code) { return IsIn(protectedCodes, code); }
bool CategoryCodes::IsInSetOfSixB(int32_t code) { return IsIn(conditionCodes, code); }
bool CategoryCodes::IsInSetOfFourA(int32_t code) { return IsIn(onceOnlyCodes, code); }
bool CategoryCodes::IsInSetOfTwentyFour(int32_t code) { return IsIn(possessionCodes, code); }
bool CategoryCodes::IsInSetOfThirtyNine(int32_t code) {
    return !NameOf(code).empty() && !IsIn(hiddenCodes, code);
}
bool CategoryCodes::IsInSetOfFourB(int32_t code) { return IsIn(toldInOwnWords, code); }
bool CategoryCodes::IsInSetOfEighteen(int32_t code) { return IsIn(storyCodes, code); }
bool CategoryCodes::IsNotInSetOfFourC(int32_t code) { return !IsIn(milestoneCodes, code); }

bool CategoryCodes::IsInKindSetA(int32_t kind) { return IsIn(ownedKinds, kind); }
bool CategoryCodes::IsInKindSetB(int32_t kind) { return IsIn(knownKinds, kind); }

}  // namespace vaylorn
