#pragma once

#include "engine/objects/GameObject.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "world/above/IUpgradeScreenService.h"

namespace vaylorn {

/// Opens the upgrade screen when the captain has reached a level that has brought nothing yet: once in port,
/// and once at sea. A captain who leaves the screen wants to go on.
class QualityThresholdWatcher final : public Component {
public:
    FIELDS(Component, RecheckSeconds)

    /// In port the screen may be put off: for so long the watcher waits to ask again at sea.
    float RecheckSeconds = 20;

    /// Ends that wait: it asks again at once.
    void ClearRunning() { _asking.Stop(); }
    void Update() override;

private:
    bool IsUpgradeDue() const;
    void Open();
    Routine AskAgain();

    Service<IUpgradeScreenService> _screen{this};
    Service<ICharacterProvider> _characters{this};
    Service<IKnownQualities> _known{this};
    Service<IGameState> _state{this};
    RoutineHandle _asking;
};

}  // namespace vaylorn
