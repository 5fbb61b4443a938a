#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/events/EventStreams.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// A button with a text and a sound of its own.
class ClipButtonItemView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _button, _label, _clip)

    std::string Text() const { return _label->Text(); }
    void SetLabel(std::string_view text) { _label->SetText(text); }
    vaylorn::Button& Button() const { return *_button; }
    ControlEvent<>& Clicks() const { return _button->Clicked(); }
    Stream<Unit> Selects() const { return EventsOf(_button->Object()).Selects(); }
    void SetInteractable(bool isInteractable) { _button->SetInteractable(isInteractable); }

    void Start() override {
        if (_clip) Listen(Clicks(), [this] { Sounds().PlayThrottledClip(_clip, false); });
    }

private:
    Ref<vaylorn::Button> _button;
    Ref<Label> _label;
    Ref<AudioClip> _clip;
};

}  // namespace vaylorn
