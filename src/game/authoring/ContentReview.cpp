#include "game/authoring/ContentReview.h"

#include "chart/libraries/FixedIdTables.h"
#include "content/CategoryCodes.h"
#include "content/records/ContentPack.h"
#include "engine/base/Text.h"
#include "game/authoring/MarketReview.h"
#include "game/authoring/RecordFields.h"
#include "game/authoring/StoryletReview.h"
#include "game/authoring/WorldReview.h"
#include "rules/KnownQualities.h"
#include "world/trade/ProspectBargainService.h"

namespace vaylorn {

namespace {

/// Of lower ids the code itself gives some: see `IKnownQualities`.
constexpr int32_t firstIdOfStories = 200000;
/// Of `Category`: who serves aboard, and what the journal shows.
constexpr int32_t officer = 106, journalStory = 35000, journalStep = 40000;
/// What shows under a heading of the possessions alone.
constexpr int32_t firstKeepsake = 300, lastKeepsake = 900;
/// Provisions, cargo and cargo that bears a lock.
constexpr int32_t goods[] = {100, 200, 18000};

/// Of a quality: its texts for levels, and the last has several of them under keys.
constexpr std::string_view textTables[] = {"Text11", "Text12", "Text13", "Text14", "Text15"};

/// Goes through the lists, record by record.
class ListReview {
public:
    ListReview(const KnownContent& known, Findings& findings)
        : _known(known), _findings(findings), _storylets(known, findings) {}

    void Check(const std::string& path, const JsonNode& document) {
        if (!document.is_array()) return;
        const std::string list = KnownContent::ListOf(path);
        for (const JsonNode& entry : document) {
            if (!entry.is_object()) continue;
            const int32_t id = NumberIn(entry, "Id").value_or(0);
            const Place place = path + ": Id " + std::to_string(id);
            if (list == "Storylet") _storylets.Check(place, entry);
            if (list == "Quality") CheckQuality(place, entry);
            if (list == "ContentGroup") CheckPicture(place, entry, "Text2", "backgrounds");
            if (list == "Market") CheckMarket(place, id, entry);
            if (list == "Venture") CheckOffer(place, entry, "Title");
            if (list == "QualityMilestone") CheckOffer(place, entry, "Text1");
            CheckRecord(place, list, entry);
        }
    }

private:
    void CheckPicture(const Place& place, const JsonNode& record, const std::string& field,
                      const std::string& folder) {
        _findings.Add(place + ", " + field, _known.FaultOfPicture(record, field, folder));
    }

    void CheckMarket(const Place& place, int32_t id, const JsonNode& market) {
        if (!_known.IsMarketInUse(id))
            _findings.Add(place, "no port has this Market; its record in StoryContext.json must name it");
        _findings.AddInside(place, FaultsOfMarket(market, _known.Ships()));
    }

    /// A prospect or a bargain.
    void CheckOffer(const Place& place, const JsonNode& offer, const std::string& tagField) {
        const std::string price = TextIn(offer, "Text3");
        const bool isPrice = ParseInt(price).value_or(-1) >= 0;
        _findings.Add(place + ", " + tagField,
                      FaultOfTag(offer, TextIn(offer, tagField), tagField == "Title"));
        if (_known.Ships().contains(IdIn(offer, "Quality")))
            _findings.Add(place, "ships are traded only in the stall of a Market");
        const int32_t port = IdIn(offer, "Context");
        if (port != 0 && !_known.Ports().contains(port))
            _findings.Add(place + ", Context", KnownContent::FaultOfUnknownPort(port));
        if (offer.contains("Text3") && !isPrice)
            _findings.Add(place + ", Text3", "\"" + price + "\" is no price");
    }

