#pragma once

#include "ai/navigation/AiLocationRegistry.h"
#include "engine/objects/World.h"
#include "presentation/TransformFollower.h"
#include "ui/above/IRegionContentLoader.h"

namespace vaylorn {

/// Marks the root of a region's own scene, which goes to the region's centre.
class RegionAnchor final : public Component, public IPlacedLater {
public:
    FIELDS(Component)

    void PlaceAt(Vec3F centre) {
        GetTransform().SetWorldPosition(centre);
        _isPlaced = true;
    }
    bool IsPlaced() const override { return _isPlaced; }
    Transform& GetTransform() const override { return Component::GetTransform(); }

private:
    bool _isPlaced = false;
};

class SceneRootPlacer final : public Tracked, public IRegionContentLoader {
public:
    explicit SceneRootPlacer(AiLocationRegistry& locations);

    void Load(const std::vector<RegionBoundsRecord>& requests, std::function<void(float)> progress) override;
    bool IsLoading() const override { return _watch.IsRunning(); }
    void Abandon() override;
    Stream<Unit> ScenePlaced() const override { return _scenePlaced.AsStream(); }

private:
    struct Request {
        RegionBoundsRecord Wanted;
        std::shared_ptr<SceneOperation> Operation;
    };
    using Requests = std::vector<Request>;

    Routine WatchLoad(std::function<void(float)> progress);
    void OnSceneLoaded(const Ref<Scene>& scene);
    void Place(const Scene& scene, const RegionBoundsRecord& wanted);

    AiLocationRegistry& _locations;
    /// What has not come yet.
    Requests _pending;
    Requests _abandoned;
    RoutineHandle _watch;
    Subject<> _scenePlaced;
};

}  // namespace vaylorn
