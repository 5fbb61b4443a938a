#include "engine/start/Engine.h"

#include <SDL2/SDL.h>

#include <thread>

#include "engine/platform/Application.h"
#include "engine/time/FrameLoop.h"
#include "engine/time/Time.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

using namespace std::chrono_literals;

void TellWindow(SDL_WindowEventID change) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = static_cast<Uint8>(change);
    SDL_PushEvent(&event);
}

/// A game of one empty scene, in a window that nobody sees.
class EngineRunTest : public EngineTest {
protected:
    EngineRunTest() {
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        WriteAsset("scenes/Sea.json", R"({"objects": []})");
    }

    int Run(std::function<void()> inEachFrame, std::vector<std::string> more = {}) {
        std::vector<std::string> words = {"test", "--assets", AssetFolder.string(), "--user-data",
                                          (AssetFolder / ("user" + std::to_string(++_runs))).string()};
        std::ranges::move(more, std::back_inserter(words));
        std::vector<char*> arguments;
        for (std::string& word : words) arguments.push_back(word.data());
        Subscription frames;
        const GameStart game = {
            .Name = "Test",
            .Version = "1",
            .Install = [&] { frames = FrameLoop::Get().During(FramePhase::Update).Subscribe(inEachFrame); },
            .FirstScene = "Sea",
            .Uninstall = [&] { frames.Dispose(); },
            .Fail = {}};
        return Engine::Run(static_cast<int>(arguments.size()), arguments.data(), game);
    }

private:
    int _runs = 0;
};

TEST_F(EngineRunTest, TheGameRestsWhileThePlayerIsElsewhere) {
    int64_t framesAway = 0;
    std::optional<float> firstDelta;
    std::jthread player;
    const auto look = [&] {
        if (Time::Frame() == 5) return TellWindow(SDL_WINDOWEVENT_FOCUS_LOST);
        if (!Application::IsFocused()) {
            EXPECT_EQ(Time::UnscaledDelta(), 0);
            if (++framesAway == 1) return TellWindow(SDL_WINDOWEVENT_EXPOSED);
            player = std::jthread([] {
                std::this_thread::sleep_for(1s);
                TellWindow(SDL_WINDOWEVENT_FOCUS_GAINED);
            });
        } else if (framesAway > 0) {
            firstDelta = Time::UnscaledDelta();
            Application::Quit();
        }
    };
    EXPECT_EQ(Run(look), 0);
    EXPECT_EQ(framesAway, 2) << "the last one, and again what was covered";
    EXPECT_LT(firstDelta, 0.1f) << "nothing jumps";
}

TEST_F(EngineRunTest, WhoeverRestsCanBeEndedAndAMeasurementGoesOn) {
    EXPECT_EQ(Run([] {
                  if (Time::Frame() != 3) return;
                  TellWindow(SDL_WINDOWEVENT_FOCUS_LOST);
                  SDL_Event end{};
                  end.type = SDL_QUIT;
                  SDL_PushEvent(&end);
              }),
              0);
    int64_t frames = 0;
    EXPECT_EQ(Run(
                  [&] {
                      if (++frames == 3) TellWindow(SDL_WINDOWEVENT_FOCUS_LOST);
                  },
                  {"--frames", "20"}),
              0);
    EXPECT_GE(frames, 20);
}

}  // namespace
}  // namespace vaylorn
