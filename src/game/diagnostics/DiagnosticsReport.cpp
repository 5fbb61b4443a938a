#include "game/diagnostics/DiagnosticsReport.h"

#include <langinfo.h>
#include <pwd.h>
#include <unistd.h>

#include <ctime>
#include <thread>

#include "engine/audio/AudioVoice.h"
#include "engine/base/Text.h"
#include "engine/objects/World.h"
#include "engine/platform/Application.h"
#include "engine/platform/Files.h"
#include "engine/platform/GraphicsSettings.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Screen.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

namespace fs = std::filesystem;

constexpr const char* place = "the diagnostics report";
constexpr const char* currentFile = "log.txt";
constexpr const char* previousFile = "log-previous.txt";
constexpr const char* separator = "----------------------------------------";
constexpr const char* timeFormat = "%Y-%m-%d %H:%M:%S";
constexpr size_t linesAtOnce = 20;

struct LogEntry {
    LogLine Line;
    double Time = 0;
    int64_t Frame = 0;
};

struct State {
    std::array<LogEntry, linesAtOnce> Entries;
    size_t Count = 0;
    /// Of the last line that was written.
    int64_t Number = 0;
    std::optional<int> Listening;
    std::thread::id MainThread;
} state;

struct Section {
    std::string Title;
    std::vector<std::pair<std::string, std::string>> Facts;

    void Add(std::string_view name, std::string_view value) { Facts.emplace_back(name, value); }
    std::string Text() const {
        std::string text;
        for (const auto& [name, value] : Facts) text += name + ": " + value + "\n";
        return text;
    }
};

const char* NameOf(LogKind kind) {
    constexpr const char* names[] = {"Error", "Assert", "Warning", "Log", "Exception"};
    return names[static_cast<size_t>(kind)];
}

std::string YesOrNo(bool value) { return value ? "yes" : "no"; }

/// Paths tell who the player is.
std::string WithoutPlayer(std::string text) {
    const passwd* const user = getpwuid(getuid());
    const char* const home = std::getenv("HOME");
    for (std::string folder : {home ? home : "", user ? user->pw_dir : ""}) {
        while (folder.ends_with('/')) folder.pop_back();
        text = ReplaceAll(text, folder, "~");
    }
    return user ? ReplaceAll(text, "/" + std::string(user->pw_name) + "/", "/~/") : text;
}

void Append(const std::string& text) {
    AppendToFile(DiagnosticsReport::CurrentLogPath(), WithoutPlayer(text));
}

Section TimeSection() {
    const DateTime now = DateTime::Now();
    const std::time_t seconds = std::chrono::system_clock::to_time_t(now.ToSystem());
    std::tm local{};
    localtime_r(&seconds, &local);
    Section section{"Time", {}};
    section.Add("Local", now.Format(timeFormat) + " " + local.tm_zone);
    const DateTime universal = now.AddSeconds(-static_cast<double>(local.tm_gmtoff));
    section.Add("Universal", universal.Format(timeFormat) + " UTC");
    return section;
}

Section ApplicationSection() {
    Section section{"Application", {}};
    section.Add("Player's files", Application::UserFolder().string());
    section.Add("Game's files", Assets::Folder().string());
    section.Add("Without a screen", YesOrNo(Application::IsHeadless()));
    section.Add("Has the focus", YesOrNo(Application::IsFocused()));
    return section;
}

Section ScreenSection() {
    Section section{"Screen", {}};
    const auto describe = [](const Resolution& resolution) {
        return std::to_string(resolution.Width) + " x " + std::to_string(resolution.Height) + ", " +
               std::to_string(resolution.RefreshRate) + " Hz";
    };
    const std::vector<Resolution> resolutions = Screen::Resolutions();
    section.Add("Frames a second wanted", std::to_string(Screen::Current().RefreshRate));
    section.Add("Now", describe(Screen::Current()));
    section.Add("Full screen", YesOrNo(Screen::IsFullScreen()));
    section.Add("Resolutions", std::to_string(resolutions.size()));
    for (size_t i = 0; i < resolutions.size(); ++i) section.Add(std::to_string(i), describe(resolutions[i]));
    return section;
}

Section SystemSection() {
    Section section{"System", Application::SystemFacts()};
    section.Add("Sound device", Application::IsHeadless() ? "" : AudioVoice::DeviceName());
    return section;
}

Section CultureSection() {
    const locale_t chosen = newlocale(LC_ALL_MASK, "", nullptr);
    // Null when the system lacks what the player has chosen.
    const auto ask = [&](nl_item fact) { return chosen ? std::string(nl_langinfo_l(fact, chosen)) : ""; };
    Section section{"Language", {}};
    section.Add("Of texts", ask(_NL_IDENTIFICATION_LANGUAGE));
    section.Add("Decimal sign", ask(RADIXCHAR));
    section.Add("Region", ask(_NL_IDENTIFICATION_TERRITORY));
    // After a sign for its place.
    section.Add("Currency", std::string(ask(CRNCYSTR)).erase(0, 1));
    section.Add("System", Application::SystemLanguage());
    if (chosen) freelocale(chosen);
    return section;
}

