#include "game/authoring/StoryletReview.h"

#include "chart/libraries/FixedIdTables.h"
#include "content/entities/SpecialActions.h"
#include "content/entities/Storylet.h"
#include "content/records/ContentPack.h"
#include "game/authoring/RecordFields.h"
#include "narrative/above/ICharacterProvider.h"

namespace vaylorn {

namespace {

/// Of a storylet's `Profile`.
constexpr int32_t listedInPorts = 1, opensByItself = 2, comesUnderWay = 3;
/// Of a storylet's `Context2`.
constexpr int32_t atSea = 106858;

bool IsChallenge(const JsonNode& requirement) {
    return requirement.contains("OptionalNumber1") || !TextIn(requirement, "Text1").empty();
}

Place PlaceIn(const Place& outer, const std::string& field, const JsonNode& part) {
    return PlaceOfPart(outer, field, NumberIn(part, "Id").value_or(0));
}

}  // namespace

StoryletReview::StoryletReview(const KnownContent& known, Findings& findings)
    : _known(known), _findings(findings), _pages(known.PlacesOfStorylets()) {
    for (const auto& [id, storylet] : known.Storylets()) {
        if (SettingOf(*storylet).IsAshore) LearnAshore(*storylet, *storylet);
    }
}

StoryletReview::Setting StoryletReview::SettingOf(const JsonNode& storylet) const {
    const int32_t context = IdIn(storylet, "Context2"), part = IdIn(storylet, "Group1");
    const bool isListed = IdIn(storylet, "Profile") == listedInPorts;
    const std::map<int32_t, Port>& ports = _known.Ports();
    if (context != 0) return {context, context != atSea && (isListed || ports.contains(context))};
    // Its part of town may tell.
    const auto has = [part](const auto& port) { return port.second.Parts.contains(part); };
    const bool isKnown = part != 0 && std::ranges::count_if(ports, has) == 1;
    return {isKnown ? std::ranges::find_if(ports, has)->first : 0, isListed || isKnown};
}

/// The storylet, and those to which it leads.
void StoryletReview::LearnAshore(const JsonNode& storylet, const JsonNode& part) {
    if (&storylet == &part && !_ashore.insert(&storylet).second) return;
    if (!part.is_structured()) return;
    if (part.is_object()) {
        if (const JsonNode* const next = _known.FindStorylet(IdIn(part, "StoryletLink")))
            LearnAshore(*next, *next);
    }
    for (const JsonNode& inner : part) LearnAshore(storylet, inner);
}

void StoryletReview::TakeId(Owners& owners, int32_t id, const Place& place) {
    if (const auto [owner, isFree] = owners.emplace(id, place); !isFree && id != 0)
        _findings.Add(place, "this Id is that of " + owner->second);
}

void StoryletReview::Check(const Place& place, const JsonNode& storylet) {
    Setting setting = SettingOf(storylet);
    setting.IsAshore |= _ashore.contains(&storylet);
    CheckPage(place, storylet, setting);
    if (NumberIn(storylet, "Id") == FixedStorylets::Promotion) {
        for (const JsonNode& promotion : ListIn(storylet, "Branches"))
            CheckPromotion(PlaceIn(place, "Branches", promotion), promotion);
    }
    CheckSetting(place, storylet);
    Seen pages;
    if (!LeadsOut(storylet, pages))
        _findings.Add(place, "nobody gets out of it: whatever is chosen leads back, and Flag4 isn't set");
    if (IdIn(storylet, "Profile") != opensByItself) return;
    if (NumberIn(storylet, "Kind1") != Storylet::OpensByItself)
        _findings.Add(place, "a storylet with the Profile 2 needs \"Kind1\": 10");
    Seen seen;
    if (!MayEnd(storylet, ListIn(storylet, "Requirements"), seen))
        _findings.Add(place,
                      "it opens again for ever: none of its effects ends what its Requirements ask for");
}

void StoryletReview::CheckSetting(const Place& place, const JsonNode& storylet) {
    const int32_t profile = IdIn(storylet, "Profile"), context = IdIn(storylet, "Context2");
    const bool isAtSea = context == atSea;
    if (!isAtSea) CheckPartOfTown(place, context, storylet, "Group1");
    const bool isReached =
        context == 0 || isAtSea || _known.Ports().contains(context) || _known.IsLedTo(context);
    if (!isReached && (profile == listedInPorts || profile == opensByItself))
        _findings.Add(place, "Context2: " + KnownContent::FaultOfUnknownPort(context));
    if (profile == listedInPorts && isAtSea)
        _findings.Add(place, "Context2: with the Profile 1 it is listed in ports, and the sea is none");
    if (profile == comesUnderWay && context != 0 && !isAtSea)
        _findings.Add(place, "Context2: with the Profile 3 it comes under way, and never in a port");
    if (profile == comesUnderWay && NumberIn(storylet, "Number4").value_or(0) < 1)
        _findings.Add(place, "with the Profile 3 it needs a Number4, its weight in draws, or it never comes");
}

/// Without a port, the storylet is offered in each that has the part.
void StoryletReview::CheckPartOfTown(const Place& place, int32_t port, const JsonNode& storylet,
                                     const std::string& field) {
    const int32_t part = IdIn(storylet, field);
    if (part == 0) return;
    const std::map<int32_t, Port>& ports = _known.Ports();
    const auto has = [part](const auto& one) {
        return one.second.HasUnknownPart || one.second.Parts.contains(part);
    };
    const std::string name = "part of town " + std::to_string(part) + " among ";
    if (port == 0 && std::ranges::none_of(ports, has))
        _findings.Add(place, field + ": no port in a region has the " + name + "its GroupIds");
    const auto found = ports.find(port);
    if (found != ports.end() && !has(*found))
        _findings.Add(place, field + ": the port " + std::to_string(port) + " has no " + name +
                                 "the GroupIds in " + found->second.File);
}

void StoryletReview::CheckPage(const Place& place, const JsonNode& page, Setting setting) {
    for (const char* const field : {"Text1", "Text2"})
        _findings.Add(place + ", " + field, _known.FaultOfPicture(page, field, "scenes"));
    CheckCommand(place + ", Text5", TextIn(page, "Text5"), setting.IsAshore);
    if (const int32_t port = IdIn(page, "Context1"); port != 0) setting.Port = port;
    if (setting.IsAshore) CheckPartOfTown(place, setting.Port, page, "Group2");
    if (TextIn(page, "Text3").find("[level:") != std::string::npos)
        _findings.Add(place + ", Text3", "[level:…] stands in expressions; a text has {level: …}");
    for (const JsonNode& choice : ListIn(page, "Branches")) CheckChoice(place, choice, setting);
}

void StoryletReview::CheckChoice(const Place& page, const JsonNode& choice, const Setting& setting) {
    const Place place = PlaceIn(page, "Branches", choice);
    TakeId(_choices, NumberIn(choice, "Id").value_or(0), place);
    _findings.Add(place + ", Text1", _known.FaultOfPicture(choice, "Text1", "scenes"));
    if (choice.contains("Outcome4") && !choice.contains("Outcome1"))
        _findings.Add(place, "Outcome4 never comes: it takes the place of an Outcome1");
    for (const JsonNode& requirement : ListIn(choice, "Requirements"))
        CheckChallenge(place, choice, requirement);
    if (choice.contains("Outcome3") != choice.contains("Chance1"))
        _findings.Add(place, "Outcome3 and Chance1 need one another");
    for (const auto& [field, outcome] : choice.items()) {
        if (!IsOutcome(field) || !outcome.is_object()) continue;
        const Place inner = PlaceIn(place, field, outcome);
        TakeId(_pages, NumberIn(outcome, "Id").value_or(0), inner);
        CheckPage(inner, outcome, setting);
    }
}

/// Or a price.
void StoryletReview::CheckChallenge(const Place& place, const JsonNode& choice, const JsonNode& requirement) {
    const Place inner = place + ", Requirements";
    if (IsChallenge(requirement) && !choice.contains("Outcome1"))
        _findings.Add(place, "a choice with a challenge needs an Outcome1, for passing it");
    if (requirement.value("Flag2", false) && !requirement.contains("LowerBoundExpression") &&
        NumberIn(requirement, "LowerBound").value_or(0) < 1)
        _findings.Add(inner, "with Flag2 it is a price, and needs a LowerBound above 0");
    const std::string target = TextIn(requirement, "Text1");
    if (!target.empty()) _findings.Add(inner + ", Text1", _known.Texts().FaultsOfExpression(target));
}

void StoryletReview::CheckCommand(const Place& place, const std::string& text, bool isAshore) {
    const size_t comma = text.find(',');
    const std::string word = text.substr(0, comma);
    const std::string region = comma == std::string::npos ? "" : text.substr(comma + 1);
    const bool isPassage = word == SpecialActions::ThroughGate;
    if (isPassage && !_known.HasRegion(region)) {
        _findings.Add(place, "there is no region \"" + region + "\"");
    } else if (!word.empty() &&
               std::ranges::find(SpecialActions::All, word) == std::end(SpecialActions::All)) {
        _findings.Add(place, "there is no command word \"" + word + "\"");
    } else if (isAshore && (isPassage || word == SpecialActions::TurnBack)) {
        _findings.Add(place, word + " needs a ship at sea, and this story opens in port");
    }
}

void StoryletReview::CheckPromotion(const Place& place, const JsonNode& promotion) {
    // Whoever is promoted sees them as pictures.
    if (TextIn(promotion, "Text1").empty())
        _findings.Add(place, "a promotion needs Text1, its picture in pictures/scenes");
    const JsonNode outcome = promotion.value("Outcome2", JsonNode::object());
    const JsonNode& ways = ListIn(outcome, "Branches");
    if (ways.empty()) _findings.Add(place, "a promotion needs ways to take it, the Branches of its Outcome2");
    std::set<Facet> given;
    for (const JsonNode& way : ways) {
        const Place inner = PlaceIn(PlaceIn(place, "Outcome2", outcome), "Branches", way);
        const std::optional<Facet> facet = FacetOf(way);
        if (!facet) {
            _findings.Add(inner, "it needs an effect with the SetTo of a facet, a quality with the Text6 \"" +
                                     std::string(ICharacterProvider::FacetHeading) + "\"");
        } else if (!given.insert(*facet).second) {
            _findings.Add(inner, "its SetTo is that of another way, and must be one of its own");
        }
    }
    if (given.empty()) return;
    const int32_t facet = given.begin()->Quality;
    const auto keepsOut = [&](const JsonNode& requirement) {
        return IdIn(requirement, "Quality") == facet && NumberIn(requirement, "UpperBound") == 0;
    };
    if (std::ranges::none_of(ListIn(promotion, "Requirements"), keepsOut))
        _findings.Add(place, "it needs the requirement that its facet " + std::to_string(facet) +
                                 " has the UpperBound 0, or it is offered to whoever has it");
}

std::optional<StoryletReview::Facet> StoryletReview::FacetOf(const JsonNode& way) const {
    const JsonNode outcome = way.value("Outcome2", JsonNode::object());
    for (const JsonNode& effect : ListIn(outcome, "Effects")) {
        const Facet facet = {IdIn(effect, "Quality"), NumberIn(effect, "SetTo").value_or(0)};
        const bool isFacet =
            TextIn(_known.Quality(facet.Quality), "Text6") == ICharacterProvider::FacetHeading;
        if (isFacet && facet.Level > 0) return facet;
    }
    return std::nullopt;
}

/// Whether the player comes to an end of the page and of what follows it, or may walk out.
bool StoryletReview::LeadsOut(const JsonNode& page, Seen& seen) const {
    if (!seen.insert(&page).second) return false;
    const bool mayLeave = page.value("Flag4", false) && NumberIn(page, "Kind1") != Storylet::OpensByItself;
    if (mayLeave || !TextIn(page, "Text5").empty()) return true;
    const JsonNode& choices = ListIn(page, "Branches");
    if (choices.empty()) {
        const JsonNode* const next = _known.FindStorylet(IdIn(page, "StoryletLink"));
        return !next || LeadsOut(*next, seen);
    }
    return std::ranges::any_of(choices, [&](const JsonNode& choice) {
        return std::ranges::any_of(choice.items(), [&](const auto& field) {
            return IsOutcome(field.key()) && field.value().is_object() && LeadsOut(field.value(), seen);
        });
    });
}

/// Whether an effect in the record, or in the storylets that follow, can make one of the requirements false.
bool StoryletReview::MayEnd(const JsonNode& node, const JsonNode& requirements, Seen& seen) const {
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
        const JsonNode* const next = _known.FindStorylet(IdIn(node, "StoryletLink"));
        if (next && MayEnd(*next, requirements, seen)) return true;
    }
    return std::ranges::any_of(node, [&](const JsonNode& part) { return MayEnd(part, requirements, seen); });
}

bool StoryletReview::Ends(const JsonNode& effect, const JsonNode& requirement) const {
    const int32_t changed = IdIn(effect, "Quality"), asked = IdIn(requirement, "Quality");
    const std::string id = ":" + std::to_string(changed) + "]";
    for (const char* const bound : {"LowerBoundExpression", "UpperBoundExpression"}) {
        if (TextIn(requirement, bound).find(id) != std::string::npos) return true;
    }
    if (_known.BringsAlong(changed, asked)) return true;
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

}  // namespace vaylorn
