#pragma once

#include "engine/ui/controls/Dropdown.h"

namespace vaylorn {

/// Goes to the scene that is chosen; in a scene that is not on the list it only tells its name.
class SceneSwitchDropdown final : public Component {
public:
    FIELDS(Component, _dropdown, _label)

    void Start() override;

private:
    void GoTo(int32_t option) const;

    Ref<Dropdown> _dropdown;
    Ref<Label> _label;
};

}  // namespace vaylorn
