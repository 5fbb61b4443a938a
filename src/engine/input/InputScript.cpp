#include "engine/input/InputScript.h"

#include <deque>
#include <fstream>
#include <map>

#include "engine/assets/Texture.h"
#include "engine/base/Log.h"
#include "engine/input/DeviceState.h"
#include "engine/platform/Files.h"
#include "engine/platform/Screen.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

/// Asked in each frame until it says that it is done.
struct Step {
    std::string Place;
    std::function<bool()> Do;
    bool AwaitsEnd = false;
};

struct ScriptState {
    std::deque<Step> Steps;
    std::map<std::string, std::function<bool(const std::string&)>> Conditions;
    std::map<std::string, InputScript::LastingStep> AddedSteps;
    std::function<std::optional<Vec2F>(const std::string&)> Finder;
    std::ofstream Recording;
    /// The first frame passes before anything can be recorded.
    int64_t RecordedFrames = 1;
    double RecordingStart = 0;
} script;

constexpr double recordedFrameRate = 60;
/// Frames in which a person notices that something has come, and finds and reads what he is about to click.
constexpr int noticing = 12, reading = 18;
/// Frames from one tap of a search to the next, and how many taps it may take.
constexpr int seekingPause = 6, longestSeek = 40;
/// Files that play one another more often than this go in a circle.
constexpr int mostPlays = 1000;
/// For all that are played, and what a step takes besides its line. Hours of a moving mouse have room.
constexpr size_t mostMemory = 400 << 20, stepMemory = 250;
constexpr size_t longestLine = 1 << 16;
/// In the player's folder. People exchange recordings, and one can't replace anything but its own pictures.
const std::string pictureFolder = "recorded-pictures/";
const Controller ownGamepad = {.Id = -1, .Name = "Recorded gamepad", .Identifier = "recorded"};
const Controller spareGamepad = {.Id = -2, .Name = "Spare gamepad", .Identifier = "spare"};

void Queue(DeviceEvent event) {
    event.Gamepad = ownGamepad;
    DeviceState::Get().Queue(std::move(event));
}

void Push(const InputElement& element, float value) {
    if (element.Device() == DeviceKind::Gamepad && !DeviceState::Get().FindGamepad(ownGamepad.Id)) {
        Queue({.What = DeviceEvent::Kind::Connect});
    }
    Queue({.Element = element, .Value = value});
}

void Point(Vec2F position) { Queue({.What = DeviceEvent::Kind::Pointer, .Position = position}); }

Vec2F PlaceOf(const std::string& name) {
    const std::optional<Vec2F> place = script.Finder ? script.Finder(name) : std::nullopt;
    if (!place) throw GameError("nothing on the screen has the name \"" + name + "\"");
    return *place;
}

// What the words of a line mean.

[[noreturn]] void Expect(const std::string& what) { throw DataError(what + " was expected"); }

float ToNumber(std::string_view text) {
    const std::optional<double> number = ParseDouble(text);
    if (!number || !std::isfinite(*number)) Expect("a number");
    return static_cast<float>(*number);
}

int32_t ToCount(std::string_view text) {
    const std::optional<int32_t> count = ParseInt(text);
    if (!count || *count < 0) Expect("a number of frames");
    return *count;
}

InputElement ToElement(std::string_view name) {
    const std::optional<InputElement> element = InputElement::Find(name);
    if (!element) Expect("a key, button or stick");
    return *element;
}

InputElement ToButton(std::string_view name) {
    const InputElement element = ToElement(name);
    if (element.IsAxis()) Expect("a key or button");
    return element;
}

/// "640 360".
std::optional<Vec2F> ToPoint(const std::string& text) {
    const std::vector<std::string> parts = Split(text, " ");
    if (parts.size() != 2 || !ParseDouble(parts[0]) || !ParseDouble(parts[1])) return std::nullopt;
    return Vec2F{ToNumber(parts[0]), ToNumber(parts[1])};
}

