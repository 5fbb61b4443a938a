#pragma once

#include <memory>
#include <vector>

#include "engine/assets/Assets.h"

namespace vaylorn {

struct DeviceBuffer;

/// A sound: samples of one channel, or of two in turns.
class AudioClip final : public Asset {
public:
    FIELDS(Asset)

    AudioClip(std::vector<int16_t> samples, int32_t channels, int32_t rate);
    /// Throws `DataError` for a file that holds no sound. The samples are read when they are first asked for,
    /// for without a sound device nobody needs them.
    static std::unique_ptr<AudioClip> FromFile(const std::filesystem::path& file);

    /// In seconds.
    float Length() const { return _length; }
    int32_t Channels() const { return _channels; }
    /// Samples a second, for each channel.
    int32_t Rate() const { return _rate; }
    const std::vector<int16_t>& Samples() const;

private:
    friend class AudioVoice;

    AudioClip(int64_t frames, int32_t channels, int32_t rate);

    int32_t _channels;
    int32_t _rate;
    float _length;
    std::filesystem::path _file;
    mutable std::vector<int16_t> _samples;
    /// What the sound device keeps of it, once it was heard.
    mutable std::shared_ptr<DeviceBuffer> _buffer;
};

}  // namespace vaylorn
