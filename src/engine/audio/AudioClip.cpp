#include "engine/audio/AudioClip.h"

#include <sndfile.h>

#include "engine/base/Log.h"

namespace vaylorn {

namespace {

constexpr size_t framesAtATime = 1 << 16;
constexpr int64_t longestSeconds = 600;
constexpr float loudest = 32767;

using SoundFile = std::unique_ptr<SNDFILE, int (*)(SNDFILE*)>;

SoundFile Open(const std::filesystem::path& path, SF_INFO& info) {
    return SoundFile(sf_open(path.c_str(), SFM_READ, &info), &sf_close);
}

int16_t ToSample(float value) {
    return std::isnan(value) ? 0 : static_cast<int16_t>(std::clamp(value, -1.0f, 1.0f) * loudest);
}

}  // namespace

AudioClip::AudioClip(int64_t frames, int32_t channels, int32_t rate)
    : _channels(channels), _rate(rate), _length(static_cast<float>(static_cast<double>(frames) / rate)) {}

AudioClip::AudioClip(std::vector<int16_t> samples, int32_t channels, int32_t rate)
    : AudioClip(static_cast<int64_t>(samples.size()) / channels, channels, rate) {
    _samples = std::move(samples);
}

std::unique_ptr<AudioClip> AudioClip::FromFile(const std::filesystem::path& path) {
    const auto fail = [&](const std::string& why) { throw DataError(path.string() + ": " + why); };
    SF_INFO info{};
    if (!Open(path, info)) fail(sf_strerror(nullptr));
    if (info.channels < 1 || info.channels > 2) fail("sounds have one channel or two");
    if (info.samplerate < 8000 || info.samplerate > 192000) fail("the sample rate is out of range");
    if (info.frames < 1) fail("there is no sound in it");
    if (info.frames > longestSeconds * info.samplerate) fail("it is longer than ten minutes");
    std::unique_ptr<AudioClip> clip(new AudioClip(info.frames, info.channels, info.samplerate));
    clip->_file = path;
    return clip;
}

const std::vector<int16_t>& AudioClip::Samples() const {
    if (!_samples.empty()) return _samples;
    SF_INFO info{};
    const SoundFile file = Open(_file, info);
    const auto channels = static_cast<size_t>(_channels);
    const auto most = static_cast<size_t>(std::lround(_length * static_cast<float>(_rate))) * channels;
    std::vector<float> block(framesAtATime * channels);
    // What the header says of the length may be wrong, so memory grows with what is really there.
    while (file && info.channels == _channels && _samples.size() < most) {
        const sf_count_t frames = sf_readf_float(file.get(), block.data(), framesAtATime);
        if (frames <= 0) break;
        const size_t before = _samples.size();
        const size_t count = static_cast<size_t>(frames) * channels;
        _samples.resize(before + count);
        std::transform(block.begin(), block.begin() + static_cast<ptrdiff_t>(count),
                       _samples.begin() + static_cast<ptrdiff_t>(before), ToSample);
    }
    if (_samples.empty()) {
        Log::Warning(_file.string() + ": the sound can't be read; there is silence instead");
        _samples.resize(channels);
    }
    return _samples;
}

}  // namespace vaylorn
