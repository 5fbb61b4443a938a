#pragma once

#include "game/authoring/KnownContent.h"

namespace vaylorn {

/// Goes through storylets as players do: whether one ever opens where it says, what its choices lead to, and
/// whether it comes to an end.
class StoryletReview {
public:
    StoryletReview(const KnownContent& known, Findings& findings);

    void Check(const Place& place, const JsonNode& storylet);

private:
    /// Where a storylet is played.
    struct Setting {
        /// 0 if there are several, or if it isn't known.
        int32_t Port = 0;
        bool IsAshore = false;
    };
    /// What a way to take a promotion gives.
    struct Facet {
        int32_t Quality, Level;
        auto operator<=>(const Facet&) const = default;
    };
    /// Storylets that were looked at on a way through some of them.
    using Seen = std::set<const JsonNode*>;
    using Owners = std::map<int32_t, Place>;

    Setting SettingOf(const JsonNode& storylet) const;
    void LearnAshore(const JsonNode& storylet, const JsonNode& part);
    void TakeId(Owners& owners, int32_t id, const Place& place);

    void CheckSetting(const Place& place, const JsonNode& storylet);
    void CheckPartOfTown(const Place& place, int32_t port, const JsonNode& storylet,
                         const std::string& field);
    void CheckPage(const Place& place, const JsonNode& page, Setting setting);
    void CheckChoice(const Place& page, const JsonNode& choice, const Setting& setting);
    void CheckChallenge(const Place& place, const JsonNode& choice, const JsonNode& requirement);
    void CheckCommand(const Place& place, const std::string& text, bool isAshore);
    void CheckPromotion(const Place& place, const JsonNode& promotion);
    std::optional<Facet> FacetOf(const JsonNode& way) const;

    bool LeadsOut(const JsonNode& page, Seen& seen) const;
    bool MayEnd(const JsonNode& node, const JsonNode& requirements, Seen& seen) const;
    bool Ends(const JsonNode& effect, const JsonNode& requirement) const;

    const KnownContent& _known;
    Findings& _findings;
    /// Storylets and outcomes, each with its place, to name it when a second one comes.
    Owners _pages;
    Owners _choices;
    /// The storylets that open in port.
    Seen _ashore;
};

}  // namespace vaylorn
