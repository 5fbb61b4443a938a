#include "game/authoring/AssetReview.h"

#include "ai/agents/AgentController.h"
#include "ai/agents/RouteSpawner.h"
#include "ai/weapons/AgentWeapon.h"
#include "ai/weapons/AgentWeaponMount.h"
#include "chart/ChartGeometry.h"
#include "chart/RegionData.h"
#include "chart/libraries/EquipmentLibrary.h"
#include "chart/libraries/FixedTexts.h"
#include "engine/base/Log.h"
#include "engine/objects/ObjectFile.h"
#include "engine/objects/Prefab.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "presentation/GameUtilities.h"
#include "world/hints/Tutorial.h"
#include "world/shots/ProjectileMotion.h"
#include "world/things/ChartRecords.h"
#include "world/things/Discovery.h"
#include "world/things/SceneMarker.h"
#include "world/things/docks/DockPoint.h"

namespace vaylorn {

namespace {

/// Of `StateCode`.
constexpr int32_t gate = 2;
/// A ship has to meet it.
constexpr float leastReach = 20;
/// Nobody sees on the chart that a mark is off by less.
constexpr float smallStep = 50;
/// Of a volley, and of volleys in a burst: each is an object that flies.
constexpr int32_t mostShots = 100;
/// From corner to corner: what is smaller need not be on the chart.
constexpr float surelyLand = 200;

struct Cell {
    const RegionData* Region;
    int32_t Ring;
};

bool Explodes(const AgentWeapon& weapon) {
    const ProjectileMotion* const shot = weapon.ProjectilePrefab.TryGet();
    return shot && shot->ExplosionRadius > 0 && (shot->ExplosionDamage != 0 || shot->ExplosionPush != 0);
}

/// Whether anybody notices that it was used.
bool IsFelt(const AgentWeapon& weapon) {
    // A charge comes with the weight of the boat, and may fire other guns on its way.
    if (weapon.Damage != 0 || weapon.Kind == WeaponKind::Charge) return true;
    if (weapon.Kind == WeaponKind::Ram) return false;
    return Explodes(weapon) || weapon.Knockback != 0 || weapon.Recoil != 0 || !weapon.HitEffects.empty();
}

/// Whether the player would see no difference on the chart.
bool LookAlike(const ChartMarker& a, const ChartMarker& b) {
    const auto texts = [](const ChartMarker& mark) {
        return std::tie(mark.Target, mark.Name, mark.Description, mark.Caption, mark.Kind, mark.StateCode,
                        mark.EntityId, mark.ContentId);
    };
    return texts(a) == texts(b) && Distance(a.Position, b.Position) < smallStep;
}

bool IsAmong(const std::vector<ChartMarker>& marks, const ChartMarker& mark) {
    return std::ranges::any_of(marks, [&](const ChartMarker& other) { return LookAlike(mark, other); });
}

/// A picture of something that ships run aground on.
bool HasLand(const GameObject& root) {
    return std::ranges::any_of(root.GetAllInChildren<SpriteRenderer>(true), [](const auto& picture) {
        const Ref<Collider> shape = picture->Object().template Get<Collider>();
        return picture->Sprite && shape && !shape->IsTrigger && !shape->template GetInParents<RigidBody>() &&
               picture->Bounds().Size().Length() > surelyLand;
    });
}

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
        for (const Ref<EquipmentItem>& item : _equipment) {
            if (const auto* const weapon = dynamic_cast<const AgentWeapon*>(item.TryGet()))
                CheckWeapon(*weapon);
        }
        if (_faults.empty()) {
            std::ranges::for_each(_places, [this](const auto* place) { CheckPlace(*place); });
            CheckGates();
            // What is wrong in a scene would be surveyed with it.
            if (_faults.empty()) _faults = std::move(_unsurveyed);
        }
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
        if (const auto* const region = dynamic_cast<const RegionData*>(asset.TryGet())) CheckRegion(*region);
        if (const auto* const prefab = dynamic_cast<const Prefab*>(asset.TryGet()))
            _prefabs.emplace(&prefab->Root().GetTransform(), path + ".json");
        if (const auto* const library = dynamic_cast<const EquipmentLibrary*>(asset.TryGet()))
            _equipment = library->Items;
        if (const auto* const hints = dynamic_cast<const TutorialLibrary*>(asset.TryGet()))
            CheckHints(*hints);
        // Of the end titles, some are gaps.
        const bool mayHaveGaps = dynamic_cast<const TextPairTable*>(asset.TryGet()) != nullptr;
        if (asset && path.starts_with("texts/") && !mayHaveGaps) CheckTexts(*asset);
    }

