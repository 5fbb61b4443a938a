#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Transform.h"
#include "engine/wiring/Container.h"

namespace vaylorn {

class Scene;

/// Something in a scene: a place in the tree of objects, and the components that make it what it is.
/// `World` makes and destroys objects.
class GameObject final : public Tracked {
public:
    ~GameObject() override;

    std::string Name;
    std::string Tag;
    int32_t Layer = 0;

    Transform& GetTransform() const { return *_transform; }
    Ref<Scene> GetScene() const;
    /// "Title/Panel/List": the scene and the way down.
    std::string Path() const;
    /// By whole names: "Panel/List", but not "nel/List".
    bool PathEndsWith(const std::string& end) const { return ("/" + Path()).ends_with("/" + end); }

    /// The object's own switch.
    bool IsActiveSelf() const { return _isActiveSelf; }
    /// Its switch and those of all above it.
    bool IsActive() const { return _isActive; }
    void SetActive(bool isActive);

    /// Awake and enabled when it returns, unless the object is inactive, or destroyed as the component is
    /// then.
    template <class T>
    T& Add() {
        return static_cast<T&>(Add(ComponentType::Of<T>()));
    }
    Component& Add(const ComponentType& type);

    // What is looked for may also be an interface; the first that fits is found, empty when there is none.

    template <class T>
    Ref<T> Get() const;
    template <class T>
    T& GetOrAdd();
    template <class T>
    std::vector<Ref<T>> GetAll() const;
    /// This object first, then depth first; objects that are inactive are left out unless asked for.
    template <class T>
    Ref<T> GetInChildren(bool includeInactive = false) const;
    template <class T>
    std::vector<Ref<T>> GetAllInChildren(bool includeInactive = false) const;
    /// This object first, then upwards.
    template <class T>
    Ref<T> GetInParents() const;

    const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }
    /// By the name that files use: "Spring", or "Spring:2" for the second of its class.
    Ref<Component> FindComponent(std::string_view name) const;

private:
    friend class Component;
    friend class ObjectFile;
    friend class Transform;
    friend class World;

    GameObject(std::string name, const ComponentType& transform);

    /// Adds without waking: for trees that are built first and woken as a whole.
    Component& AddAsleep(const ComponentType& type);
    void RefreshActive();
    static void RefreshActive(std::span<GameObject* const> roots);
    template <class T, class Found>
    bool Visit(bool includeInactive, const Found& found) const;

    std::vector<std::unique_ptr<Component>> _components;
    Transform* _transform = nullptr;
    Scene* _scene = nullptr;
    bool _isActiveSelf = true;
    bool _isActive = false;
    /// Prefabs never wake.
    bool _isTemplate = false;
};

template <class T>
Ref<T> GameObject::Get() const {
    for (const auto& component : _components) {
        if (!component->IsAlive()) continue;
        if (T* const found = dynamic_cast<T*>(component.get())) return Ref<T>(found);
    }
    return nullptr;
}

template <class T>
T& GameObject::GetOrAdd() {
    const Ref<T> found = Get<T>();
    return found ? *found : Add<T>();
}

template <class T>
std::vector<Ref<T>> GameObject::GetAll() const {
    std::vector<Ref<T>> all;
    for (const auto& component : _components) {
        if (!component->IsAlive()) continue;
        if (T* const found = dynamic_cast<T*>(component.get())) all.emplace_back(found);
    }
    return all;
}

template <class T, class Found>
bool GameObject::Visit(bool includeInactive, const Found& found) const {
    if (!includeInactive && !_isActive && !_isTemplate) return false;
    if (found(*this)) return true;
    for (size_t i = 0; i < _transform->ChildCount(); ++i) {
        if (_transform->Child(i).Object().template Visit<T>(includeInactive, found)) return true;
    }
    return false;
}

template <class T>
Ref<T> GameObject::GetInChildren(bool includeInactive) const {
    Ref<T> first;
    Visit<T>(includeInactive, [&](const GameObject& object) {
        first = object.Get<T>();
        return bool(first);
    });
    return first;
}

template <class T>
std::vector<Ref<T>> GameObject::GetAllInChildren(bool includeInactive) const {
    std::vector<Ref<T>> all;
    Visit<T>(includeInactive, [&](const GameObject& object) {
        for (Ref<T>& found : object.GetAll<T>()) all.push_back(std::move(found));
        return false;
    });
    return all;
}

template <class T>
Ref<T> GameObject::GetInParents() const {
    if (const Ref<T> found = Get<T>()) return found;
    const Ref<Transform> parent = _transform->Parent();
    return parent ? parent->Object().GetInParents<T>() : nullptr;
}

template <class T>
Ref<T> Component::Get() const {
    return Object().Get<T>();
}
template <class T>
Ref<T> Component::GetInChildren(bool includeInactive) const {
    return Object().GetInChildren<T>(includeInactive);
}
template <class T>
Ref<T> Component::GetInParents() const {
    return Object().GetInParents<T>();
}

/// Whether T overrides the callback: then the method's type names T or a class between. One that can't be
/// named from outside was declared anew, so it is an override too.
#define VAYLORN_OVERRIDES(T, method)                                                    \
    [] {                                                                                \
        if constexpr (requires { &T::method; }) {                                       \
            return !std::is_same_v<decltype(&T::method), decltype(&Component::method)>; \
        }                                                                               \
        return true;                                                                    \
    }()

template <class T>
const ComponentType& ComponentType::Of() {
    static const ComponentType type = [] {
        ComponentType made;
        made.Name = vaylorn::TypeName<T>();
        made.Make = [] { return std::unique_ptr<Component>(std::make_unique<T>()); };
        if constexpr (requires { T::UpdateOrder; }) made.Order = T::UpdateOrder;
        if constexpr (requires { typename T::NeededTransform; })
            made.Transform = &Of<typename T::NeededTransform>();
        made.HasStart = VAYLORN_OVERRIDES(T, Start);
        made.HasFixedUpdate = VAYLORN_OVERRIDES(T, FixedUpdate);
        made.HasUpdate = VAYLORN_OVERRIDES(T, Update);
        made.HasLateUpdate = VAYLORN_OVERRIDES(T, LateUpdate);
        made.HasCollisionStay = VAYLORN_OVERRIDES(T, OnCollisionStay);
        return made;
    }();
    return type;
}

#undef VAYLORN_OVERRIDES

/// Makes a component class known by its name to scene and prefab files.
template <class T>
void RegisterComponent() {
    ComponentType::Register(ComponentType::Of<T>());
}

}  // namespace vaylorn
