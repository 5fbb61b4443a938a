#pragma once

#include "chart/IGameConfiguration.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "world/captain/GameEventHub.h"

namespace vaylorn {

/// Has the fiddler play faster the higher dread rises, and rest in port. If a story had him play faster
/// still, he goes on until dread falls. Whoever plays by his tempo listens after this, and so finds it
/// changed when dread has risen.
class TempoKeeper final : public Tracked {
public:
    TempoKeeper(IGameState& state, IGameConfiguration& configuration, ICharacterProvider& characters,
                IQualityChangeSource& changes, IKnownQualities& known);

private:
    /// What dread asks for, 0 to 5.
    int32_t TempoOfDread(const CharacterEquipmentModel& captain) const;
    void KeepUp();

    IGameState& _state;
    IGameConfiguration& _configuration;
    ICharacterProvider& _characters;
    IKnownQualities& _known;
    int32_t _tempo = 0;
    Subscriptions _subscriptions;
};

}  // namespace vaylorn