Section QualitySection() {
    Section section{"Settings", {}};
    const int32_t level = GraphicsSettings::Level();
    section.Add("Frames a second wanted", std::to_string(Screen::Current().RefreshRate));
    section.Add("Quality",
                std::to_string(level) + ", " + GraphicsSettings::LevelNames().at(static_cast<size_t>(level)));
    section.Add("Waits for the display", YesOrNo(GraphicsSettings::HasVerticalSync()));
    section.Add("Textures halved", std::to_string(GraphicsSettings::TextureLimit()));
    for (const auto& [name, value] : Preferences::All()) section.Add(name, value);
    return section;
}

Section ScenesSection() {
    Section section{"Scenes", {}};
    const Ref<Scene> active = World::Get().ActiveScene();
    const std::vector<Ref<Scene>> scenes = World::Get().Scenes();
    section.Add("Active", active ? active->Name : "");
    section.Add("Loaded", std::to_string(scenes.size()));
    for (size_t i = 0; i < scenes.size(); ++i) section.Add(std::to_string(i), scenes[i]->Name);
    return section;
}

std::string Header(const std::string& title) { return Join({"", separator, title, separator, ""}, "\n"); }

void LogSection(Section (*make)()) {
    Guarded(place, [&] {
        const Section section = make();
        Log::Info(section.Title + "\n" + section.Text());
    });
}

void OnLogMessage(const LogLine& line) {
    // Lines of other threads would need a lock around everything here.
    if (std::this_thread::get_id() != state.MainThread || state.Count == linesAtOnce) return;
    state.Entries[state.Count++] = {line, Time::UnscaledNow(), Time::Frame()};
    if (state.Count == linesAtOnce) DiagnosticsReport::FlushLog();
}

}  // namespace

fs::path DiagnosticsReport::CurrentLogPath() { return UserPath(currentFile); }
fs::path DiagnosticsReport::PreviousLogPath() { return UserPath(previousFile); }

void DiagnosticsReport::Initialize() {
    StopCapture();
    // Before it gets another name: a power cut would leave nothing under that.
    if (fs::is_regular_file(fs::symlink_status(CurrentLogPath())))
        Guarded(place, [] { SyncFile(CurrentLogPath()); });
    Guarded(place, [] {
        // Without a log since, it would pass for the last one.
        fs::remove(PreviousLogPath());
        if (fs::exists(fs::symlink_status(CurrentLogPath()))) fs::rename(CurrentLogPath(), PreviousLogPath());
    });
    WriteSystemReport();
    state.MainThread = std::this_thread::get_id();
    state.Listening = Log::AddListener(OnLogMessage);
}

void DiagnosticsReport::OnQuitting() {
    FlushLog();
    StopCapture();
}

void DiagnosticsReport::StopCapture() {
    if (state.Listening) Log::RemoveListener(*state.Listening);
    state = State();
}

void DiagnosticsReport::FlushLog() {
    // Emptied first: what goes wrong below is logged, too, and waits for the next time.
    const size_t count = std::exchange(state.Count, 0);
    if (count == 0 || !fs::exists(CurrentLogPath())) return;
    std::string text;
    for (size_t i = 0; i < count; ++i) {
        const auto& [line, time, frame] = state.Entries[i];
        text += "#" + std::to_string(++state.Number) + " " + NameOf(line.Kind) + ", frame " +
                std::to_string(frame) + ", " + ToText(time, 2) + " s\n" + line.Text + "\n" + line.Place +
                "\n";
    }
    Guarded(place, [&] { Append(text); });
}

void DiagnosticsReport::WriteSystemReport() {
    std::string text = Application::Name() + " " + Application::Version() +
                       "\nWhat the game runs on, and then what it logged.\n";
    for (Section (*make)() :
         {TimeSection, ApplicationSection, ScreenSection, SystemSection, CultureSection, QualitySection}) {
        Guarded(place, [&] {
            const Section section = make();
            text += Header(section.Title) + section.Text();
        });
    }
    Guarded(place, [&] { Append(text + Header("Log")); });
}

void DiagnosticsReport::WriteScreenSection() { LogSection(ScreenSection); }
void DiagnosticsReport::WriteCultureSection() { LogSection(CultureSection); }
void DiagnosticsReport::WriteQualitySection() { LogSection(QualitySection); }
void DiagnosticsReport::WriteScenesSection() { LogSection(ScenesSection); }

}  // namespace vaylorn
