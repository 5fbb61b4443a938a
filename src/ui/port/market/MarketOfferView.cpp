#include "ui/port/market/MarketOfferView.h"

#include "engine/base/Text.h"
#include "narrative/text/Sentence.h"
#include "ui/port/PortTexts.h"

namespace vaylorn {

namespace {

constexpr float lockedAlpha = 0.7f;

}  // namespace

void MarketOfferView::Setup(const Shared<MarketOffer>& offer, bool isBuying) {
    Unbind();
    _offer = offer;
    _isBuying = isBuying;
    const Quality& goods = *offer->Quality;
    // Recorded players click by name.
    Object().Name = goods.Name.value_or("");
    _name->SetText(Object().Name);
    _picture->Show(goods.Text4.value_or(""), goods.Number7, goods.Category);
    _deal->SetLabel(isBuying ? PortTexts::Get().Market.Buy : PortTexts::Get().Market.Sell);
    Listen(_stepper->Changes(), [this] { ShowTotal(); });
    ShowTotal();
    BindTooltips();
}

void MarketOfferView::SetupLocked(const Shared<MarketOffer>& offer, int32_t count) {
    Setup(offer, false);
    ShowTerms(PortTexts::Get().Market.InUse, count);
    _stepper->SetLimit(0);
    SetLocked(true);
    _group->SetAlpha(lockedAlpha);
}

void MarketOfferView::BindTooltips() {
    const Quality& goods = *_offer->Quality;
    const std::string name = goods.Name.value_or(""), text = Texts().DescribeQuality(goods);
    Tooltips().BindEntry(_picture->Object(), name, text, goods.Category);
    Tooltips().BindSelected(Button->Object(), name, text, goods.Category);
}

void MarketOfferView::SetCount(int32_t count, bool isInHold) {
    const MarketTexts& texts = PortTexts::Get().Market;
    ShowTerms(isInHold ? texts.InHold : texts.InStore, count);
    if (_isBuying) return;
    _stepper->SetLimit(count);
    ShowTotal();
}

void MarketOfferView::ShowTerms(const std::string& countPattern, int32_t count) {
    const std::string price = Sentence(PortTexts::Get().Market.Price,
                                       {UnitPrice(), ToLower(_offer->SecondQuality->Name.value_or(""))});
    _terms->SetText(count > 0 ? Sentence(countPattern, {price, count}) : price);
}

void MarketOfferView::ClearQuantity() {
    _stepper->SetQuantity(0);
    ShowTotal();
}

void MarketOfferView::ShowTotal() {
    const int32_t quantity = _stepper->Quantity();
    _total->SetText(quantity > 0 ? std::to_string(int64_t{UnitPrice()} * quantity) : "");
    _deal->SetReady(quantity > 0);
}

}  // namespace vaylorn
