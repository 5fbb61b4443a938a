#include "narrative/text/MilestoneTexts.h"

#include <algorithm>

#include "content/entities/Quality.h"
#include "engine/base/Text.h"
#include "narrative/text/LineTexts.h"
#include "narrative/text/Marks.h"
#include "narrative/text/Sentence.h"
#include "narrative/text/TextFormatUtil.h"

namespace vaylorn {

namespace {

struct Milestone {
    int32_t Level;
    std::string Text;
};

/// The texts of the quality's levels, lowest first.
std::vector<Milestone> MilestonesOf(const Quality& quality) {
    std::vector<Milestone> milestones;
    for (TableEntry& entry : quality.GetLevelTexts()) {
        if (const auto level = ParseInt(entry.Item)) milestones.push_back({*level, std::move(entry.Value)});
    }
    std::stable_sort(milestones.begin(), milestones.end(),
                     [](const Milestone& a, const Milestone& b) { return a.Level < b.Level; });
    return milestones;
}

std::vector<Milestone> EntriesBetween(const Quality& quality, int32_t low, std::optional<int32_t> high) {
    std::vector<Milestone> entries = MilestonesOf(quality);
    std::erase_if(entries,
                  [&](const Milestone& entry) { return entry.Level < low || (high && entry.Level > *high); });
    return entries;
}

std::string ListLine(const std::vector<Milestone>& entries, const Quality& named,
                     const std::string& current) {
    std::string line =
        Sentence(LineTexts::Get().Requirements.MilestoneHeading, {TextFormatUtil::MarkedName(named)});
    line += marks::ListOpen;
    for (const Milestone& entry : entries) {
        line += entry.Text == current ? marks::CurrentItem : marks::OtherItem;
        line += ReplaceAll(entry.Text, marks::Finished, "");
        line += marks::ItemClose;
    }
    return line.append(marks::ListClose);
}

std::string Compose(const Quality& milestones, const Quality& named, std::optional<int32_t> low,
                    std::optional<int32_t> high, int32_t level, size_t most) {
    const int32_t lowest = low.value_or(0);
    std::vector<Milestone> entries = EntriesBetween(milestones, lowest, high);
    if (entries.empty()) {
        const bool isNone = high.value_or(lowest) == 0;
        const RequirementWords& words = LineTexts::Get().Requirements;
        return Sentence(isNone ? words.NeedNoMilestone : words.NeedMilestone,
                        {TextFormatUtil::MarkedName(named)});
    }
    if (entries.size() > most) entries.resize(most);
    return ListLine(entries, named, milestones.FindLevelText(level).value_or(""));
}

}  // namespace

std::string MilestoneRangeText::Between(const Quality& quality, std::optional<int32_t> low,
                                        std::optional<int32_t> high, int32_t level) {
    return ReplaceAll(Compose(quality, quality, low, high, level, 1), marks::MainStory, "");
}

std::string MilestoneListText::Between(const Quality& quality, std::optional<int32_t> low,
                                       std::optional<int32_t> high, int32_t level) {
    return Compose(quality, quality, low, high, level, SIZE_MAX);
}

std::string LinkedMilestoneListText::Between(const Quality& milestones, const Quality& named,
                                             std::optional<int32_t> low, std::optional<int32_t> high,
                                             int32_t level) {
    return Compose(milestones, named, low, high, level, SIZE_MAX);
}

}  // namespace vaylorn
