#pragma once

#include "chart/IGameConfiguration.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/audio/ISoundCueService.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "world/captain/IAchievementService.h"
#include "world/hints/ITutorialTriggers.h"
#include "world/things/docks/DockMessageTable.h"
#include "world/things/docks/DockPoint.h"
#include "world/things/messages/IMessageService.h"
#include "world/vessel/IVesselCueSink.h"

namespace vaylorn {

/// The first sight of each port: the crew takes heart.
class DockFirstApproachTrigger final : public Component {
public:
    FIELDS(Component, Dock, MessageTable)

    Ref<DockPoint> Dock;
    Ref<DockMessageTable> MessageTable;

    void Start() override;
    void OnTriggerEnter(Collider& other) override;

private:
    void Reward(CharacterEquipmentModel& character);
    /// Each kind of region counts its own docks.
    void CountDock(CharacterEquipmentModel& character) const;
    Routine ShowMessage();

    Service<IMessageService> _messages{this};
    Service<IRandomSource> _random{this};
    Service<ICharacterProvider> _characters{this};
    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _state{this};
    Service<IKnownQualities> _known{this};
    Service<ISoundCueService> _sounds{this};
    Service<ITutorialTriggers> _tutorials{this};
    Service<IAchievementService> _achievements{this};
    Service<IVesselCueSink> _instruments{this};
};

}  // namespace vaylorn