/// The text before and after the first space, or the last one.
std::pair<std::string, std::string> CutAt(const std::string& text, size_t space) {
    if (space == std::string::npos) return {text, ""};
    return {text.substr(0, space), text.substr(space + 1)};
}

/// Runs the actions one after the other, each in a frame of its own, and lets a last frame pass.
std::function<bool()> InTurn(std::vector<std::function<void()>> actions) {
    return [actions = std::move(actions), next = size_t(0)]() mutable {
        if (next == actions.size()) return true;
        actions[next++]();
        return false;
    };
}

std::function<bool()> AtOnce(std::function<void()> action) {
    return [action = std::move(action)] {
        action();
        return true;
    };
}

std::function<bool()> Frames(const std::string& rest) {
    return [left = ToCount(rest)]() mutable { return left-- <= 0; };
}

std::function<bool()> Wait(const std::string& rest) {
    const auto [frames, condition] = CutAt(rest, rest.find(' '));
    const bool isWanted = !condition.starts_with("no ");
    const std::string test = isWanted ? condition : CutAt(condition, condition.find(' ')).second;
    const auto [name, argument] = CutAt(test, test.find(' '));
    if (name.empty()) Expect("a number of frames and a condition");
    return [limit = ToCount(frames), left = ToCount(frames), name = name, argument = argument,
            condition = condition, isWanted, noticed = noticing]() mutable {
        if (noticed < noticing) return ++noticed == noticing;
        const auto known = script.Conditions.find(name);
        if (known == script.Conditions.end()) throw DataError("there is no condition \"" + name + "\"");
        if (known->second(argument) == isWanted) {
            if (left < limit) noticed = 0;
            return left == limit;
        }
        if (left-- > 0) return false;
        throw GameError("waited " + std::to_string(limit) + " frames in vain for \"" + condition + "\"");
    };
}

std::function<bool()> Tap(const std::string& rest) {
    const InputElement element = ToButton(rest);
    return InTurn({[=] { Push(element, 1); }, [=] { Push(element, 0); }});
}

std::function<bool()> Seek(const std::string& rest) {
    const size_t colon = rest.find(": ");
    const InputElement element = ToButton(rest.substr(0, colon));
    if (colon == std::string::npos) Expect("a key, a colon and a name");
    return [element, name = rest.substr(colon + 2), frame = 0]() mutable {
        const int phase = frame++ % seekingPause;
        if (phase > 0) {
            if (phase == 1) Push(element, 0);
            return false;
        }
        if (script.Conditions.at("selected")(name)) return true;
        if (frame > longestSeek * seekingPause) throw GameError("sought \"" + name + "\" in vain");
        Push(element, 1);
        return false;
    };
}

std::function<bool()> Set(const std::string& rest) {
    const auto [name, value] = CutAt(rest, rest.rfind(' '));
    const InputElement element = ToElement(name);
    if (!element.IsAxis()) Expect("a stick or trigger");
    return AtOnce([element, value = ToNumber(value)] { Push(element, value); });
}

std::function<void()> Pointing(const std::string& rest) {
    if (rest.empty()) Expect("a name, or a point such as 640 360");
    return [rest, point = ToPoint(rest)] { Point(point ? *point : PlaceOf(rest)); };
}

std::function<bool()> Click(const std::string& rest) {
    std::vector<std::function<void()>> actions(reading, [] {});
    actions.front() = Pointing(rest);
    actions.insert(actions.end(), {[] { Push(MouseButton::Left, 1); }, [] { Push(MouseButton::Left, 0); }});
    return InTurn(std::move(actions));
}

std::function<bool()> Plug(DeviceEvent::Kind what, const std::string& rest) {
    if (!rest.empty() && rest != "spare") Expect("nothing, or \"spare\"");
    return AtOnce([what, gamepad = rest.empty() ? ownGamepad : spareGamepad] {
        DeviceState::Get().Queue({.What = what, .Gamepad = gamepad});
    });
}

