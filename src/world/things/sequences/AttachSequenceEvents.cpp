#include "world/things/sequences/AttachSequenceEvents.h"

#include "engine/animation/Animator.h"
#include "engine/reactive/RxHelpers.h"

namespace vaylorn {

void AttachSequenceEvents::Start() {
    _screens = RxHelpers::CombineTargets(
        _state->IsScreenOpen, [this] { PauseChildAudio(); }, [this] { ResumeChildAudio(); });
}

void AttachSequenceEvents::FireAnimatorTrigger() {
    if (const Ref<Animator> animator = Get<Animator>()) animator->SetTrigger(BeginTrigger);
}

void AttachSequenceEvents::HideVesselIndicator() {
    if (const Ref<IPlayerVessel> vessel = _vessels->Vessel()) vessel->HideShipModel();
}

void AttachSequenceEvents::ShowVesselIndicator() {
    if (const Ref<IPlayerVessel> vessel = _vessels->Vessel()) vessel->ShowShipModel();
}

void AttachSequenceEvents::SnapVesselToAnchor() {
    const Ref<Transform> vessel = _vessels->VesselTransform();
    if (!vessel || !Anchor) return;
    vessel->SetWorldPosition(Anchor->WorldPosition());
    vessel->SetWorldAngle(Anchor->WorldAngle());
}

void AttachSequenceEvents::FireConfiguredEvent() {
    if (EventId != NoEvent) _events->Interrupt(EventId);
}

void AttachSequenceEvents::ClearVesselAttachFlag() {
    if (const Ref<IPlayerVessel> vessel = _vessels->Vessel()) vessel->ClearAttachFlag();
}

void AttachSequenceEvents::PauseChildAudio() {
    if (!_pausedSources.empty()) return;
    for (const Ref<AudioSource>& source : Object().GetAllInChildren<AudioSource>()) {
        if (!source->IsPlaying()) continue;
        source->Pause();
        _pausedSources.push_back(source);
    }
}

void AttachSequenceEvents::ResumeChildAudio() {
    for (const Ref<AudioSource>& source : std::exchange(_pausedSources, {})) {
        if (source) source->Resume();
    }
}

}  // namespace vaylorn
