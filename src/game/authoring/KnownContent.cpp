#include "game/authoring/KnownContent.h"

#include "content/CategoryCodes.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/platform/IFileStorage.h"
#include "game/authoring/RecordFields.h"
#include "rules/KnownQualities.h"
#include "world/trade/ProspectBargainService.h"

namespace vaylorn {

namespace {

/// Others are those that a storylet has; of these, which come by chance under way, there may be none.
constexpr int32_t profileOfMeetings = 3;

const Mount mounts[] = {{"AgentWeapon", {Categories::LightWeapon, Categories::HeavyWeapon}},
                        {"BoostProfile", {Categories::SpecialFitting}},
                        {"Scout", {Categories::Scout}}};

/// The fields of a dock that the object says itself, also in "set", where one is "Dock/DockPoint.ContextId".
JsonNode OwnFieldsOfDock(const JsonNode& object) {
    JsonNode own = object.value("DockPoint", JsonNode::object());
    const JsonNode changes = object.value("set", JsonNode::object());
    for (const auto& [field, value] : changes.items()) {
        if (field.find("DockPoint.") != std::string::npos) own[field.substr(field.rfind('.') + 1)] = value;
    }
    return own;
}

template <class Map>
auto* FindIn(Map& map, const typename Map::key_type& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

}  // namespace

KnownContent::KnownContent(const std::filesystem::path& assets) : _assets(assets) {
    ReadAll();
    _ids["Profile"] = {profileOfMeetings};
    for (const auto& [path, document] : _documents) Learn(path, document);
    LearnFittings();
    LearnScouts();
    ComparePorts();
}

// What it is asked.

const JsonNode* KnownContent::FindDocument(const std::string& path) const { return FindIn(_documents, path); }

bool KnownContent::Has(const std::string& list, int32_t id) const {
    const Ids* const ids = FindIn(_ids, list);
    return ids && ids->contains(id);
}

const JsonNode& KnownContent::Quality(int32_t id) const {
    static const JsonNode none = JsonNode::object();
    const auto* const found = FindIn(_qualities, id);
    return found ? **found : none;
}

const JsonNode* KnownContent::FindStorylet(int32_t id) const {
    const auto* const found = FindIn(_storylets, id);
    return found ? *found : nullptr;
}

bool KnownContent::BringsAlong(int32_t quality, int32_t other) const {
    const Ids* const brought = FindIn(_brought, quality);
    return brought && brought->contains(other);
}

std::optional<int32_t> KnownContent::HighestLevel(int32_t quality) const {
    const int32_t* const highest = _raised.contains(quality) ? nullptr : FindIn(_highest, quality);
    return highest ? std::optional(*highest) : std::nullopt;
}

bool KnownContent::IsShip(int32_t quality) const {
    return quality == IKnownQualities::ShipSlotId || _ships.contains(quality);
}

const Mount* KnownContent::MountOf(int32_t quality) const {
    const auto* const found = FindIn(_mounts, quality);
    return found ? *found : nullptr;
}

std::string KnownContent::FaultOfPicture(const JsonNode& record, std::string_view field,
                                         const std::string& folder) const {
    const std::string name = TextIn(record, field);
    const std::string picture = "pictures/" + folder + "/" + name + ".png";
    return name.empty() || std::filesystem::exists(_assets / picture) ? "" : "there is no " + picture;
}

std::string KnownContent::FaultOfUnknownPort(int32_t context) {
    return "no port in a region has the ContextId " + std::to_string(context);
}

bool KnownContent::TakesAway(const JsonNode& change) {
    const bool isRoll = change.contains("Maximum");
    return NumberIn(change, "Amount").value_or(0) < 0 || NumberIn(change, "SetTo") == 0 ||
           (isRoll && NumberIn(change, "Minimum").value_or(0) < 1);
}

// How it is gathered.

void KnownContent::ReadAll() {
    for (const char* const folder : {"content", "data", "prefabs", "scenes", "texts"}) {
        if (!std::filesystem::exists(_assets / folder)) continue;
        for (const std::filesystem::path& file : FilesBelow(_assets / folder)) {
            if (file.extension() != ".json") continue;
            std::ifstream stream(file, std::ios::binary);
            const std::string path = file.lexically_relative(_assets).generic_string();
            _documents.emplace(path, ParseJson(ReadToEnd(stream), path));
        }
    }
}

void KnownContent::Learn(const std::string& path, const JsonNode& document) {
    if (IsList(path)) return LearnList(path, document);
    LearnPlaces(document);
    if (document.is_object() && TextIn(document, "type") == "Scout")
        LearnMount("Scout", NumberIn(document, "QualityId").value_or(0));
    if (path == "texts/Rules.json" && document.contains("Categories")) {
        for (const auto& name : document["Categories"]["Names"].items())
            _categories.insert(ParseInt(name.key()).value_or(0));
    }
    if (path == "texts/VesselKinds.json" && document.contains("Labels")) {
        for (const auto& label : document["Labels"].items())
            _vesselKinds.insert(ParseInt(label.key()).value_or(0));
    }
}

void KnownContent::LearnList(const std::string& path, const JsonNode& list) {
    if (!list.is_array()) return;
    const std::string name = ListOf(path);
    for (const JsonNode& entry : list) {
        if (!entry.is_object()) continue;
        const int32_t id = NumberIn(entry, "Id").value_or(0);
        _ids[name].insert(id);
        if (name == "Quality") LearnQuality(entry);
        if (name == "StoryContext") _marketsInUse.insert(IdIn(entry, "Market"));
        if (name != "Storylet") continue;
        _storylets.emplace(id, &entry);
        _ids["Profile"].insert(IdIn(entry, "Profile"));
        _placesOfStorylets.emplace(id, path + ": Id " + std::to_string(id));
    }
    LearnGains(list);
}

void KnownContent::LearnQuality(const JsonNode& quality) {
    const std::set<std::string> keys = TextReview::Keys(TextIn(quality, "Text15"));
    const int32_t id = NumberIn(quality, "Id").value_or(0);
    _qualities.emplace(id, &quality);
    const std::optional<int32_t> highest = NumberIn(quality, "MaxLevel");
    if (highest && !quality.contains("Text7")) _highest.emplace(id, *highest);
    const std::string name = TextIn(quality, "Name");
    if (!_texts.Qualities.emplace(name, keys).second) _texts.SharedNames.insert(name);
    _texts.Qualities.emplace(std::to_string(id), keys);
    for (const JsonNode& part : ListIn(quality, "Possessions")) _brought[id].insert(IdIn(part, "Quality"));
    for (const JsonNode& part : ListIn(quality, "Amounts")) {
        _brought[id].insert(IdIn(part, "Quality"));
        _raised.insert(IdIn(part, "Quality"));
    }
    if (IdIn(quality, "QualityLink1") == IKnownQualities::ShipSlotId) _ships.insert(id);
}

/// An item that the library doesn't list is in no hold and no mount.
void KnownContent::LearnFittings() {
    const JsonNode* const library = FindDocument("data/Equipment.json");
    if (!library) return;
    for (const JsonNode& item : ListIn(*library, "Items")) {
        const std::string path = item.get<std::string>() + ".json";
        const JsonNode* const prefab = FindDocument(path);
        if (!prefab) continue;
        for (const auto& [name, component] : prefab->items()) {
            if (component.is_object()) LearnFitting(path, name, component);
        }
    }
}

/// `component` may also be a "set", which has "AgentWeapon.QualityId".
void KnownContent::LearnFitting(const std::string& prefab, const std::string& name,
                                const JsonNode& component) {
    for (const auto& [field, value] : component.items()) {
        if (field.substr(field.rfind('.') + 1) != "QualityId" || !value.is_number_integer()) continue;
        LearnMount(name + "." + field, value.get<int32_t>());
        std::vector<std::string>& prefabs = _fittings[value.get<int32_t>()];
        if (std::ranges::count(prefabs, prefab) == 0) prefabs.push_back(prefab);
    }
}

void KnownContent::LearnMount(const std::string& component, int32_t quality) {
    const auto mount = std::ranges::find_if(
        mounts, [&](const Mount& one) { return component.find(one.Of) != std::string::npos; });
    if (mount != std::end(mounts)) _mounts[quality] = mount;
}

/// The library has the files of those that fly.
void KnownContent::LearnScouts() {
    const JsonNode* const library = FindDocument("data/Scouts.json");
    if (!library) return;
    for (const JsonNode& file : ListIn(*library, "Scouts")) {
        const JsonNode* const scout = FindDocument(file.get<std::string>() + ".json");
        if (scout) _scouts.insert(NumberIn(*scout, "QualityId").value_or(0));
    }
}

void KnownContent::LearnGains(const JsonNode& node) {
    if (node.is_object()) {
        const bool isRequirement = node.contains("LowerBound") || node.contains("UpperBound");
        if (!isRequirement && !TakesAway(node)) _given.insert(IdIn(node, "Quality"));
        _ledTo.insert(IdIn(node, "Context1"));
    }
    if (node.is_structured()) {
        for (const JsonNode& part : node) LearnGains(part);
    }
}

/// Regions, names, and the qualities that things in the world give.
void KnownContent::LearnPlaces(const JsonNode& node) {
    if (node.is_number_integer()) _given.insert(node.get<int32_t>());
    if (!node.is_structured()) return;
    if (node.is_object()) {
        if (TextIn(node, "type") == "RegionData") LearnRegion(node);
        for (const auto& [field, value] : node.items()) {
            if (field.ends_with("DisplayName") && value.is_string())
                _placeNames.insert(value.get<std::string>());
        }
    }
    for (const JsonNode& part : node) LearnPlaces(part);
}

/// A place that no region has is on no chart, and nobody gets to its dock.
void KnownContent::LearnRegion(const JsonNode& region) {
    _regions.insert(TextIn(region, "Key"));
    for (const char* const scene : {"MainSceneName", "SecondarySceneName"})
        LearnDocks("scenes/" + TextIn(region, scene) + ".json");
    std::set<std::string> places = {TextIn(region, "CentreItem")};
    for (const char* const ring : {"FirstRingItems", "SecondRingItems"}) {
        for (const JsonNode& place : ListIn(region, ring)) places.insert(place.get<std::string>());
    }
    for (const std::string& place : places) {
        const JsonNode* const document = FindDocument(place + ".json");
        if (!document) continue;
        for (const JsonNode& marker : ListIn(*document, "ChartMarkers"))
            _texts.Places.insert(TextIn(marker, "Target"));
        LearnDocks("scenes/" + TextIn(*document, "SceneName") + ".json");
    }
}

/// Those of a scene or prefab, and of the prefabs in it.
void KnownContent::LearnDocks(const std::string& path) {
    if (const JsonNode* const document = FindDocument(path)) LearnDocks(path, *document);
}

void KnownContent::LearnDocks(const std::string& path, const JsonNode& node) {
    if (!node.is_structured()) return;
    if (node.is_object()) {
        if (const JsonNode own = OwnFieldsOfDock(node); !own.empty()) {
            LearnPort(path, DockOf(node), own);
        } else if (node.contains("prefab")) {
            LearnDocks("prefabs/" + TextIn(node, "prefab") + ".json");
        }
    }
    for (const JsonNode& part : node) LearnDocks(path, part);
}

/// The fields of the first dock on the object or below it. What its prefab says holds, unless it says
/// otherwise itself.
JsonNode KnownContent::DockOf(const JsonNode& object) const {
    JsonNode dock = JsonNode::object();
    if (const JsonNode* const prefab = FindDocument("prefabs/" + TextIn(object, "prefab") + ".json"))
        dock = DockOf(*prefab);
    for (const JsonNode& child : ListIn(object, "children")) {
        if (dock.empty()) dock = DockOf(child);
    }
    dock.update(OwnFieldsOfDock(object));
    return dock;
}

void KnownContent::LearnPort(const std::string& path, const JsonNode& dock, const JsonNode& own) {
    Port& port = _ports[NumberIn(dock, "ContextId").value_or(0)];
    port.File = path;
    port.IsHome = dock.value("IsHomePort", false);
    port.IsHomeByMistake = port.IsHome && own.contains("ContextId") && !own.contains("IsHomePort");
    for (const JsonNode& part : ListIn(dock, "GroupIds")) port.Parts.insert(part.get<int32_t>());
    for (const std::string& tag : ProspectBargainService::TagsIn(TextIn(dock, "LocationTags")))
        port.Tags.insert(tag);
}

/// Of one alone, nobody can say that it builds on another.
void KnownContent::ComparePorts() {
    const auto homes = std::ranges::count_if(_ports, [](const auto& one) { return one.second.IsHome; });
    for (auto& [id, port] : _ports) {
        port.IsHomeByMistake &= homes > 1;
        port.HasUnknownPart =
            std::ranges::any_of(port.Parts, [this](int32_t part) { return !Has("ContentGroup", part); });
    }
}

}  // namespace vaylorn
