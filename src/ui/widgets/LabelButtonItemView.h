#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// A button with a text that somebody puts into a list or dialog.
class LabelButtonItemView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _button, _label)

    std::string Text() const { return _label->Text(); }
    /// The object is called so, too: recorded players click by name.
    void SetLabel(std::string_view text) {
        _label->SetText(text);
        Object().Name = text;
    }
    vaylorn::Button& Button() const { return *_button; }
    ControlEvent<>& Clicks() const { return _button->Clicked(); }
    void SetInteractable(bool isInteractable) { _button->SetInteractable(isInteractable); }

    void Awake() override { SoundClicks(_button); }

private:
    Ref<vaylorn::Button> _button;
    Ref<Label> _label;
};

}  // namespace vaylorn
