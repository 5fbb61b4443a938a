#pragma once

#include "app/GameInstaller.h"
#include "app/GameServices.h"
#include "engine/assets/Assets.h"
#include "engine/input/Input.h"
#include "engine/objects/World.h"
#include "engine/platform/Application.h"
#include "engine/platform/Preferences.h"
#include "engine/start/Engine.h"
#include "engine/ui/events/EventSystem.h"
#include "game/IContentService.h"
#include "support/TemporaryFolder.h"

namespace vaylorn {

/// The files that the game ships, with all classes that they name.
class SampleWorld {
public:
    SampleWorld() {
        Assets::Clear();
        Assets::SetFolder("assets");
        // Nothing that the player of another test has chosen or left half done.
        Preferences::Forget();
        EventSystem::Get().Reset();
        Engine::RegisterTypes();
        Input::Start(false);
        GameInstaller::RegisterTypes();
    }
    ~SampleWorld() {
        Input::Stop();
        World::Get().Clear();
        Assets::Clear();
    }
};

/// The same with the services of the game and all content, and a player without any files yet.
class SampleGame : public SampleWorld {
public:
    SampleGame() {
        Application::SetUserFolder(User.Path);
        BindGameServices(Services);
        Services.Resolve<IContentService>().StartAll();
    }

    TemporaryFolder User;
    Container Services;
};

}  // namespace vaylorn
