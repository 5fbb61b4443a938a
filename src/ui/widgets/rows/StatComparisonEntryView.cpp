#include "ui/widgets/rows/StatComparisonEntryView.h"

#include "engine/objects/World.h"
#include "narrative/text/Sentence.h"
#include "ui/screens/InterfaceTexts.h"

namespace vaylorn {

void StatComparisonEntryView::Setup(const ShipOffer& offer) {
    const ShipTradeTexts& texts = InterfaceTexts::Get().ShipTrade;
    const int32_t change = offer.TradeIn - offer.Price;
    _picture->SetSprite(offer.Picture);
    _title->SetText(offer.Name);
    _description->SetText(offer.Description);
    _price->SetText(Sentence(texts.Price, {offer.Price, offer.TradeIn}));
    _balance->SetText(Sentence(change < 1 ? texts.ToPay : texts.ToGet, {std::abs(change)}));
    SetLocked(!offer.IsAffordable);
}

void StatComparisonEntryView::AddStat(int32_t slotKind, const std::string& text,
                                      const std::string& comparison) {
    GameObject& row = World::Get().Instantiate(*_stat, _stats);
    const std::vector<Ref<Label>> labels = row.GetAllInChildren<Label>(true);
    labels.at(0)->SetText(text);
    labels.at(1)->SetText(comparison);
    const auto icon = _icons.find(slotKind);
    if (icon != _icons.end()) row.GetInChildren<Image>(true)->SetSprite(icon->second);
    row.SetActive(true);
}

}  // namespace vaylorn