std::function<bool()> Screenshot(const std::string& rest) {
    if (!IsPlainName(rest)) Expect("a file name without a folder");
    return AtOnce([rest] {
        const std::unique_ptr<Texture> picture = Screen::Capture();
        if (!picture) throw GameError("nothing draws the game, so there is no picture of it");
        ReplaceFile(UserPath(pictureFolder + rest), picture->EncodePng());
    });
}

using Parser = std::function<std::function<bool()>(const std::string& rest)>;

const std::map<std::string, Parser>& Verbs() {
    static const std::map<std::string, Parser> verbs = {
        {"frames", Frames},
        {"wait", Wait},
        {"tap", Tap},
        {"seek", Seek},
        {"down", [](const auto& rest) { return AtOnce([e = ToButton(rest)] { Push(e, 1); }); }},
        {"up", [](const auto& rest) { return AtOnce([e = ToButton(rest)] { Push(e, 0); }); }},
        {"set", Set},
        {"point", [](const auto& rest) { return AtOnce(Pointing(rest)); }},
        {"click", Click},
        {"scroll",
         [](const auto& rest) { return AtOnce([v = ToNumber(rest)] { Push(InputElement::Wheel(), v); }); }},
        {"type",
         [](const auto& rest) {
             return AtOnce([rest] { Queue({.What = DeviceEvent::Kind::Text, .Text = rest}); });
         }},
        {"connect", [](const auto& rest) { return Plug(DeviceEvent::Kind::Connect, rest); }},
        {"disconnect", [](const auto& rest) { return Plug(DeviceEvent::Kind::Disconnect, rest); }},
        {"leave", [](const auto&) { return AtOnce([] { Queue({.What = DeviceEvent::Kind::Leave}); }); }},
        {"screenshot", Screenshot},
    };
    return verbs;
}

std::function<bool()> ReadStep(const std::string& verb, const std::string& rest) {
    if (const auto own = Verbs().find(verb); own != Verbs().end()) return own->second(rest);
    const auto added = script.AddedSteps.find(verb);
    if (added == script.AddedSteps.end()) throw DataError("there is no step \"" + verb + "\"");
    return added->second(rest);
}

struct Played {
    /// Of the first file. People exchange recordings, and none reads anything but those that come with it.
    std::filesystem::path Folder;
    int Files = 0;
    size_t Memory = 0;
};

std::deque<Step> ReadSteps(const std::filesystem::path& file, Played& played) {
    if (++played.Files > mostPlays) throw DataError("recordings play one another without an end");
    std::ifstream lines(file);
    if (!lines) throw DataError("the recorded input " + file.string() + " can't be read");
    std::deque<Step> steps;
    int number = 0;
    std::string room(longestLine, '\0');
    while (lines.getline(room.data(), std::ssize(room))) {
        std::string line = room.c_str();
        ++number;
        played.Memory += line.size() + stepMemory;
        if (played.Memory > mostMemory) throw DataError("the recordings are too long");
        if (line.ends_with('\r')) line.pop_back();
        if (IsBlank(line)) continue;
        // As it stands in a text that it was copied from.
        line.erase(0, line.find_first_not_of(" \t"));
        if (line.starts_with('#')) continue;
        const std::string place = file.string() + ":" + std::to_string(number);
        const auto [verb, rest] = CutAt(line, line.find(' '));
        try {
            if (verb == "play") {
                const std::filesystem::path named = file.parent_path() / rest;
                const std::filesystem::path part =
                    PathInside(played.Folder, named.lexically_relative(played.Folder).string());
                if (!is_regular_file(symlink_status(part)))
                    throw DataError("there is no recording " + part.string());
                std::ranges::move(ReadSteps(part, played), std::back_inserter(steps));
            } else {
                steps.push_back({place, ReadStep(verb, rest), verb == "wait" && rest.ends_with(" quitting")});
            }
        } catch (const DataError& error) {
            throw DataError(place + ": " + error.what());
        }
    }
    if (!lines.eof())
        throw DataError(file.string() + ":" + std::to_string(number + 1) + " can't be read, or is too long");
    return steps;
}

