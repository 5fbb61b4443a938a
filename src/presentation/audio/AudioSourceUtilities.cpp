#include "presentation/audio/AudioSourceUtilities.h"

#include "engine/ui/Canvas.h"
#include "presentation/audio/MusicPlayer.h"

namespace vaylorn {

namespace {

constexpr double decibelsForTenfold = 30;

}  // namespace

float AudioSourceUtilities::LinearToDecibels(float linear) {
    if (!(linear > 0)) return LowestDecibels;
    return static_cast<float>(decibelsForTenfold * std::log10(static_cast<double>(linear)));
}

float AudioSourceUtilities::DecibelsToLinear(float decibels) {
    return static_cast<float>(std::pow(10.0, decibels / decibelsForTenfold));
}

void AudioSourceUtilities::CopyAudioSource(const AudioSource& source, AudioSource& target) {
    target.Group = source.Group;
    target.Pan = source.Pan;
    target.Loops = source.Loops;
    target.Volume = source.Volume;
    target.Pitch = source.Pitch;
    target.Distance = source.Distance;
    target.Clock = source.Clock;
}

Ref<AudioSource> AudioSourceUtilities::TakeSource(Component& component) {
    if (const Ref<AudioSource> own = component.Get<AudioSource>()) return own;
    const Ref<AudioSource> model = component.GetInParents<AudioSource>();
    if (!model) {
        Log::Write({LogKind::Error, "there is no audio source to play on", component.Describe()});
        return nullptr;
    }
    AudioSource& source = component.Object().Add<AudioSource>();
    CopyAudioSource(*model, source);
    return source;
}

bool AudioSourceUtilities::SetMixerGroupByName(AudioSource& source, const std::string& name) {
    const auto fail = [&](const std::string& why) {
        Log::Error(source.Describe() + " gets no mixer group: " + why);
        return false;
    };
    const Ref<MusicPlayer> player = MusicPlayer::Instance();
    if (!player) return fail("there is no music player");
    const Ref<AudioGroup> group = player->Mixer().FindGroup(name);
    if (!group) return fail("the mixer has no \"" + name + "\"");
    source.Group = group;
    return true;
}

bool AudioSourceUtilities::EnsureDefaultMixerGroup(AudioSource& source) {
    const Ref<MusicPlayer> player = MusicPlayer::Instance();
    if (source.Group && !(player && source.Group == player->Mixer().Master())) return false;
    // What is heard in the world rests with it; the interface has no rest.
    if (!source.Object().GetInParents<Canvas>()) source.Clock = ClockKind::Game;
    if (!SetMixerGroupByName(source, MusicPlayer::EffectsGroup)) return false;
    // Boats come again and again, each with several.
    static std::set<std::string> told;
    if (told.insert(source.Describe()).second)
        Log::Info(source.Describe() + " is heard in the mixer group \"" + MusicPlayer::EffectsGroup + "\"");
    return true;
}

Tween AudioSourceUtilities::FadeVolume(const Ref<AudioSource>& source, float volume, float seconds) {
    return Tween::To<float>([source] { return source->Volume; },
                            [source](float value) { source->Volume = value; }, volume, seconds,
                            Easing::Linear);
}

}  // namespace vaylorn
