#include "engine/objects/World.h"

#include "engine/base/Log.h"
#include "engine/objects/WorldImpl.h"
#include "engine/time/FrameLoop.h"
#include "engine/time/Timers.h"

namespace vaylorn {

namespace {

/// Points references at the copies of what they pointed at, and gives shared lists an own copy.
class ReferenceMover final : public FieldWalker {
public:
    explicit ReferenceMover(const std::unordered_map<const Tracked*, Tracked*>& copies) : _copies(copies) {}
    void Reference(std::string_view, ReferenceSlot& slot) override {
        const auto copy = _copies.find(slot.Get());
        if (copy != _copies.end()) slot.Set(*copy->second);
    }
    void Sequence(std::string_view name, SequenceSlot& slot) override {
        slot.Unshare();
        FieldWalker::Sequence(name, slot);
    }

private:
    const std::unordered_map<const Tracked*, Tracked*>& _copies;
};

/// Looks whether one of an object's fields lies at an address.
class FieldSeeker final : public FieldWalker {
public:
    explicit FieldSeeker(const void* address) : _address(address) {}
    bool Take(std::string_view name, FieldPlace place) override {
        // Elements have no name of their own, and a record begins where its first field does.
        if (!name.empty()) _last = name;
        if (place.Address == _address) Found = _last;
        return false;
    }
    std::string Found;

private:
    const void* _address;
    std::string _last;
};

std::string NameField(const void* address) {
    for (const Ref<Component>& component : World::Get().FindAll<Component>(true)) {
        FieldSeeker seeker(address);
        component->VisitFields(seeker);
        if (!seeker.Found.empty()) return seeker.Found + " of " + component->Describe();
    }
    return "";
}

template <class Visit>
void VisitTree(GameObject& root, const Visit& visit) {
    visit(root);
    for (size_t i = 0; i < root.GetTransform().ChildCount(); ++i) {
        VisitTree(root.GetTransform().Child(i).Object(), visit);
    }
}

}  // namespace

std::vector<Ref<GameObject>> Scene::Roots() const {
    std::vector<Ref<GameObject>> roots;
    for (const auto& root : const_cast<Scene*>(this)->LivingRoots()) roots.emplace_back(*root);
    return roots;
}

void Scene::BuryRoots() {
    if (std::exchange(_hasDestroyedRoots, false)) World::Get()._impl->Bury(_roots);
}

std::vector<std::unique_ptr<GameObject>>& Scene::LivingRoots() {
    BuryRoots();
    return _roots;
}

World& World::Get() {
    static World world;
    return world;
}

World::World() : _impl(std::make_unique<Impl>()), _kept(std::make_unique<Scene>()) {
    const auto join = [&](FramePhase phase, auto step) {
        _impl->Phases.Add(FrameLoop::Get().During(phase).Subscribe(step));
    };
    join(FramePhase::Start, [this] {
        _impl->RunRequests(*this);
        _impl->RunStarts();
    });
    join(FramePhase::FixedUpdate, [this] { _impl->FixedUpdates.Run(); });
    join(FramePhase::Update, [this] { _impl->Updates.Run(); });
    join(FramePhase::LateUpdate, [this] { _impl->LateUpdates.Run(); });
    join(FramePhase::Free, [this] { _impl->FreeDestroyed(); });
    SetFieldNamer(NameField);
}

World::~World() = default;

GameObject& World::Create(std::string name, Ref<Transform> parent) {
    if (parent) {
        GameObject& object = CreateIn(parent->LivingChildren(), std::move(name), &*parent, nullptr);
        object.RefreshActive();
        parent->OnHierarchyChanged();
        return object;
    }
    if (!_activeScene) CreateScene("");
    Scene& scene = *_activeScene;
    GameObject& object = CreateIn(scene.LivingRoots(), std::move(name), nullptr, &scene);
    object.RefreshActive();
    return object;
}

GameObject& World::CreateIn(std::vector<std::unique_ptr<GameObject>>& siblings, std::string name,
                            Transform* parent, Scene* scene) {
    // Children have the same kind of place as their parent: below an interface object all are rectangles.
    const ComponentType& transform = parent ? *parent->_type : ComponentType::Of<Transform>();
    GameObject& object = *siblings.emplace_back(new GameObject(std::move(name), transform));
    object._transform->_parent = parent;
    object._scene = scene;
    object._isTemplate = parent ? parent->Object()._isTemplate : !scene;
    return object;
}

GameObject& World::Instantiate(const GameObject& original, Ref<Transform> parent) {
    if (!parent && !_activeScene) CreateScene("");
    std::unordered_map<const Tracked*, Tracked*> copies;
    GameObject& copy = CopyTree(original, parent ? parent->LivingChildren() : _activeScene->LivingRoots(),
                                parent.TryGet(), parent ? nullptr : _activeScene.TryGet(), copies);
    GameObject* const root = &copy;
    WakeTrees({&root, 1});
    if (parent) parent->OnHierarchyChanged();
    return copy;
}

Component* World::InstantiateComponent(const Component& original, Ref<Transform> parent) {
    const GameObject& object = original.Object();
    size_t index = 0;
    while (object._components[index].get() != &original) ++index;
    return Instantiate(object, std::move(parent))._components[index].get();
}

GameObject& World::CopyTree(const GameObject& original, std::vector<std::unique_ptr<GameObject>>& siblings,
                            Transform* parent, Scene* scene,
                            std::unordered_map<const Tracked*, Tracked*>& copies) {
    const auto copyShape = [&](const GameObject& from, auto& place, Transform* above, Scene* in,
                               const auto& self) -> GameObject& {
        GameObject& copy = CreateIn(place, from.Name, above, in);
        copy.Tag = from.Tag;
        copy.Layer = from.Layer;
        copy._isActiveSelf = from._isActiveSelf;
        copies[&from] = &copy;
        for (const auto& component : from._components) {
            if (!component->IsAlive()) continue;
            const bool isPlainTransform = component->_type == copy._transform->_type;
            copies[component.get()] = isPlainTransform ? copy._transform : &copy.AddAsleep(*component->_type);
        }
        for (const auto& child : from._transform->LivingChildren()) {
            self(*child, copy._transform->_children, copy._transform, nullptr, self);
        }
        return copy;
    };
    GameObject& copy = copyShape(original, siblings, parent, scene, copyShape);
    ReferenceMover mover(copies);
    for (const auto& [from, to] : copies) {
        if (auto* const component = dynamic_cast<Component*>(to)) {
            CopyFields(*dynamic_cast<Component*>(const_cast<Tracked*>(from)), *component);
            component->_isEnabled = dynamic_cast<const Component*>(from)->_isEnabled;
            component->VisitFields(mover);
        }
    }
    return copy;
}

void World::InjectInto(Component& component) {
    if (!_services) return;
    const auto inject = [&] { component.TakeServices(*_services); };
    // Awake without its services, it would call through null pointers.
    if (!Guarded([&] { return component.Describe(); }, inject)) Destroy(component);
}

void World::WakeTrees(std::span<GameObject* const> roots) {
    for (GameObject* const root : roots) {
        VisitTree(*root, [&](GameObject& object) {
            for (size_t i = 0; i < object._components.size(); ++i) InjectInto(*object._components[i]);
        });
    }
    GameObject::RefreshActive(roots);
}

void World::Destroy(GameObject& object) {
    if (!object.IsAlive()) return;
    if (object._isTemplate) throw InvalidArgument(object.Path() + " is a prefab and can't be destroyed");
    Transform* const parent = object._transform->_parent;
    VisitTree(object, [](GameObject& part) {
        for (const auto& component : part._components) component->MarkDestroyed();
        part.MarkDestroyed();
    });
    if (parent) {
        parent->_hasDestroyedChildren = true;
        if (parent->IsAlive()) parent->OnHierarchyChanged();
    } else {
        object._scene->_hasDestroyedRoots = true;
    }
    _impl->DestroyedObjects.push_back(&object);
}

void World::Destroy(Component& component) {
    if (!component.IsAlive()) return;
    if (&component == component.Object()._transform) {
        throw InvalidArgument("the transform of " + component.Object().Path() + " can't be destroyed alone");
    }
    component.MarkDestroyed();
    _impl->DestroyedComponents.push_back(&component);
}

void World::Destroy(GameObject& object, float seconds) {
    After(seconds).Subscribe(object, [this, &object] { Destroy(object); });
}

void World::KeepAcrossScenes(GameObject& object) {
    object.GetTransform().SetParent(nullptr);
    MoveToScene(object, *_kept);
}

Ref<GameObject> World::FindObject(std::string_view name) const {
    Ref<GameObject> found;
    const auto search = [&](GameObject& object, const auto& self) -> bool {
        if (!object.IsActive()) return false;
        if (object.Name == name) {
            found = object;
            return true;
        }
        for (const auto& child : object._transform->LivingChildren()) {
            if (self(*child, self)) return true;
        }
        return false;
    };
    VisitRoots([&](GameObject& root) { return search(root, search); });
    return found;
}

void World::Clear() {
    _impl->Requests.clear();
    for (const auto& scene : _scenes) {
        for (const Ref<GameObject>& root : scene->Roots()) Destroy(*root);
    }
    for (const Ref<GameObject>& root : _kept->Roots()) Destroy(*root);
    _impl->FreeDestroyed();
    _scenes.clear();
    _activeScene = nullptr;
    _impl->Starting.clear();
}

void World::Impl::Enlist(Component& component) {
    const ComponentType& type = *component._type;
    if (!component._isStarted) {
        if (type.HasStart) {
            Starting.emplace_back(component);
        } else {
            component._isStarted = true;
        }
    }
    if (type.HasFixedUpdate) FixedUpdates.Add(component);
    if (type.HasUpdate) Updates.Add(component);
    if (type.HasLateUpdate) LateUpdates.Add(component);
}

void World::Impl::RunStarts() {
    // Also those that a `Start` brings into the world.
    for (size_t i = 0; i < Starting.size(); ++i) {
        const Ref<Component> component = Starting[i];
        if (!component || !component->_isOn || component->_isStarted) continue;
        component->_isStarted = true;
        Guarded([&] { return component->Describe(); }, [&] { component->Start(); });
    }
    Starting.clear();
}

void World::Impl::Bury(std::vector<std::unique_ptr<GameObject>>& objects) {
    const auto dead = std::stable_partition(objects.begin(), objects.end(),
                                            [](const auto& object) { return object->IsAlive(); });
    std::move(dead, objects.end(), std::back_inserter(DeadObjects));
    objects.erase(dead, objects.end());
}

void World::Impl::FreeDestroyed() {
    const auto sayGoodbye = [](Component& component) {
        component.StopRoutines();
        component.RefreshOn();
        if (std::exchange(component._isAwake, false)) {
            Guarded([&] { return component.Describe(); }, [&] { component.OnDestroy(); });
        }
    };
    if (DestroyedObjects.empty() && DestroyedComponents.empty()) {
        if (std::exchange(HasStaleCallbacks, false)) {
            for (CallbackList* list : {&FixedUpdates, &Updates, &LateUpdates}) list->Purge();
        }
        DeadComponents.clear();
        DeadScenes.clear();
        return;
    }
    std::vector<Component*> components;
    // The callbacks may destroy more.
    for (size_t i = 0, j = 0; i < DestroyedObjects.size() || j < DestroyedComponents.size();) {
        if (i < DestroyedObjects.size()) {
            const auto leave = [&](GameObject& object, const auto& self) -> void {
                // The last callbacks may add to them.
                for (size_t k = 0; k < object._components.size(); ++k) sayGoodbye(*object._components[k]);
                for (const auto& child : object._transform->_children) self(*child, self);
            };
            leave(*DestroyedObjects[i++], leave);
        } else {
            components.push_back(DestroyedComponents[j]);
            sayGoodbye(*DestroyedComponents[j++]);
        }
    }
    for (CallbackList* list : {&FixedUpdates, &Updates, &LateUpdates}) list->Purge();
    HasStaleCallbacks = false;
    for (Component* const component : components) {
        if (!component->Object().IsAlive()) continue;
        auto& all = component->Object()._components;
        const auto place =
            std::find_if(all.begin(), all.end(), [&](const auto& c) { return c.get() == component; });
        DeadComponents.push_back(std::move(*place));
        all.erase(place);
    }
    for (GameObject* const object : DestroyedObjects) {
        Transform* const parent = object->_transform->_parent;
        if (parent) {
            parent->BuryChildren();
        } else {
            object->_scene->BuryRoots();
        }
    }
    DestroyedObjects.clear();
    DestroyedComponents.clear();
    // Moved out first: a destructor may ask for the world.
    const auto deadScenes = std::exchange(DeadScenes, {});
    const auto deadObjects = std::exchange(DeadObjects, {});
    const auto deadComponents = std::exchange(DeadComponents, {});
}

}  // namespace vaylorn
