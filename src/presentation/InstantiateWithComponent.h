#pragma once

#include "engine/objects/World.h"

namespace vaylorn {

/// A copy of the prefab below the parent, by one of its components. Empty, with an error in the log, without
/// a prefab or such a component; then the copy stays a root of the scene.
template <class T>
Ref<T> InstantiateWithComponent(const Ref<GameObject>& prefab, const Ref<Transform>& parent,
                                const std::string& name) {
    if (!prefab) {
        Log::Error(name + " has no prefab");
        return nullptr;
    }
    GameObject& copy = World::Get().Instantiate(*prefab);
    if (!name.empty()) copy.Name = name;
    const Ref<T> component = copy.Get<T>();
    if (!component) {
        Log::Error(name + " has no " + std::string(TypeName<T>()));
        return nullptr;
    }
    if (parent) copy.GetTransform().SetParent(parent, false);
    return component;
}

}  // namespace vaylorn
