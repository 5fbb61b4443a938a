#pragma once

#include "engine/input/Input.h"
#include "engine/objects/World.h"
#include "engine/platform/Application.h"
#include "engine/start/Engine.h"
#include "game/GameInstaller.h"
#include "game/GameServices.h"
#include "game/IContentService.h"
#include "rules/session/ISessionService.h"
#include "support/TemporaryFolder.h"

namespace vaylorn {

/// The files that the game ships, with all classes that they name.
class SampleWorld {
public:
    SampleWorld() {
        Assets::Clear();
        Assets::SetFolder("assets");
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

/// Shows nothing.
struct QuietIndicator final : ISavingIndicator {
    void BeginSaving() override {}
    void EndSaving() override {}
};

/// The same with the services of the game and all content, and a player without any files yet.
class SampleGame : public SampleWorld {
public:
    /// The interface brings its own saving sign.
    explicit SampleGame(bool hasInterface = false) {
        Application::SetUserFolder(User.Path);
        BindGameServices(Services);
        if (!hasInterface) Services.BindInstance(Indicator).As<ISavingIndicator>();
        Services.Resolve<IContentService>().StartAll();
    }

    TemporaryFolder User;
    QuietIndicator Indicator;
    Container Services;
};

}  // namespace vaylorn
