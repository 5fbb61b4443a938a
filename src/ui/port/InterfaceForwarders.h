#pragma once

#include "ui/port/IPresenterHub.h"

namespace vaylorn {

class InterfaceForwarders final : public IPresenterHub {
public:
    void Register(ScreenId screen, IScreenPresenter& presenter) override { _screens[screen] = presenter; }

    void Refresh() override;
    void NotifyMarketTrade() override;
    void RefreshCounters() override;
    void NotifyDiscardClosed() override;
    void RefreshVesselScreens() override;
    void NotifyOutcome() override;
    void RefreshIndicators() override;
    void CloseOthers(ScreenId kept) override;
    std::vector<Ref<EquipmentItem>> GetItems() const override;

private:
    void RefreshAll(std::initializer_list<ScreenId> screens);
    /// Builds it anew and gives it the focus, if it is open.
    void ReturnToOutfitting();

    std::map<ScreenId, Ref<IScreenPresenter>> _screens;
};

}  // namespace vaylorn
