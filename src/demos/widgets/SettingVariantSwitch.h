#pragma once

#include "engine/ui/controls/ControlEvent.h"
#include "state/IGameSettings.h"

namespace vaylorn {

/// Sets something one way or the other with the second display option.
class SettingVariantSwitch final : public Component {
public:
    FIELDS(Component, _whenOn, _whenOff)

    void Update() override {
        const bool isOn = _settings->VerticalSync() > 0;
        if (_applied == isOn) return;
        _applied = isOn;
        (isOn ? _whenOn : _whenOff).Run();
    }

private:
    FileCall _whenOn;
    FileCall _whenOff;

    Service<IGameSettings> _settings{this};
    /// Absent before the first time.
    std::optional<bool> _applied;
};

}  // namespace vaylorn