    /// Why no port ever offers it.
    std::string FaultOfTag(const JsonNode& offer, const std::string& tag, bool isProspect) const {
        if (tag.empty()) return "";
        std::string fault = "no port in a region has \"" + tag + "\" among its LocationTags";
        for (const auto& [id, port] : _known.Ports()) {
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

    void CheckQuality(const Place& place, const JsonNode& quality) {
        CheckPicture(place, quality, "Text4", "icons");
        const int32_t category = NumberIn(quality, "Category").value_or(0);
        CheckFitting(place, quality, category);
        CheckCategory(place, quality, category);
        const auto isBurnRate = [](const JsonNode& part) {
            return IdIn(part, "Quality") == IKnownQualities::BurnRateId;
        };
        if (_known.Ships().contains(NumberIn(quality, "Id").value_or(0)) &&
            std::ranges::none_of(ListIn(quality, "Amounts"), isBurnRate))
            _findings.Add(place, "a ship needs Amounts of " + std::to_string(IKnownQualities::BurnRateId) +
                                     ", its burn rate, or it burns no fuel");
        if (quality.value("UsesChangePoints", false) && NumberIn(quality, "PointsCap").value_or(0) < 1)
            _findings.Add(place, "with UsesChangePoints it needs a PointsCap, or it never gains a level");
        for (const TableEntry& icon : TextReview::Entries(TextIn(quality, "Text14")))
            CheckPicture(place, {{"Text14", icon.Value}}, "Text14", "icons");
        if (category != 0 && !_known.HasCategory(category))
            _findings.Add(place, "there is no Category " + std::to_string(category));
        const TextReview& texts = _known.Texts();
        for (const std::string_view name : textTables) {
            const std::string field(name), table = TextIn(quality, field);
            _findings.Add(place + ", " + field,
                          field == "Text15" ? texts.FaultsOfTables(table) : texts.FaultsOfLevels(table));
        }
        const std::string highest = TextIn(quality, "Text7");
        if (!highest.empty()) _findings.Add(place + ", Text7", texts.FaultsOfExpression(highest));
    }

    /// Where the game looks for equipment of that category, and what it takes it for.
    void CheckFitting(const Place& place, const JsonNode& quality, int32_t category) {
        const int32_t id = NumberIn(quality, "Id").value_or(0);
        const bool isFitting = CategoryCodes::IsSlotKind(category), isListed = _known.Fittings().contains(id);
        if (isFitting && !isListed)
            _findings.Add(place,
                          "it is equipment, but no prefab that data/Equipment.json lists has this QualityId");
        if (isListed && !isFitting)
            _findings.Add(place,
                          "a prefab in data/Equipment.json has this QualityId, so it needs the Category of a "
                          "slot, 70004 to 70010");
        const Mount* const mount = _known.MountOf(id);
        const bool isInPlace = !mount || std::ranges::count(mount->Slots, category) > 0;
        if (isFitting && !isInPlace) {
            std::vector<std::string> names;
            for (const int32_t slot : mount->Slots) names.push_back(std::to_string(slot));
            _findings.Add(place, "its " + mount->Of + " does nothing in this slot; it needs the Category " +
                                     Join(names, " or "));
        }
        // Something else may lie there for what it adds.
        const bool isScout =
            category == Categories::Scout && isInPlace && (mount || ListIn(quality, "Amounts").empty());
        if (isScout && !_known.IsScout(id))
            _findings.Add(
                place,
                "a scout needs a file with this QualityId in data/scouts, which data/Scouts.json lists");
    }

    void CheckCategory(const Place& place, const JsonNode& quality, int32_t category) {
        const bool isCounted = CategoryCodes::IsSlotKind(category) || category == officer ||
                               std::ranges::count(goods, category) > 0;
        if (isCounted && NumberIn(quality, "Number7") != 2)
            _findings.Add(place, "things of the Category " + std::to_string(category) +
                                     " are counted, and need \"Number7\": 2");
        const int32_t slot = IdIn(quality, "QualityLink1"), story = IdIn(quality, "QualityLink3");
        const bool isSlot = quality.value("Flag3", false);
        if (category == 0 && slot == 0 && !isSlot)
            _findings.Add(place,
                          "it needs a Category, or no screen shows it: 6661 is for what nobody is to see");
        const bool isKeepsake = category >= firstKeepsake && category <= lastKeepsake;
        if (isKeepsake && slot == 0)
            _findings.Add(place,
                          "it needs QualityLink1, its heading among the possessions: 131168 to 131172");
        if (category == officer && slot == 0)
            _findings.Add(place, "an officer needs QualityLink1, the slot to take");
        if (slot != 0 && !_known.Quality(slot).value("Flag3", false))
            _findings.Add(place, "QualityLink1: " + std::to_string(slot) + " is no slot, which has Flag3");
        if (category == journalStep && NumberIn(_known.Quality(story), "Category") != journalStory)
            _findings.Add(place, "a step in the journal needs QualityLink3, a story with the Category 35000");
    }

    /// What every record can have, and all records inside it.
    void CheckRecord(const Place& place, std::string_view list, const JsonNode& record) {
        _findings.Add(place, FaultsOfFields(list, record));
        if (list == "Stalls") CheckPicture(place, record, "Text3", "backgrounds");
        CheckBounds(place, ListIn(record, "Requirements"), "LowerBound", "UpperBound", _findings);
        CheckShipIsKept(place, record);
        _findings.Add(place, FaultOfBounds(NumberIn(record, "LowerLimit"), NumberIn(record, "UpperLimit")));
        CheckLevels(place, record);
        for (const auto& [field, value] : record.items()) {
            const Place inner = place + ", " + field;
            if (value.is_null()) _findings.Add(inner, "it is null; give it a value, or leave it out");
            if (value.is_string()) {
                const bool isTable = list == "Quality" && std::ranges::count(textTables, field) > 0;
                if (!isTable) CheckText(inner, value.get<std::string>(), field.ends_with("Expression"));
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
    void CheckText(const Place& place, const std::string& text, bool isExpression) {
        const TextReview& texts = _known.Texts();
        _findings.Add(place, isExpression ? texts.FaultsOfExpression(text) : texts.FaultsOf(text));
    }

    /// Of a requirement or an effect.
    void CheckLevels(const Place& place, const JsonNode& record) {
        const int32_t quality = IdIn(record, "Quality");
        if (NumberIn(record, "LowerBound").value_or(0) > 0 && quality >= firstIdOfStories &&
            !_known.IsGiven(quality))
            _findings.Add(place, "it needs the quality " + std::to_string(quality) + ", which nothing gives");
        if (HasNumber(record, "Amount") && HasNumber(record, "SetTo"))
            _findings.Add(place, "it has an Amount and a SetTo, and only one of them acts");
        const std::optional<int32_t> highest = _known.HighestLevel(quality);
        for (const char* const field : {"LowerBound", "SetTo"}) {
            if (highest && NumberIn(record, field).value_or(0) > *highest)
                _findings.Add(place,
                              std::string(field) + ": the quality's MaxLevel is " + std::to_string(*highest));
        }
    }

    /// Its effects may put another one in the slot of the one that they take.
    void CheckShipIsKept(const Place& place, const JsonNode& record) {
        const auto isOfShip = [this](const JsonNode& part) { return _known.IsShip(IdIn(part, "Quality")); };
        const auto takes = [&](const JsonNode& effect) {
            return isOfShip(effect) && KnownContent::TakesAway(effect);
        };
        const auto replaces = [&](const JsonNode& effect) {
            return isOfShip(effect) && !KnownContent::TakesAway(effect) && effect.value("EffectFlag", false);
        };
        const JsonNode& effects = ListIn(record, "Effects");
        if (std::ranges::any_of(effects, takes) && std::ranges::none_of(effects, replaces))
            _findings.Add(place + ", Effects", KnownContent::ShipIsLost);
        for (const JsonNode& price : ListIn(record, "Requirements")) {
            if (price.value("Flag2", false) && isOfShip(price))
                _findings.Add(place + ", Requirements", KnownContent::ShipIsLost);
        }
    }

    const KnownContent& _known;
    Findings& _findings;
    StoryletReview _storylets;
};

}  // namespace

std::vector<std::string> ReviewContent(const std::filesystem::path& assets) {
    const KnownContent known(assets);
    Findings findings;
    WorldReview world(known, findings);
    world.CheckWhole();
    for (const int32_t id : FixedStorylets::All) {
        if (!known.FindStorylet(id))
            findings.Add("content/Storylet.json",
                         "the game itself opens the storylet " + std::to_string(id) + ", and there is none");
    }
    ListReview lists(known, findings);
    for (const auto& [path, document] : known.Documents()) {
        if (KnownContent::IsList(path)) {
            lists.Check(path, document);
        } else if (path.starts_with("texts/")) {
            world.CheckTexts(path, document);
        } else {
            world.Check(path, document);
        }
    }
    return findings.Take();
}

}  // namespace vaylorn
