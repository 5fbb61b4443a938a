#pragma once

#include "engine/audio/AudioClip.h"

namespace vaylorn {

/// A sound that has several takes; each time one of them is heard.
struct SoundCue : Described {
    FIELDS(Described, Clips, GainDb, KeepSource)
    std::vector<Ref<AudioClip>> Clips;
    float GainDb = 0;
    /// Whoever plays it keeps the source, and the pool doesn't get it back.
    bool KeepSource = false;
};

struct TerrorSounds : Described {
    FIELDS(Described, LevelChange, GaugeDecrease)
    /// The music changes its level.
    Ref<AudioClip> LevelChange;
    SoundCue GaugeDecrease;
};

struct GeneralSounds : Described {
    FIELDS(Described, EerieAmbience, EerieAmbienceGain, CalmAmbience, CalmAmbienceGain, Message, NoAgents,
           ShipObjectsOn, ShipObjectsOff, FirstApproach, ShipLost)
    /// Two loops that the vessel's terror switches; their gains are in decibels, -96 to 0.
    Ref<AudioClip> EerieAmbience;
    float EerieAmbienceGain = 0;
    Ref<AudioClip> CalmAmbience;
    float CalmAmbienceGain = 0;
    /// A message at the vessel that brings no sound of its own.
    Ref<AudioClip> Message;
    /// The scout found nobody.
    Ref<AudioClip> NoAgents;
    SoundCue ShipObjectsOn;
    SoundCue ShipObjectsOff;
    SoundCue FirstApproach;
    /// She goes down.
    Ref<AudioClip> ShipLost;
};

struct DiscoverySounds : Described {
    FIELDS(Described, Discovery, Loot, BreakOpen, Search, FirstOverride, SecondOverride, Exploration, Refusal)
    SoundCue Discovery;
    /// By the kind of interaction.
    SoundCue Loot, BreakOpen, Search;
    SoundCue FirstOverride, SecondOverride;
    Ref<AudioClip> Exploration;
    SoundCue Refusal;
};

struct InterfaceSounds : Described {
    FIELDS(Described, Click, IconClick, Equip, Unequip, Trade, OutcomeNeutral, OutcomeSuccess, OutcomeFailure)
    SoundCue Click;
    SoundCue IconClick;
    SoundCue Equip;
    SoundCue Unequip;
    SoundCue Trade;
    Ref<AudioClip> OutcomeNeutral;
    Ref<AudioClip> OutcomeSuccess;
    Ref<AudioClip> OutcomeFailure;
};

/// The sounds that belong to no object of their own.
class SoundSettings final : public Asset {
public:
    FIELDS(Asset, Terror, General, Discoveries, UI)

    TerrorSounds Terror;
    GeneralSounds General;
    DiscoverySounds Discoveries;
    InterfaceSounds UI;
};

}  // namespace vaylorn
