#include "game/authoring/RecordFields.h"

#include "engine/base/Text.h"

namespace vaylorn {

namespace {

struct Need {
    std::string_view List;
    /// One of them is enough.
    std::vector<std::string> Fields;
    std::string_view Reason = "";
};
const Need needs[] = {
    {"Storylet", {"Name"}},
    {"Storylet", {"Text3"}, ", its text"},
    {"Storylet", {"Profile"}, ", which says how it comes"},
    {"Branches", {"Id"}},
    {"Branches", {"Name"}},
    {"Requirements", {"Quality"}},
    {"Requirements",
     {"LowerBound", "UpperBound", "OptionalNumber1", "LowerBoundExpression", "UpperBoundExpression",
      "Text1"}},
    {"Effects", {"Quality"}},
    {"Effects", {"Amount", "SetTo", "AmountExpression", "SetToExpression", "EffectFlag"}},
    {"Quality", {"Name"}},
    {"Amounts", {"Quality"}},
    {"Amounts", {"Amount"}},
    {"Possessions", {"Quality"}},
    {"Possessions", {"Amount"}},
    {"Market", {"Stalls"}, "; a port where nothing is for sale has no Market"},
    {"Stalls", {"Title"}},
    {"Stalls", {"Offers"}, ", what it sells and buys"},
    {"Offers", {"Quality"}},
    {"Offers", {"SecondQuality"}, ", which it is paid with: 131137 are Crowns"},
    {"Offers", {"Number1", "Number2"}, ", its prices"},
    {"Venture", {"Name"}, ", or it is never offered"},
    {"Venture", {"Title"}, ", the tag of its port"},
    {"Venture", {"Context"}, ", the port that asks for it"},
    {"Venture", {"Quality"}},
    {"Venture", {"Number"}},
    {"Venture", {"Text3"}, ", its price"},
    {"QualityMilestone", {"Name"}, ", or it is never offered"},
    {"QualityMilestone", {"Text1"}, ", the tag of its port"},
    {"QualityMilestone", {"Quality"}},
    {"QualityMilestone", {"Number1"}, ", its stock"},
    {"QualityMilestone", {"Text3"}, ", its price"},
    {"ContentGroup", {"Name"}},
    {"StoryContext", {"Name"}},
};

/// Storylets have them, but nobody asks an outcome.
constexpr std::string_view notOfOutcomes[] = {"Requirements", "Profile", "Context2", "Group1"};

/// Whoever leaves a list or a heading empty might as well leave it out.
bool IsGiven(const JsonNode& record, const std::string& field) {
    const auto found = record.find(field);
    if (found == record.end() || (found->is_array() && found->empty())) return false;
    const bool isHeading = field == "Name" || field == "Title";
    return !isHeading || !found->is_string() || !Trim(found->get_ref<const std::string&>()).empty();
}

constexpr int32_t anyNumber = std::numeric_limits<int32_t>::max();

struct Range {
    std::string_view List, Field;
    int32_t Least, Most = anyNumber;
};
constexpr Range ranges[] = {
    {"Storylet", "Number4", 0},
    {"Branches", "Chance1", 1, 100},
    {"Requirements", "LowerBound", 0},
    {"Requirements", "UpperBound", 0},
    {"Requirements", "OptionalNumber1", 1},
    {"Effects", "SetTo", 0},
    {"Quality", "MaxLevel", 1},
    {"Quality", "Number7", 0, 2},
    {"Quality", "ChallengeKind", 0, 2},
    {"Quality", "ChallengeScaler", 0, 100},
    {"Offers", "Number1", 0},
    {"Offers", "Number2", 0},
    {"Venture", "Number", 1},
    {"QualityMilestone", "Number1", 1},
};

}  // namespace

std::vector<std::string> FaultsOfFields(std::string_view list, const JsonNode& record) {
    std::vector<std::string> faults;
    for (const Need& need : needs) {
        if (need.List != list) continue;
        if (std::ranges::none_of(need.Fields,
                                 [&](const std::string& field) { return IsGiven(record, field); }))
            faults.push_back("it needs " + Join(need.Fields, " or ").append(need.Reason));
    }
    for (const std::string_view field : notOfOutcomes) {
        if (list == "Outcome" && record.contains(field))
            faults.push_back(std::string(field) + " does nothing in an outcome");
    }
    for (const auto& [place, field, least, most] : ranges) {
        const std::optional<int32_t> number = place == list ? NumberIn(record, field) : std::nullopt;
        if (!number || (*number >= least && *number <= most)) continue;
        faults.push_back(std::string(field) + " is " + std::to_string(*number) + ", and must be " +
                         (most == anyNumber ? "at least " + std::to_string(least)
                                            : std::to_string(least) + " to " + std::to_string(most)));
    }
    return faults;
}

void CheckBounds(const Place& place, const JsonNode& requirements, const char* lower, const char* upper,
                 Findings& findings) {
    std::map<int32_t, std::pair<std::optional<int32_t>, std::optional<int32_t>>> bounds;
    for (const JsonNode& requirement : requirements) {
        if (!requirement.is_object()) continue;
        const int32_t quality = NumberIn(requirement, "QualityId").value_or(IdIn(requirement, "Quality"));
        auto& [least, most] = bounds[quality];
        if (const auto level = NumberIn(requirement, lower)) least = std::max(least.value_or(0), *level);
        // Data has -1 for none.
        if (const auto level = NumberIn(requirement, upper); level && *level >= 0)
            most = std::min(most.value_or(*level), *level);
    }
    for (const auto& [quality, both] : bounds)
        findings.Add(place + ", Requirements, Quality " + std::to_string(quality),
                     FaultOfBounds(both.first, both.second));
}

std::string FaultOfBounds(std::optional<int32_t> least, std::optional<int32_t> most) {
    if (!least || !most || *least <= *most) return "";
    return "no level is at least " + std::to_string(*least) + " and at most " + std::to_string(*most);
}

}  // namespace vaylorn
