#pragma once

#include "engine/audio/AudioClip.h"

namespace vaylorn {

/// The music of terror, by the level of the quality that stands for it.
class LevelMusicLibrary final : public Asset {
public:
    FIELDS(Asset, Level1, Level2, Level3, Level4, Level5)

    Ref<AudioClip> Level1, Level2, Level3, Level4, Level5;

    /// Levels outside of 1 to 5 sound like 1.
    Ref<AudioClip> GetTrackForLevel(int32_t level) const {
        switch (level) {
            case 2:
                return Level2;
            case 3:
                return Level3;
            case 4:
                return Level4;
            case 5:
                return Level5;
            default:
                return Level1;
        }
    }
};

}  // namespace vaylorn
