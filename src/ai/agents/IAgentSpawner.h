#pragma once

#include <string>

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Brings agents into the world, and keeps account of them.
class IAgentSpawner {
public:
    virtual ~IAgentSpawner() = default;
    /// A copy of the prefab. `holder` is whom or what it came from; may be empty.
    virtual Ref<GameObject> SpawnObject(const Ref<GameObject>& prefab, Vec3F position,
                                        const Ref<GameObject>& holder, const std::string& value) = 0;
};

}  // namespace vaylorn
