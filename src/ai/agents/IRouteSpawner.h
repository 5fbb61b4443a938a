#pragma once

namespace vaylorn {

/// Brings agents to the area that it stands in.
class IRouteSpawner {
public:
    virtual ~IRouteSpawner() = default;
    /// May be called again.
    virtual void Initialize() = 0;
    /// They may come or not. `force`: also when it has been asked since the last tick.
    virtual void TrySpawn(bool force) = 0;
};

}  // namespace vaylorn
