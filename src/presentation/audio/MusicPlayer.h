#pragma once

#include "presentation/audio/AudioSourcePool.h"
#include "presentation/audio/ISoundCueService.h"
#include "presentation/audio/SoundSettings.h"
#include "state/IGameSettings.h"
#include "state/IGameState.h"

namespace vaylorn {

class IRandomSource;

/// The game's sound: the mixer with the player's volumes, the music of places, two loops of ambience, and as
/// many short sounds as are asked for.
class MusicPlayer final : public Tracked, public ISoundCueService {
public:
    // Names in the mixer.
    static constexpr const char* EffectsGroup = "Effects";
    static constexpr const char* AmbienceGroup = "Ambience";
    static constexpr const char* MusicGroup = "Music";

    MusicPlayer(AudioSourcePool& pool, AudioMixer& mixer, SoundSettings& sounds, IGameSettings& settings,
                IGameState& state, IRandomSource& random);

    /// The first one that was made, while it lasts.
    static Ref<MusicPlayer> Instance();
    AudioMixer& Mixer() const { return _mixer; }

    SoundSettings& CueTable() override { return _sounds; }

    Ref<AudioSource> PlayClip(const Ref<AudioClip>& clip, bool keep, const std::string& group) override;
    Ref<AudioSource> PlayRandomClip(const std::vector<Ref<AudioClip>>& clips, bool keep) override;
    Ref<AudioSource> PlayCue(const SoundCue& cue) override;
    Ref<AudioSource> PlayCueInGroup(const SoundCue& cue, const std::string& group) override;
    Ref<AudioSource> PlayThrottledClip(const Ref<AudioClip>& clip, bool keep) override;

    void PlayMusicClip(const Ref<AudioClip>& clip, float volume) override;
    void FadeOutMusic(float seconds) override;
    /// Other music plays: that of the place gives way, and comes back afterwards.
    void SetMusicAside(bool isAside);
    void SetEerieAmbience(bool isOn) override { SetAmbience(_eerieAmbience, isOn); }
    void SetCalmAmbience(bool isOn) override { SetAmbience(_calmAmbience, isOn); }

    void PlayWithFadeIn(const Ref<AudioSource>& source, float seconds) override;
    void FadeOutAndStop(const Ref<AudioSource>& source, float seconds) override;

    float GetEffectsVolume() override;
    void SetEffectsVolume(float volume) override { SetVolume(EffectsGroup, volume); }
    void SaveEffectsVolume(float volume) override;
    void SaveAmbienceVolume(float volume) override;
    void TransitionToSnapshot(int32_t kind) override;

    void Start() override;

private:
    struct Ambience {
        Ref<AudioSource> Source;
        float Volume;
        bool IsOn = false;
        RoutineHandle Ramp = {};
    };

    Ref<AudioSource> TakeLoop(const char* group, const Ref<AudioClip>& clip);
    Routine ReturnAfter(Ref<AudioSource> source, int64_t frames);
    void SetAmbience(Ambience& loop, bool isOn);
    Routine RunAmbience(Ambience& loop);
    void SetVolume(const char* group, float volume);

    AudioSourcePool& _pool;
    AudioMixer& _mixer;
    SoundSettings& _sounds;
    IGameSettings& _settings;
    IGameState& _state;
    IRandomSource& _random;

    Ref<AudioSource> _music;
    float _musicVolume = 1;
    bool _isMusicAside = false;
    /// It gives way or comes back.
    Tween::Handle _musicFade;
    /// It ends for good.
    Tween::Handle _musicEnd;
    Ambience _eerieAmbience;
    Ambience _calmAmbience;
    /// Throttled sounds wait for its end.
    Subscription _cueLock;
    Subscription _screens;
};

}  // namespace vaylorn
