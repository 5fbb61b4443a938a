#pragma once

#include "demos/widgets/CheckForwarder.h"
#include "engine/ui/graphics/Label.h"
#include "presentation/input/IInputDeviceService.h"
#include "ui/menus/options/OptionControlViews.h"

namespace vaylorn {

/// Lets a number go down to one limit, which is its first check, and up to another.
class NumberLimits final : public Component, public INumberChecks {
public:
    FIELDS(Component, Lowest, Highest)

    int32_t Lowest = 0;
    int32_t Highest = 0;

    bool CheckFirst(int32_t number) const override { return number >= Lowest; }
    bool CheckSecond(int32_t number) const override { return number <= Highest; }
};

/// Counts with the keys of the tabs, through the binder beside it, as far as its checks allow. The count is
/// `StaticValueReset::Value`, and the `PersistentDataManager` keeps it for the next start.
class Tally final : public Component {
public:
    FIELDS(Component, Caption, Checks, Name, FilesPrefab, StrideView, StrideName, Strides)

    Ref<Label> Caption;
    Ref<INumberChecks> Checks;
    /// Stands before the count.
    std::string Name;
    /// With the manager, of which there may be only one, however often the scene comes.
    Ref<GameObject> FilesPrefab;
    /// Offers to count in ones, in twos and so on, by these words.
    Ref<DropdownOptionView> StrideView;
    std::string StrideName;
    std::vector<std::string> Strides;

    void Start() override;
    void Update() override;

private:
    void Step(int32_t step) const;

    Service<IInputDeviceService> _input{this};
    std::optional<int32_t> _shown;
    int32_t _stride = 1;
};

}  // namespace vaylorn