    /// What a table of texts leaves out would be blank on the screen.
    void CheckTexts(const Asset& texts) {
        const std::string whole = Json::Write(texts, {.KeepDefaults = true});
        CheckMembers(_file, ParseJson(whole, _file), ParseJson(Assets::ReadFile(_file), _file));
    }
    void CheckMembers(const std::string& place, const JsonNode& whole, const JsonNode& written) {
        if (!whole.is_structured()) return;
        for (const auto& [name, value] : whole.items()) {
            if (written.is_array()) {
                CheckMembers(place + ", " + name, value, written.at(std::stoul(name)));
            } else if (written.contains(name)) {
                CheckMembers(place + ", " + name, value, written.at(name));
            } else if (value.is_string() || value.is_structured()) {
                Fault(place + ": it needs " + name);
            }
        }
    }

    void CheckHints(const TutorialLibrary& library) {
        std::map<int32_t, std::string> owners;
        for (const Shared<Tutorial>& hint : library.Tutorials) {
            const std::string place = library.Path() + ".json: the hint \"" + hint->Heading + "\"";
            if (hint->Heading.empty() || hint->Body.empty()) Fault(place + " needs a Heading and a Body");
            if (hint->TutorialId <= 0) Fault(place + " needs a TutorialId above 0");
            if (const auto [owner, isNew] = owners.emplace(hint->TutorialId, hint->Heading); !isNew)
                Fault(place + " has the TutorialId of \"" + owner->second + "\", and only one is ever shown");
            const std::string& text = hint->Body;
            for (size_t start = text.find('['); start != std::string::npos;
                 start = text.find('[', start + 1)) {
                const std::string token =
                    text.substr(start, std::min(text.find(']', start), text.size()) - start + 1);
                if (!GameUtilities::IsActionToken(token))
                    Fault(place + ", Body: " + token +
                          " is no action; src/presentation/GameUtilities.cpp lists them");
            }
        }
    }

    /// A place is dealt to one sector, and the voyage knows it by its key.
    void CheckRegion(const RegionData& region) {
        _regions.push_back(&region);
        const auto deal = [&](const Ref<SceneData>& place, int32_t ring) {
            if (!place) return;
            if (const auto [other, isNew] = _cells.emplace(place.TryGet(), Cell{&region, ring}); !isNew)
                Fault(region.Path() + ".json: " + place->Path() + " stands in " +
                      other->second.Region->Path() + ".json already");
        };
        deal(region.CentreItem, 0);
        for (const Ref<SceneData>& place : region.FirstRingItems) deal(place, 1);
        for (const Ref<SceneData>& place : region.SecondRingItems) deal(place, 2);
    }

    std::string FileOf(const Component& part) const {
        const auto prefab = _prefabs.find(&part.GetTransform().Root());
        return (prefab == _prefabs.end() ? _file : prefab->second) + ": ";
    }

    // Only those that the game uses: a prefab that others build on may leave things to them.

    void CheckWeapon(const AgentWeapon& weapon) {
        const std::string file = FileOf(weapon);
        const bool fires = weapon.Kind != WeaponKind::Ram && weapon.Kind != WeaponKind::Charge;
        if (fires && (!weapon.ProjectilePrefab || !weapon.Muzzle))
            Fault(file + "a weapon needs a ProjectilePrefab and a Muzzle, or it can't fire");
        if (!IsFelt(weapon)) Fault(file + "a weapon needs Damage, or shots that explode, push or frighten");
        if (weapon.Kind == WeaponKind::Projectile && weapon.ProjectileSpeed <= 0)
            Fault(file + "a weapon needs a ProjectileSpeed, or its shots stay where they are");
        if (weapon.ProjectileCount > mostShots || weapon.ShotsPerBurst > mostShots)
            Fault(file + "a weapon needs a ProjectileCount and ShotsPerBurst of at most " +
                  std::to_string(mostShots) + ", or firing it takes for ever");
        if (weapon.Cooldown <= 0) Fault(file + "a weapon needs a Cooldown, or it fires in every frame");
        if (weapon.Range <= 0 && weapon.Kind != WeaponKind::Ram && !Explodes(weapon))
            Fault(file + "a weapon needs a Range, or it hits nothing");
    }

