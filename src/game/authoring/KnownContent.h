#pragma once

// For source files only: it brings the JSON library.

#include <filesystem>

#include "engine/base/JsonVisitors.h"
#include "game/authoring/Findings.h"
#include "game/authoring/TextReview.h"

namespace vaylorn {

/// What works in some slots alone, by the component of its prefab or the type of its data.
struct Mount {
    std::string Of;
    std::vector<int32_t> Slots;
};

/// A dock in a region.
struct Port {
    /// Says which parts it has.
    std::string File;
    std::set<int32_t> Parts;
    bool HasUnknownPart = false;
    /// As its offers are drawn by them.
    std::set<std::string> Tags;
    bool IsHome = false;
    /// It builds on the home port, and doesn't say that it is none.
    bool IsHomeByMistake = false;
};

/// All that an assets folder has, for those who review parts of it. It is gathered once, and doesn't change
/// any more.
class KnownContent {
public:
    using Ids = std::set<int32_t>;

    explicit KnownContent(const std::filesystem::path& assets);
    KnownContent(const KnownContent&) = delete;
    KnownContent& operator=(const KnownContent&) = delete;

    /// By their paths below the folder of assets.
    const std::map<std::string, JsonNode>& Documents() const { return _documents; }
    /// Null when there is none.
    const JsonNode* FindDocument(const std::string& path) const;
    static bool IsList(const std::string& path) { return path.starts_with("content/"); }
    static std::string ListOf(const std::string& path) { return std::filesystem::path(path).stem().string(); }

    const TextReview& Texts() const { return _texts; }
    bool Has(const std::string& list, int32_t id) const;
    /// Without any field when there is none.
    const JsonNode& Quality(int32_t id) const;
    const std::map<int32_t, const JsonNode*>& Storylets() const { return _storylets; }
    /// Null when there is none.
    const JsonNode* FindStorylet(int32_t id) const;
    const std::map<int32_t, Place>& PlacesOfStorylets() const { return _placesOfStorylets; }
    const std::map<int32_t, Port>& Ports() const { return _ports; }

    /// Whether a change of the first quality also changes the second.
    bool BringsAlong(int32_t quality, int32_t other) const;
    /// The highest level that the quality can have, unless an expression says it or equipment adds to it.
    std::optional<int32_t> HighestLevel(int32_t quality) const;
    /// Some record gives it: by an effect, in a stall, along with something else, or as a thing to find.
    bool IsGiven(int32_t quality) const { return _given.contains(quality); }
    /// Some record takes the captain there.
    bool IsLedTo(int32_t context) const { return _ledTo.contains(context); }

    /// The qualities that stand for ships.
    const Ids& Ships() const { return _ships; }
    /// Or the slot of one.
    bool IsShip(int32_t quality) const;
    bool IsScout(int32_t quality) const { return _scouts.contains(quality); }
    /// The prefabs of equipment, by their qualities: each should have one of its own.
    const std::map<int32_t, std::vector<std::string>>& Fittings() const { return _fittings; }
    /// Null for what works in any slot.
    const Mount* MountOf(int32_t quality) const;

    bool HasCategory(int32_t category) const { return _categories.contains(category); }
    bool HasVesselKind(int32_t kind) const { return _vesselKinds.contains(kind); }
    bool HasRegion(const std::string& key) const { return _regions.contains(key); }
    bool HasPlaceNamed(const std::string& name) const { return _placeNames.contains(name); }
    bool IsMarketInUse(int32_t market) const { return _marketsInUse.contains(market); }

    /// Of the picture that the field names in that folder; empty when it is there.
    std::string FaultOfPicture(const JsonNode& record, std::string_view field,
                               const std::string& folder) const;

    // Faults that several reviews find.
    static std::string FaultOfUnknownPort(int32_t context);
    static constexpr const char* ShipIsLost =
        "it takes the captain's ship away, and nobody sails on without one";

    /// What an effect does, or something to find.
    static bool TakesAway(const JsonNode& change);

private:
    void ReadAll();
    void Learn(const std::string& path, const JsonNode& document);
    void LearnList(const std::string& path, const JsonNode& list);
    void LearnQuality(const JsonNode& quality);
    void LearnFittings();
    void LearnFitting(const std::string& prefab, const std::string& name, const JsonNode& component);
    void LearnMount(const std::string& component, int32_t quality);
    void LearnScouts();
    void LearnGains(const JsonNode& node);
    void LearnPlaces(const JsonNode& node);
    void LearnRegion(const JsonNode& region);
    void LearnDocks(const std::string& path);
    void LearnDocks(const std::string& path, const JsonNode& node);
    void LearnPort(const std::string& path, const JsonNode& dock, const JsonNode& own);
    JsonNode DockOf(const JsonNode& object) const;
    void ComparePorts();

    const std::filesystem::path _assets;
    std::map<std::string, JsonNode> _documents;
    TextReview _texts;
    /// Of each list.
    std::map<std::string, Ids> _ids;
    std::map<int32_t, const JsonNode*> _storylets, _qualities;
    std::map<int32_t, Place> _placesOfStorylets;
    /// The qualities that change along with one.
    std::map<int32_t, Ids> _brought;
    std::map<int32_t, int32_t> _highest;
    /// What equipment adds to, also beyond that.
    Ids _raised;
    Ids _given, _ledTo, _vesselKinds, _categories, _marketsInUse, _ships, _scouts;
    std::map<int32_t, std::vector<std::string>> _fittings;
    std::map<int32_t, const Mount*> _mounts;
    std::set<std::string> _regions, _placeNames;
    std::map<int32_t, Port> _ports;
};

}  // namespace vaylorn
