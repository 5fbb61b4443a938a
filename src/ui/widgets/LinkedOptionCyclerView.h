#pragma once

#include "ui/widgets/OptionCyclerView.h"
#include "world/above/IInputDeviceManager.h"

namespace vaylorn {

/// A cycler with a label, as one of several rows.
class LinkedOptionCyclerView final : public OptionCyclerView {
public:
    FIELDS(OptionCyclerView, _label)

    /// `changed` gets the number of each choice that the player steps to.
    void Setup(std::string_view label, std::vector<std::string> choices, int32_t index,
               std::function<void(int32_t)> changed);
    /// This row lies below the other one.
    void LinkRow(const LinkedOptionCyclerView& upper);

    void Awake() override;

private:
    Ref<Label> _label;
    Service<IInputDeviceManager> _devices{this};
};

}  // namespace vaylorn
