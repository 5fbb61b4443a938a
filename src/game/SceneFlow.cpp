#include "game/SceneFlow.h"

#include "engine/objects/World.h"
#include "engine/platform/Application.h"
#include "state/IGameState.h"

namespace vaylorn {

namespace {

void UnloadScenes() {
    for (const Ref<Scene>& scene : World::Get().Scenes()) {
        if (scene->Name != SceneNames::Persistent) World::Get().UnloadScene(scene);
    }
}

/// A missing scene must not leave the player before a black screen.
Routine FallBack(std::shared_ptr<SceneOperation> load, bool isTitle) {
    while (!load->IsDone) co_yield NextFrame();
    if (!load->HasFailed) co_return;
    if (isTitle) {
        Log::Error("without a title the game ends");
        Application::Quit();
    } else {
        EnterScene(SceneNames::Title);
    }
}

void Load(std::string_view name) {
    RunRoutine(FallBack(World::Get().LoadScene(name), name == SceneNames::Title), nullptr, "loading a scene");
}

}  // namespace

void EnterScene(std::string_view name) {
    UnloadScenes();
    Load(name);
}

void EnterGame(IGameState& state) {
    LeaveWorld(state);
    Load(SceneNames::Game);
}

void LeaveWorld(IGameState& state) {
    state.IsSceneTransitionActive.SetAndNotify(true);
    UnloadScenes();
    state.IsSceneTransitionActive.SetAndNotify(false);
}

void LoadFollowOnScene(IGameState& state) {
    Load(SceneNames::FollowOn);
    state.IsTitleActive = false;
}

}  // namespace vaylorn
