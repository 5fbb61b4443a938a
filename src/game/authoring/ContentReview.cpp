#include "game/authoring/ContentReview.h"

#include "chart/libraries/FixedIdTables.h"
#include "content/CategoryCodes.h"
#include "content/entities/SpecialActions.h"
#include "content/entities/Storylet.h"
#include "content/records/ContentPack.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/platform/IFileStorage.h"
#include "game/authoring/MarketReview.h"
#include "game/authoring/RecordFields.h"
#include "game/authoring/TextReview.h"
#include "narrative/above/ICharacterProvider.h"
#include "narrative/text/Sentence.h"
#include "rules/KnownQualities.h"
#include "world/trade/ProspectBargainService.h"

namespace vaylorn {

namespace {

/// Of lower ids the code itself gives some: see `IKnownQualities`.
constexpr int32_t firstIdOfStories = 200000;
/// Of `Category`: what is fitted into the slots of a ship, who serves aboard, and what the journal shows.
constexpr int32_t firstFitting = 70004, lastFitting = 70010;
constexpr int32_t officer = 106, journalStory = 35000, journalStep = 40000;
/// Of each kind that a ship has room for.
const std::map<int32_t, int32_t> mostSlots = {{Categories::EngineRoom, 3},    {Categories::Plating, 3},
                                              {Categories::Bridge, 3},        {Categories::LightWeapon, 2},
                                              {Categories::HeavyWeapon, 2},   {Categories::Scout, 1},
                                              {Categories::SpecialFitting, 1}};
constexpr int32_t gunsOfAShip = 2;
/// What shows under a heading of the possessions alone.
constexpr int32_t firstKeepsake = 300, lastKeepsake = 900;
/// Provisions, cargo and cargo that bears a lock.
constexpr int32_t goods[] = {100, 200, 18000};
/// Of a storylet's `Profile`.
constexpr int32_t listedInPorts = 1, opensByItself = 2, comesUnderWay = 3;
/// Of a storylet's `Context2`.
constexpr int32_t atSea = 106858;

constexpr const char* shipIsLost = "it takes the captain's ship away, and nobody sails on without one";

/// The component that makes a port.
constexpr const char* dockPoint = "DockPoint";

/// Of a quality: its texts for levels, and the last has several of them under keys.
constexpr std::string_view textTables[] = {"Text11", "Text12", "Text13", "Text14", "Text15"};

/// The fields by which scenes, prefabs and data know the records of lists.
const std::pair<std::string, std::string> references[] = {
    {"EventId", "Storylet"},      {"RewardStorylet", "Storylet"}, {"QualityId", "Quality"},
    {"QualityIds", "Quality"},    {"ItemId", "Quality"},          {"DeckId", "Profile"},
    {"ContextId", "StoryContext"}};

/// What works in some slots alone, by the component of its prefab or the type of its data.
struct Mount {
    std::string Of;
    std::vector<int32_t> Slots;
};
const Mount mounts[] = {{"AgentWeapon", {Categories::LightWeapon, Categories::HeavyWeapon}},
                        {"BoostProfile", {Categories::SpecialFitting}},
                        {"Scout", {Categories::Scout}}};

/// Where a fault lies, from the file inwards.
using Place = std::string;
using Ids = std::set<int32_t>;

bool IsOutcome(std::string_view field) { return field.starts_with("Outcome"); }

/// The fixed number or the expression that takes its place.
bool HasNumber(const JsonNode& record, const std::string& field) {
    return record.contains(field) || record.contains(field + "Expression");
}

bool IsChallenge(const JsonNode& requirement) {
    return requirement.contains("OptionalNumber1") || !TextIn(requirement, "Text1").empty();
}

/// What an effect does, or something to find.
bool TakesAway(const JsonNode& change) {
    const bool isRoll = change.contains("Maximum");
    return NumberIn(change, "Amount").value_or(0) < 0 || NumberIn(change, "SetTo") == 0 ||
           (isRoll && NumberIn(change, "Minimum").value_or(0) < 1);
}

/// Where a storylet is played.
struct Setting {
    /// 0 if there are several, or if it isn't known.
    int32_t Port = 0;
    bool IsAshore = false;
};

struct Port {
    /// Says which parts it has.
    std::string File;
    Ids Parts;
    bool HasUnknownPart = false;
    /// As its offers are drawn by them.
    std::set<std::string> Tags;
    bool IsHome = false;
    /// It builds on the home port, and doesn't say that it is none.
    bool IsHomeByMistake = false;
};

class Review {
public:
    explicit Review(std::filesystem::path assets) : _assets(std::move(assets)) {}

    std::vector<std::string> Run() {
        ReadAll();
        // Others are those that a storylet has; of these there may be none.
        _ids["Profile"] = {comesUnderWay};
        for (const auto& [path, document] : _documents) Learn(path, document);
        LearnFittings();
        LearnScouts();
        LearnShips();
        CheckPorts();
        for (const auto& [id, storylet] : _storylets) {
            if (SettingOf(*storylet).IsAshore) LearnAshore(*storylet, *storylet);
        }
        for (const int32_t id : FixedStorylets::All) {
            if (!_storylets.contains(id))
                Fault("content/Storylet.json",
                      "the game itself opens the storylet " + std::to_string(id) + ", and there is none");
        }
        for (const auto& [path, document] : _documents) {
            if (IsContent(path)) {
                CheckList(path, document);
            } else if (path.starts_with("texts/")) {
                CheckTexts(path, document);
            } else {
                CheckScene(path, document);
            }
        }
        return std::move(_faults);
    }

private:
    static bool IsContent(const std::string& path) { return path.starts_with("content/"); }
    static std::string ListOf(const std::string& path) { return std::filesystem::path(path).stem().string(); }

    void Fault(const Place& place, const std::string& text) { _faults.push_back(place + ": " + text); }

