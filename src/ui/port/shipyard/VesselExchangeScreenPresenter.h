#pragma once

#include "engine/base/Random.h"
#include "ui/port/CounterPresenter.h"
#include "ui/port/shipyard/StatComparisonEntryView.h"
#include "ui/port/shipyard/TextLineView.h"
#include "world/trade/TradeRules.h"
#include "world/vessel/IVesselProvider.h"
#include "world/vessel/fittings/IVesselStatSource.h"

namespace vaylorn {

/// The shipyard: the ships of a stall, each held against the player's own. Choosing one trades the old ship
/// in at once, and asks what the new one is to be called.
class VesselExchangeScreenPresenter final : public CounterPresenter {
public:
    FIELDS(CounterPresenter)

    VesselExchangeScreenPresenter(ITradeRules& trade, IVesselStatSource& ships, IEquipmentService& equipment,
                                  IRandomSource& random)
        : CounterPresenter(ScreenId::VesselExchange, "Shipyard"),
          _trade(trade),
          _ships(ships),
          _equipment(equipment),
          _random(random) {}

    void Open(const Shared<MarketStall>& stall);
    void Open() override { Open(Shared<MarketStall>(_stall)); }

protected:
    Parts Build(Transform& parent) override;
    void ShowPrompts(ButtonPromptBar& prompts) override;
    void OnClosed() override;

private:
    /// Empty for whoever has lost her to a story.
    Shared<Quality> PresentShip() const { return _vessels->GetShipPossessionQuality(); }
    bool IsAffordable(const MarketOffer& offer) const;
    /// What the character would have with that ship in place of the present one.
    ShipFigures FiguresOf(const Quality& ship) const;
    StatComparisonEntryView& AddEntry(const Shared<MarketOffer>& offer, Transform& parent);

    void ExchangeVessel(const MarketOffer& offer);
    void OpenNamingDialog();
    void NameShip(const std::string& name) const;
    void ConfirmName();
    void CloseNamingDialog();

    ITradeRules& _trade;
    IVesselStatSource& _ships;
    IEquipmentService& _equipment;
    IRandomSource& _random;
    Service<IVesselProvider> _vessels{this};

    Shared<MarketStall> _stall;
    Ref<TextLineView> _namingDialog;
    std::vector<Ref<StatComparisonEntryView>> _offers;
};

}  // namespace vaylorn
