#include "game/authoring/AssetReview.h"

#include "engine/base/Log.h"
#include "engine/objects/ObjectFile.h"
#include "engine/physics/Collider.h"
#include "world/things/Discovery.h"
#include "world/things/SceneMarker.h"
#include "world/things/docks/DockPoint.h"

namespace vaylorn {

namespace {

/// Of `StateCode`.
constexpr int32_t gate = 2;

class AssetReview {
public:
    std::vector<std::string> Run() {
        Log::SetPrinting(false);
        const int listening = Log::AddListener([this](const LogLine& line) {
            if (line.Kind == LogKind::Message) return;
            Fault(line.Place.empty() ? line.Text : line.Place + ": " + line.Text);
        });
        for (const std::string& file : Assets::Files()) {
            // The lists are packed, and demonstrations may leave out what a game needs.
            if (!file.ends_with(".json") || file.starts_with("content/") || file.starts_with("demos/"))
                continue;
            _file = file;
            try {
                file.starts_with("scenes/") ? CheckScene(file) : Load(file.substr(0, file.rfind('.')));
            } catch (const std::exception& error) {
                Fault(error.what());
            }
        }
        if (_faults.empty())
            std::ranges::for_each(_places, [this](const auto* place) { CheckPlace(*place); });
        Log::RemoveListener(listening);
        Log::SetPrinting(true);
        return std::move(_faults);
    }

private:
    /// What many files refer to is told once.
    void Fault(std::string text) {
        if (text.find(".json") == std::string::npos) text.insert(0, _file + ": ");
        if (std::ranges::find(_faults, text) == _faults.end()) _faults.push_back(text);
    }

    void Load(const std::string& path) {
        const Ref<Asset> asset = Assets::Load(path);
        if (const auto* const place = dynamic_cast<const SceneData*>(asset.TryGet()))
            _places.push_back(place);
    }

    /// The game waits for the scene of a place, and for the marker in it.
    void CheckPlace(const SceneData& place) {
        const std::string scene = "scenes/" + place.SceneName + ".json";
        if (!Assets::Exists(scene)) {
            Fault(place.Path() + ".json: there is no " + scene + ", its SceneName");
        } else if (!_marked.contains(&place)) {
            Fault(scene + ": its root needs a SceneMarker with \"SceneData\": \"" + place.Path() + "\"");
        }
    }

    void CheckScene(const std::string& file) {
        const JsonNode document = ParseJson(Assets::ReadFile(file), file);
        AssetReader reader(document, file);
        Scene scene;
        std::vector<std::unique_ptr<GameObject>> roots;
        ObjectFile(reader, &scene).Build(ObjectFile::ObjectsOf(reader), roots);
        for (const auto& root : roots) {
            if (const Ref<SceneMarker> marker = root->Get<SceneMarker>())
                _marked.insert(marker->SceneData.TryGet());
            CheckObject(file + ": " + root->Name, *root);
        }
    }

    void CheckObject(const std::string& place, const GameObject& object) {
        if (const Ref<Discovery> found = object.Get<Discovery>())
            CheckDiscovery(place + " (Discovery)", *found);
        if (const Ref<DockPoint> dock = object.Get<DockPoint>()) CheckDock(place + " (DockPoint)", *dock);
        for (const Ref<Transform>& child : object.GetTransform().Children())
            CheckObject(place + "/" + child->Object().Name, child->Object());
    }

    void CheckDiscovery(const std::string& place, const Discovery& discovery) {
        CheckReach(place, discovery);
        if (discovery.EventId <= 0 && discovery.RewardEntries.empty() && discovery.QualityRolls.empty())
            Fault(place + ": it needs an EventId, the storylet that it opens, or RewardEntries");
        if (discovery.Repeatable && !discovery.Content)
            Fault(place + ": a Repeatable one needs Content, the object that the vessel moors at");
    }

    void CheckDock(const std::string& place, const DockPoint& dock) {
        CheckReach(place, dock);
        if (dock.ContextId == 0)
            Fault(place + ": a port needs the ContextId of its record in StoryContext.json");
        if (dock.GroupIds.empty())
            Fault(place + ": a port needs GroupIds: its own, and those of its parts of town");
    }

    /// What holds for all that the vessel can come to.
    void CheckReach(const std::string& place, const InteractableBase& thing) {
        if (!HasTrigger(thing.GetTransform()))
            Fault(place + ": it needs a collider with \"IsTrigger\": true, or nobody comes near enough");
        // Gates have the name of the region that they lead to.
        if (thing.StateCode == gate) return;
        // What has no key is remembered by its place.
        const std::string& key = thing.LocationKey.empty() ? place : thing.LocationKey;
        if (const auto [other, isNew] = _keys.emplace(key, place); !isNew)
            Fault(place + (thing.LocationKey.empty()
                               ? ": another one has this name; the game would take them for one"
                               : ": the LocationKey \"" + key + "\" is that of " + other->second));
    }
    static bool HasTrigger(const Transform& transform) {
        for (const auto& component : transform.Object().Components()) {
            const auto* const collider = dynamic_cast<const Collider*>(component.get());
            if (collider && collider->IsTrigger) return true;
        }
        const std::vector<Ref<Transform>> children = transform.Children();
        return std::ranges::any_of(children, [](const auto& child) { return HasTrigger(*child); });
    }

    /// That is being read.
    std::string _file;
    std::vector<std::string> _faults;
    /// The owners of location keys.
    std::map<std::string, std::string> _keys;
    std::vector<const SceneData*> _places;
    /// Those that the root of a scene stands for.
    std::set<const SceneData*> _marked;
};

}  // namespace

std::vector<std::string> ReviewAssets() { return AssetReview().Run(); }

}  // namespace vaylorn
