#pragma once

#include <memory>

#include "engine/audio/AudioClip.h"

namespace vaylorn {

/// One sound as the sound device plays it, from where it starts until this is destroyed. The game's own clock
/// says how far a sound is; this only makes it heard.
class AudioVoice {
public:
    struct Mix {
        float Gain = 1;
        float Pitch = 1;
        /// From -1, left, to 1.
        float Pan = 0;
        bool Loops = false;
        bool IsPaused = false;
    };

    /// Where sounds come out; empty without a sound device.
    static std::string DeviceName();
    /// Empty without a sound device, and while too many others sound.
    static std::unique_ptr<AudioVoice> Start(const AudioClip& clip, double position, const Mix& mix);
    ~AudioVoice();
    AudioVoice(const AudioVoice&) = delete;
    AudioVoice& operator=(const AudioVoice&) = delete;

    void Update(const Mix& mix);
    bool HasEnded() const;

private:
    AudioVoice(uint32_t source, std::shared_ptr<DeviceBuffer> buffer);

    uint32_t _source;
    std::shared_ptr<DeviceBuffer> _buffer;
    bool _isPaused = false;
};

}  // namespace vaylorn
