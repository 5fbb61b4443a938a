#pragma once

#include "state/IGameState.h"
#include "ui/hud/NotificationToastView.h"
#include "world/above/IMainUiView.h"
#include "world/captain/ProgressionService.h"

namespace vaylorn {

/// Announces each rank that the captain reaches, except during the prologue.
class PromotionNotifier {
public:
    PromotionNotifier(IGameState& state, IProgressionService& progression, ICharacterProvider& characters,
                      IKnownQualities& known, IMainUiView& mainView)
        : _state(state),
          _progression(progression),
          _characters(characters),
          _known(known),
          _mainView(mainView) {}

    /// With the world.
    void Initialise();
    void Dispose();

private:
    void Tell(int32_t rank);
    void PlaceToast();

    IGameState& _state;
    IProgressionService& _progression;
    ICharacterProvider& _characters;
    IKnownQualities& _known;
    IMainUiView& _mainView;
    Ref<NotificationToastView> _toast;
    Subscription _promotions;
    Subscription _upgrades;
};

}  // namespace vaylorn
