#include "world/captain/MusicDirector.h"

#include "engine/time/Timers.h"
#include "presentation/audio/MusicPlayer.h"

namespace vaylorn {

namespace {

constexpr int32_t usualTag = 8;
constexpr float usualFadeSeconds = 2;
constexpr float levelMusicFadeSeconds = 3;
/// Terror that falls for a moment only doesn't end its music at once.
constexpr int levelMusicEndFrames = 60;
/// Here a track counts as over, while its last notes ring.
constexpr float endOfTrack = 0.99f;

}  // namespace

MusicDirector::MusicDirector(AudioSourcePool& pool, AudioMixer& mixer, LevelMusicLibrary& library,
                             MusicPlayer& sounds, IGameSettings& settings, IGameConfiguration& configuration,
                             ICharacterProvider& characters, IQualityChangeSource& changes,
                             IKnownQualities& known)
    : _pool(pool),
      _mixer(mixer),
      _library(library),
      _sounds(sounds),
      _settings(settings),
      _configuration(configuration),
      _characters(characters),
      _known(known),
      _source(CreateSource()) {
    SetVolume(settings.MusicVolumeLevel());
    // The qualities are looked up when one changes: now the content may not be there yet.
    _qualities = changes.QualityChanges().Subscribe(
        [this](const Shared<CharacterQuality>& entry) { OnQualityChanged(entry->Quality); });
}

Ref<AudioSource> MusicDirector::CreateSource() {
    const Ref<AudioSource> source = _pool.Take();
    source->Group = _mixer.FindGroup(MusicPlayer::MusicGroup);
    return source;
}

void MusicDirector::OnQualityChanged(const Shared<Quality>& quality) {
    if (quality == _known.Terror()) OnTerrorChanged();
    if (quality == _known.MusicLevel()) OnMusicLevelChanged();
}

void MusicDirector::OnTerrorChanged() {
    const bool isHigh = IsTerrorHigh();
    if (isHigh == _isLevelMusicOn) return;
    if (isHigh) return PlayLevelTrack();
    if (!_levelMusicEnd)
        _levelMusicEnd = AfterFrames(levelMusicEndFrames).Subscribe([this] { StopLevelMusic(); });
}

void MusicDirector::OnMusicLevelChanged() {
    if (!_isLevelMusicOn || !IsTerrorHigh()) return;
    _sounds.PlayClip(_sounds.CueTable().Terror.LevelChange, false, "");
    StopLevelMusic();
}

int32_t MusicDirector::Level(const Shared<Quality>& quality) const {
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    return character && quality ? character->GetEffectiveLevel(quality) : 0;
}

bool MusicDirector::IsTerrorHigh() const {
    return static_cast<float>(Level(_known.Terror())) >= _configuration.TerrorMusicThreshold;
}

void MusicDirector::PlayLevelTrack() {
    PlayTrack(_library.GetTrackForLevel(Level(_known.MusicLevel())), true);
    _isLevelMusicOn = true;
}

void MusicDirector::StopLevelMusic() {
    if (std::exchange(_isLevelMusicOn, false)) FadeOutMusic(levelMusicFadeSeconds);
}

void MusicDirector::PlayTrack(const Ref<AudioClip>& clip, bool loops) {
    PlayTrack(clip, usualTag, usualFadeSeconds, 0, loops);
}

void MusicDirector::PlayTrack(const Ref<AudioClip>& clip, int32_t tag, float fadeSeconds, float delay,
                              bool loops) {
    const bool isComing =
        _change.IsPlaying() ? _next.Clip == clip : _current.IsPlaying && _current.Track.Clip == clip;
    if (!isComing) ChangeTo({clip, tag, delay, loops}, fadeSeconds);
}

void MusicDirector::FadeOutMusic(float seconds) {
    const bool isFadingOut = _change.IsPlaying() && _next.IsEmpty();
    if (!isFadingOut) ChangeTo({}, seconds);
}

void MusicDirector::ChangeTo(MusicTrack next, float fadeSeconds) {
    _play.Stop();
    _change.Kill();
    _next = std::move(next);
    if (!_next.IsEmpty()) _sounds.SetMusicAside(true);
    _change = AudioSourceUtilities::FadeVolume(_source, 0, fadeSeconds)
                  .Append(Tween::Do([this] {
                      _source->Stop();
                      _current.IsPlaying = false;
                      _next.IsEmpty() ? _sounds.SetMusicAside(false) : Begin(_next);
                  }))
                  .Play(*this, ClockKind::Real);
}

void MusicDirector::RequestTrack(const Ref<AudioClip>& clip, bool loops) {
    RequestTrack(clip, usualTag, 0, loops);
}

void MusicDirector::RequestTrack(const Ref<AudioClip>& clip, int32_t tag, float delay, bool loops) {
    if (!clip || _current.IsPlaying || _change.IsPlaying() || Time::UnscaledNow() < _nextRequest) return;
    _nextRequest = Time::UnscaledNow() + _configuration.MusicRequestCooldown;
    Begin({clip, tag, delay, loops});
}

void MusicDirector::ResumeIfStopped() {
    if (!_source->IsPlaying() && !_change.IsPlaying()) Begin(_current.Track);
}

void MusicDirector::Begin(MusicTrack track) {
    _play.Stop();
    _current.Track = track;
    _play = RunRoutine(Play(std::move(track)), this);
}

Routine MusicDirector::Play(MusicTrack track) {
    if (track.IsEmpty()) co_return;
    _sounds.SetMusicAside(true);
    _source->Clip = track.Clip;
    _source->Loops = track.Loops;
    _source->Volume = 1;
    if (track.Delay > 0) co_yield Seconds{track.Delay, ClockKind::Real};
    _source->Play();
    _current.IsPlaying = true;
    if (track.Loops) co_return;
    while (Progress() < endOfTrack) co_yield NextFrame();
    _current.IsPlaying = false;
    _sounds.SetMusicAside(false);
}

float MusicDirector::Progress() const {
    return _source->Clip ? _source->Position() / _source->Clip->Length() : 0;
}

float MusicDirector::GetVolume() {
    return AudioSourceUtilities::DecibelsToLinear(_mixer.GetLevel(MusicPlayer::MusicGroup));
}

void MusicDirector::SetVolume(float volume) {
    _mixer.SetLevel(MusicPlayer::MusicGroup, AudioSourceUtilities::LinearToDecibels(volume));
}

void MusicDirector::SaveVolume(float volume) {
    SetVolume(volume);
    _settings.SetMusicVolumeLevel(volume);
}

}  // namespace vaylorn
