#include "game/authoring/ContentReview.h"

#include "content/entities/NarrativeRuleEvaluator.h"
#include "content/entities/SpecialActions.h"
#include "content/text/CharacterTextWords.h"
#include "content/text/TextHelpers.h"
#include "engine/base/JsonVisitors.h"
#include "engine/base/Text.h"
#include "engine/platform/IFileStorage.h"
#include "rules/expressions/Decimal.h"

namespace vaylorn {

namespace {

/// Of lower ids the code itself gives some: see `IKnownQualities`.
constexpr int32_t firstIdOfStories = 200000;
/// Of `Category`: what is fitted into the slots of a ship.
constexpr int32_t firstFitting = 70004, lastFitting = 70010;

/// Where a fault lies, from the file inwards.
using Place = std::string;
using Ids = std::set<int32_t>;

bool IsOutcome(std::string_view field) { return field.starts_with("Outcome"); }

std::optional<int32_t> NumberIn(const JsonNode& record, const char* field) {
    const auto found = record.find(field);
    if (found == record.end() || !found->is_number_integer()) return std::nullopt;
    return found->get<int32_t>();
}

std::string TextIn(const JsonNode& record, const char* field) {
    const auto found = record.find(field);
    return found != record.end() && found->is_string() ? found->get<std::string>() : "";
}

/// Of a reference, {"Quality": {"Id": 7}}.
int32_t IdIn(const JsonNode& record, const char* field) {
    const auto found = record.find(field);
    return found != record.end() && found->is_object() ? NumberIn(*found, "Id").value_or(0) : 0;
}

class Review {
public:
    explicit Review(std::filesystem::path assets) : _assets(std::move(assets)) {}

