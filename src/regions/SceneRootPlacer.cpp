#include "regions/SceneRootPlacer.h"

#include "world/things/SceneMarker.h"

namespace vaylorn {

namespace {

/// The first root with the component; empty when none has it.
template <class T>
Ref<T> FindRoot(const Scene& scene) {
    for (const Ref<GameObject>& root : scene.Roots()) {
        if (const Ref<T> found = root->Get<T>()) return found;
    }
    return nullptr;
}

/// Its objects would start before it goes.
void TakeAway(Scene& scene) {
    for (const Ref<GameObject>& root : scene.Roots()) root->SetActive(false);
    World::Get().UnloadScene(scene);
}

}  // namespace

SceneRootPlacer::SceneRootPlacer(AiLocationRegistry& locations) : _locations(locations) {
    // Here and not in the routine: a scene must stand in its place before its objects start.
    World::Get().SceneLoaded().Subscribe(*this, [this](const Ref<Scene>& scene) { OnSceneLoaded(scene); });
}

void SceneRootPlacer::Load(const std::vector<RegionBoundsRecord>& requests,
                           std::function<void(float)> progress) {
    Abandon();
    for (const RegionBoundsRecord& wanted : requests) {
        _pending.push_back({wanted, World::Get().LoadScene(wanted.SceneName)});
    }
    _watch = RunRoutine(WatchLoad(std::move(progress)), this, "loading a region");
}

Routine SceneRootPlacer::WatchLoad(std::function<void(float)> progress) {
    const auto count = static_cast<float>(_pending.size());
    do {
        co_yield NextFrame();
        std::erase_if(_pending, [](const Request& request) { return request.Operation->HasFailed; });
        if (!_pending.empty()) progress(1 - static_cast<float>(_pending.size()) / count);
    } while (!_pending.empty());
    progress(1);
}

void SceneRootPlacer::Abandon() {
    _watch.Stop();
    for (Request& request : std::exchange(_pending, {})) _abandoned.push_back(std::move(request));
}

void SceneRootPlacer::OnSceneLoaded(const Ref<Scene>& scene) {
    const auto takeFrom = [&](Requests& requests) -> std::optional<Request> {
        const auto found = std::find_if(requests.begin(), requests.end(), [&](const Request& request) {
            return request.Operation->Scene == scene;
        });
        if (found == requests.end()) return std::nullopt;
        Request request = std::move(*found);
        requests.erase(found);
        return request;
    };
    if (takeFrom(_abandoned)) return TakeAway(*scene);
    const std::optional<Request> request = takeFrom(_pending);
    if (!request) return;
    Guarded(scene->Name, [&] { Place(*scene, request->Wanted); });
    _scenePlaced.Send();
}

void SceneRootPlacer::Place(const Scene& scene, const RegionBoundsRecord& wanted) {
    const Vec3F position = {wanted.Position.X, wanted.Position.Y, 0};
    if (!wanted.Owner) {
        if (const auto anchor = FindRoot<RegionAnchor>(scene)) anchor->PlaceAt(position);
        return;
    }
    const Ref<SceneMarker> marker = FindRoot<SceneMarker>(scene);
    if (!marker) return Log::Error("scenes/" + scene.Name + ": no root has a SceneMarker");
    marker->GetTransform().SetWorldPosition(position);
    marker->GetTransform().SetWorldAngle(wanted.Rotation);
    marker->AttachToEntry(*wanted.Owner);
    _locations.RegisterLocation(*wanted.Owner);
}

}  // namespace vaylorn
