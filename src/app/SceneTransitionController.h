#pragma once

#include "app/WorldServices.h"
#include "chart/IGameConfiguration.h"
#include "engine/objects/Component.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "ui/above/IChartCellTracker.h"
#include "world/above/IDialogService.h"
#include "world/above/IStatusHudPresenter.h"
#include "world/captain/IAchievementService.h"

namespace vaylorn {

/// Brings the world up when the game scene starts: the region of the character, the services that run there,
/// and the vessel.
class SceneTransitionController final : public Component {
public:
    FIELDS(Component)

    void Start() override;

private:
    void Setup(CharacterEquipmentModel& character);
    void RepairStoredPlace(ChartRingData& charts) const;
    void PlaceVessel(CharacterEquipmentModel& character);

    Service<ICharacterProvider> _characters{this};
    Service<WorldServices> _world{this};
    Service<IChartCellTracker> _cells{this};
    Service<IStatusHudPresenter> _hud{this};
    Service<IAchievementService> _achievements{this};
    Service<IKnownQualities> _known{this};
    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _state{this};
    Service<IDialogService> _dialogs{this};
};

}  // namespace vaylorn
