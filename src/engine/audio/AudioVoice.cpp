#include "engine/audio/AudioVoice.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <thread>

#include "engine/audio/SoundRecording.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/platform/Application.h"
#include "engine/time/FrameLoop.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

constexpr float slowestPitch = 0.01f;
constexpr float fadeSeconds = 0.05f;
constexpr std::chrono::milliseconds fadeBeforeRest(50);
/// A clip whose first sample is louder than this begins in the midst of its sound.
constexpr int32_t quietStart = 150;
/// Between two attempts to find another sound device.
constexpr double secondsToNextDevice = 2;

/// Where there was none from the start, nobody looks for another: each attempt fills the terminal with
/// complaints.
bool hasFoundDevice = false;
/// Counts the devices that were open: what one of them held is gone with it.
int32_t presentDevice = 0;

/// Mixes two channels into one, which can be placed.
std::vector<int16_t> Merged(const std::vector<int16_t>& samples) {
    std::vector<int16_t> merged(samples.size() / 2);
    for (size_t i = 0; i < merged.size(); ++i) {
        merged[i] = static_cast<int16_t>((samples[2 * i] + samples[2 * i + 1]) / 2);
    }
    return merged;
}

}  // namespace

/// Samples that the device holds; freed when neither the clip nor a voice needs them.
struct DeviceBuffer {
    DeviceBuffer() = default;
    ~DeviceBuffer() {
        if (IsGone()) return;
        for (const ALuint id : {Whole, Placed}) {
            if (id != 0) alDeleteBuffers(1, &id);
        }
    }
    DeviceBuffer(const DeviceBuffer&) = delete;
    DeviceBuffer& operator=(const DeviceBuffer&) = delete;

    bool IsGone() const { return _device != presentDevice; }
    ALuint IdFor(const AudioClip& clip, bool isPlaced) {
        const bool isStereo = clip.Channels() == 2;
        ALuint& id = isStereo && isPlaced ? Placed : Whole;
        if (id != 0) return id;
        const std::vector<int16_t> merged = &id == &Placed ? Merged(clip.Samples()) : std::vector<int16_t>();
        const std::vector<int16_t>& samples = merged.empty() ? clip.Samples() : merged;
        alGenBuffers(1, &id);
        alBufferData(id, isStereo && !isPlaced ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                     static_cast<ALsizei>(samples.size() * sizeof(int16_t)), clip.Rate());
        return id;
    }

    ALuint Whole = 0;
    /// Both channels in one.
    ALuint Placed = 0;

private:
    const int32_t _device = presentDevice;
};

namespace {

/// Open from the first sound to the end of the program, or until its sound server ends; while that is
/// recorded, a device of the recording's own.
class Device {
public:
    /// Empty until something sounds.
    static std::unique_ptr<Device>& Own() {
        static std::unique_ptr<Device> device;
        return device;
    }
    static Device& Get() {
        std::unique_ptr<Device>& device = Own();
        if (!device || device->_isRecorded != SoundRecording::IsRunning() || device->IsDueForAnother()) {
            device.reset();
            device = std::make_unique<Device>();
        }
        return *device;
    }
    bool IsConnected() const {
        ALCint isConnected = ALC_FALSE;
        if (_context) alcGetIntegerv(_device, ALC_CONNECTED, 1, &isConnected);
        return isConnected;
    }
    void Render(std::vector<float>& samples) {
        if (_context)
            alcRenderSamplesSOFT(_device, samples.data(), static_cast<ALCsizei>(samples.size() / 2));
    }
    void SetResting(bool isResting) {
        if (!_context || _isRecorded) return;
        if (!isResting) alcDeviceResumeSOFT(_device);
        // The device glides there.
        alListenerf(AL_GAIN, isResting ? 0 : 1);
        if (!isResting) return;
        std::this_thread::sleep_for(fadeBeforeRest);
        alcDevicePauseSOFT(_device);
    }
    /// Lets a source fade out, and frees it.
    void Release(ALuint source, std::shared_ptr<DeviceBuffer> buffer, float gain) {
        _leaving.push_back({source, std::move(buffer), gain, gain});
    }

    Device() {
        constexpr ALCint format[] = {
            ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT,
            // What is too loud shall show.
            ALC_OUTPUT_LIMITER_SOFT, ALC_FALSE, ALC_FREQUENCY, AudioVoice::RecordingRate, 0};
        _device = _isRecorded ? alcLoopbackOpenDeviceSOFT(nullptr) : alcOpenDevice(nullptr);
        if (_device) _context = alcCreateContext(_device, _isRecorded ? format : nullptr);
        if (_context && alcMakeContextCurrent(_context)) {
            hasFoundDevice = true;
        } else if (!hasFoundDevice) {
            Log::Info("no sound device was found: the game is silent");
        }
        _frames = FrameLoop::Get().During(FramePhase::LateUpdate).Subscribe([this] { FadeLeaving(); });
    }
    ~Device() {
        for (const LeavingSource& leaving : _leaving) alDeleteSources(1, &leaving.Source);
        _leaving.clear();
        alcMakeContextCurrent(nullptr);
        if (_context) alcDestroyContext(_context);
        if (_device) alcCloseDevice(_device);
        ++presentDevice;
    }
    Device(const Device&) = delete;
    Device& operator=(const Device&) = delete;

private:
    struct LeavingSource {
        ALuint Source;
        std::shared_ptr<DeviceBuffer> Buffer;
        float FullGain;
        float Gain;
    };

