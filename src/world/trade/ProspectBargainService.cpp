#include "world/trade/ProspectBargainService.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace vaylorn {

namespace {

constexpr int32_t daysOnOffer = 30;

// In the tag of a template: it is never drawn; it belongs to the second pool.
constexpr std::string_view withdrawnMark = "Withdrawn";
constexpr std::string_view contrabandMark = "Contraband";
/// In its name: it is drawn before all others.
constexpr std::string_view priorityMark = "(turn)";

bool HasMark(const std::optional<std::string>& text, std::string_view mark) {
    return text && text->find(mark) != std::string::npos;
}

template <class Offer>
Shared<Offer> OfferOf(const List<Shared<Offer>>& offers, int32_t templateId) {
    const auto found = std::find_if(offers.begin(), offers.end(), [templateId](const Shared<Offer>& offer) {
        return offer->Template && offer->Template->Id == templateId;
    });
    return found == offers.end() ? nullptr : *found;
}

enum class PriorityOrder { AsListed, Random };

/// So many templates of the pool, or all of it; those with priority come first.
template <class Template>
std::vector<Template> DrawTemplates(const std::vector<Template>& pool, int32_t count, PriorityOrder order,
                                    IRandomSource& random) {
    std::vector<Template> urgent, usual, drawn;
    for (const Template& one : pool) (HasMark(one->Name, priorityMark) ? urgent : usual).push_back(one);
    while (std::ssize(drawn) < count && drawn.size() < pool.size()) {
        std::vector<Template>& from = urgent.empty() ? usual : urgent;
        const bool takesFirst = !urgent.empty() && order == PriorityOrder::AsListed;
        const auto next = from.begin() + (takesFirst ? 0 : random.Next(static_cast<int32_t>(from.size())));
        drawn.push_back(*next);
        from.erase(next);
    }
    return drawn;
}

}  // namespace

void ProspectBargainService::VisitLocation(const std::string& tags) {
    SetLocationTags(tags);
    DrawBargains();
    DrawProspects();
}

std::vector<std::string> ProspectBargainService::TagsIn(const std::string& locationTags) {
    return Split(ToLower(ReplaceAll(locationTags, ";", ",")), ",");
}

void ProspectBargainService::SetLocationTags(const std::string& tags) { _tags = TagsIn(tags); }

bool ProspectBargainService::IsOfferedIn(bool isHomePort, std::string_view name, std::string_view tag) {
    const auto isContraband = [](std::string_view text) { return text.find(contrabandMark) != text.npos; };
    return isHomePort ? !isContraband(tag) && !isContraband(name) : isContraband(tag);
}

bool ProspectBargainService::IsTagOfThisPort(const std::optional<std::string>& tag) const {
    return tag && !HasMark(tag, withdrawnMark) && std::ranges::count(_tags, ToLower(*tag)) > 0;
}

std::vector<Shared<QualityMilestone>> ProspectBargainService::BargainPool() const {
    std::vector<Shared<QualityMilestone>> pool;
    for (const Shared<QualityMilestone>& bargain : _bargains.GetAll()) {
        if (!bargain->Name || !bargain->Quality || !IsTagOfThisPort(bargain->Text1)) continue;
        if (OfferOf(Character().DrawnRecords, bargain->Id)) continue;
        if (bargain->RequirementsMet(&Character())) pool.push_back(bargain);
    }
    return pool;
}

std::vector<Shared<Venture>> ProspectBargainService::ProspectPool(bool isSecondPool) const {
    std::vector<Shared<Venture>> pool;
    for (const Shared<Venture>& prospect : _prospects.GetAll()) {
        if (!prospect->Name || !prospect->Quality || !IsTagOfThisPort(prospect->Title)) continue;
        if (!IsOfferedIn(!isSecondPool, *prospect->Name, *prospect->Title)) continue;
        if (OfferOf(Character().ContextRecords, prospect->Id)) continue;
        if (prospect->RequirementsMet(&Character())) pool.push_back(prospect);
    }
    return pool;
}

void ProspectBargainService::DrawBargains() {
    const int32_t today = Today();
    const List<Shared<BargainOffer>>& offers = Character().DrawnRecords;
    offers.RemoveWhere([today](const auto& offer) { return offer->ExpiryDay <= today; });
    // Also one that is sold out: or leaving and coming back would fill the shelves.
    if (std::ranges::any_of(offers, [this](const auto& offer) { return IsHere(offer->Location); })) return;

    for (const Shared<QualityMilestone>& bargain :
         DrawTemplates(BargainPool(), _configuration.BargainCount, PriorityOrder::AsListed, _random)) {
        const auto offer = MakeShared<BargainOffer>();
        offer->Location = Character().CurrentContext;
        offer->TemplateId = bargain->Id;
        offer->Template = bargain;
        offer->ExpiryDay = today + daysOnOffer;
        offer->Stock = bargain->Number1;
        offers.Add(offer);
    }
}

