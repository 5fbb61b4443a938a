#pragma once

#include "presentation/audio/ISoundCueService.h"
#include "presentation/audio/SoundSettings.h"

namespace vaylorn {

/// Plays nothing; for tests that don't listen.
class SilentSounds : public ISoundCueService {
public:
    SoundSettings Table;

    SoundSettings& CueTable() override { return Table; }
    Ref<AudioSource> PlayClip(const Ref<AudioClip>&, bool, const std::string&) override { return nullptr; }
    Ref<AudioSource> PlayRandomClip(const std::vector<Ref<AudioClip>>&, bool) override { return nullptr; }
    Ref<AudioSource> PlayCue(const SoundCue&) override { return nullptr; }
    Ref<AudioSource> PlayCueInGroup(const SoundCue&, const std::string&) override { return nullptr; }
    Ref<AudioSource> PlayThrottledClip(const Ref<AudioClip>&, bool) override { return nullptr; }
    void PlayMusicClip(const Ref<AudioClip>&, float) override {}
    void FadeOutMusic(float) override {}
    void SetEerieAmbience(bool) override {}
    void SetCalmAmbience(bool) override {}
    void PlayWithFadeIn(const Ref<AudioSource>&, float) override {}
    void FadeOutAndStop(const Ref<AudioSource>&, float) override {}
    float GetEffectsVolume() override { return 1; }
    void SetEffectsVolume(float) override {}
    void SaveEffectsVolume(float) override {}
    void SaveAmbienceVolume(float) override {}
    void TransitionToSnapshot(int32_t) override {}
    void Start() override {}
};

}  // namespace vaylorn
