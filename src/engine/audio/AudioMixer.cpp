#include "engine/audio/AudioMixer.h"

#include "engine/assets/AssetReader.h"
#include "engine/base/Log.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

float ValueIn(const std::map<std::string, float>& levels, const std::string& group) {
    const auto found = levels.find(group);
    return found == levels.end() ? 0 : found->second;
}

}  // namespace

float AudioGroup::Gain() const {
    float level = Level;
    if (_mixer) {
        level += _mixer->OffsetOf(Name);
        const AudioGroup& master = *_mixer->Master();
        if (&master != this) level += master.Level + _mixer->OffsetOf(master.Name);
    }
    return std::pow(10.0f, level / 20);
}

void AudioMixer::Read(AssetReader& reader) {
    Asset::Read(reader);
    if (Groups.empty()) reader.Fail("a mixer needs a group");
    for (AudioGroup& group : Groups) group._mixer = this;
    for (const auto& [snapshot, levels] : Snapshots) {
        for (const auto& [group, level] : levels) {
            if (!FindGroup(group)) reader.Fail(snapshot + ": there is no group \"" + group + "\"");
        }
    }
}

Ref<AudioGroup> AudioMixer::FindGroup(std::string_view name) {
    const auto found = std::find_if(Groups.begin(), Groups.end(),
                                    [&](const AudioGroup& group) { return group.Name == name; });
    return found == Groups.end() ? nullptr : Ref<AudioGroup>(*found);
}

Ref<AudioGroup> AudioMixer::FindKnownGroup(std::string_view name) {
    const Ref<AudioGroup> group = FindGroup(name);
    if (!group) Log::WarnOnce(Path() + " has no group \"" + std::string(name) + "\"");
    return group;
}

float AudioMixer::GetLevel(std::string_view name) {
    const Ref<AudioGroup> group = FindKnownGroup(name);
    return group ? group->Level : 0;
}

void AudioMixer::SetLevel(std::string_view name, float level) {
    if (const Ref<AudioGroup> group = FindKnownGroup(name)) group->Level = level;
}

void AudioMixer::TransitionTo(std::string_view snapshot, float seconds) {
    const auto* const levels = Snapshots.Find(std::string(snapshot));
    if (!levels) return Log::WarnOnce(Path() + " has no snapshot \"" + std::string(snapshot) + "\"");
    std::map<std::string, float> present;
    for (const AudioGroup& group : Groups) present[group.Name] = OffsetOf(group.Name);
    _from = std::move(present);
    _to = *levels;
    _transitionStart = Time::UnscaledNow();
    _transitionSeconds = seconds;
}

float AudioMixer::OffsetOf(const std::string& group) const {
    const double passed = Time::UnscaledNow() - _transitionStart;
    const float way = passed < _transitionSeconds ? static_cast<float>(passed / _transitionSeconds) : 1;
    return Lerp(ValueIn(_from, group), ValueIn(_to, group), way);
}

}  // namespace vaylorn
