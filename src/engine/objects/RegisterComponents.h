#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// `RegisterComponent` for each of them.
template <class... Components>
void RegisterComponents() {
    (RegisterComponent<Components>(), ...);
}

}  // namespace vaylorn
