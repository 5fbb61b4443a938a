#pragma once

#include "ui/port/QuantityStepper.h"
#include "ui/port/prospects/OfferEntryView.h"

namespace vaylorn {

/// Goods that change hands piece by piece: a prospect that is delivered here, or a bargain.
class ItemDetailDialogView final : public OfferEntryView {
public:
    FIELDS(OfferEntryView, _stepper)

    /// Then `SetLimits`.
    void ShowDelivery(const VentureViewModel& prospect, const Quality& goods);
    void SetLimits(int32_t demand, int32_t held);

    /// Then `SetAvailable` and `SetCounts`.
    void ShowBargain(const MilestoneViewModel& bargain, const Quality& goods);
    void SetAvailable(int32_t stock);
    /// From a captain who doesn't meet the conditions.
    void Withhold(const std::string& reason);
    /// With the bargain on board. A hold that would be too full is only warned of.
    void SetCounts(int64_t load, int32_t capacity);

    bool IsSellEntry() const { return _isDelivery; }
    int32_t Quantity() const { return _stepper->Quantity(); }
    int64_t Total() const { return int64_t{_unitPrice} * Quantity(); }
    void ClearQuantity() { _stepper->SetQuantity(0); }
    void StepAmount(bool raise);
    Stream<Unit> Changes() const { return _stepper->Changes(); }

    /// Last of all: why the deal can't be made, or else what it comes to.
    void ShowTotal(const std::string& refusal);

private:
    /// Nothing is left to deliver, or to buy.
    void DisableControls(const std::string& label);

    Ref<QuantityStepper> _stepper;

    bool _isDelivery = false;
    int32_t _unitPrice = 0;
    std::string _goods;
    std::string _holdNote;
};

}  // namespace vaylorn
