#include "ui/port/InterfaceForwarders.h"

#include "chart/libraries/EquipmentItem.h"

namespace vaylorn {

void InterfaceForwarders::RefreshAll(std::initializer_list<ScreenId> screens) {
    for (const ScreenId screen : screens) {
        const auto found = _screens.find(screen);
        if (found != _screens.end() && found->second) found->second->RefreshIfOpen();
    }
}

void InterfaceForwarders::ReturnToOutfitting() {
    const auto found = _screens.find(ScreenId::Outfitting);
    if (found == _screens.end() || !found->second || !found->second->IsOpen()) return;
    found->second->RefreshIfOpen();
    found->second->Open();
}

std::vector<Ref<EquipmentItem>> InterfaceForwarders::GetItems() const {
    const auto found = _screens.find(ScreenId::Outfitting);
    const Ref<ISpareItemSource> source =
        found == _screens.end() ? nullptr : found->second.As<ISpareItemSource>();
    return source ? source->GetItems() : std::vector<Ref<EquipmentItem>>();
}

void InterfaceForwarders::Refresh() {
    // Fittings change what the shipyard compares, and by the hull what it pays for the old ship.
    RefreshAll({ScreenId::Market, ScreenId::VesselExchange});
    ReturnToOutfitting();
}

void InterfaceForwarders::NotifyMarketTrade() {
    RefreshAll({ScreenId::Outfitting, ScreenId::GroupedList});
    // Its goods stay as the player has set them.
    const auto market = _screens.find(ScreenId::Market);
    if (market != _screens.end() && market->second) market->second->RefreshHeader();
}

void InterfaceForwarders::RefreshCounters() { RefreshAll({ScreenId::Outfitting, ScreenId::Transfer}); }

void InterfaceForwarders::NotifyDiscardClosed() {
    RefreshAll({ScreenId::Market, ScreenId::Transfer, ScreenId::VesselExchange});
    ReturnToOutfitting();
}

void InterfaceForwarders::RefreshVesselScreens() {
    RefreshAll({ScreenId::Outfitting, ScreenId::VesselExchange});
}

void InterfaceForwarders::NotifyOutcome() {
    RefreshAll({ScreenId::Outfitting, ScreenId::GroupedList, ScreenId::CharacterSheet, ScreenId::Journal,
                ScreenId::ItemGrid});
}

void InterfaceForwarders::RefreshIndicators() { RefreshAll({ScreenId::Outfitting}); }

void InterfaceForwarders::CloseOthers(ScreenId kept) {
    for (const auto& [screen, presenter] : _screens) {
        if (IsMainScreen(screen) && screen != kept && presenter) presenter->MakeWay();
    }
}

}  // namespace vaylorn
