#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Assets.h"

namespace vaylorn {

class AudioMixer;

/// Sources that become louder and softer together.
class AudioGroup : public Tracked, public Described {
public:
    FIELDS(Described, Name, Level)

    std::string Name;
    /// In decibels, as are all levels here: 0 leaves the sound as it is, 20 less is a tenth of it.
    float Level = 0;

    /// What its sources are multiplied with, the master's level and the snapshot included.
    float Gain() const;

private:
    friend class AudioMixer;
    Ref<AudioMixer> _mixer;
};

/// The groups of the game; the first is the master, through which all others go.
///
///     {"type": "AudioMixer", "Groups": [{"Name": "Master"}, {"Name": "Music", "Level": -6}],
///      "Snapshots": {"Playing": {}, "Screen": {"Music": -12}}}
class AudioMixer final : public Asset {
public:
    FIELDS(Asset, Groups, Snapshots)

    std::vector<AudioGroup> Groups;
    /// What each takes from the levels of the groups, or adds to them.
    Dictionary<std::string, std::map<std::string, float>> Snapshots;

    Ref<AudioGroup> Master() { return Groups.front(); }
    /// The first of that name, or none.
    Ref<AudioGroup> FindGroup(std::string_view name);

    // By the name of the group. An unknown one is a warning, and its level 0.

    float GetLevel(std::string_view group);
    void SetLevel(std::string_view group, float level);
    /// In real time, so that it also happens while the game is paused.
    void TransitionTo(std::string_view snapshot, float seconds);

    void Read(AssetReader& reader) override;
    /// A field for a group gets the master.
    bool BindTo(ReferenceSlot& slot) override { return slot.Set(*this) || slot.Set(Groups.front()); }

private:
    friend class AudioGroup;

    Ref<AudioGroup> FindKnownGroup(std::string_view name);
    float OffsetOf(const std::string& group) const;

    std::map<std::string, float> _from;
    std::map<std::string, float> _to;
    double _transitionStart = 0;
    float _transitionSeconds = 0;
};

}  // namespace vaylorn
