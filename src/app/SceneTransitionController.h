#pragma once

#include "app/WorldServices.h"
#include "chart/IGameConfiguration.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "ui/above/IChartCellTracker.h"
#include "world/above/IDialogService.h"
#include "world/above/IStatusHudPresenter.h"
#include "world/captain/IAchievementService.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// Brings the world up when the game scene starts: the region of the character, the services that run there,
/// and the vessel.
class SceneTransitionController final : public Component {
public:
    FIELDS(Component)

    void Construct(ICharacterProvider& characters, IVesselProvider& vessels, WorldServices& world,
                   IChartCellTracker& cells, IStatusHudPresenter& hud, IAchievementService& achievements,
                   IKnownQualities& known, IGameConfiguration& configuration, IGameState& state,
                   IDialogService& dialogs);

    void Start() override;

private:
    void Setup(CharacterEquipmentModel& character);
    void RepairStoredPlace(ChartRingData& charts) const;
    void PlaceVessel(CharacterEquipmentModel& character);

    ICharacterProvider* _characters = nullptr;
    IVesselProvider* _vessels = nullptr;
    WorldServices* _world = nullptr;
    IChartCellTracker* _cells = nullptr;
    IStatusHudPresenter* _hud = nullptr;
    IAchievementService* _achievements = nullptr;
    IKnownQualities* _known = nullptr;
    IGameConfiguration* _configuration = nullptr;
    IGameState* _state = nullptr;
    IDialogService* _dialogs = nullptr;
};

}  // namespace vaylorn
