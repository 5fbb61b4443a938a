#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// How many of something: typed, or stepped up and down. It holds a whole number from 0 to its limit,
/// whatever is typed.
class QuantityStepper final : public UiViewBase {
public:
    FIELDS(UiViewBase, _less, _field, _more, _deal)

    /// As much as the field has room for.
    static constexpr int32_t Unlimited = 9999;

    int32_t Quantity() const { return _quantity; }
    /// These two tell nobody.
    void SetQuantity(int32_t quantity);
    /// At 0 its controls are off.
    void SetLimit(int32_t limit);

    /// For keys and sticks: a step for each press, and for one that is held no more than so many a second.
    void AdjustQuantity(bool raise);
    /// When the player has changed it.
    Stream<Unit> Changes() const { return _changes.AsStream(); }

    void Awake() override;

private:
    void Change(int32_t quantity);
    void OnTyped(const std::string& text);

    Ref<Button> _less;
    Ref<InputField> _field;
    Ref<Button> _more;
    /// Enter leads on to it.
    Ref<Button> _deal;

    int32_t _quantity = 0;
    int32_t _limit = Unlimited;
    double _pausedUntil = 0;
    Subject<> _changes;
};

}  // namespace vaylorn
