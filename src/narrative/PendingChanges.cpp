#include "narrative/PendingChanges.h"

namespace vaylorn {

IPendingChangeQueue::Lines QualityChangeReporterHost::CreateViewModels(IRuleEntryVisitor& text) const {
    Lines lines;
    for (const Shared<RuleEntry>& entry : _pending) {
        if (Shared<TextLineViewModel> line = entry->Accept(text)) lines.push_back(std::move(line));
    }
    return lines;
}

IPendingChangeQueue::Lines QualityChangeReporterHost::CreateViewModelsAndClear(IRuleEntryVisitor& text) {
    Lines lines = CreateViewModels(text);
    Clear();
    return lines;
}

IPendingChangeQueue::Lines QualityChangeReporterHost::TakeChallengeLines(IRuleEntryVisitor& text) {
    Lines lines;
    Entries others;
    for (const Shared<RuleEntry>& entry : std::exchange(_pending, {})) {
        if (!entry.As<RequirementTermEntry>()) {
            others.push_back(entry);
        } else if (Shared<TextLineViewModel> line = entry->Accept(text)) {
            lines.insert(lines.begin(), std::move(line));
        }
    }
    _pending = std::move(others);
    return lines;
}

}  // namespace vaylorn
