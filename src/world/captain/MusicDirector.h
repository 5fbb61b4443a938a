#pragma once

#include "chart/IGameConfiguration.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/above/IMusicDirector.h"
#include "presentation/audio/AudioSourcePool.h"
#include "presentation/audio/LevelMusicLibrary.h"
#include "presentation/audio/MusicPlayer.h"
#include "rules/KnownQualities.h"
#include "state/IGameSettings.h"
#include "world/captain/GameEventHub.h"

namespace vaylorn {

/// Chooses the music by what the character goes through. Everything here runs on real time, so that music
/// goes on while the game is paused.
class MusicDirector final : public Tracked, public IMusicDirector {
public:
    MusicDirector(AudioSourcePool& pool, AudioMixer& mixer, LevelMusicLibrary& library, MusicPlayer& sounds,
                  IGameSettings& settings, IGameConfiguration& configuration, ICharacterProvider& characters,
                  IQualityChangeSource& changes, IKnownQualities& known);

    const MusicTrackState& Current() const override { return _current; }
    float Progress() const override;

    void PlayTrack(const Ref<AudioClip>& clip, bool loops) override;
    void PlayTrack(const Ref<AudioClip>& clip, int32_t tag, float fadeSeconds, float delay,
                   bool loops) override;
    void RequestTrack(const Ref<AudioClip>& clip, bool loops) override;
    void RequestTrack(const Ref<AudioClip>& clip, int32_t tag, float delay, bool loops) override;
    void ResetRequestCooldown() override { _nextRequest = 0; }
    void ResumeIfStopped() override;
    void FadeOutMusic(float seconds) override;

    void PlayLevelTrack() override;
    void StopLevelMusic() override;

    float GetVolume() override;
    void SetVolume(float volume) override;
    void SaveVolume(float volume) override;
    /// Another one for music, which the caller keeps.
    Ref<AudioSource> CreateSource();

    void SetMusicFlag(bool isOn) override { _settings.SetMusicSwitch(isOn ? 1 : 0); }

private:
    void OnQualityChanged(const Shared<Quality>& quality);
    void OnTerrorChanged();
    void OnMusicLevelChanged();
    int32_t Level(const Shared<Quality>& quality) const;
    bool IsTerrorHigh() const;

    /// Fades out what plays; `next`, unless it is empty, begins after it.
    void ChangeTo(MusicTrack next, float fadeSeconds);
    void Begin(MusicTrack track);
    Routine Play(MusicTrack track);

    AudioSourcePool& _pool;
    AudioMixer& _mixer;
    LevelMusicLibrary& _library;
    MusicPlayer& _sounds;
    IGameSettings& _settings;
    IGameConfiguration& _configuration;
    ICharacterProvider& _characters;
    IKnownQualities& _known;

    Ref<AudioSource> _source;
    MusicTrackState _current;
    /// What follows once `_change` has ended.
    MusicTrack _next;
    Tween::Handle _change;
    RoutineHandle _play;
    double _nextRequest = 0;

    bool _isLevelMusicOn = false;
    Subscription _levelMusicEnd;
    Subscription _qualities;
};

}  // namespace vaylorn