    void CheckAgent(const AgentController& agent) {
        const std::string file = FileOf(agent);
        if (agent.Tactics.empty()) Fault(file + "a boat needs Tactics, or it neither fights nor flees");
        if (agent.MaxHealth <= 0) Fault(file + "a boat needs MaxHealth above 0, or it sinks at once");
        for (const Ref<AgentWeapon>& weapon : {agent.PrimaryWeapon, agent.SecondaryWeapon}) {
            if (weapon) CheckWeapon(*weapon);
        }
        const GameObject& boat = agent.GetTransform().Root().Object();
        for (const Ref<AgentWeaponMount>& mount : boat.GetAllInChildren<AgentWeaponMount>(true)) {
            if (mount->Weapon) CheckWeapon(*mount->Weapon);
        }
    }

    /// The game waits for the scene of a place, and for the marker in it.
    void CheckPlace(const SceneData& place) {
        const std::string scene = "scenes/" + place.SceneName + ".json";
        const auto marked = _marked.find(&place);
        if (place.Key.empty()) Fault(place.Path() + ".json: a place needs a Key");
        if (!Assets::Exists(scene)) {
            Fault(place.Path() + ".json: there is no " + scene + ", its SceneName");
        } else if (marked == _marked.end()) {
            Fault(scene + ": its root needs a SceneMarker with \"SceneData\": \"" + place.Path() + "\"");
        } else if (marked->second != scene) {
            Fault(place.Path() + ".json: its SceneName leads to " + scene + ", but its SceneMarker is in " +
                  marked->second);
        }
    }

    /// Whoever sails into a region must come out again, and the voyage begins in one.
    void CheckGates() {
        if (_regions.size() < 2) return;
        for (const RegionData* const region : _regions) {
            if (!_regionsWithGate.contains(region))
                Fault(region->Path() + ".json: none of its places has a gate, so nobody gets out of it");
        }
    }

    void CheckScene(const std::string& file) {
        const JsonNode document = ParseJson(Assets::ReadFile(file), file);
        AssetReader reader(document, file);
        Scene scene;
        std::vector<std::unique_ptr<GameObject>> roots;
        ObjectFile(reader, &scene).Build(ObjectFile::ObjectsOf(reader), roots);
        for (const auto& root : roots) {
            const Ref<SceneMarker> marker = root->Get<SceneMarker>();
            _place = marker ? marker->SceneData.TryGet() : nullptr;
            if (_place) _marked.emplace(_place, file);
            // Before anything places it.
            if (_cells.contains(_place)) CheckMarks(*_place, *root);
            CheckObject(file + ": " + root->Name, *root);
        }
    }

    /// The chart shows what was surveyed. Roads need nothing that stands there.
    void CheckMarks(const SceneData& place, const GameObject& root) {
        std::vector<ChartMarker> now;
        for (const Ref<InteractableBase>& thing : LandmarksOf(root)) now.push_back(ChartMarkerOf(*thing));
        const auto isShown = [&](const ChartMarker& mark) { return IsAmong(place.ChartMarkers, mark); };
        const auto isThere = [&](const ChartMarker& mark) {
            return mark.StateCode == MarkState::Roads || IsAmong(now, mark);
        };
        const bool isDrawn = place.ChartTexture || !HasLand(root);
        if (!isDrawn || !std::ranges::all_of(now, isShown) ||
            !std::ranges::all_of(place.ChartMarkers, isThere))
            _unsurveyed.push_back(place.Path() + ".json: the chart doesn't show what " + _file +
                                  " has; \"ninja -C build/play chart-places\" surveys it");
    }

    void CheckObject(const std::string& place, const GameObject& object) {
        if (const Ref<Discovery> found = object.Get<Discovery>())
            CheckDiscovery(place + " (Discovery)", *found);
        if (const Ref<DockPoint> dock = object.Get<DockPoint>()) CheckDock(place + " (DockPoint)", *dock);
        if (const Ref<RouteSpawner> spawner = object.Get<RouteSpawner>()) {
            for (const AgentGroup& group : spawner->AgentGroups)
                CheckBoats(place + " (RouteSpawner)", group.Entries);
        }
        for (const Ref<Transform>& child : object.GetTransform().Children())
            CheckObject(place + "/" + child->Object().Name, child->Object());
    }