    void ReadAll() {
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

    // What there is.

    void Learn(const std::string& path, const JsonNode& document) {
        if (IsContent(path)) {
            if (!document.is_array()) return;
            const std::string list = ListOf(path);
            for (const JsonNode& entry : document) {
                if (!entry.is_object()) continue;
                const int32_t id = NumberIn(entry, "Id").value_or(0);
                _ids[list].insert(id);
                if (list == "Quality") LearnQuality(entry);
                if (list == "StoryContext") _marketsInUse.insert(IdIn(entry, "Market"));
                if (list != "Storylet") continue;
                _storylets.emplace(id, &entry);
                _ids["Profile"].insert(IdIn(entry, "Profile"));
                _pages.emplace(id, path + ": Id " + std::to_string(id));
            }
            LearnGains(document);
            return;
        }
        LearnPlaces(path, document);
        if (path == "texts/Rules.json" && document.contains("Categories")) {
            for (const auto& name : document["Categories"]["Names"].items())
                _categories.insert(ParseInt(name.key()).value_or(0));
        }
        if (document.is_object() && TextIn(document, "type") == "SceneData") {
            const std::string key = TextIn(document, "Key");
            if (const auto [other, isNew] = _placesByKey.emplace(key, path); !isNew)
                Fault(path, "the Key \"" + key + "\" is that of " + other->second);
        }
        if (document.is_object() && TextIn(document, "type") == "Scout")
            LearnMount("Scout", NumberIn(document, "QualityId").value_or(0));
        if (path == "texts/VesselKinds.json" && document.contains("Labels")) {
            for (const auto& label : document["Labels"].items())
                _labels.insert(ParseInt(label.key()).value_or(0));
        }
    }

    void LearnQuality(const JsonNode& quality) {
        const std::set<std::string> keys = TextReview::Keys(TextIn(quality, "Text15"));
        const int32_t id = NumberIn(quality, "Id").value_or(0);
        _qualities.emplace(id, &quality);
        const std::optional<int32_t> highest = NumberIn(quality, "MaxLevel");
        if (highest && !quality.contains("Text7")) _highest.emplace(id, *highest);
        const std::string name = TextIn(quality, "Name");
        if (!_texts.Qualities.emplace(name, keys).second) _texts.SharedNames.insert(name);
        _texts.Qualities.emplace(std::to_string(id), keys);
        for (const JsonNode& part : ListIn(quality, "Possessions"))
            _brought[id].insert(IdIn(part, "Quality"));
        for (const JsonNode& part : ListIn(quality, "Amounts")) {
            _brought[id].insert(IdIn(part, "Quality"));
            _raised.insert(IdIn(part, "Quality"));
        }
        if (IdIn(quality, "QualityLink1") == IKnownQualities::ShipSlotId) _ships.insert(id);
    }

    /// What can be fitted: an item that the library doesn't list is in no hold and no mount.
    void LearnFittings() {
        const auto library = _documents.find("data/Equipment.json");
        if (library == _documents.end()) return;
        for (const JsonNode& item : library->second.value("Items", JsonNode::array())) {
            const auto prefab = _documents.find(item.get<std::string>() + ".json");
            if (prefab == _documents.end()) continue;
            for (const auto& [name, component] : prefab->second.items()) {
                if (component.is_object()) LearnFitting(prefab->first, name, component);
            }
        }
    }

    /// `component` may also be a "set", which has "AgentWeapon.QualityId".
    void LearnFitting(const std::string& prefab, const std::string& name, const JsonNode& component) {
        for (const auto& [field, value] : component.items()) {
            if (field.substr(field.rfind('.') + 1) != "QualityId" || !value.is_number_integer()) continue;
            LearnMount(name + "." + field, value.get<int32_t>());
            const auto [other, isNew] = _fittings.emplace(value.get<int32_t>(), prefab);
            if (!isNew && other->second != prefab)
                Fault(prefab, "QualityId: " + std::to_string(other->first) + " is that of " + other->second);
        }
    }

    void LearnMount(const std::string& component, int32_t quality) {
        const auto mount = std::ranges::find_if(
            mounts, [&](const Mount& one) { return component.find(one.Of) != std::string::npos; });
        if (mount != std::end(mounts)) _mounts[quality] = mount;
    }

    /// The library has the files of those that fly.
    void LearnScouts() {
        const auto library = _documents.find("data/Scouts.json");
        if (library == _documents.end()) return;
        for (const JsonNode& file : ListIn(library->second, "Scouts")) {
            const auto scout = _documents.find(file.get<std::string>() + ".json");
            if (scout != _documents.end()) _scouts.insert(NumberIn(scout->second, "QualityId").value_or(0));
        }
    }

    /// What a ship looks like, and how many slots it has.
    void LearnShips() {
        const auto library = _documents.find("data/Ships.json");
        if (library == _documents.end()) return;
        Ids listed;
        for (const JsonNode& entry : ListIn(library->second, "Entries")) {
            const int32_t id = NumberIn(entry, "QualityId").value_or(0);
            const Place place = library->first + ": the quality " + std::to_string(id);
            if (!listed.insert(id).second)
                Fault(library->first, "the quality " + std::to_string(id) + " has two entries");
            const JsonNode slots = entry.value("Slots", JsonNode::object());
            if (slots.empty()) Fault(place, "it needs Slots, how many it has of each kind");
            CheckSlots(place + ", Slots", slots);
        }
        const auto tell = [&](const Ids& some, const Ids& others, const std::string& fault) {
            for (const int32_t id : some) {
                if (!others.contains(id)) Fault(library->first, "the quality " + std::to_string(id) + fault);
            }
        };
        tell(_ships, listed, " is a ship, and needs an entry, or it looks like the first one");
        tell(listed, _ships,
             " is no ship, which has the QualityLink1 " + std::to_string(IKnownQualities::ShipSlotId));
    }

    void CheckSlots(const Place& place, const JsonNode& slots) {
        int32_t guns = 0;
        for (const auto& [key, value] : slots.items()) {
            const int32_t kind = ParseInt(key).value_or(0), count = NumberIn(slots, key).value_or(0);
            const auto most = mostSlots.find(kind);
            if (most == mostSlots.end()) {
                Fault(place, "there is no slot " + key + "; they are 70004 to 70010");
            } else if (count < 0 || count > most->second) {
                Fault(place, key + " is " + std::to_string(count) + ", and must be 0 to " +
                                 std::to_string(most->second));
            }
            if (kind == Categories::LightWeapon || kind == Categories::HeavyWeapon) guns += count;
        }
        if (guns > gunsOfAShip)
            Fault(place, "a ship fires two guns, so 70007 and 70008 can't be more than 2 together");
    }

    /// Whatever some record gives: by an effect, in a stall, or along with something else. And where it takes
    /// the captain.
    void LearnGains(const JsonNode& node) {
        if (node.is_object()) {
            const bool isRequirement = node.contains("LowerBound") || node.contains("UpperBound");
            if (!isRequirement && !TakesAway(node)) _given.insert(IdIn(node, "Quality"));
            _ledTo.insert(IdIn(node, "Context1"));
        }
        if (node.is_structured()) {
            for (const JsonNode& part : node) LearnGains(part);
        }
    }

    /// A place that no region has is on no chart, and nobody gets to its dock.
    void LearnRegion(const JsonNode& region) {
        _regions.insert(TextIn(region, "Key"));
        for (const char* const scene : {"MainSceneName", "SecondarySceneName"})
            LearnDocks("scenes/" + TextIn(region, scene) + ".json");
        std::set<std::string> places = {TextIn(region, "CentreItem")};
        for (const char* const ring : {"FirstRingItems", "SecondRingItems"}) {
            for (const JsonNode& place : ListIn(region, ring)) places.insert(place.get<std::string>());
        }
        for (const std::string& place : places) {
            const auto document = _documents.find(place + ".json");
            if (document == _documents.end()) continue;
            for (const JsonNode& marker : ListIn(document->second, "ChartMarkers"))
                _texts.Places.insert(TextIn(marker, "Target"));
            LearnDocks("scenes/" + TextIn(document->second, "SceneName") + ".json");
        }
    }

    /// Those of a scene or prefab, and of the prefabs in it.
    void LearnDocks(const std::string& path) {
        const auto document = _documents.find(path);
        if (document != _documents.end()) LearnDocks(path, document->second);
    }
    void LearnDocks(const std::string& path, const JsonNode& node) {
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
    JsonNode DockOf(const JsonNode& object) const {
        JsonNode dock = JsonNode::object();
        const auto prefab = _documents.find("prefabs/" + TextIn(object, "prefab") + ".json");
        if (prefab != _documents.end()) dock = DockOf(prefab->second);
        for (const JsonNode& child : ListIn(object, "children")) {
            if (dock.empty()) dock = DockOf(child);
        }
        dock.update(OwnFieldsOfDock(object));
        return dock;
    }
    /// Those that it says itself, also in "set", where one is "Dock/DockPoint.ContextId".
    static JsonNode OwnFieldsOfDock(const JsonNode& object) {
        JsonNode own = object.value(dockPoint, JsonNode::object());
        const JsonNode changes = object.value("set", JsonNode::object());
        for (const auto& [field, value] : changes.items()) {
            if (field.find("DockPoint.") != std::string::npos)
                own[field.substr(field.rfind('.') + 1)] = value;
        }
        return own;
    }

    void LearnPort(const std::string& path, const JsonNode& dock, const JsonNode& own) {
        Port& port = _ports[NumberIn(dock, "ContextId").value_or(0)];
        port.File = path;
        port.IsHome = dock.value("IsHomePort", false);
        port.IsHomeByMistake = port.IsHome && own.contains("ContextId") && !own.contains("IsHomePort");
        for (const JsonNode& part : ListIn(dock, "GroupIds")) port.Parts.insert(part.get<int32_t>());
        for (const std::string& tag : ProspectBargainService::TagsIn(TextIn(dock, "LocationTags")))
            port.Tags.insert(tag);
    }

    /// Regions, names, and the qualities that things in the world give.
    void LearnPlaces(const std::string& path, const JsonNode& node) {
        if (node.is_number_integer()) _given.insert(node.get<int32_t>());
        if (!node.is_structured()) return;
        if (node.is_object()) {
            if (TextIn(node, "type") == "RegionData") LearnRegion(node);
            for (const auto& [field, value] : node.items()) {
                if (field.ends_with("DisplayName") && value.is_string())
                    _placeNames.insert(value.get<std::string>());
            }
        }
        for (const JsonNode& part : node) LearnPlaces(path, part);
    }

    void CheckPorts() {
        const Ids& known = _ids["ContentGroup"];
        const auto homes = std::ranges::count_if(_ports, [](const auto& one) { return one.second.IsHome; });
        for (auto& [id, port] : _ports) {
            port.IsHomeByMistake &= homes > 1;
            if (port.IsHomeByMistake)
                Fault(port.File, "IsHomePort: it builds on the home port, and needs \"IsHomePort\": false");
            const auto unknown =
                std::ranges::find_if(port.Parts, [&](int32_t part) { return !known.contains(part); });
            if (unknown == port.Parts.end()) continue;
            port.HasUnknownPart = true;
            Fault(port.File, "GroupIds: ContentGroup.json has no part of town " + std::to_string(*unknown));
        }
    }

    // The lists.

    void CheckList(const std::string& path, const JsonNode& document) {
        if (!document.is_array()) return;
        const std::string list = ListOf(path);
        for (const JsonNode& entry : document) {
            if (!entry.is_object()) continue;
            const int32_t id = NumberIn(entry, "Id").value_or(0);
            const Place place = path + ": Id " + std::to_string(id);
            if (list == "Storylet") CheckTopStorylet(place, entry);
            if (list == "Quality") CheckQuality(place, entry);
            if (list == "ContentGroup") CheckPicture(place, entry, "Text2", "backgrounds");
            if (list == "Market") CheckMarket(place, id, entry);
            if (list == "Venture") CheckOffer(place, entry, "Title");
            if (list == "QualityMilestone") CheckOffer(place, entry, "Text1");
            CheckRecord(place, list, entry);
        }
    }

    void CheckMarket(const Place& place, int32_t id, const JsonNode& market) {
        if (!_marketsInUse.contains(id))
            Fault(place, "no port has this Market; its record in StoryContext.json must name it");
        for (const std::string& fault : FaultsOfMarket(market, _ships))
            _faults.push_back(place + ", " + fault);
    }

    /// A prospect or a bargain.
    void CheckOffer(const Place& place, const JsonNode& offer, const std::string& tagField) {
        const std::string price = TextIn(offer, "Text3");
        const bool isPrice = ParseInt(price).value_or(-1) >= 0;
        const std::string fault = FaultOfTag(offer, TextIn(offer, tagField), tagField == "Title");
        if (!fault.empty()) Fault(place + ", " + tagField, fault);
        if (_ships.contains(IdIn(offer, "Quality")))
            Fault(place, "ships are traded only in the stall of a Market");
        const int32_t port = IdIn(offer, "Context");
        if (port != 0 && !_ports.contains(port)) Fault(place + ", Context", FaultOfUnknownPort(port));
        if (offer.contains("Text3") && !isPrice) Fault(place + ", Text3", "\"" + price + "\" is no price");
    }

    static std::string FaultOfUnknownPort(int32_t context) {
        return "no port in a region has the ContextId " + std::to_string(context);
    }

    /// Why no port ever offers it.
    std::string FaultOfTag(const JsonNode& offer, const std::string& tag, bool isProspect) const {
        if (tag.empty()) return "";
        std::string fault = "no port in a region has \"" + tag + "\" among its LocationTags";
        for (const auto& [id, port] : _ports) {
            if (!port.Tags.contains(ToLower(tag))) continue;
            if (port.IsHomeByMistake) return "";
            if (isProspect ? ProspectBargainService::IsOfferedIn(port.IsHome, TextIn(offer, "Name"), tag)
                           : !port.IsHome)
                return "";
            fault = !isProspect ? "the home port offers no bargains"
                    : port.IsHome
                        ? "the home port offers no prospects with \"Contraband\" in their Title or Name"
                        : "a port that isn't the home port offers only prospects with "
                          "\"Contraband\" in their Title, and among its LocationTags";
        }
        return fault;
    }

    void TakeId(std::map<int32_t, Place>& owners, int32_t id, const Place& place) {
        if (const auto [owner, isFree] = owners.emplace(id, place); !isFree && id != 0)
            Fault(place, "this Id is that of " + owner->second);
    }

    void CheckQuality(const Place& place, const JsonNode& quality) {
        CheckPicture(place, quality, "Text4", "icons");
        const int32_t category = NumberIn(quality, "Category").value_or(0);
        CheckCategory(place, quality, category);
        const auto isBurnRate = [](const JsonNode& part) {
            return IdIn(part, "Quality") == IKnownQualities::BurnRateId;
        };
        if (_ships.contains(NumberIn(quality, "Id").value_or(0)) &&
            std::ranges::none_of(ListIn(quality, "Amounts"), isBurnRate))
            Fault(place, "a ship needs Amounts of " + std::to_string(IKnownQualities::BurnRateId) +
                             ", its burn rate, or it burns no fuel");
        if (quality.value("UsesChangePoints", false) && NumberIn(quality, "PointsCap").value_or(0) < 1)
            Fault(place, "with UsesChangePoints it needs a PointsCap, or it never gains a level");
        for (const TableEntry& icon : TextReview::Entries(TextIn(quality, "Text14")))
            CheckPicture(place, {{"Text14", icon.Value}}, "Text14", "icons");
        if (category != 0 && !_categories.contains(category))
            Fault(place, "there is no Category " + std::to_string(category));
        for (const std::string_view name : textTables) {
            const std::string field(name), table = TextIn(quality, field);
            Tell(place + ", " + field,
                 field == "Text15" ? _texts.FaultsOfTables(table) : _texts.FaultsOfLevels(table));
        }
        const std::string highest = TextIn(quality, "Text7");
        if (!highest.empty()) Tell(place + ", Text7", _texts.FaultsOfExpression(highest));
    }

    /// Where the game looks for a quality of that category, and what it takes it for.
    void CheckCategory(const Place& place, const JsonNode& quality, int32_t category) {
        const bool isFitting = category >= firstFitting && category <= lastFitting;
        const int32_t id = NumberIn(quality, "Id").value_or(0);
        const bool isListed = _fittings.contains(id);
        if (isFitting && !isListed)
            Fault(place, "it is equipment, but no prefab that data/Equipment.json lists has this QualityId");
        if (isListed && !isFitting)
            Fault(place,
                  "a prefab in data/Equipment.json has this QualityId, so it needs the Category of a "
                  "slot, 70004 to 70010");
        const auto mount = _mounts.find(id);
        const bool isMounted = mount != _mounts.end();
        const bool isInPlace = !isMounted || std::ranges::count(mount->second->Slots, category) > 0;
        if (isFitting && !isInPlace) {
            const auto& [kind, slots] = *mount->second;
            std::vector<std::string> names;
            for (const int32_t slot : slots) names.push_back(std::to_string(slot));
            Fault(place,
                  "its " + kind + " does nothing in this slot; it needs the Category " + Join(names, " or "));
        }
        // Something else may lie there for what it adds.
        const bool isScout =
            category == Categories::Scout && isInPlace && (isMounted || ListIn(quality, "Amounts").empty());
        if (isScout && !_scouts.contains(id))
            Fault(place,
                  "a scout needs a file with this QualityId in data/scouts, which data/Scouts.json lists");
        const bool isCounted = isFitting || category == officer || std::ranges::count(goods, category) > 0;
        if (isCounted && NumberIn(quality, "Number7") != 2)
            Fault(place, "things of the Category " + std::to_string(category) +
                             " are counted, and need \"Number7\": 2");
        const int32_t slot = IdIn(quality, "QualityLink1"), story = IdIn(quality, "QualityLink3");
        const bool isSlot = quality.value("Flag3", false);
        if (category == 0 && slot == 0 && !isSlot)
            Fault(place, "it needs a Category, or no screen shows it: 6661 is for what nobody is to see");
        const bool isKeepsake = category >= firstKeepsake && category <= lastKeepsake;
        if (isKeepsake && slot == 0)
            Fault(place, "it needs QualityLink1, its heading among the possessions: 131168 to 131172");
        if (category == officer && slot == 0) Fault(place, "an officer needs QualityLink1, the slot to take");
        if (slot != 0 && !Quality(slot).value("Flag3", false))
            Fault(place, "QualityLink1: " + std::to_string(slot) + " is no slot, which has Flag3");
        if (category == journalStep && NumberIn(Quality(story), "Category") != journalStory)
            Fault(place, "a step in the journal needs QualityLink3, a story with the Category 35000");
    }
    const JsonNode& Quality(int32_t id) const {
        static const JsonNode none = JsonNode::object();
        const auto found = _qualities.find(id);
        return found == _qualities.end() ? none : *found->second;
    }

    Setting SettingOf(const JsonNode& storylet) const {
        const int32_t context = IdIn(storylet, "Context2"), part = IdIn(storylet, "Group1");
        const bool isListed = IdIn(storylet, "Profile") == listedInPorts;
        if (context != 0) return {context, context != atSea && (isListed || _ports.contains(context))};
        // Its part of town may tell.
        const auto has = [part](const auto& port) { return port.second.Parts.contains(part); };
        const auto port = std::ranges::find_if(_ports, has);
        const bool isKnown = part != 0 && std::ranges::count_if(_ports, has) == 1;
        return {isKnown ? port->first : 0, isListed || isKnown};
    }

    /// The storylet, and those to which it leads.
    void LearnAshore(const JsonNode& storylet, const JsonNode& part) {
        if (&storylet == &part && !_ashore.insert(&storylet).second) return;
        if (part.is_object()) {
            const auto next = _storylets.find(IdIn(part, "StoryletLink"));
            if (next != _storylets.end()) LearnAshore(*next->second, *next->second);
        }
        if (!part.is_structured()) return;
        for (const JsonNode& inner : part) LearnAshore(storylet, inner);
    }

    void CheckTopStorylet(const Place& place, const JsonNode& storylet) {
        Setting setting = SettingOf(storylet);
        setting.IsAshore |= _ashore.contains(&storylet);
        CheckStorylet(place, storylet, setting);
        if (NumberIn(storylet, "Id") == FixedStorylets::Promotion) CheckPromotions(place, storylet);
        const int32_t profile = IdIn(storylet, "Profile"), context = IdIn(storylet, "Context2");
        if (context != atSea) CheckPartOfTown(place, context, storylet, "Group1");
        const bool isReached =
            context == 0 || context == atSea || _ports.contains(context) || _ledTo.contains(context);
        if (!isReached && (profile == listedInPorts || profile == opensByItself))
            Fault(place, "Context2: " + FaultOfUnknownPort(context));
        if (profile == listedInPorts && context == atSea)
            Fault(place, "Context2: with the Profile 1 it is listed in ports, and the sea is none");
        if (profile == comesUnderWay && context != 0 && context != atSea)
            Fault(place, "Context2: with the Profile 3 it comes under way, and never in a port");
        if (profile == comesUnderWay && NumberIn(storylet, "Number4").value_or(0) < 1)
            Fault(place, "with the Profile 3 it needs a Number4, its weight in draws, or it never comes");
        std::set<const JsonNode*> pages;
        if (!LeadsOut(storylet, pages))
            Fault(place, "nobody gets out of it: whatever is chosen leads back, and Flag4 isn't set");
        if (profile != opensByItself) return;
        if (NumberIn(storylet, "Kind1") != Storylet::OpensByItself)
            Fault(place, "a storylet with the Profile 2 needs \"Kind1\": 10");
        std::set<const JsonNode*> seen;
        if (!MayEnd(storylet, ListIn(storylet, "Requirements"), seen))
            Fault(place, "it opens again for ever: none of its effects ends what its Requirements ask for");
    }

    void CheckPromotions(const Place& place, const JsonNode& storylet) {
        for (const JsonNode& promotion : ListIn(storylet, "Branches")) {
            const Place inner = PlaceOfPart(place, "Branches", NumberIn(promotion, "Id").value_or(0));
            // Whoever is promoted sees them as pictures.
            if (TextIn(promotion, "Text1").empty())
                Fault(inner, "a promotion needs Text1, its picture in pictures/scenes");
            const JsonNode outcome = promotion.value("Outcome2", JsonNode::object());
            const JsonNode& ways = ListIn(outcome, "Branches");
            if (ways.empty()) Fault(inner, "a promotion needs ways to take it, the Branches of its Outcome2");
            std::set<std::pair<int32_t, int32_t>> levels;
            for (const JsonNode& way : ways) {
                const Place wayPlace =
                    PlaceOfPart(PlaceOfPart(inner, "Outcome2", NumberIn(outcome, "Id").value_or(0)),
                                "Branches", NumberIn(way, "Id").value_or(0));
                const auto facet = FacetOf(way);
                if (!facet) {
                    Fault(wayPlace,
                          "it needs an effect with the SetTo of a facet, a quality with the Text6 \"" +
                              std::string(ICharacterProvider::FacetHeading) + "\"");
                } else if (!levels.insert(*facet).second) {
                    Fault(wayPlace, "its SetTo is that of another way, and must be one of its own");
                }
            }
            const auto isBarred = [&](const JsonNode& requirement) {
                return !levels.empty() && IdIn(requirement, "Quality") == levels.begin()->first &&
                       NumberIn(requirement, "UpperBound") == 0;
            };
            if (!levels.empty() && std::ranges::none_of(ListIn(promotion, "Requirements"), isBarred))
                Fault(inner, "it needs the requirement that its facet " +
                                 std::to_string(levels.begin()->first) +
                                 " has the UpperBound 0, or it is offered to whoever has it");
        }
    }
    /// That a way gives, and its level.
    std::optional<std::pair<int32_t, int32_t>> FacetOf(const JsonNode& way) const {
        const JsonNode outcome = way.value("Outcome2", JsonNode::object());
        for (const JsonNode& effect : ListIn(outcome, "Effects")) {
            const int32_t quality = IdIn(effect, "Quality"), level = NumberIn(effect, "SetTo").value_or(0);
            if (level > 0 && TextIn(Quality(quality), "Text6") == ICharacterProvider::FacetHeading)
                return std::pair(quality, level);
        }
        return std::nullopt;
    }

    /// Without a port, the storylet is offered in each that has the part.
    void CheckPartOfTown(const Place& place, int32_t port, const JsonNode& storylet,
                         const std::string& field) {
        const int32_t part = IdIn(storylet, field);
        const std::string name = "part of town " + std::to_string(part) + " among ";
        const auto found = _ports.find(port);
        const auto has = [part](const auto& one) {
            return one.second.HasUnknownPart || one.second.Parts.contains(part);
        };
        if (part == 0) return;
        if (port == 0 && std::ranges::none_of(_ports, has))
            Fault(place, field + ": no port in a region has the " + name + "its GroupIds");
        if (found != _ports.end() && !has(*found))
            Fault(place, field + ": the port " + std::to_string(port) + " has no " + name +
                             "the GroupIds in " + found->second.File);
    }

    /// Whether the player comes to an end of the page and of what follows it, or may walk out.
    bool LeadsOut(const JsonNode& page, std::set<const JsonNode*>& seen) const {
        if (!seen.insert(&page).second) return false;
        const bool mayLeave =
            page.value("Flag4", false) && NumberIn(page, "Kind1") != Storylet::OpensByItself;
        if (mayLeave || !TextIn(page, "Text5").empty()) return true;
        const JsonNode& branches = ListIn(page, "Branches");
        if (branches.empty()) {
            const auto next = _storylets.find(IdIn(page, "StoryletLink"));
            return next == _storylets.end() || LeadsOut(*next->second, seen);
        }
        return std::ranges::any_of(branches, [&](const JsonNode& branch) {
            return std::ranges::any_of(branch.items(), [&](const auto& field) {
                return IsOutcome(field.key()) && field.value().is_object() && LeadsOut(field.value(), seen);
            });
        });
    }

    /// Whether an effect in the record, or in the storylets that follow, can make one of the requirements
    /// false.
    bool MayEnd(const JsonNode& node, const JsonNode& requirements, std::set<const JsonNode*>& seen) {
        if (!node.is_structured() || !seen.insert(&node).second) return false;
        if (node.is_object()) {
            if (const std::string word = TextIn(node, "Text5"); !word.empty() && word != SpecialActions::None)
                return true;
            const auto endsOne = [&](const JsonNode& change) {
                return std::ranges::any_of(requirements,
                                           [&](const JsonNode& each) { return Ends(change, each); });
            };
            if (std::ranges::any_of(ListIn(node, "Effects"), endsOne)) return true;
            for (const JsonNode& price : ListIn(node, "Requirements")) {
                if (price.value("Flag2", false) &&
                    endsOne({{"Quality", price.value("Quality", JsonNode())}, {"Amount", -1}}))
                    return true;
            }
            const auto next = _storylets.find(IdIn(node, "StoryletLink"));
            if (next != _storylets.end() && MayEnd(*next->second, requirements, seen)) return true;
        }
        return std::ranges::any_of(node,
                                   [&](const JsonNode& part) { return MayEnd(part, requirements, seen); });
    }
    bool Ends(const JsonNode& effect, const JsonNode& requirement) {
        const int32_t changed = IdIn(effect, "Quality"), asked = IdIn(requirement, "Quality");
        const std::string id = ":" + std::to_string(changed) + "]";
        for (const char* const bound : {"LowerBoundExpression", "UpperBoundExpression"}) {
            if (TextIn(requirement, bound).find(id) != std::string::npos) return true;
        }
        if (_brought[changed].contains(asked)) return true;
        if (changed != asked) return false;
        if (effect.contains("SetToExpression") || effect.contains("AmountExpression")) return true;
        const int32_t amount = NumberIn(effect, "Amount").value_or(0);
        const std::optional<int32_t> level = NumberIn(effect, "SetTo");
        const auto passes = [&](const char* bound, int32_t direction) {
            if (!HasNumber(requirement, bound)) return false;
            const std::optional<int32_t> limit = NumberIn(requirement, bound);
            return level ? !limit || (*level - *limit) * direction > 0 : amount * direction > 0;
        };
        return passes("UpperBound", 1) || passes("LowerBound", -1);
    }

    void CheckStorylet(const Place& place, const JsonNode& storylet, Setting setting) {
        for (const char* const field : {"Text1", "Text2"}) CheckPicture(place, storylet, field, "scenes");
        CheckCommand(place, TextIn(storylet, "Text5"), setting.IsAshore);
        if (const int32_t port = IdIn(storylet, "Context1"); port != 0) setting.Port = port;
        if (setting.IsAshore) CheckPartOfTown(place, setting.Port, storylet, "Group2");
        if (TextIn(storylet, "Text3").find("[level:") != std::string::npos)
            Fault(place + ", Text3", "[level:…] stands in expressions; a text has {level: …}");
        for (const JsonNode& branch : ListIn(storylet, "Branches")) CheckChoice(place, branch, setting);
    }

    void CheckChoice(const Place& storylet, const JsonNode& branch, const Setting& setting) {
        const int32_t id = NumberIn(branch, "Id").value_or(0);
        const Place place = PlaceOfPart(storylet, "Branches", id);
        TakeId(_choices, id, place);
        CheckPicture(place, branch, "Text1", "scenes");
        const JsonNode& requirements = ListIn(branch, "Requirements");
        if (branch.contains("Outcome4") && !branch.contains("Outcome1"))
            Fault(place, "Outcome4 never comes: it takes the place of an Outcome1");
        for (const JsonNode& requirement : requirements) {
            const Place inner = place + ", Requirements";
            if (IsChallenge(requirement) && !branch.contains("Outcome1"))
                Fault(place, "a choice with a challenge needs an Outcome1, for passing it");
            if (requirement.value("Flag2", false) && !requirement.contains("LowerBoundExpression") &&
                NumberIn(requirement, "LowerBound").value_or(0) < 1)
                Fault(inner, "with Flag2 it is a price, and needs a LowerBound above 0");
            const std::string target = TextIn(requirement, "Text1");
            if (!target.empty()) Tell(inner + ", Text1", _texts.FaultsOfExpression(target));
        }
        if (branch.contains("Outcome3") != branch.contains("Chance1"))
            Fault(place, "Outcome3 and Chance1 need one another");
        for (const auto& [field, value] : branch.items()) {
            if (!IsOutcome(field) || !value.is_object()) continue;
            const int32_t outcome = NumberIn(value, "Id").value_or(0);
            const Place inner = PlaceOfPart(place, field, outcome);
            TakeId(_pages, outcome, inner);
            CheckStorylet(inner, value, setting);
        }
    }

    /// What every record can have, and all records inside it.
    void CheckRecord(const Place& place, std::string_view list, const JsonNode& record) {
        Tell(place, FaultsOfFields(list, record));
        if (list == "Stalls") CheckPicture(place, record, "Text3", "backgrounds");
        CheckTogether(place, ListIn(record, "Requirements"), "LowerBound", "UpperBound");
        CheckShipIsKept(place, record);
        CheckBounds(place, NumberIn(record, "LowerLimit"), NumberIn(record, "UpperLimit"));
        const int32_t quality = IdIn(record, "Quality");
        if (NumberIn(record, "LowerBound").value_or(0) > 0 && quality >= firstIdOfStories &&
            !_given.contains(quality))
            Fault(place, "it needs the quality " + std::to_string(quality) + ", which nothing gives");
        if (HasNumber(record, "Amount") && HasNumber(record, "SetTo"))
            Fault(place, "it has an Amount and a SetTo, and only one of them acts");
        const auto highest = _raised.contains(quality) ? _highest.end() : _highest.find(quality);
        for (const char* const field : {"LowerBound", "SetTo"}) {
            if (highest != _highest.end() && NumberIn(record, field).value_or(0) > highest->second)
                Fault(place,
                      std::string(field) + ": the quality's MaxLevel is " + std::to_string(highest->second));
        }
        for (const auto& [field, value] : record.items()) {
            const Place inner = place + ", " + field;
            if (value.is_null()) Fault(inner, "it is null; give it a value, or leave it out");
            if (value.is_string()) {
                const auto text = value.get<std::string>();
                if (list == "Quality" && std::ranges::count(textTables, field) > 0) continue;
                Tell(inner,
                     field.ends_with("Expression") ? _texts.FaultsOfExpression(text) : _texts.FaultsOf(text));
            } else if (value.is_object()) {
                CheckPart(place, field, IsOutcome(field) ? "Outcome" : "", value);
            } else if (value.is_array()) {
                for (const JsonNode& part : value) {
                    if (part.is_object()) CheckPart(place, field, field, part);
                }
            }
        }
    }
    void CheckPart(const Place& place, const std::string& field, std::string_view list,
                   const JsonNode& part) {
        CheckRecord(PlaceOfPart(place, field, NumberIn(part, "Id").value_or(0)), list, part);
    }

    bool IsShip(int32_t quality) const {
        return quality == IKnownQualities::ShipSlotId || _ships.contains(quality);
    }
    /// Nobody sails without one.
    void CheckShipIsKept(const Place& place, const JsonNode& record) {
        const auto takes = [this](const JsonNode& effect) {
            return IsShip(IdIn(effect, "Quality")) && TakesAway(effect);
        };
        const auto replaces = [this](const JsonNode& effect) {
            return IsShip(IdIn(effect, "Quality")) && !TakesAway(effect) && effect.value("EffectFlag", false);
        };
        const JsonNode& effects = ListIn(record, "Effects");
        if (std::ranges::any_of(effects, takes) && std::ranges::none_of(effects, replaces))
            Fault(place + ", Effects", shipIsLost);
        for (const JsonNode& price : ListIn(record, "Requirements")) {
            if (price.value("Flag2", false) && IsShip(IdIn(price, "Quality")))
                Fault(place + ", Requirements", shipIsLost);
        }
    }

    void Tell(const Place& place, const std::vector<std::string>& faults) {
        for (const std::string& fault : faults) Fault(place, fault);
    }

    /// Requirements hold all at once, also two of one quality.
    void CheckTogether(const Place& place, const JsonNode& requirements, const char* lower,
                       const char* upper) {
        std::map<int32_t, std::pair<std::optional<int32_t>, std::optional<int32_t>>> bounds;
        for (const JsonNode& requirement : requirements) {
            if (!requirement.is_object()) continue;
            const int32_t quality = NumberIn(requirement, "QualityId").value_or(IdIn(requirement, "Quality"));
            auto& [least, most] = bounds[quality];
            if (const auto level = NumberIn(requirement, lower)) least = std::max(least.value_or(0), *level);
            // Data has -1 for none.
            if (const auto level = NumberIn(requirement, upper); level && *level >= 0)
                most = std::min(most.value_or(*level), *level);
        }
        for (const auto& [quality, both] : bounds)
            CheckBounds(place + ", Requirements, Quality " + std::to_string(quality), both.first,
                        both.second);
    }
    void CheckBounds(const Place& place, std::optional<int32_t> least, std::optional<int32_t> most) {
        if (least && most && *least > *most)
            Fault(place,
                  "no level is at least " + std::to_string(*least) + " and at most " + std::to_string(*most));
    }

    void CheckPicture(const Place& place, const JsonNode& record, const char* field,
                      const std::string& folder) {
        const std::string name = TextIn(record, field);
        const std::string picture = "pictures/" + folder + "/" + name + ".png";
        if (!name.empty() && !std::filesystem::exists(_assets / picture))
            Fault(place + ", " + field, "there is no " + picture);
    }

    void CheckCommand(const Place& place, const std::string& text, bool isAshore) {
        const size_t comma = text.find(',');
        const std::string word = text.substr(0, comma);
        const std::string region = comma == std::string::npos ? "" : text.substr(comma + 1);
        const bool isPassage = word == SpecialActions::ThroughGate;
        if (isPassage && !_regions.contains(region)) {
            Fault(place + ", Text5", "there is no region \"" + region + "\"");
        } else if (!word.empty() &&
                   std::ranges::find(SpecialActions::All, word) == std::end(SpecialActions::All)) {
            Fault(place + ", Text5", "there is no command word \"" + word + "\"");
        } else if (isAshore && (isPassage || word == SpecialActions::TurnBack)) {
            Fault(place + ", Text5", word + " needs a ship at sea, and this story opens in port");
        }
    }

    // The texts of the interface.

    void CheckTexts(const Place& place, const JsonNode& node) {
        const std::string fault = node.is_string() ? FaultOfPlaces(node.get<std::string>()) : "";
        if (!fault.empty()) Fault(place, fault);
        if (!node.is_structured()) return;
        for (const auto& [field, value] : node.items()) CheckTexts(place + ", " + field, value);
    }

    // The world.

    void CheckScene(const Place& place, const JsonNode& node) {
        if (!node.is_structured()) return;
        if (node.is_object()) {
            CheckTogether(place, ListIn(node, "Requirements"), "MinLevel", "MaxLevel");
            if (IsShip(NumberIn(node, "QualityId").value_or(0)) && TakesAway(node)) Fault(place, shipIsLost);
        }
        for (const auto& [field, value] : node.items()) {
            const std::string name = field.substr(field.rfind('.') + 1);
            for (const auto& [reference, list] : references) {
                if (name == reference) CheckReferences(place + ": " + name, list, value);
            }
            const int32_t id = value.is_number_integer() ? value.get<int32_t>() : 0;
            if (id != 0 && name == "NameKind" && !_labels.contains(id))
                Fault(place, "NameKind: texts/VesselKinds.json has no line " + std::to_string(id));
            if (value.is_string()) CheckName(place, name, value.get<std::string>());
            std::string object = value.is_object() ? TextIn(value, "name") : "";
            // Of a hint.
            if (object.empty() && value.is_object()) object = TextIn(value, "Heading");
            // "scenes/Home.json: Harbour/Chest".
            const char* const separator = place.find(": ") == std::string::npos ? ": " : "/";
            CheckScene(object.empty() ? place : place + separator + object, value);
        }
    }

    /// One id, or several.
    void CheckReferences(const Place& place, const std::string& list, const JsonNode& ids) {
        for (const JsonNode& id : ids.is_array() ? ids : JsonNode::array({ids})) {
            const int32_t number = id.is_number_integer() ? id.get<int32_t>() : 0;
            if (number > 0 && !_ids[list].contains(number))
                Fault(place, "there is no " + list + " " + std::to_string(number));
        }
    }
    /// Those that only data have.
    void CheckName(const Place& place, const std::string& field, const std::string& name) {
        if (name.empty()) return;
        const std::string part = "prefabs/parts/" + name + ".json";
        if (field == "PrefabName" && !_documents.contains(part))
            Fault(place, "PrefabName: there is no " + part);
        if (field == "LocationName" && !_placeNames.contains(name))
            Fault(place, "LocationName: no place has the DisplayName \"" + name + "\"");
    }

    const std::filesystem::path _assets;
    /// By their paths below the folder of assets.
    std::map<std::string, JsonNode> _documents;
    std::vector<std::string> _faults;

    TextReview _texts;
    /// Of each list.
    std::map<std::string, Ids> _ids;
    std::map<int32_t, const JsonNode*> _storylets, _qualities;
    /// The qualities that change along with one.
    std::map<int32_t, Ids> _brought;
    /// The levels that qualities can have, unless an expression says it.
    std::map<int32_t, int32_t> _highest;
    /// What equipment adds to, also beyond that.
    Ids _raised;
    Ids _given, _ledTo, _labels, _categories, _marketsInUse;
    /// The qualities of equipment, each with its prefab, and where it has to be.
    std::map<int32_t, std::string> _fittings;
    std::map<int32_t, const Mount*> _mounts;
    /// The qualities that stand for ships, and for scouts that fly.
    Ids _ships, _scouts;
    /// The storylets that open in port.
    std::set<const JsonNode*> _ashore;
    std::set<std::string> _regions, _placeNames;
    std::map<int32_t, Port> _ports;
    std::map<std::string, std::string> _placesByKey;

    /// Storylets and outcomes, each with its place, to name it when a second one comes.
    std::map<int32_t, Place> _pages;
    std::map<int32_t, Place> _choices;
};

}  // namespace

std::vector<std::string> ReviewContent(const std::filesystem::path& assets) { return Review(assets).Run(); }

}  // namespace vaylorn