void ProspectBargainService::DrawProspects() {
    const int32_t today = Today();
    const List<Shared<ProspectOffer>>& offers = Character().ContextRecords;
    offers.RemoveWhere([today](const auto& offer) {
        return offer->Demand < 1 || (!offer->Accepted && offer->ExpiryDay <= today);
    });
    const bool isSecondPool = !_state.IsInHomePort;
    const auto standing = std::ranges::count_if(offers, [&](const auto& offer) {
        return IsHere(offer->Location) && offer->ExpiryDay > today && offer->SecondPool == isSecondPool;
    });
    const int32_t wanted =
        isSecondPool ? _configuration.ProspectCountSecondPool : _configuration.ProspectCountFirstPool;

    for (const Shared<Venture>& prospect :
         DrawTemplates(ProspectPool(isSecondPool), wanted - static_cast<int32_t>(standing),
                       PriorityOrder::Random, _random)) {
        const auto offer = MakeShared<ProspectOffer>();
        offer->Location = Character().CurrentContext;
        offer->TemplateId = prospect->Id;
        offer->Template = prospect;
        offer->ExpiryDay = today + daysOnOffer;
        offer->Demand = prospect->Number;
        offer->SecondPool = isSecondPool;
        offers.Add(offer);
    }
}

int32_t ProspectBargainService::DaysUntilRefresh() const {
    std::optional<int32_t> day;
    if (_state.IsInHomePort) {
        for (const Shared<ProspectOffer>& offer : Character().ContextRecords) {
            if (!IsHere(offer->Location) || offer->Accepted) continue;
            day = std::min(day.value_or(offer->ExpiryDay), offer->ExpiryDay);
        }
    } else {
        for (const Shared<BargainOffer>& offer : Character().DrawnRecords) {
            if (!day && IsHere(offer->Location)) day = offer->ExpiryDay;
        }
    }
    return day ? std::max(*day - Today(), 0) : 0;
}

Shared<Venture> ProspectBargainService::GetProspectTemplate(int32_t id) const {
    if (const auto offer = OfferOf(Character().ContextRecords, id)) return offer->Template;
    Log::Error("the prospect " + std::to_string(id) + " is not on offer");
    return nullptr;
}

int32_t ProspectBargainService::GetProspectDemand(int32_t id) const {
    const auto offer = OfferOf(Character().ContextRecords, id);
    return offer ? offer->Demand : 0;
}

void ProspectBargainService::ReduceProspectDemand(int32_t id, int32_t amount) {
    if (const auto offer = OfferOf(Character().ContextRecords, id)) offer->Demand -= amount;
}

void ProspectBargainService::RemoveProspect(const Shared<Venture>& prospect) {
    const List<Shared<ProspectOffer>>& offers = Character().ContextRecords;
    if (prospect && OfferOf(offers, prospect->Id)) {
        if (prospect->Effects) {
            for (const Shared<VentureEffect>& effect : prospect->Effects) {
                // Hidden marks only remember that something was told once.
                if (effect->Quality && !effect->Quality->HasHiddenHeading())
                    Character().SetQualityValue(effect->Quality, 0);
            }
        }
        offers.RemoveWhere([&](const auto& offer) { return offer->Template == prospect; });
    }
    if (_storyletScreen) _storyletScreen->RefreshIfOpen();
    if (_listScreen) _listScreen->RefreshIfOpen();
}

std::vector<Shared<QualityMilestone>> ProspectBargainService::GetBargainsHere() const {
    std::vector<Shared<QualityMilestone>> bargains;
    for (const Shared<BargainOffer>& offer : Character().DrawnRecords) {
        if (offer->Template && IsHere(offer->Location) && offer->Stock > 0)
            bargains.push_back(offer->Template);
    }
    return bargains;
}

Shared<QualityMilestone> ProspectBargainService::GetBargainTemplate(int32_t id) const {
    if (const auto offer = OfferOf(Character().DrawnRecords, id)) return offer->Template;
    Log::Error("the bargain " + std::to_string(id) + " is not on offer");
    return nullptr;
}

int32_t ProspectBargainService::GetBargainStock(int32_t id) const {
    const auto offer = OfferOf(Character().DrawnRecords, id);
    return offer ? offer->Stock : 0;
}

void ProspectBargainService::BuyBargain(int32_t id, int32_t amount) {
    const Shared<QualityMilestone> bargain = GetBargainTemplate(id);
    if (!bargain) return;
    OfferOf(Character().DrawnRecords, id)->Stock -= amount;
    Character().ChangeQuality(bargain->Quality, amount);
}

}  // namespace vaylorn
