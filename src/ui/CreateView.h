#pragma once

#include "engine/assets/Assets.h"
#include "engine/objects/World.h"

namespace vaylorn {

/// A new view from the prefab that has its class's name: `StatLineView` is prefabs/ui/StatLineView.json. It
/// is awake and has its services. Throws `DataError` when the prefab is missing or broken: make the view
/// before you set anything that says it is open.
template <class View>
View& CreateView(Transform& parent) {
    static const std::string prefab = "prefabs/ui/" + std::string(TypeName<View>());
    return World::Get().Instantiate(Assets::Load<View>(prefab), parent);
}

}  // namespace vaylorn
