#include "engine/audio/AudioClip.h"

#include <sndfile.h>

namespace vaylorn {

namespace {

constexpr size_t framesAtATime = 1 << 16;
constexpr float loudest = 32767;
/// A small file can be made to hold hours.
constexpr size_t longestSeconds = 600;

int16_t ToSample(float value) {
    return std::isnan(value) ? 0 : static_cast<int16_t>(std::clamp(value, -1.0f, 1.0f) * loudest);
}

}  // namespace

AudioClip::AudioClip(std::vector<int16_t> samples, int32_t channels, int32_t rate)
    : _samples(std::move(samples)),
      _channels(channels),
      _rate(rate),
      _length(static_cast<float>(static_cast<double>(_samples.size()) / channels / rate)) {
    if (_samples.empty()) throw InvalidArgument("a sound without samples");
}

std::unique_ptr<AudioClip> AudioClip::FromFile(const std::filesystem::path& path) {
    const auto fail = [&](const std::string& why) { throw DataError(path.string() + ": " + why); };
    SF_INFO info{};
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file(sf_open(path.c_str(), SFM_READ, &info), &sf_close);
    if (!file) fail(sf_strerror(nullptr));
    if (info.channels < 1 || info.channels > 2) fail("sounds have one channel or two");
    if (info.samplerate < 8000 || info.samplerate > 192000) fail("the sample rate is out of range");

    // What the header says of the length may be wrong, so memory grows with what is really there.
    const auto channels = static_cast<size_t>(info.channels);
    const size_t most = longestSeconds * static_cast<size_t>(info.samplerate) * channels;
    std::vector<int16_t> samples;
    std::vector<float> block(framesAtATime * channels);
    while (const sf_count_t frames = sf_readf_float(file.get(), block.data(), framesAtATime)) {
        if (frames < 0) fail("broken sound data");
        for (const float sample : std::span(block).first(static_cast<size_t>(frames) * channels)) {
            samples.push_back(ToSample(sample));
        }
        if (samples.size() > most) fail("longer than ten minutes");
    }
    if (samples.empty()) fail("there is no sound in it");
    samples.shrink_to_fit();
    return std::make_unique<AudioClip>(std::move(samples), info.channels, info.samplerate);
}

}  // namespace vaylorn
