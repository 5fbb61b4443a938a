#pragma once

#include "engine/wiring/Container.h"
#include "ui/PanelModeSwitcher.h"
#include "ui/menus/IReportSourceView.h"
#include "ui/menus/PauseMenuPresenter.h"
#include "world/above/IChartPresenter.h"
#include "world/above/IUpgradeScreenService.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// The screens that the HUD opens, and the vessel. They are asked for late: many of them tell the HUD
/// something, too. What is missing is null.
class HudScreens {
public:
    explicit HudScreens(Container& services) : _services(services) {}

    /// One of the tabs.
    IScreenPresenter* Side(ScreenId screen) const {
        const auto* switcher = _services.Find<PanelModeSwitcher>();
        const int32_t tab = static_cast<int32_t>(screen) - static_cast<int32_t>(ScreenId::Outfitting);
        return switcher ? switcher->Find(tab) : nullptr;
    }
    IChartPresenter* Chart() const { return _services.Find<IChartPresenter>(); }
    IUpgradeScreenService* Upgrades() const { return _services.Find<IUpgradeScreenService>(); }
    PauseMenuPresenter* PauseMenu() const { return _services.Find<PauseMenuPresenter>(); }
    IBugReportScreen* Reports() const { return _services.Find<IBugReportScreen>(); }
    /// Empty outside of a world.
    Ref<IPlayerVessel> Vessel() const {
        const auto* vessels = _services.Find<IVesselProvider>();
        return vessels ? vessels->Vessel() : nullptr;
    }

private:
    Container& _services;
};

}  // namespace vaylorn
