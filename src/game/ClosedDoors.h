#pragma once

#include "ui/chart/IChartPresenter.h"
#include "ui/port/ILocationMenuPresenter.h"
#include "ui/presenters/ISecondaryMenu.h"
#include "world/IAchievementService.h"

namespace vaylorn {

/// Answers for the screens that are not there yet: nothing opens. An interface leaves this file when its real
/// service comes.
class ClosedDoors final : public ISecondaryMenu, public IAchievementService {
public:
    void ToggleAndActivate() override {}
    void Unlock(int32_t) override {}
    void CheckFlagQuality() override {}
    void ProgressDockStats() override {}
    void CheckQuartet() override {}
};

class ClosedChart final : public IChartPresenter {
public:
    void Initialize() override {}
    void Dispose() override {}
    void Toggle() override {}
    void RepaintFog() override {}
    void AddKnownRecords(const std::vector<ChartMarker>&, bool) override {}
    const std::vector<ChartMarker>& KnownRecords() const override { return _none; }
    void AddWorldObjectMarkers(const std::vector<Ref<InteractableBase>>&, int32_t, bool) override {}
    void RemoveWorldObjectMarker(const Ref<InteractableBase>&) override {}
    void SetMarkerState(const Ref<InteractableBase>&, int32_t) override {}

private:
    std::vector<ChartMarker> _none;
};

class ClosedPort final : public ILocationMenuPresenter {
public:
    void Show(const LocationMenuData&) override {}
    void Close() override {}
};

}  // namespace vaylorn
