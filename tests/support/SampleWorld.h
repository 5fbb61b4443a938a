#pragma once

#include "engine/input/Input.h"
#include "engine/objects/World.h"
#include "engine/start/Engine.h"
#include "game/GameInstaller.h"

namespace vaylorn {

/// The files that the game ships, with all classes that they name.
class SampleWorldTest : public testing::Test {
protected:
    SampleWorldTest() {
        Assets::Clear();
        Assets::SetFolder("assets");
        Engine::RegisterTypes();
        Input::Start(false);
        GameInstaller::RegisterTypes();
    }
    ~SampleWorldTest() override {
        Input::Stop();
        World::Get().Clear();
        Assets::Clear();
    }
};

}  // namespace vaylorn
