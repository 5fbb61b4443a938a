#pragma once

#include "content/CategoryCodes.h"
#include "narrative/viewmodels/QualityViewModels.h"

// What the view models have in common.

namespace vaylorn {

/// The texts of their levels are the entries of the journal.
inline bool IsJournal(const Quality& quality) {
    return quality.Category == Categories::Journal || quality.Category == Categories::JournalEntry;
}

/// The lines for all requirements that ask something of the character; those on hidden qualities only for
/// somebody who wants to know why, and not for the player.
template <class Requirements>
std::vector<RequirementLineViewModel> RequirementLines(const Requirements& requirements,
                                                       const SessionStateModel& character,
                                                       const QualityChangeText& text,
                                                       bool withHidden = false) {
    std::vector<RequirementLineViewModel> lines;
    for (const auto& requirement : requirements) {
        const bool hasBound = requirement->ResolveLowerBound(&character).has_value() ||
                              requirement->ResolveUpperBound(&character).has_value();
        if (hasBound && (withHidden || requirement->Quality->Category != Categories::Hidden)) {
            lines.emplace_back(*requirement, character, text);
        }
    }
    return lines;
}
template <class Requirement>
std::vector<RequirementLineViewModel> RequirementLines(const List<Shared<Requirement>>& requirements,
                                                       const SessionStateModel& character,
                                                       const QualityChangeText& text,
                                                       bool withHidden = false) {
    if (!requirements) return {};
    return RequirementLines(std::vector<Shared<Requirement>>(requirements.begin(), requirements.end()),
                            character, text, withHidden);
}

}  // namespace vaylorn
