#pragma once

#include "engine/assets/Assets.h"
#include "engine/objects/GameObject.h"
#include "presentation/GameUtilities.h"
#include "presentation/audio/SoundSettings.h"

namespace vaylorn {

/// What a scout finds when it is sent out, and what is then told.
class Scout final : public Asset {
public:
    FIELDS(Asset, QualityId, Delay, SuccessMessages, NoAgentMessages, ReleaseCue, Prefab, RadiusChoice,
           CountChoice, ModeChoice)

    /// The item in the vessel's slot that is this scout.
    int32_t QualityId = 0;
    /// Seconds until it is back.
    float Delay = 5;
    std::vector<MessageEntry> SuccessMessages;
    std::vector<MessageEntry> NoAgentMessages;
    SoundCue ReleaseCue;
    Ref<GameObject> Prefab;
    /// 1 the near and few objects of the configuration, anything else the far and many.
    int32_t RadiusChoice = 1;
    int32_t CountChoice = 1;
    /// 2 brings objects in the second of two ways.
    int32_t ModeChoice = 1;
};

class ScoutLibrary final : public Asset {
public:
    FIELDS(Asset, Scouts)

    std::vector<Ref<Scout>> Scouts;

    /// The scout that the item is; empty when it is none.
    Ref<Scout> Find(int32_t qualityId) const;
};

}  // namespace vaylorn
