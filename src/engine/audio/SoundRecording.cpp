#include "engine/audio/SoundRecording.h"

#include <sndfile.h>

#include <fstream>
#include <optional>

#include "engine/audio/AudioVoice.h"
#include "engine/base/Text.h"
#include "engine/time/FrameLoop.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

struct Recording {
    explicit Recording(const std::filesystem::path& path) : List(path.string() + ".txt") {
        SF_INFO info{};
        info.samplerate = AudioVoice::RecordingRate;
        info.channels = 2;
        info.format = SF_FORMAT_WAV | SF_FORMAT_FLOAT;
        File.reset(sf_open(path.c_str(), SFM_WRITE, &info));
        if (!File) throw GameError(path.string() + ": " + sf_strerror(nullptr));
        Frames = FrameLoop::Get().During(FramePhase::EndOfFrame).Subscribe([this] { WriteFrame(); });
    }

    double Now() const { return Time::UnscaledNow() - Begin; }
    void WriteFrame() {
        const auto due = static_cast<int64_t>(Now() * AudioVoice::RecordingRate);
        Samples.assign(static_cast<size_t>(due - std::exchange(Written, due)) * 2, 0);
        AudioVoice::Render(Samples);
        sf_write_float(File.get(), Samples.data(), static_cast<sf_count_t>(Samples.size()));
    }

    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> File{nullptr, &sf_close};
    std::ofstream List;
    std::vector<float> Samples;
    double Begin = Time::UnscaledNow();
    int64_t Written = 0;
    Subscription Frames;
};

std::optional<Recording> recording;

}  // namespace

void SoundRecording::Start(const std::filesystem::path& file) { recording.emplace(file); }
bool SoundRecording::IsRunning() { return recording.has_value(); }
void SoundRecording::End() { recording.reset(); }

void SoundRecording::Note(const std::string& event) {
    if (recording) recording->List << ToText(recording->Now(), 2) << ' ' << event << '\n';
}

}  // namespace vaylorn
