#include "ui/port/prospects/ItemDetailDialogView.h"

#include "narrative/text/InterfaceTexts.h"
#include "narrative/text/Sentence.h"
#include "ui/port/PortTexts.h"

namespace vaylorn {

void ItemDetailDialogView::ShowDelivery(const VentureViewModel& prospect, const Quality& goods) {
    _isDelivery = true;
    _unitPrice = prospect.Price;
    _goods = prospect.QualityName;
    ShowOffer(prospect.Id, prospect.Name, prospect.Text, goods, prospect.Requirements);
    Deal().SetLabel(PortTexts::Get().Prospects.Deliver);
}

void ItemDetailDialogView::SetLimits(int32_t demand, int32_t held) {
    const ProspectTexts& texts = PortTexts::Get().Prospects;
    _stepper->SetLimit(std::min(demand, held));
    ShowTerms(demand > 0 ? Sentence(texts.Wanted, {demand, _goods, _unitPrice, held}) : "");
    if (demand < 1) DisableControls(texts.Delivered);
}

void ItemDetailDialogView::ShowBargain(const MilestoneViewModel& bargain, const Quality& goods) {
    _isDelivery = false;
    _unitPrice = bargain.Price;
    _goods = bargain.QualityName;
    ShowOffer(bargain.Id, bargain.Name, bargain.Text, goods, bargain.Requirements);
    Deal().SetLabel(PortTexts::Get().Market.Buy);
}

void ItemDetailDialogView::SetAvailable(int32_t stock) {
    const ProspectTexts& texts = PortTexts::Get().Prospects;
    _stepper->SetLimit(stock);
    ShowTerms(stock > 0 ? Sentence(texts.InStock, {stock, _goods, _unitPrice}) : "");
    if (stock < 1) DisableControls(texts.SoldOut);
}

void ItemDetailDialogView::Withhold(const std::string& reason) {
    _stepper->SetLimit(0);
    ShowTotal(reason);
}

void ItemDetailDialogView::SetCounts(int64_t load, int32_t capacity) {
    _holdNote = Sentence(PortTexts::Get().Prospects.Load, {load, capacity});
    if (load > capacity) _holdNote = InterfaceTexts::Get().Descriptions.Unmet + _holdNote + "</colour>";
}

void ItemDetailDialogView::DisableControls(const std::string& label) {
    _stepper->SetActive(false);
    Deal().SetLabel(label);
}

void ItemDetailDialogView::StepAmount(bool raise) {
    if (raise || Quantity() > 1) _stepper->AdjustQuantity(raise);
}

void ItemDetailDialogView::ShowTotal(const std::string& refusal) {
    const MarketTexts& texts = PortTexts::Get().Market;
    Deal().SetReady(refusal.empty() && Quantity() > 0);
    if (!IsReady()) return ShowRemark(refusal);
    ShowRemark(Sentence(_isDelivery ? texts.Get : texts.Pay, {Total()}) + _holdNote);
}

}  // namespace vaylorn
