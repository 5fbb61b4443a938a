#include "ui/port/PortTypes.h"

#include "engine/objects/World.h"
#include "engine/wiring/Container.h"
#include "ui/port/PortTexts.h"
#include "ui/port/TabToggleHeader.h"
#include "ui/port/market/MarketScreenPresenter.h"
#include "ui/port/menu/LocationMenuPresenter.h"
#include "ui/port/menu/PopupAutoClose.h"
#include "ui/port/prospects/StoryletScreenPresenter.h"
#include "ui/port/prospects/TextListPanelView.h"
#include "ui/port/shipyard/ListSummaryView.h"
#include "ui/port/shipyard/StatComparisonEntryView.h"
#include "ui/port/shipyard/TextLineView.h"
#include "ui/port/shipyard/VesselExchangeScreenPresenter.h"
#include "ui/port/store/EventScreenPresenter.h"
#include "ui/port/store/SmallFormatterView.h"
#include "ui/port/store/UiElementLifecycle.h"
#include "ui/port/store/UiListPool.h"
#include "ui/story/TabbedMenuPresenter.h"

namespace vaylorn {

void RegisterPortTypes() {
    Assets::Register<PortTexts>();
    RegisterComponent<DealButton>();
    RegisterComponent<DropArea>();
    RegisterComponent<ItemDetailDialogView>();
    RegisterComponent<ItemEntryView>();
    RegisterComponent<ItemListSummaryView>();
    RegisterComponent<ListSummaryView>();
    RegisterComponent<LocationMenuEntryView>();
    RegisterComponent<MarketOfferView>();
    RegisterComponent<ModalPopupView>();
    RegisterComponent<PopupAutoClose>();
    RegisterComponent<QuantityStepper>();
    RegisterComponent<SmallFormatterView>();
    RegisterComponent<StatComparisonEntryView>();
    RegisterComponent<TabToggleHeader>();
    RegisterComponent<TextLineView>();
    RegisterComponent<TextListPanelView>();
    RegisterComponent<TradePanelView>();
    RegisterComponent<UiElementLifecycle>();
    RegisterComponent<UiListPool>();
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
