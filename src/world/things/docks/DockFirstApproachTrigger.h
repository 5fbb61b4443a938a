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

    void Construct(IMessageService& messages, IRandomSource& random, ICharacterProvider& characters,
                   IGameConfiguration& configuration, IGameState& state, IKnownQualities& known,
                   ISoundCueService& sounds, ITutorialTriggers& tutorials, IAchievementService& achievements,
                   IVesselCueSink& instruments);

    void OnTriggerEnter(Collider& other) override;

private:
    void Reward(CharacterEquipmentModel& character);
    /// Each kind of region counts its own docks.
    void CountDock(CharacterEquipmentModel& character) const;
    Routine ShowMessage();

    IMessageService* _messages = nullptr;
    IRandomSource* _random = nullptr;
    ICharacterProvider* _characters = nullptr;
    IGameConfiguration* _configuration = nullptr;
    IGameState* _state = nullptr;
    IKnownQualities* _known = nullptr;
    ISoundCueService* _sounds = nullptr;
    ITutorialTriggers* _tutorials = nullptr;
    IAchievementService* _achievements = nullptr;
    IVesselCueSink* _instruments = nullptr;
};

}  // namespace vaylorn
