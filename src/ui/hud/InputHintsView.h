#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "presentation/input/IInputDeviceService.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// In the order in which they stand.
enum class HudButton { Outfitting, Character, Journal, Chart, Hold, Menu, Report };

/// The buttons that open the ship's screens. Each tells what it opens, and with which key.
class InputHintsView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _group, _buttons, _indicator, _toggles)

    Button& GetButton(HudButton button) const;
    void SetUsable(HudButton button, bool isUsable);
    void SetLocked(bool isLocked);
    /// Something on board is beyond the captain.
    void SetIndicator(bool isShown) { _indicator->SetActive(isShown); }
    /// The sign that hints are shown.
    void SetTogglesActive(bool areActive);
    void BindHints();

private:
    Ref<CanvasGroup> _group;
    std::vector<Ref<Button>> _buttons;
    Ref<GameObject> _indicator;
    std::vector<Ref<GameObject>> _toggles;

    Service<IInputDeviceService> _input{this};
};

}  // namespace vaylorn
