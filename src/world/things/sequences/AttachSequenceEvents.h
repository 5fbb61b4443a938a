#pragma once

#include "engine/audio/AudioSource.h"
#include "state/IGameState.h"
#include "world/above/IEventScreen.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// What the animation of a thing that takes the vessel in can do to it, and to the game. Its sounds rest
/// while a screen is open.
class AttachSequenceEvents final : public Component {
public:
    static constexpr int32_t NoEvent = -1;
    static constexpr const char* BeginTrigger = "Begin";

    FIELDS(Component, Anchor, EventId)
    CALLS(Component, HideVesselIndicator, ShowVesselIndicator, SnapVesselToAnchor, FireConfiguredEvent,
          ClearVesselAttachFlag, DeactivateSelf, PauseChildAudio, ResumeChildAudio)

    /// Where the vessel is put.
    Ref<Transform> Anchor;
    /// The storylet that begins.
    int32_t EventId = NoEvent;

    /// Begins the sequence.
    void FireAnimatorTrigger();

    // Named by animations.

    void HideVesselIndicator();
    void ShowVesselIndicator();
    void SnapVesselToAnchor();
    void FireConfiguredEvent();
    void ClearVesselAttachFlag();
    void DeactivateSelf() { Object().SetActive(false); }
    void PauseChildAudio();
    void ResumeChildAudio();

    void Start() override;
    void OnDestroy() override { _screens.Dispose(); }

private:
    Service<IVesselProvider> _vessels{this};
    Service<IEventScreen> _events{this};
    Service<IGameState> _state{this};
    std::vector<Ref<AudioSource>> _pausedSources;
    Subscription _screens;
};

}  // namespace vaylorn
