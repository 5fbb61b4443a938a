#pragma once

#include "world/captain/SessionCharacter.h"

namespace vaylorn {

/// Qualities that pass to the heir together, as far as the allowance reaches.
struct InheritedGroup : Described {
    FIELDS(Described, Caption, VariantCaption, QualityIds)
    /// After a loss, and after a captain who has stepped down.
    std::string Caption, VariantCaption;
    /// The last ones come first.
    std::vector<int32_t> QualityIds;
};

/// What an heir begins with, and the words for it: data/Succession.
class Succession final : public Asset {
public:
    FIELDS(Asset, Start, Allowance, Groups, GoalHeading, HeirName, Part, Purse, Rank)

    static const Succession& Get() { return *Assets::Load<Succession>("data/Succession"); }

    /// Before anything is inherited.
    Ref<SessionCharacter> Start;
    /// How many levels of each group a captain can leave.
    int32_t Allowance = 0;
    std::vector<InheritedGroup> Groups;
    /// The heading of the qualities that say what a captain wants.
    std::string GoalHeading;

    /// Until the player gives one.
    std::string HeirName;
    /// For what is passed on in part: its name, what is left and what there was.
    std::string Part;
    // "{0}" is the number.
    std::string Purse, Rank;
};

}  // namespace vaylorn
