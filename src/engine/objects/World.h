#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// A loaded scene file: a name and its root objects.
class Scene final : public Tracked {
public:
    std::string Name;
    /// The scene's number in the scene list, or -1.
    int32_t BuildIndex = -1;

    std::vector<Ref<GameObject>> Roots() const;

private:
    friend class Transform;
    friend class World;
    std::vector<std::unique_ptr<GameObject>>& LivingRoots();
    /// Takes those out that are destroyed.
    void BuryRoots();
    void MarkUnloaded() { MarkDestroyed(); }

    std::vector<std::unique_ptr<GameObject>> _roots;
    bool _hasDestroyedRoots = false;
    bool _isUnloading = false;
};

/// A load or unload that was asked for.
struct SceneOperation {
    bool IsDone = false;
    bool HasFailed = false;
    Ref<vaylorn::Scene> Scene;
};

/// All objects there are, and the scenes that they are in. Main thread only.
class World {
public:
    static World& Get();

    /// Where components get their services from; empty for none.
    void SetServices(Container* services) { _services = services; }

    /// A root of the active scene, or a child.
    GameObject& Create(std::string name, Ref<Transform> parent = nullptr);
    /// A copy of an object with all below it, references inside it pointed at the copy. It is awake when this
    /// returns, unless it is inactive. The copy keeps its local place.
    GameObject& Instantiate(const GameObject& original, Ref<Transform> parent = nullptr);
    /// The same by one of the original's components; gives the copy's.
    template <class T>
    T& Instantiate(const Ref<T>& original, Ref<Transform> parent = nullptr) {
        Component* const copy =
            InstantiateComponent(*dynamic_cast<const Component*>(&original.Get()), std::move(parent));
        return *dynamic_cast<T*>(copy);
    }
    /// From here on every reference to the object, its components and all below tests false. Code that is
    /// running in it can finish; `OnDisable` and `OnDestroy` run, and the memory is freed, when the frame
    /// ends.
    void Destroy(GameObject& object);
    void Destroy(Component& component);
    template <class T>
    void Destroy(const Ref<T>& target) {
        if (target) Destroy(*target);
    }
    /// Later, in game time.
    void Destroy(GameObject& object, float seconds);
    /// The object, with all below it, no longer ends with its scene.
    void KeepAcrossScenes(GameObject& object);

    /// First in the order of scenes and objects; active ones unless asked otherwise.
    template <class T>
    Ref<T> FindFirst(bool includeInactive = false) const;
    template <class T>
    std::vector<Ref<T>> FindAll(bool includeInactive = false) const;
    /// An active object by its name.
    Ref<GameObject> FindObject(std::string_view name) const;

    // Scenes. Files lie in assets/scenes; assets/scenes.json gives their numbers.

    /// Adds a scene in a later frame: its objects are awake, then `SceneLoaded` sends, then they start.
    std::shared_ptr<SceneOperation> LoadScene(std::string_view name);
    std::shared_ptr<SceneOperation> LoadScene(int32_t buildIndex);
    /// Nothing happens for a scene that is missing, still being loaded, or going already.
    std::shared_ptr<SceneOperation> UnloadScene(Ref<Scene> scene);
    std::shared_ptr<SceneOperation> UnloadScene(std::string_view name) {
        return UnloadScene(FindScene(name));
    }
    /// An empty scene, at once.
    Scene& CreateScene(std::string name);
    /// Empty when it is not loaded. Of two with one name, the one that is not being unloaded.
    Ref<Scene> FindScene(std::string_view name) const;
    Ref<Scene> FindScene(int32_t buildIndex) const;
    std::vector<Ref<Scene>> Scenes() const;
    Ref<Scene> ActiveScene() const { return _activeScene; }
    void SetActiveScene(Scene& scene) { _activeScene = scene; }
    void MoveToScene(GameObject& root, Scene& scene);
    Subject<Ref<Scene>>& SceneLoaded() { return _sceneLoaded; }

    /// Destroys everything, with callbacks, and forgets scene requests. At the end of the program, and in
    /// tests.
    void Clear();

private:
    friend class Component;
    friend class GameObject;
    friend class ObjectFile;
    friend class Scene;
    friend class Transform;
    struct Impl;

    World();
    ~World();

    Component* InstantiateComponent(const Component& original, Ref<Transform> parent);
    GameObject& CreateIn(std::vector<std::unique_ptr<GameObject>>& siblings, std::string name,
                         Transform* parent, Scene* scene);
    /// A copy that is still asleep; `copies` tells what became of each object and component.
    GameObject& CopyTree(const GameObject& original, std::vector<std::unique_ptr<GameObject>>& siblings,
                         Transform* parent, Scene* scene,
                         std::unordered_map<const Tracked*, Tracked*>& copies);
    /// Injects, wakes and enables trees that were built asleep.
    void WakeTrees(std::span<GameObject* const> roots);
    void InjectInto(Component& component);
    template <class Visit>
    void VisitRoots(Visit visit) const;

    Container* _services = nullptr;
    std::unique_ptr<Impl> _impl;
    std::vector<std::unique_ptr<Scene>> _scenes;
    /// Objects that survive their scenes; no scene of the list.
    std::unique_ptr<Scene> _kept;
    Ref<Scene> _activeScene;
    Subject<Ref<Scene>> _sceneLoaded;
};

template <class Visit>
void World::VisitRoots(Visit visit) const {
    for (size_t i = 0; i <= _scenes.size(); ++i) {
        Scene& scene = i < _scenes.size() ? *_scenes[i] : *_kept;
        for (const Ref<GameObject>& root : scene.Roots()) {
            if (visit(*root)) return;
        }
    }
}

template <class T>
Ref<T> World::FindFirst(bool includeInactive) const {
    Ref<T> first;
    VisitRoots([&](const GameObject& root) {
        first = root.GetInChildren<T>(includeInactive);
        return bool(first);
    });
    return first;
}

template <class T>
std::vector<Ref<T>> World::FindAll(bool includeInactive) const {
    std::vector<Ref<T>> all;
    VisitRoots([&](const GameObject& root) {
        for (Ref<T>& found : root.GetAllInChildren<T>(includeInactive)) all.push_back(std::move(found));
        return false;
    });
    return all;
}

}  // namespace vaylorn
