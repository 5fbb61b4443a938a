#include "ui/port/PortTypes.h"

#include "engine/objects/World.h"
#include "engine/wiring/Container.h"
#include "ui/port/EventScreenPresenter.h"
#include "ui/port/PortTexts.h"
#include "ui/port/VesselExchangeScreenPresenter.h"
#include "ui/port/market/MarketScreenPresenter.h"
#include "ui/port/menu/LocationMenuPresenter.h"
#include "ui/port/prospects/StoryletScreenPresenter.h"
#include "ui/story/TabbedMenuPresenter.h"

namespace vaylorn {

void RegisterPortTypes() {
    Assets::Register<PortTexts>();
    RegisterComponent<DealButton>();
    RegisterComponent<ItemDetailDialogView>();
    RegisterComponent<ItemEntryView>();
    RegisterComponent<ItemListSummaryView>();
    RegisterComponent<LocationMenuEntryView>();
    RegisterComponent<MarketOfferView>();
    RegisterComponent<ModalPopupView>();
    RegisterComponent<QuantityStepper>();
    RegisterComponent<TradePanelView>();
}

void BindPortServices(Container& services) {
    services.Bind<BasketTrader>();
    services.Bind<EventScreenPresenter>();
    services.Bind<MarketScreenPresenter>();
    services.Bind<StoryletScreenPresenter>();
    services.Bind<VesselExchangeScreenPresenter>();
    services.Bind<LocationMenuPresenter>().As<ILocationMenuPresenter, IPopup>();
}

}  // namespace vaylorn
