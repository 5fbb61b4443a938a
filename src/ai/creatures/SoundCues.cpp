#include "ai/creatures/SoundCues.h"

namespace vaylorn {

namespace {

/// Seconds between two ambient sounds, and up to how many more.
constexpr float ambientDelay = 4;
constexpr float ambientDelaySpread = 1;

void PlayCue(const Ref<SoundPlayer>& cue) {
    if (cue) cue->PlayIfIntervalElapsed();
}

}  // namespace

void SoundCueTrigger::Play() { PlayCue(Cue); }

void AnimationSoundCues::PlayCue1() { PlayCue(Cue1); }
void AnimationSoundCues::PlayCue2() { PlayCue(Cue2); }
void AnimationSoundCues::PlayCue3() { PlayCue(Cue3); }
void AnimationSoundCues::PlayCue4() { PlayCue(Cue4); }
void AnimationSoundCues::PlayCue5() { PlayCue(Cue5); }
void AnimationSoundCues::PlayCue6() { PlayCue(Cue6); }

void AgentSoundCue::Play() {
    if (Cue && !Agent->IsDead) Cue->PlayIfIntervalElapsed();
}

void RandomSoundEmitter::PlayCueA() { PlayCue(CueA); }
void RandomSoundEmitter::PlayCueB() { PlayCue(CueB); }
void RandomSoundEmitter::PlayCueC() { PlayCue(CueC); }
void RandomSoundEmitter::PlayCueD() { PlayCue(CueD); }
void RandomSoundEmitter::PlayCueE() { PlayCue(CueE); }

void RandomSoundEmitter::Update() {
    if (!AmbientCue) return;
    _ambientTimer += Time::Delta();
    if (_ambientTimer <= _nextAmbientDelay) return;
    AmbientCue->PlayIfIntervalElapsed();
    _ambientTimer = 0;
    _nextAmbientDelay = ambientDelay + _random->Range(0.0f, ambientDelaySpread);
}

void CapsuleProximityPoint::Start() {
    if (!Capsule) Capsule = GetInParents<CapsuleCollider>();
    const Vec2F half((Capsule->Size.X - Capsule->Size.Y) / 2, 0);
    _start = Capsule->GetTransform().TransformPoint(Capsule->Offset - half);
    _end = Capsule->GetTransform().TransformPoint(Capsule->Offset + half);
}

void CapsuleProximityPoint::Update() {
    if (const Ref<Transform> vessel = _vessels->VesselTransform()) {
        GetTransform().SetWorldPosition(ClosestPointOnSegment(_start, _end, vessel->WorldPosition()));
    }
}

Vec3F CapsuleProximityPoint::ClosestPointOnSegment(Vec3F a, Vec3F b, Vec3F point) {
    const Vec3F direction = (b - a).Normalized();
    const Vec3F way = point - a;
    const float along = direction.X * way.X + direction.Y * way.Y + direction.Z * way.Z;
    return a + direction * std::clamp(along, 0.0f, Distance(a, b));
}

}  // namespace vaylorn