    std::vector<std::string> Run() {
        ReadAll();
        for (const auto& [path, document] : _documents) Learn(path, document);
        LearnFittings();
        for (const auto& [path, document] : _documents) {
            if (IsContent(path)) {
                CheckList(path, document);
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
            for (const auto& entry : std::filesystem::recursive_directory_iterator(_assets / folder)) {
                if (entry.path().extension() != ".json") continue;
                std::ifstream stream(entry.path(), std::ios::binary);
                const std::string path = entry.path().lexically_relative(_assets).string();
                try {
                    _documents.emplace(path, ParseJson(ReadToEnd(stream), path));
                } catch (const DataError&) {
                    // Whoever loads it tells.
                }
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
                if (list == "Quality") _qualityNames.insert({TextIn(entry, "Name"), std::to_string(id)});
                if (list != "Storylet") continue;
                _storylets.insert(id);
                _pages.emplace(id, path + ": Id " + std::to_string(id));
            }
            LearnGains(document);
            return;
        }
        LearnPlaces(document);
        if (document.is_object() && TextIn(document, "type") == "SceneData") {
            const std::string key = TextIn(document, "Key");
            if (const auto [other, isNew] = _placesByKey.emplace(key, path); !isNew)
                Fault(path, "the Key \"" + key + "\" is that of " + other->second);
        }
        if (path == "texts/VesselKinds.json" && document.contains("Labels")) {
            for (const auto& label : document["Labels"].items())
                _labels.insert(ParseInt(label.key()).value_or(0));
        }
    }

    /// What can be fitted: an item that the library doesn't list is in no hold and no mount.
    void LearnFittings() {
        const auto library = _documents.find("data/Equipment.json");
        if (library == _documents.end()) return;
        for (const JsonNode& item : library->second.value("Items", JsonNode::array())) {
            const auto prefab = _documents.find(item.get<std::string>() + ".json");
            if (prefab != _documents.end()) LearnQualityIds(prefab->second);
        }
    }
    void LearnQualityIds(const JsonNode& node) {
        if (!node.is_structured()) return;
        if (node.is_object()) _fittings.insert(NumberIn(node, "QualityId").value_or(0));
        for (const JsonNode& part : node) LearnQualityIds(part);
    }

    /// Whatever some record gives: by an effect, in a stall, or along with something else.
    void LearnGains(const JsonNode& node) {
        if (node.is_object()) {
            const bool isRequirement = node.contains("LowerBound") || node.contains("UpperBound");
            const bool takes = NumberIn(node, "Amount").value_or(0) < 0 || NumberIn(node, "SetTo") == 0;
            if (!isRequirement && !takes) _given.insert(IdIn(node, "Quality"));
        }
        if (node.is_structured()) {
            for (const JsonNode& part : node) LearnGains(part);
        }
    }

    /// Marks on the charts, the parts of ports, and the qualities that things in the world give.
    void LearnPlaces(const JsonNode& node) {
        if (node.is_number_integer()) _given.insert(node.get<int32_t>());
        if (!node.is_structured()) return;
        if (node.is_object()) {
            const std::string target = TextIn(node, "Target");
            if (!target.empty()) _places.insert(target);
            const std::string region = TextIn(node, "type") == "RegionData" ? TextIn(node, "Key") : "";
            if (!region.empty()) _regions.insert(region);
            for (const auto& [field, value] : node.items()) {
                if (!field.ends_with("GroupIds") || !value.is_array() || value.empty()) continue;
                // The first one is the port itself.
                Ids& parts = _partsOfPorts[value[0].get<int32_t>()];
                for (const JsonNode& part : value) parts.insert(part.get<int32_t>());
            }
        }
        for (const JsonNode& part : node) LearnPlaces(part);
    }

    // The lists.

    void CheckList(const std::string& path, const JsonNode& document) {
        if (!document.is_array()) return;
        const std::string list = ListOf(path);
        for (const JsonNode& entry : document) {
            if (!entry.is_object()) continue;
            const int32_t id = NumberIn(entry, "Id").value_or(0);
            const Place place = path + ": Id " + std::to_string(id);
            if (list == "Storylet") CheckStorylet(place, entry, true);
            if (list == "Quality") CheckQuality(place, entry);
            if (list == "ContentGroup") CheckPicture(place, entry, "Text2", "backgrounds");
            CheckRecord(place, entry);
        }
    }

    void TakeId(std::map<int32_t, Place>& owners, int32_t id, const Place& place) {
        if (const auto [owner, isFree] = owners.emplace(id, place); !isFree && id != 0)
            Fault(place, "this Id is that of " + owner->second);
    }

    void CheckQuality(const Place& place, const JsonNode& quality) {
        CheckPicture(place, quality, "Text4", "icons");
        const int32_t category = NumberIn(quality, "Category").value_or(0);
        const bool isFitting = category >= firstFitting && category <= lastFitting;
        if (isFitting && !_fittings.contains(NumberIn(quality, "Id").value_or(0)))
            Fault(place, "it is equipment, but no prefab that data/Equipment.json lists has this QualityId");
        const std::string highest = TextIn(quality, "Text7");
        if (!highest.empty()) CheckExpression(place + ", Text7", highest);
    }

    void CheckStorylet(const Place& place, const JsonNode& storylet, bool isTopLevel) {
        const int32_t id = NumberIn(storylet, "Id").value_or(0);
        if (!isTopLevel) TakeId(_pages, id, place);
        CheckPicture(place, storylet, "Text2", "scenes");
        CheckCommand(place, TextIn(storylet, "Text5"));
        if (isTopLevel && !storylet.contains("Profile"))
            Fault(place, "a storylet needs a Profile, which says how it comes");
        const int32_t port = IdIn(storylet, "Context2");
        const int32_t part = IdIn(storylet, "Group1");
        if (const auto parts = _partsOfPorts.find(port);
            part != 0 && parts != _partsOfPorts.end() && !parts->second.contains(part)) {
            Fault(place, "Group1: the port " + std::to_string(port) + " has no part of town " +
                             std::to_string(part));
        }
        const auto branches = storylet.find("Branches");
        if (branches == storylet.end() || !branches->is_array()) return;
        for (const JsonNode& branch : *branches) {
            if (branch.is_object()) CheckChoice(place, branch);
        }
    }

    void CheckChoice(const Place& storylet, const JsonNode& branch) {
        const int32_t id = NumberIn(branch, "Id").value_or(0);
        const Place place = storylet + ", choice " + std::to_string(id);
        TakeId(_choices, id, place);
        for (const auto& [field, value] : branch.items()) {
            if (!IsOutcome(field) || !value.is_object()) continue;
            CheckStorylet(place + ", outcome " + std::to_string(NumberIn(value, "Id").value_or(0)), value,
                          false);
        }
    }

    /// What every record can have, and all records inside it.
    void CheckRecord(const Place& place, const JsonNode& record) {
        CheckBounds(place, record, "LowerBound", "UpperBound");
        CheckBounds(place, record, "LowerLimit", "UpperLimit");
        const int32_t quality = IdIn(record, "Quality");
        if (NumberIn(record, "LowerBound").value_or(0) > 0 && quality >= firstIdOfStories &&
            !_given.contains(quality))
            Fault(place, "it needs the quality " + std::to_string(quality) + ", which nothing gives");
        for (const auto& [field, value] : record.items()) {
            const Place inner = place + ", " + field;
            if (value.is_string()) {
                const auto text = value.get<std::string>();
                field.ends_with("Expression") ? CheckExpression(inner, text) : CheckTokens(inner, text);
            } else if (value.is_object()) {
                CheckRecord(PlaceOfPart(place, field, value), value);
            } else if (value.is_array()) {
                for (const JsonNode& part : value) {
                    if (part.is_object()) CheckRecord(PlaceOfPart(place, field, part), part);
                }
            }
        }
    }

    static Place PlaceOfPart(const Place& place, const std::string& field, const JsonNode& part) {
        const std::string id = std::to_string(NumberIn(part, "Id").value_or(0));
        if (field == "Branches") return place + ", choice " + id;
        return place + (IsOutcome(field) ? ", outcome " + id : ", " + field);
    }

    void CheckBounds(const Place& place, const JsonNode& record, const char* lower, const char* upper) {
        const std::optional<int32_t> least = NumberIn(record, lower), most = NumberIn(record, upper);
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

    void CheckCommand(const Place& place, const std::string& text) {
        const size_t comma = text.find(',');
        const std::string word = text.substr(0, comma);
        if (word == SpecialActions::ThroughGate) {
            const std::string region = comma == std::string::npos ? "" : text.substr(comma + 1);
            if (!_regions.contains(region)) Fault(place + ", Text5", "there is no region \"" + region + "\"");
        } else if (!word.empty() &&
                   std::ranges::find(SpecialActions::All, word) == std::end(SpecialActions::All)) {
            Fault(place + ", Text5", "there is no command word \"" + word + "\"");
        }
    }

    void CheckExpression(const Place& place, const std::string& text) {
        static const std::set<std::string_view> tags = {"level", "held", "points", "die"};
        // Every tag becomes a 1, which divides and counts as a condition.
        std::string sample;
        size_t done = 0;
        for (size_t start = text.find('['); start != std::string::npos; start = text.find('[', done)) {
            const size_t colon = text.find(':', start), end = text.find(']', start);
            if (end == std::string::npos || colon > end)
                return Fault(place, "\"" + text + "\": a [tag: …] is broken off");
            const std::string tag = text.substr(start + 1, colon - start - 1);
            const std::string content = text.substr(colon + 1, end - colon - 1);
            if (!tags.contains(tag)) return Fault(place, "there is no [" + tag + ": …]");
            if (!ParseInt(content) || (tag != "die" && !_qualityNames.contains(content)))
                return Fault(place, "[" + tag + ":" + content + "] names no quality");
            sample += text.substr(done, start - done) + "1";
            done = end + 1;
        }
        sample += text.substr(done);
        // The parser is content with what it understands.
        if (std::count(sample.begin(), sample.end(), '(') != std::count(sample.begin(), sample.end(), ')'))
            return Fault(place, "\"" + text + "\": a bracket is missing");
        try {
            NarrativeRuleEvaluator::EvaluateToInt(sample);
        } catch (const ArithmeticError&) {
            // With other levels it may have a value.
        } catch (const std::exception& error) {
            Fault(place, "\"" + text + "\" has no value: " + error.what());
        }
    }

    void CheckTokens(const Place& place, const std::string& text) {
        // A table under keys: the texts lie in JSON of its own.
        if (place.ends_with(", Text15")) return;
        TextHelpers::ReplaceMatches(text, [&](std::string_view token) {
            const std::string fault = FaultOfToken(token);
            if (!fault.empty()) Fault(place, "{" + std::string(token) + "}: " + fault);
            return std::string();
        });
    }

    std::string FaultOfToken(std::string_view token) const {
        const std::string written = "{" + std::string(token) + "}";
        if (CharacterTextWords::ApplyToTemplate(written, {}, "") != written) return "";
        const size_t colon = token.find(':');
        if (colon == std::string_view::npos) return "there is no such token";
        const std::string kind = ToLower(token.substr(0, colon));
        const std::string argument(Trim(token.substr(colon + 1)));
        if (kind == "ship") return "";
        if (kind == "way to")
            return _places.contains(argument) ? "" : "no mark on the charts has this Target";
        if (kind == "value") {
            const size_t comma = argument.rfind(',');
            if (comma == std::string::npos) return "it needs a quality and a key";
            return FaultOfQuality(std::string(Trim(std::string_view(argument).substr(0, comma))));
        }
        if (kind == "level" || kind == "date" || kind == "days until") return FaultOfQuality(argument);
        return "there is no such token";
    }
    std::string FaultOfQuality(const std::string& name) const {
        return _qualityNames.contains(name) ? "" : "there is no quality \"" + name + "\"";
    }

    // The world.

    void CheckScene(const Place& place, const JsonNode& node) {
        if (!node.is_structured()) return;
        for (const auto& [field, value] : node.items()) {
            const std::string name = field.substr(field.rfind('.') + 1);
            const int32_t id = value.is_number_integer() ? value.get<int32_t>() : 0;
            if (id != 0 && (name == "EventId" || name == "RewardStorylet") && !_storylets.contains(id))
                Fault(place, name + ": there is no storylet " + std::to_string(id));
            if (id != 0 && name == "NameKind" && !_labels.contains(id))
                Fault(place, "NameKind: texts/VesselKinds.json has no line " + std::to_string(id));
            const std::string object = value.is_object() ? TextIn(value, "name") : "";
            CheckScene(object.empty() ? place : place + ": " + object, value);
        }
    }

    const std::filesystem::path _assets;
    /// By their paths below the folder of assets.
    std::map<std::string, JsonNode> _documents;
    std::vector<std::string> _faults;

    std::set<std::string> _qualityNames;
    Ids _storylets, _given, _labels, _fittings;
    std::set<std::string> _places, _regions;
    std::map<int32_t, Ids> _partsOfPorts;
    std::map<std::string, std::string> _placesByKey;

    /// Storylets and outcomes, each with its place, to name it when a second one comes.
    std::map<int32_t, Place> _pages;
    std::map<int32_t, Place> _choices;
};

}  // namespace

std::vector<std::string> ReviewContent(const std::filesystem::path& assets) { return Review(assets).Run(); }

}  // namespace vaylorn