    bool IsDueForAnother() const {
        return hasFoundDevice && !IsConnected() && Time::UnscaledNow() >= _openedAt + secondsToNextDevice;
    }
    void FadeLeaving() {
        std::erase_if(_leaving, [](LeavingSource& leaving) {
            const bool isSilent = leaving.Gain <= 0;
            leaving.Gain -= leaving.FullGain * Time::UnscaledDelta() / fadeSeconds;
            alSourcef(leaving.Source, AL_GAIN, std::max(leaving.Gain, 0.0f));
            if (isSilent) alDeleteSources(1, &leaving.Source);
            return isSilent;
        });
    }

    const bool _isRecorded = SoundRecording::IsRunning();
    const double _openedAt = Time::UnscaledNow();
    ALCdevice* _device = nullptr;
    ALCcontext* _context = nullptr;
    std::vector<LeavingSource> _leaving;
    Subscription _frames;
};

}  // namespace

void AudioVoice::Render(std::vector<float>& samples) { Device::Get().Render(samples); }

void AudioVoice::SetResting(bool isResting) {
    if (Device::Own()) Device::Own()->SetResting(isResting);
}

bool AudioVoice::IsMute() { return Application::IsHeadless() && !SoundRecording::IsRunning(); }

std::string AudioVoice::DeviceName() {
    const ALCchar* const name = alcGetString(nullptr, ALC_DEFAULT_DEVICE_SPECIFIER);
    return name ? name : "";
}

std::unique_ptr<AudioVoice> AudioVoice::Start(const AudioClip& clip, double position, const Mix& mix) {
    if (!Device::Get().IsConnected()) return nullptr;
    alGetError();
    ALuint source = 0;
    alGenSources(1, &source);
    if (alGetError() != AL_NO_ERROR) return nullptr;
    if (!clip._buffer || clip._buffer->IsGone()) clip._buffer = std::make_shared<DeviceBuffer>();
    std::unique_ptr<AudioVoice> voice(new AudioVoice(source, clip._buffer, clip.Path()));
    // Distance is reckoned by the game, so the device hears every source from right beside it.
    alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
    alSourcef(source, AL_ROLLOFF_FACTOR, 0);
    alSourcei(source, AL_BUFFER, static_cast<ALint>(clip._buffer->IdFor(clip, mix.IsPlaced)));
    alSourcef(source, AL_SEC_OFFSET, static_cast<float>(position));
    const bool isInTheMidst = position > 0 || std::abs(clip.Samples().front()) > quietStart;
    if (isInTheMidst || mix.IsPaused) voice->_part = 0;
    voice->_isPaused = mix.IsPaused;
    voice->Update(mix);
    if (!mix.IsPaused) alSourcePlay(source);
    SoundRecording::Note("begins " + clip.Path() + " at " +
                         ToText(20 * std::log10(std::max(mix.Gain, 1e-5f)), 1));
    return voice;
}

AudioVoice::AudioVoice(uint32_t source, std::shared_ptr<DeviceBuffer> buffer, std::string name)
    : _source(source), _buffer(std::move(buffer)), _name(std::move(name)) {}

AudioVoice::~AudioVoice() {
    SoundRecording::Note("ends " + _name);
    if (_buffer->IsGone()) return;
    Device::Own()->Release(_source, std::move(_buffer), _isPaused ? 0 : _gain);
}

void AudioVoice::Update(const Mix& mix) {
    // The device glides from one gain to the next, so a paused sound is silent for a frame before it stands
    // still.
    const bool isStill = mix.IsPaused && _part <= 0 && _gain <= 0;
    _gain = std::max(mix.Gain, 0.0f) * _part;
    alSourcef(_source, AL_GAIN, _gain);
    alSourcef(_source, AL_PITCH, std::max(mix.Pitch, slowestPitch));
    alSourcei(_source, AL_LOOPING, mix.Loops ? AL_TRUE : AL_FALSE);
    const float pan = std::clamp(mix.Pan, -1.0f, 1.0f);
    alSource3f(_source, AL_POSITION, pan, 0, -std::sqrt(1 - pan * pan));
    _part = std::clamp(_part + (mix.IsPaused ? -1 : 1) * Time::UnscaledDelta() / fadeSeconds, 0.0f, 1.0f);
    if (std::exchange(_isPaused, isStill) == isStill) return;
    if (isStill) {
        alSourcePause(_source);
    } else if (!HasEnded()) {
        // One that ended would start anew.
        alSourcePlay(_source);
    }
}

bool AudioVoice::IsLost() const { return _buffer->IsGone() || !Device::Own()->IsConnected(); }

bool AudioVoice::HasEnded() const {
    if (IsLost()) return true;
    ALint state = 0;
    alGetSourcei(_source, AL_SOURCE_STATE, &state);
    return state == AL_STOPPED;
}

}  // namespace vaylorn
