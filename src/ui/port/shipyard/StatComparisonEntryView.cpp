#include "ui/port/shipyard/StatComparisonEntryView.h"

#include "engine/base/Text.h"
#include "engine/objects/World.h"
#include "narrative/text/InterfaceTexts.h"
#include "narrative/text/Sentence.h"
#include "world/vessel/PlayerShipAssembler.h"

namespace vaylorn {

void StatComparisonEntryView::Setup(const ShipOffer& offer, std::function<void()> chosen) {
    Unbind();
    // Recorded players click by name.
    Object().Name = offer.Name;
    const ShipTradeTexts& texts = InterfaceTexts::Get().ShipTrade;
    const int32_t change = offer.TradeIn - offer.Price;
    _picture->SetSprite(offer.Picture);
    _title->SetText(offer.Name);
    _description->SetText(offer.Description);
    _price->SetText(Sentence(texts.Price, {offer.Price, offer.TradeIn}));
    _balance->SetText(Sentence(change < 1 ? texts.ToPay : texts.ToGet, {std::abs(change)}));
    if (!offer.IsAffordable) _balance->SetText(Sentence(texts.TooDear, {-change}));
    ShowFigures(offer.Figures, offer.PresentFigures);
    SetLocked(!offer.IsAffordable);
    SoundClicks(Button);
    // The rows that count the slots have it for the mouse.
    Tooltips().BindSelected(Button->Object(), offer.Name, texts.SlotsNote, 0);
    if (chosen) Listen(Clicks(), std::move(chosen));
}

void StatComparisonEntryView::ShowFigures(const ShipFigures& offered, const ShipFigures& present) {
    const auto compared = [&]<class Figure>(Figure ShipFigures::*figure) {
        const auto now = static_cast<float>(present.*figure), then = static_cast<float>(offered.*figure);
        return ToText(then) + " " + PlayerShipAssembler::FormatStatDelta(now, then, false, false);
    };
    _figures->SetText(Sentence(InterfaceTexts::Get().ShipTrade.Figures,
                               {compared(&ShipFigures::Hull), compared(&ShipFigures::Hold),
                                compared(&ShipFigures::Berths), compared(&ShipFigures::FuelFactor)}));
}

void StatComparisonEntryView::RegisterTooltip(GameObject& row, int32_t slotKind, const std::string& text) {
    Tooltips().BindEntry(row, text, InterfaceTexts::Get().ShipTrade.SlotsNote, slotKind);
}

void StatComparisonEntryView::AddStat(int32_t slotKind, const std::string& text,
                                      const std::string& comparison) {
    GameObject& row = World::Get().Instantiate(*_stat, _stats);
    const std::vector<Ref<Label>> labels = row.GetAllInChildren<Label>(true);
    labels.at(0)->SetText(text);
    labels.at(1)->SetText(comparison);
    const auto icon = _icons.find(slotKind);
    if (icon != _icons.end()) row.GetInChildren<Image>(true)->SetSprite(icon->second);
    RegisterTooltip(row, slotKind, text);
    row.SetActive(true);
}

}  // namespace vaylorn
