#pragma once

#include "engine/audio/AudioClip.h"

namespace vaylorn {

class AudioSource;

/// Plays the sounds of the interface and the world.
class ISoundCueService {
public:
    virtual ~ISoundCueService() = default;

    /// At most one in 0.4 seconds; empty when it was too early.
    virtual Ref<AudioSource> PlayThrottledClip(const Ref<AudioClip>& clip, bool keep) = 0;
};

}  // namespace vaylorn
