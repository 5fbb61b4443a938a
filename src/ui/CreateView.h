#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// A copy of a prefab of the interface: "StatLineView" is prefabs/ui/StatLineView.json. Throws when it is
/// missing, broken or without that component, and leaves nothing behind then.
Component& CreateView(const ComponentType& type, Transform& parent);

/// A new view from the prefab that has its class's name, awake and with its services. Throws when the prefab
/// is missing or broken: make the view before you set anything that says it is open.
template <class View>
View& CreateView(Transform& parent) {
    return static_cast<View&>(CreateView(ComponentType::Of<View>(), parent));
}

}  // namespace vaylorn
