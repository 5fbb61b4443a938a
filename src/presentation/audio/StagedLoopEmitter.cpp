#include "presentation/audio/StagedLoopEmitter.h"

#include "presentation/audio/AudioSourceUtilities.h"

namespace vaylorn {

void StagedLoopEmitter::OnReady() {
    if (StartMode != LoopTransition::Clip && EndMode != LoopTransition::Clip) return;
    _clipSource = Object().Add<AudioSource>();
    _clipSource->Distance = _source->Distance;
    _clipSource->Volume = _fullVolume;
    _clipSource->Group = _source->Group;
}

void StagedLoopEmitter::Begin() {
    switch (StartMode) {
        case LoopTransition::Instant:
            _source->Pitch = 1;
            return PlayLoop(0);
        case LoopTransition::Fade:
            return PlayLoop(FadeInTime);
        case LoopTransition::Clip:
            _clipSource->PlayOneShot(StartClip);
            _course = Tween::Wait((StartClip ? StartClip->Length() : 0) - ClipOverlap)
                          .Append(Tween::Do([this] { PlayLoop(ClipOverlap); }))
                          .Play(*this);
    }
}

void StagedLoopEmitter::End() {
    switch (EndMode) {
        case LoopTransition::Instant:
            return _source->Stop();
        case LoopTransition::Fade:
            return FadeOut(FadeOutTime);
        case LoopTransition::Clip:
            _clipSource->PlayOneShot(EndClip);
            return FadeOut(ClipOverlap);
    }
}

}  // namespace vaylorn
