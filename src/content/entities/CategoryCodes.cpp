#include "content/entities/CategoryCodes.h"

#include "content/entities/Quality.h"

namespace vaylorn {

namespace {

enum Sets : uint32_t {
    None = 0,
    Protected = 1,
    Holding = 2,
    Bound = 4,
    Story = 8,
    Shown = 16,
    Burden = 32,
    Owned = 64,
    InWords = 128,
};

struct Category {
    int32_t Code;
    std::string_view Name;
    uint32_t In;
};

constexpr Category categories[] = {
    {106, "Used item", Shown | Owned},
    {150, "Collection", Shown | Owned | Holding | InWords},
    {200, "Cargo", Shown | Owned},
    {250, "Provision", Shown | Owned},
    {300, "Curiosity", Shown | Owned},
    {400, "Letter", Shown | Owned},
    {1000, "Talent", Shown},
    {2000, "Reputation", Shown | Story | Holding},
    {3000, "Acquaintance", Shown | Story | Holding},
    {4000, "Ambition", Shown | Story | Bound},
    {5000, "Story", Shown | Story},
    {5002, "Chapter", Shown | Story},
    {5004, "Errand", Shown | Story},
    {5025, "Rumour", Shown | Story},
    {5050, "Quirk", Shown | Story},
    {5100, "Menace", Shown | Story | Burden | Protected},
    {5200, "Wound", Shown | Story | Burden | Protected},
    {5500, "Permit", Shown | Story},
    {6000, "Lead", Shown | Story},
    {6661, "Hidden mark", Burden},
    {7000, "Discovery", Shown | Story},
    {8000, "Promise", Shown | Story},
    {9000, "Debt", Shown | Story | Owned | Burden | Protected},
    {10'000, "Title", Shown | Story | Bound},
    {11'000, "Vessel", Shown | Story | Owned | Protected},
    {12'000, "Passenger", Shown | Story | Owned | Protected},
    {15'000, "Officer", Shown | Story | Owned | Protected},
    {18'000, "Fixed cargo", Shown | Owned},
    {34'000, "Background", Shown | Story | Holding | Bound | InWords},
    {35'000, "Journal", Shown | Story | Holding | InWords},
    {36'000, "Affiliation", Shown | Story | Holding | Bound},
    {37'000, "Standing", Shown | Story},
    {40'000, "Journal detail", Shown | Story | InWords},
    {70'004, "Scout", Shown | Owned},
    {70'005, "Engine", Shown | Owned},
    {70'006, "Plating", Shown | Owned},
    {70'007, "Forward weapon", Shown | Owned},
    {70'008, "Aft weapon", Shown | Owned},
    {70'009, "Auxiliary", Shown | Owned},
    {70'010, "Special equipment", Shown | Owned},
};

constexpr size_t CountOf(Sets set) {
    return static_cast<size_t>(
        std::ranges::count_if(categories, [&](const Category& c) { return c.In & set; }));
}
static_assert(CountOf(Protected) == 6 && CountOf(Holding) == 6 && CountOf(Bound) == 4 &&
              CountOf(Story) == 24 && CountOf(Shown) == 39 && CountOf(Burden) == 4 && CountOf(Owned) == 18 &&
              CountOf(InWords) == 4);

const Category* Find(int32_t code) {
    const auto found = std::ranges::find(categories, code, &Category::Code);
    return found == std::end(categories) ? nullptr : found;
}

bool IsIn(int32_t code, Sets set) {
    const Category* const category = Find(code);
    return category && category->In & set;
}

}  // namespace

std::vector<int32_t> CategoryCodes::AllCodes() {
    std::vector<Category> sorted(std::begin(categories), std::end(categories));
    std::ranges::sort(sorted, {}, &Category::Name);
    std::vector<int32_t> codes;
    for (const Category& category : sorted) codes.push_back(category.Code);
    return codes;
}

std::string CategoryCodes::NameOf(int32_t code) {
    const Category* const category = Find(code);
    return category ? std::string(category->Name) : std::to_string(code);
}

std::string CategoryCodes::DisplayNameOf(int32_t code) {
    if (code == 11'000) return "Your vessel";
    if (code == 15'000) return "Your officers";
    return NameOf(code);
}

std::string CategoryCodes::DisplayNameOf(int32_t code, const Quality& quality) {
    if (quality.Number7 == 2) {
        if (code == 5000) return "Keepsake";
        if (code == 5050) return "Trinket";
        if (code == 37'000) return "Decoration";
    }
    return NameOf(code);
}

bool CategoryCodes::IsInSetOfSixA(int32_t code) { return IsIn(code, Protected); }
bool CategoryCodes::IsInSetOfSixB(int32_t code) { return IsIn(code, Holding); }
bool CategoryCodes::IsInSetOfFourA(int32_t code) { return IsIn(code, Bound); }
bool CategoryCodes::IsInSetOfTwentyFour(int32_t code) { return IsIn(code, Story); }
bool CategoryCodes::IsInSetOfThirtyNine(int32_t code) { return IsIn(code, Shown); }
bool CategoryCodes::IsInSetOfFourB(int32_t code) { return IsIn(code, Burden); }
bool CategoryCodes::IsInSetOfEighteen(int32_t code) { return IsIn(code, Owned); }
bool CategoryCodes::IsNotInSetOfFourC(int32_t code) { return !IsIn(code, InWords); }

bool CategoryCodes::IsInKindSetA(int32_t kind) { return kind == 0 || kind == 1 || kind == 2 || kind == 6; }
bool CategoryCodes::IsInKindSetB(int32_t kind) { return kind == 0 || kind == 1 || kind == 5 || kind == 12; }

std::string CategoryCodes::DescribeKind(int32_t kind) {
    switch (kind) {
        case 0:
            return "Held by the character";
        case 1:
            return "Session";
        case 2:
            return "Quality";
        case 5:
            return "Held by a place";
        case 6:
            return "Kept for good";
        case 12:
            return "Held by the world";
        default:
            return std::to_string(kind);
    }
}

}  // namespace vaylorn
