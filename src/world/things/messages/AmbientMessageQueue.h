#pragma once

#include <deque>

#include "chart/IGameConfiguration.h"
#include "engine/objects/Routine.h"
#include "engine/wiring/Pool.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/audio/ISoundCueService.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "world/things/messages/IMessageService.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// One message in a frame; those that were handed over together follow one another.
class AmbientMessageQueue final : public IMessageService, public Tracked {
public:
    AmbientMessageQueue(ICharacterProvider& characters, IGameConfiguration& configuration, IGameState& state,
                        IVesselProvider& vessels, ISoundCueService& sounds, IKnownQualities& known);

    void Initialise() override;
    Ref<WorldTextPopup> Show(const std::vector<std::string>& lines, bool alreadyDated,
                             const Ref<AudioClip>& sound, const std::function<bool()>& holds) override;
    void Release() override;

private:
    struct Message {
        std::string Text;
        bool IsDated;
        Ref<AudioClip> Sound;
        std::function<bool()> Holds;
        /// One of several, which waits until there is room.
        bool IsPatient;
        /// It goes on with what the one before it said.
        bool IsSequel = false;
    };

    Ref<WorldTextPopup> ShowNow(const Message& message);
    /// What was said of one region would mislead in the next.
    void LeaveRegion();
    Routine ShowWaiting();
    /// How long one of several messages has the sea to itself.
    float PauseBetween() const;

    ICharacterProvider& _characters;
    IGameConfiguration& _configuration;
    IGameState& _state;
    IVesselProvider& _vessels;
    ISoundCueService& _sounds;
    IKnownQualities& _known;
    Pool<WorldTextPopup> _popups;
    std::vector<Ref<WorldTextPopup>> _shown;
    Subscription _transition;
    Subscription _regions;
    std::deque<Message> _waiting;
    RoutineHandle _routine;
    int64_t _lastShownFrame = -1;
};

}  // namespace vaylorn
