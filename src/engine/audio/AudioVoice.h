#pragma once

#include <memory>

#include "engine/audio/AudioClip.h"

namespace vaylorn {

/// One sound as the sound device plays it, from where it starts until this is destroyed. The game's own clock
/// says how far a sound is; this only makes it heard. It never breaks off: what begins, pauses or ends in the
/// midst of its sound fades for a moment.
class AudioVoice {
public:
    struct Mix {
        float Gain = 1;
        float Pitch = 1;
        /// From -1, left, to 1.
        float Pan = 0;
        bool Loops = false;
        bool IsPaused = false;
        /// It comes from one place, also when its clip has two channels.
        bool IsPlaced = false;
    };

    /// Samples a second in a `SoundRecording`.
    static constexpr int32_t RecordingRate = 48000;
    /// What sounds next, left and right in turns; only for a recording.
    static void Render(std::vector<float>& samples);

    /// Nobody listens: the game runs without a screen, and isn't recorded.
    static bool IsMute();
    /// All sounds stand still, and go on from there.
    static void SetResting(bool isResting);
    /// Where sounds come out; empty without a sound device.
    static std::string DeviceName();
    /// Empty without a sound device, and while too many others sound.
    static std::unique_ptr<AudioVoice> Start(const AudioClip& clip, double position, const Mix& mix);
    ~AudioVoice();
    AudioVoice(const AudioVoice&) = delete;
    AudioVoice& operator=(const AudioVoice&) = delete;

    /// In every frame.
    void Update(const Mix& mix);
    bool HasEnded() const;
    /// The sound device is gone, and may be back: another voice has to take over.
    bool IsLost() const;

private:
    AudioVoice(uint32_t source, std::shared_ptr<DeviceBuffer> buffer, std::string name);

    uint32_t _source;
    std::shared_ptr<DeviceBuffer> _buffer;
    std::string _name;
    float _gain = 0;
    /// Of the gain, while it fades.
    float _part = 1;
    bool _isPaused = false;
};

}  // namespace vaylorn
