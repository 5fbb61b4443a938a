#include "engine/audio/AudioVoice.h"

#include <AL/al.h>
#include <AL/alc.h>

#include "engine/base/Log.h"

namespace vaylorn {

namespace {

constexpr float slowestPitch = 0.01f;

/// Open from the first sound to the end of the program.
class Device {
public:
    static bool IsOpen() {
        static const Device device;
        return device._context;
    }

private:
    Device() : _device(alcOpenDevice(nullptr)) {
        if (_device) _context = alcCreateContext(_device, nullptr);
        if (!_context || !alcMakeContextCurrent(_context)) {
            Log::Info("no sound device was found: the game is silent");
        }
    }
    ~Device() {
        alcMakeContextCurrent(nullptr);
        if (_context) alcDestroyContext(_context);
        if (_device) alcCloseDevice(_device);
    }

    ALCdevice* _device;
    ALCcontext* _context = nullptr;
};

}  // namespace

/// Samples that the device holds; freed when neither the clip nor a voice needs them.
struct DeviceBuffer {
    explicit DeviceBuffer(const AudioClip& clip) {
        const std::vector<int16_t>& samples = clip.Samples();
        alGenBuffers(1, &Id);
        alBufferData(Id, clip.Channels() == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                     static_cast<ALsizei>(samples.size() * sizeof(int16_t)), clip.Rate());
    }
    ~DeviceBuffer() { alDeleteBuffers(1, &Id); }
    DeviceBuffer(const DeviceBuffer&) = delete;
    DeviceBuffer& operator=(const DeviceBuffer&) = delete;

    ALuint Id = 0;
};

std::string AudioVoice::DeviceName() {
    const ALCchar* const name = alcGetString(nullptr, ALC_DEFAULT_DEVICE_SPECIFIER);
    return name ? name : "";
}

std::unique_ptr<AudioVoice> AudioVoice::Start(const AudioClip& clip, double position, const Mix& mix) {
    if (!Device::IsOpen()) return nullptr;
    alGetError();
    ALuint source = 0;
    alGenSources(1, &source);
    if (alGetError() != AL_NO_ERROR) return nullptr;
    if (!clip._buffer) clip._buffer = std::make_shared<DeviceBuffer>(clip);
    std::unique_ptr<AudioVoice> voice(new AudioVoice(source, clip._buffer));
    // Distance is reckoned by the game, so the device hears every source from right beside it.
    alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
    alSourcef(source, AL_ROLLOFF_FACTOR, 0);
    alSourcei(source, AL_BUFFER, static_cast<ALint>(clip._buffer->Id));
    alSourcef(source, AL_SEC_OFFSET, static_cast<float>(position));
    voice->Update(mix);
    if (!mix.IsPaused) alSourcePlay(source);
    return voice;
}

AudioVoice::AudioVoice(uint32_t source, std::shared_ptr<DeviceBuffer> buffer)
    : _source(source), _buffer(std::move(buffer)) {}

AudioVoice::~AudioVoice() { alDeleteSources(1, &_source); }

void AudioVoice::Update(const Mix& mix) {
    alSourcef(_source, AL_GAIN, std::max(mix.Gain, 0.0f));
    alSourcef(_source, AL_PITCH, std::max(mix.Pitch, slowestPitch));
    alSourcei(_source, AL_LOOPING, mix.Loops ? AL_TRUE : AL_FALSE);
    const float pan = std::clamp(mix.Pan, -1.0f, 1.0f);
    alSource3f(_source, AL_POSITION, pan, 0, -std::sqrt(1 - pan * pan));
    if (std::exchange(_isPaused, mix.IsPaused) == mix.IsPaused) return;
    if (mix.IsPaused) {
        alSourcePause(_source);
    } else if (!HasEnded()) {
        // One that ended would start anew.
        alSourcePlay(_source);
    }
}

bool AudioVoice::HasEnded() const {
    ALint state = 0;
    alGetSourcei(_source, AL_SOURCE_STATE, &state);
    return state == AL_STOPPED;
}

}  // namespace vaylorn
