#include "game/authoring/WorldReview.h"

#include "content/CategoryCodes.h"
#include "engine/base/Text.h"
#include "game/authoring/RecordFields.h"
#include "narrative/text/Sentence.h"
#include "rules/KnownQualities.h"

namespace vaylorn {

namespace {

/// The fields by which scenes, prefabs and data know the records of lists.
const std::pair<std::string, std::string> references[] = {
    {"EventId", "Storylet"},      {"RewardStorylet", "Storylet"}, {"QualityId", "Quality"},
    {"QualityIds", "Quality"},    {"ItemId", "Quality"},          {"DeckId", "Profile"},
    {"ContextId", "StoryContext"}};

/// Of each kind that a ship has room for.
const std::map<int32_t, int32_t> mostSlots = {{Categories::EngineRoom, 3},    {Categories::Plating, 3},
                                              {Categories::Bridge, 3},        {Categories::LightWeapon, 2},
                                              {Categories::HeavyWeapon, 2},   {Categories::Scout, 1},
                                              {Categories::SpecialFitting, 1}};
constexpr int32_t gunsOfAShip = 2;

}  // namespace

void WorldReview::CheckWhole() {
    CheckKeys();
    CheckFittings();
    CheckShips();
    CheckPorts();
}

void WorldReview::CheckKeys() {
    std::map<std::string, std::string> owners;
    for (const auto& [path, document] : _known.Documents()) {
        if (KnownContent::IsList(path) || !document.is_object() || TextIn(document, "type") != "SceneData")
            continue;
        const std::string key = TextIn(document, "Key");
        if (const auto [owner, isNew] = owners.emplace(key, path); !isNew)
            _findings.Add(path, "the Key \"" + key + "\" is that of " + owner->second);
    }
}

void WorldReview::CheckFittings() {
    for (const auto& [quality, prefabs] : _known.Fittings()) {
        for (size_t i = 1; i < prefabs.size(); ++i)
            _findings.Add(prefabs[i],
                          "QualityId: " + std::to_string(quality) + " is that of " + prefabs.front());
    }
}

/// What a ship looks like, and how many slots it has.
void WorldReview::CheckShips() {
    const std::string path = "data/Ships.json";
    const JsonNode* const library = _known.FindDocument(path);
    if (!library) return;
    KnownContent::Ids listed;
    for (const JsonNode& entry : ListIn(*library, "Entries")) {
        const int32_t id = NumberIn(entry, "QualityId").value_or(0);
        const std::string name = "the quality " + std::to_string(id);
        if (!listed.insert(id).second) _findings.Add(path, name + " has two entries");
        const JsonNode slots = entry.value("Slots", JsonNode::object());
        if (slots.empty()) _findings.Add(path + ": " + name, "it needs Slots, how many it has of each kind");
        CheckSlots(path + ": " + name + ", Slots", slots);
    }
    const auto compare = [&](const KnownContent::Ids& some, const KnownContent::Ids& others,
                             const std::string& fault) {
        for (const int32_t id : some) {
            if (!others.contains(id)) _findings.Add(path, "the quality " + std::to_string(id) + fault);
        }
    };
    compare(_known.Ships(), listed, " is a ship, and needs an entry, or it looks like the first one");
    compare(listed, _known.Ships(),
            " is no ship, which has the QualityLink1 " + std::to_string(IKnownQualities::ShipSlotId));
}

void WorldReview::CheckSlots(const Place& place, const JsonNode& slots) {
    int32_t guns = 0;
    for (const auto& [key, value] : slots.items()) {
        const int32_t kind = ParseInt(key).value_or(0), count = NumberIn(slots, key).value_or(0);
        const auto most = mostSlots.find(kind);
        if (most == mostSlots.end()) {
            _findings.Add(place, "there is no slot " + key + "; they are 70004 to 70010");
        } else if (count < 0 || count > most->second) {
            _findings.Add(place, key + " is " + std::to_string(count) + ", and must be 0 to " +
                                     std::to_string(most->second));
        }
        if (kind == Categories::LightWeapon || kind == Categories::HeavyWeapon) guns += count;
    }
    if (guns > gunsOfAShip)
        _findings.Add(place, "a ship fires two guns, so 70007 and 70008 can't be more than 2 together");
}

void WorldReview::CheckPorts() {
    for (const auto& [id, port] : _known.Ports()) {
        if (port.IsHomeByMistake)
            _findings.Add(port.File,
                          "IsHomePort: it builds on the home port, and needs \"IsHomePort\": false");
        const auto unknown = std::ranges::find_if(
            port.Parts, [this](int32_t part) { return !_known.Has("ContentGroup", part); });
        if (unknown != port.Parts.end())
            _findings.Add(port.File,
                          "GroupIds: ContentGroup.json has no part of town " + std::to_string(*unknown));
    }
}

void WorldReview::CheckTexts(const Place& place, const JsonNode& node) {
    if (node.is_string()) _findings.Add(place, FaultOfPlaces(node.get<std::string>()));
    if (!node.is_structured()) return;
    for (const auto& [field, value] : node.items()) CheckTexts(place + ", " + field, value);
}

void WorldReview::Check(const Place& place, const JsonNode& node) {
    if (!node.is_structured()) return;
    if (node.is_object()) {
        CheckBounds(place, ListIn(node, "Requirements"), "MinLevel", "MaxLevel", _findings);
        if (_known.IsShip(NumberIn(node, "QualityId").value_or(0)) && KnownContent::TakesAway(node))
            _findings.Add(place, KnownContent::ShipIsLost);
    }
    for (const auto& [field, value] : node.items()) {
        const std::string name = field.substr(field.rfind('.') + 1);
        for (const auto& [reference, list] : references) {
            if (name == reference) CheckReferences(place + ": " + name, list, value);
        }
        const int32_t id = value.is_number_integer() ? value.get<int32_t>() : 0;
        if (id != 0 && name == "NameKind" && !_known.HasVesselKind(id))
            _findings.Add(place, "NameKind: texts/VesselKinds.json has no line " + std::to_string(id));
        if (value.is_string()) CheckName(place, name, value.get<std::string>());
        std::string object = value.is_object() ? TextIn(value, "name") : "";
        // Of a hint.
        if (object.empty() && value.is_object()) object = TextIn(value, "Heading");
        // "scenes/Home.json: Harbour/Chest".
        const char* const separator = place.find(": ") == std::string::npos ? ": " : "/";
        Check(object.empty() ? place : place + separator + object, value);
    }
}

/// One id, or several.
void WorldReview::CheckReferences(const Place& place, const std::string& list, const JsonNode& ids) {
    for (const JsonNode& id : ids.is_array() ? ids : JsonNode::array({ids})) {
        const int32_t number = id.is_number_integer() ? id.get<int32_t>() : 0;
        if (number > 0 && !_known.Has(list, number))
            _findings.Add(place, "there is no " + list + " " + std::to_string(number));
    }
}

/// Those that only data have.
void WorldReview::CheckName(const Place& place, const std::string& field, const std::string& name) {
    if (name.empty()) return;
    const std::string part = "prefabs/parts/" + name + ".json";
    if (field == "PrefabName" && !_known.FindDocument(part))
        _findings.Add(place, "PrefabName: there is no " + part);
    if (field == "LocationName" && !_known.HasPlaceNamed(name))
        _findings.Add(place, "LocationName: no place has the DisplayName \"" + name + "\"");
}

}  // namespace vaylorn
