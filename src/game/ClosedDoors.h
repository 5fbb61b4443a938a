#pragma once

#include "ai/agents/IAgentSpawner.h"
#include "ui/chart/IChartPresenter.h"
#include "ui/hud/ICharacterStatusPresenter.h"
#include "ui/hud/IDeedNotifier.h"
#include "ui/hud/IHudButtonBarPresenter.h"
#include "ui/hud/IStatusHudPresenter.h"
#include "ui/port/ILocationMenuPresenter.h"
#include "ui/presenters/ISecondaryMenu.h"
#include "ui/story/IEventScreen.h"
#include "world/IAchievementService.h"

namespace vaylorn {

/// Answers for the screens that are not there yet: nothing opens. An interface leaves this file when its real
/// service comes.
class ClosedDoors final : public IEventScreen, public ISecondaryMenu, public IAchievementService {
public:
    void Initialize() override {}
    void Open() override {}
    void OpenStorylet(int32_t) override {}
    void ResumeCurrentStorylet() override {}
    void ResetIfOpenedInPort() override {}
    void ToggleAndActivate() override {}
    void Unlock(int32_t) override {}
    void CheckFlagQuality() override {}
    void ProgressDockStats() override {}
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

class ClosedHud final : public IStatusHudPresenter,
                        public IHudButtonBarPresenter,
                        public ICharacterStatusPresenter,
                        public IDeedNotifier,
                        public ILocationMenuPresenter {
public:
    void Show() override {}
    void Hide() override {}
    void Initialize() override {}
    void CheckDeeds() override {}
    void ResetView() override {}
    void Dispose() override {}
    void RefreshHeader() override {}
    void Open() override {}
    void Close() override {}
    void Show(const LocationMenuData&) override {}
    void OnCellEntered(const ChartCell&) override {}
    void ClearSubscriptions() override {}
    void ShowBadge(int32_t) override {}
    void AddToBadge(int32_t) override {}
    void SetHintsHidden(bool) override {}
    void SpecialSlotRefreshed() override {}
    void ChargeStarted(float) override {}
    void ChargeLost() override {}
    void OverdriveEngaged() override {}
    void WindDownStarted() override {}
    void WindDownCancelled() override {}
    void HeatVented() override {}
    void SetBoostLevel(float) override {}
    void NamedCue(const std::string&) override {}
    void LateralPuff() override {}
    void ScoutLaunched() override {}
    void ShipChanged() override {}
};

/// Nobody else is at sea yet.
class ClosedWaters final : public IAgentSpawner {
public:
    Ref<GameObject> SpawnObject(const Ref<GameObject>&, Vec3F, const Ref<GameObject>&,
                                const std::string&) override {
        return nullptr;
    }
};

}  // namespace vaylorn
