#include "game/SceneFlow.h"

#include "engine/objects/World.h"

namespace vaylorn {

void EnterScene(std::string_view name) {
    World& world = World::Get();
    for (const Ref<Scene>& scene : world.Scenes()) {
        if (scene->Name != SceneNames::Persistent) world.UnloadScene(scene);
    }
    world.LoadScene(name);
}

}  // namespace vaylorn
