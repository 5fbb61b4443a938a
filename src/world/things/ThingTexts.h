#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// What the prompts at the vessel say: texts/Things.
class ThingTexts final : public Asset {
public:
    FIELDS(Asset, Dock, Undock, PortMenu, Kinds, Approach, Leave, Experience, NoScout, NoSuppliesForScout,
           ScoutIsBack)

    static const ThingTexts& Get();

    std::string Dock;
    // In port.
    std::string Undock;
    std::string PortMenu;

    /// What is done with a thing, by its kind; for those that don't say it themselves.
    std::vector<std::string> Kinds;
    // At things where the vessel can lie.
    std::string Approach;
    std::string Leave;

    /// "{}" stands for how much a discovery brings.
    std::string Experience;

    // When there is nobody to send out, or nothing to send with; and when the scout says nothing itself.
    std::string NoScout;
    std::string NoSuppliesForScout;
    std::string ScoutIsBack;
};

}  // namespace vaylorn
