#pragma once

#include <filesystem>
#include <fstream>

#include "engine/assets/Assets.h"
#include "engine/objects/World.h"
#include "engine/time/FrameLoop.h"
#include "engine/time/Timers.h"
#include "support/LogCapture.h"

namespace vaylorn {

/// A fresh engine for each test: an empty world at frame 0, and an assets folder of the test's own.
class EngineTest : public testing::Test {
protected:
    EngineTest()
        : AssetFolder(std::filesystem::temp_directory_path() / ("vaylorn-" + std::to_string(getpid()))) {
        std::filesystem::remove_all(AssetFolder);
        std::filesystem::create_directories(AssetFolder);
        Assets::SetFolder(AssetFolder);
    }
    ~EngineTest() override {
        World::Get().Clear();
        World::Get().SetServices(nullptr);
        StopAllRoutines();
        ResetTimers();
        Time::Reset();
        Assets::Clear();
        Assets::SetFolder("assets");
        std::filesystem::remove_all(AssetFolder);
    }

    static void RunFrames(int count = 1, float delta = 0.1f) {
        for (int i = 0; i < count; ++i) FrameLoop::Get().RunFrame(delta);
    }
    void WriteAsset(const std::string& file, std::string_view content) const {
        std::filesystem::create_directories((AssetFolder / file).parent_path());
        std::ofstream(AssetFolder / file) << content;
    }

    const std::filesystem::path AssetFolder;
};

}  // namespace vaylorn
