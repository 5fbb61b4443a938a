#pragma once

#include <functional>

#include "chart/RegionBoundsRecord.h"
#include "engine/reactive/Stream.h"

namespace vaylorn {

/// Loads the scenes of a region.
class IRegionContentLoader {
public:
    virtual ~IRegionContentLoader() = default;
    /// Puts each scene into its place. `progress` is told in each frame which part has come, and 1 at the
    /// end, whatever could not be loaded.
    virtual void Load(const std::vector<RegionBoundsRecord>& requests,
                      std::function<void(float)> progress) = 0;
    virtual bool IsLoading() const = 0;
    /// Takes away what still comes, and tells nobody.
    virtual void Abandon() = 0;
    /// After each scene that was put into its place.
    virtual Stream<Unit> ScenePlaced() const = 0;
};

}  // namespace vaylorn
