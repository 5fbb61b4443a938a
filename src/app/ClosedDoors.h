#pragma once

#include "game/SceneFlow.h"
#include "ui/chart/IChartPresenter.h"
#include "ui/creation/ISceneLoadingController.h"
#include "ui/creation/IStoryletBranchesPresenter.h"
#include "ui/ship/ISecondaryMenu.h"

namespace vaylorn {

/// Answers for the screens that are not there yet: nothing opens. An interface leaves this file when its real
/// service comes.
class ClosedDoors final : public ISecondaryMenu {
public:
    void ToggleAndActivate() override {}
};

/// A character stays as it was made, and a lost one leads back to the title.
class ClosedCreation final : public IStoryletBranchesPresenter, public ISceneLoadingController {
public:
    void Open(const Shared<CharacterEquipmentModel>&, std::function<void()> finished, bool,
              const Shared<CharacterEquipmentModel>&) override {
        finished();
    }
    void BeginCreationFlow() override { EnterScene(SceneNames::Title); }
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

}  // namespace vaylorn