/// The step that plays the event.
std::string LineOf(const DeviceEvent& event) {
    switch (event.What) {
        case DeviceEvent::Kind::Pointer:
            return "point " + ToText(event.Position.X) + " " + ToText(event.Position.Y);
        case DeviceEvent::Kind::Text:
            return "type " + event.Text;
        case DeviceEvent::Kind::Connect:
            return "connect";
        case DeviceEvent::Kind::Disconnect:
            return "disconnect";
        case DeviceEvent::Kind::Leave:
            return "leave";
        case DeviceEvent::Kind::Element:
            if (event.Element == InputElement::Wheel()) return "scroll " + ToText(event.Value);
            if (event.Element.IsAxis()) return "set " + event.Element.Name() + " " + ToText(event.Value);
            return (event.Value != 0 ? "down " : "up ") + event.Element.Name();
    }
    return {};
}

void WriteRecording() {
    const std::vector<DeviceEvent>& events = DeviceState::Get().Waiting();
    if (!script.Recording.is_open() || events.empty()) return;
    // Counted from the start, so that no rounding adds up on displays with another rate.
    const int64_t frame = std::llround((Time::UnscaledNow() - script.RecordingStart) * recordedFrameRate);
    if (const int64_t passed = frame - std::exchange(script.RecordedFrames, frame); passed > 0) {
        script.Recording << "frames " << passed << "\n";
    }
    for (size_t i = 0; i < events.size(); ++i) {
        const bool isOvertaken = events[i].What == DeviceEvent::Kind::Pointer && i + 1 < events.size() &&
                                 events[i + 1].What == DeviceEvent::Kind::Pointer;
        if (!isOvertaken) script.Recording << LineOf(events[i]) << "\n";
    }
    // All is there even when the game crashes, which is when a recording is wanted most.
    script.Recording.flush();
}

}  // namespace

void InputScript::Play(const std::filesystem::path& file) {
    Guarded("recorded input", [&] {
        Played played{.Folder = file.parent_path()};
        script.Steps = ReadSteps(file, played);
    });
}

bool InputScript::IsPlaying() { return !script.Steps.empty(); }

bool InputScript::IsAtLastStep() {
    return std::all_of(script.Steps.begin() + 1, script.Steps.end(), std::mem_fn(&Step::AwaitsEnd));
}

void InputScript::ExpectEnd() {
    Advance();
    if (IsPlaying()) Log::Error(script.Steps.front().Place + ": the game has quit before this step");
}

void InputScript::Record(const std::filesystem::path& file) {
    script.Recording.open(file);
    if (!script.Recording) Log::Error("the input can't be recorded to " + file.string());
    script.RecordingStart = Time::UnscaledNow();
}

void InputScript::AddCondition(const std::string& name,
                               std::function<bool(const std::string& rest)> condition) {
    script.Conditions.insert_or_assign(name, std::move(condition));
}

void InputScript::AddStep(const std::string& name, std::function<void(const std::string& rest)> step) {
    AddLastingStep(name, [step = std::move(step)](const std::string& rest) {
        return AtOnce([step, rest] { step(rest); });
    });
}

void InputScript::AddLastingStep(const std::string& name, LastingStep step) {
    script.AddedSteps.insert_or_assign(name, std::move(step));
}

void InputScript::Push(const InputElement& element, float value) { vaylorn::Push(element, value); }

std::string InputScript::Place() { return IsPlaying() ? script.Steps.front().Place : ""; }

void InputScript::SetFinder(std::function<std::optional<Vec2F>(const std::string& name)> finder) {
    script.Finder = std::move(finder);
}

void InputScript::Advance() {
    while (!script.Steps.empty()) {
        bool isDone = false;
        if (!Guarded(script.Steps.front().Place, [&] { isDone = script.Steps.front().Do(); }))
            script.Steps.clear();
        if (!isDone) break;
        script.Steps.pop_front();
    }
    WriteRecording();
}

void InputScript::Stop() { script = ScriptState(); }

}  // namespace vaylorn
