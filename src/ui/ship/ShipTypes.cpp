#include "ui/ship/ShipTypes.h"

#include "engine/objects/World.h"
#include "engine/wiring/Container.h"
#include "ui/PanelModeSwitcher.h"
#include "ui/port/InterfaceForwarders.h"
#include "ui/ship/CharacterSheetScreenPresenter.h"
#include "ui/ship/ExpandableEntryView.h"
#include "ui/ship/GroupedListScreenPresenter.h"
#include "ui/ship/ItemGridScreenPresenter.h"
#include "ui/ship/ItemIconCellView.h"
#include "ui/ship/ItemIconView.h"
#include "ui/ship/QualityDetailRows.h"
#include "ui/ship/QualityJournalPresenter.h"
#include "ui/ship/QualityRowsView.h"
#include "ui/ship/ScrollTargetView.h"
#include "ui/ship/ScrollingPanelView.h"
#include "ui/ship/ShipTexts.h"
#include "ui/ship/ToggleRowView.h"
#include "ui/ship/outfitting/HoldWatcher.h"
#include "ui/ship/outfitting/IconEntryView.h"
#include "ui/ship/outfitting/ListDetailPresenter.h"
#include "ui/ship/outfitting/NumberTextView.h"
#include "ui/ship/outfitting/OutfittingTexts.h"
#include "ui/ship/outfitting/SlotEntryView.h"
#include "ui/ship/outfitting/UiEntryView.h"

namespace vaylorn {

namespace {

template <class Screen>
auto BindScreen(Container& services, ScreenId id) {
    return services.Bind<Screen>().Then(
        [&services, id](Screen& screen) { services.Resolve<IPresenterHub>().Register(id, screen); });
}

std::unique_ptr<PanelModeSwitcher> MakeTabs(Container& services) {
    const std::vector<Ref<IScreenPresenter>> tabs = {
        services.Resolve<ListDetailPresenter>(), services.Resolve<CharacterSheetScreenPresenter>(),
        services.Resolve<QualityJournalPresenter>(), services.Resolve<ItemGridScreenPresenter>(),
        services.Resolve<GroupedListScreenPresenter>()};
    return std::make_unique<PanelModeSwitcher>(
        tabs, services.Resolve<IMainUiView>(), services.Resolve<IInputDeviceService>(),
        services.Resolve<IScreenStack>(), services.Resolve<IGameState>());
}

}  // namespace

void RegisterShipTypes() {
    Assets::Register<OutfittingTexts>();
    Assets::Register<ShipTexts>();
    RegisterComponent<EquipmentSlotGrid>();
    RegisterComponent<EquipmentSlotView>();
    RegisterComponent<ExpandableEntryView>();
    RegisterComponent<HoldWatcher>();
    RegisterComponent<IconEntryView>();
    RegisterComponent<ItemIconCellView>();
    RegisterComponent<ItemIconView>();
    RegisterComponent<LinkedToggleRowView>();
    RegisterComponent<MarkedTextView>();
    RegisterComponent<NumberTextView>();
    RegisterComponent<QualityLabelRowView>();
    RegisterComponent<QualityLevelRowView>();
    RegisterComponent<QualityRowsView>();
    RegisterComponent<ScrollTargetView>();
    RegisterComponent<ScrollingPanelView>();
    RegisterComponent<ShipFigure>();
    RegisterComponent<SlotEntryView>();
    RegisterComponent<StatLineView>();
    RegisterComponent<ToggleRowView>();
    RegisterComponent<UiEntryView>();
}

void BindShipServices(Container& services) {
    BindScreen<ListDetailPresenter>(services, ScreenId::Outfitting).As<ISecondaryMenu>();
    BindScreen<CharacterSheetScreenPresenter>(services, ScreenId::CharacterSheet);
    BindScreen<QualityJournalPresenter>(services, ScreenId::Journal);
    BindScreen<ItemGridScreenPresenter>(services, ScreenId::ItemGrid);
    BindScreen<GroupedListScreenPresenter>(services, ScreenId::GroupedList);
    services.Bind<PanelModeSwitcher>().From([](Container& made) { return MakeTabs(made); });
}

}  // namespace vaylorn