    void CheckDiscovery(const std::string& place, const Discovery& discovery) {
        CheckReach(place, discovery);
        if (discovery.EventId <= 0 && discovery.RewardEntries.empty() && discovery.QualityRolls.empty())
            Fault(place + ": it needs an EventId, the storylet that it opens, or RewardEntries");
        for (const PropRewardEntry& reward : discovery.RewardEntries) CheckBoats(place, reward.Spawns);
        if (!discovery.Repeatable) return;
        CheckBerth(place, discovery);
        if (!discovery.Content)
            Fault(place + ": a Repeatable one needs Content, the object that the vessel moors at");
    }

    void CheckBoats(const std::string& place, const std::vector<Ref<GameObject>>& prefabs) {
        for (const Ref<GameObject>& prefab : prefabs) {
            if (const Ref<AgentController> agent = prefab->GetInChildren<AgentController>(true)) {
                CheckAgent(*agent);
            } else {
                Fault(place + ": " + prefab->Name + " is no boat, which has an AgentController");
            }
        }
    }

    /// The voyage is saved there, and finds back by the key.
    void CheckBerth(const std::string& place, const InteractableBase& thing) {
        if (thing.LocationKey.empty())
            Fault(place + ": it needs a LocationKey, or whoever leaves the game there goes on elsewhere");
    }

    void CheckDock(const std::string& place, const DockPoint& dock) {
        CheckReach(place, dock);
        CheckBerth(place, dock);
        if (dock.ContextId == 0)
            Fault(place + ": a port needs the ContextId of its record in StoryContext.json");
        for (const int32_t onChart : {dock.EntityId, dock.ContentId}) {
            if (onChart != 0 && onChart != dock.ContextId)
                Fault(
                    place +
                    ": its EntityId and ContentId must be its ContextId, or the chart tells of another port");
        }
        if (dock.GroupIds.empty())
            Fault(place + ": a port needs GroupIds: its own, and those of its parts of town");
    }

    /// What holds for all that the vessel can come to.
    void CheckReach(const std::string& place, const InteractableBase& thing) {
        if (ReachOf(thing.GetTransform()) < leastReach)
            Fault(place +
                  ": it needs a collider with \"IsTrigger\": true and a Radius or Size, or nobody "
                  "comes near enough");
        CheckCell(place, thing);
        // Gates have the name of the region that they lead to.
        if (thing.StateCode == gate) {
            if (const auto cell = _cells.find(_place); cell != _cells.end())
                _regionsWithGate.insert(cell->second.Region);
            return;
        }
        // What has no key is remembered by its place.
        const std::string& key = thing.LocationKey.empty() ? place : thing.LocationKey;
        if (const auto [other, isNew] = _keys.emplace(key, place); !isNew)
            Fault(place + (thing.LocationKey.empty()
                               ? ": another one has this name; the game would take them for one"
                               : ": the LocationKey \"" + key + "\" is that of " + other->second));
    }
    /// A scene is turned to its sector as a whole, so what lies elsewhere in it comes to lie in the next one.
    void CheckCell(const std::string& place, const InteractableBase& thing) {
        const auto cell = _cells.find(_place);
        if (cell == _cells.end()) return;
        const auto& [region, ring] = cell->second;
        const Vec2F position = thing.GetTransform().WorldPosition().XY();
        if (!ChartRingTables::IsWellInsideCell(region->Kind, ring, 0, 0, position))
            Fault(place + ": it lies outside the sector of its scene" +
                  (ring == 1 ? ", which is about (0, 9000)" : ""));
    }

    /// Across the widest trigger.
    static float ReachOf(const Transform& transform) {
        float reach = 0;
        for (const Ref<Collider>& collider : transform.Object().GetAllInChildren<Collider>(true)) {
            if (collider->IsTrigger) reach = std::max(reach, collider->Bounds().Width);
        }
        return reach;
    }

    /// That is being read.
    std::string _file;
    std::vector<std::string> _faults, _unsurveyed;
    /// The owners of location keys.
    std::map<std::string, std::string> _keys;
    std::vector<const SceneData*> _places;
    std::vector<const RegionData*> _regions;
    std::set<const RegionData*> _regionsWithGate;
    /// The files of prefabs, by their roots.
    std::map<const Transform*, std::string> _prefabs;
    std::vector<Ref<EquipmentItem>> _equipment;
    /// Where places are dealt to.
    std::map<const SceneData*, Cell> _cells;
    /// Those that the root of a scene stands for, with its file.
    std::map<const SceneData*, std::string> _marked;
    /// Whose scene is being looked at, if it has one.
    const SceneData* _place = nullptr;
};

}  // namespace

std::vector<std::string> ReviewAssets() { return AssetReview().Run(); }

}  // namespace vaylorn
