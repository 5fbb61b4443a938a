#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "presentation/GameUtilities.h"
#include "state/IGameState.h"
#include "world/things/messages/IMessageService.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// What a zone does to the terror of the vessel inside.
enum class ZoneTerror { None, Falling, Steady, Rising };
ENUM_NAMES(ZoneTerror, None, Falling, Steady, Rising)

/// An area of a place in a region. It works on the vessel's terror, has its own agents, and tells something
/// to those who come.
class TriggerZone final : public Component {
public:
    FIELDS(Component, TerrorMode, TerrorDuration, EntranceMessages)

    ZoneTerror TerrorMode = ZoneTerror::None;
    /// How many seconds inside it works, all visits together; 0 for the usual time.
    float TerrorDuration = 0;
    std::vector<MessageEntry> EntranceMessages;

    /// Makes sure that the zone's agents can come.
    void InitialiseSpawners();
    /// Lets them come. Of two spawners on the object the second does it.
    void Register(bool force);

    void Start() override;
    void Update() override;
    void OnDisable() override { LetGo(); }
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    void TellVessel(bool isLeaving) const;
    void LetGo();
    Routine ShowEntranceMessage();
    /// The waypoints inside, for those who build the game.
    void MarkNodes() const;

    Service<IMessageService> _messages{this};
    Service<IRandomSource> _random{this};
    Service<ICharacterProvider> _characters{this};
    Service<IGameState> _state{this};
    float _terrorTimer = 0;
    /// Empty while it is outside.
    Ref<IPlayerVessel> _vessel;
    Ref<WorldTextPopup> _shownMessage;
};

}  // namespace vaylorn
