#pragma once

#include "engine/objects/Component.h"
#include "engine/reactive/ReactiveProperty.h"

namespace vaylorn {

/// Base of everything in a region that the vessel can find.
class InteractableBase : public Component {
public:
    FIELDS(Component, DisplayName, Description, StateCode, LocationKey, Charted)

    std::string DisplayName;
    std::string Description;
    /// How the chart marks it; 9 not at all.
    int32_t StateCode = 0;
    /// The place that it stands for.
    std::string LocationKey;
    /// It has its mark on the chart, or is about to get it.
    bool Charted = false;
    /// The player has reached it.
    ReactiveProperty<bool> Discovered;

    void SetDiscovered(bool isDiscovered) { Discovered.Set(isDiscovered); }
};

}  // namespace vaylorn
