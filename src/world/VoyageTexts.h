#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// What the voyage itself says: texts/Voyage.
class VoyageTexts final : public Asset {
public:
    FIELDS(Asset, SailOn, TurnBack, StepDown, SaveProblemTitle, SaveProblem, EntryProblem)

    static const VoyageTexts& Get() { return *Assets::Load<VoyageTexts>("texts/Voyage"); }

    /// Buttons of outcomes.
    std::string SailOn;
    std::string TurnBack;
    std::string StepDown;

    std::string SaveProblemTitle;
    /// 0 the reason.
    std::string SaveProblem;
    std::string EntryProblem;
};

}  // namespace vaylorn
