#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/assets/Assets.h"

namespace vaylorn {

struct DeviceBuffer;

/// A sound in memory: samples of one channel, or of two in turns.
class AudioClip final : public Asset {
public:
    FIELDS(Asset)

    AudioClip(std::vector<int16_t> samples, int32_t channels, int32_t rate);
    /// Throws `DataError` for a file that holds no sound that can be read.
    static std::unique_ptr<AudioClip> FromFile(const std::filesystem::path& file);

    /// In seconds.
    float Length() const { return _length; }
    int32_t Channels() const { return _channels; }
    /// Samples a second, for each channel.
    int32_t Rate() const { return _rate; }
    std::span<const int16_t> Samples() const { return _samples; }

private:
    friend class AudioVoice;

    std::vector<int16_t> _samples;
    int32_t _channels;
    int32_t _rate;
    float _length;
    /// What the sound device keeps of it, once it was heard.
    mutable std::shared_ptr<DeviceBuffer> _buffer;
};

}  // namespace vaylorn
