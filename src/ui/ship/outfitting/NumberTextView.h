#pragma once

#include "state/IGameState.h"
#include "ui/ButtonPromptBar.h"
#include "ui/widgets/CountGauge.h"
#include "ui/widgets/LabelButtonItemView.h"

namespace vaylorn {

/// Sorts things into those that are kept and those that go, against the room that there is.
class NumberTextView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _title, _text, _headings, _gauge, _kept, _discarded, _cancel, _confirm, _prompts)

    void Setup(int32_t maximum, bool canConfirm);
    void SetValue(int32_t value) {
        _value = value;
        ShowValue(value);
    }
    int32_t Value() const { return _value; }
    /// What the value would become.
    void ShowValue(int32_t value);
    void SetInteractable(bool canConfirm) { _confirm->SetInteractable(canConfirm); }

    Button& CancelButton() const { return _cancel->Button(); }
    Button& ConfirmButton() const { return _confirm->Button(); }
    Transform& KeptParent() const { return *_kept; }
    Transform& DiscardedParent() const { return *_discarded; }
    ButtonPromptBar& Prompts() const { return *_prompts; }

private:
    Ref<Label> _title;
    Ref<Label> _text;
    /// Of both places.
    std::vector<Ref<Label>> _headings;
    Ref<CountGauge> _gauge;
    Ref<Transform> _kept;
    Ref<Transform> _discarded;
    Ref<LabelButtonItemView> _cancel;
    Ref<LabelButtonItemView> _confirm;
    Ref<ButtonPromptBar> _prompts;

    Service<IGameState> _state{this};
    int32_t _maximum = 0;
    int32_t _value = 0;
};

}  // namespace vaylorn
