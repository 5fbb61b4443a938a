#pragma once

// What the sources of the object world share; nobody else needs it.

#include <deque>

#include "engine/objects/CallbackList.h"
#include "engine/objects/World.h"

namespace vaylorn {

struct World::Impl {
    struct SceneRequest {
        std::shared_ptr<SceneOperation> Operation;
        std::string Name;
        int32_t BuildIndex;
        Ref<vaylorn::Scene> Leaving;
        int64_t Frame;
        bool IsUnloading = false;
    };

    CallbackList FixedUpdates{&Component::FixedUpdate};
    CallbackList Updates{&Component::Update};
    CallbackList LateUpdates{&Component::LateUpdate};
    std::vector<Ref<Component>> Starting;
    std::deque<SceneRequest> Requests;

    /// Marked since the last frame end: their last callbacks are still due.
    std::vector<GameObject*> DestroyedObjects;
    std::vector<Component*> DestroyedComponents;
    /// Taken out of their trees, to be freed after their last callbacks.
    std::vector<std::unique_ptr<GameObject>> DeadObjects;
    std::vector<std::unique_ptr<Component>> DeadComponents;
    std::vector<std::unique_ptr<vaylorn::Scene>> DeadScenes;
    bool HasStaleCallbacks = false;
    Subscriptions Phases;

    /// A switched-on component joins the lists of the callbacks that it has.
    void Enlist(Component& component);
    void RunStarts();
    void RunRequests(World& world);
    void Load(World& world, const SceneRequest& request);
    void Unload(World& world, Scene& scene);
    void FreeDestroyed();

    /// Objects marked destroyed leave the list; their memory stays until the frame ends.
    void Bury(std::vector<std::unique_ptr<GameObject>>& objects);
};

}  // namespace vaylorn
