#include "ui/tooltips/EntryTextProvider.h"

#include "narrative/text/InterfaceTexts.h"
#include "narrative/text/Sentence.h"
#include "narrative/viewmodels/QualityViewModels.h"

namespace vaylorn {

namespace {

constexpr std::string_view markerEnd = "</colour>";

const DescriptionTexts& Texts() { return InterfaceTexts::Get().Descriptions; }

bool IsSame(const Shared<Quality>& known, const Quality& quality) { return known && known->Id == quality.Id; }

int32_t Percent(float rating) { return TruncateToInt(std::floor(rating * 100)); }

std::string DescribeWeapon(const WeaponFigures& weapon) {
    std::string text = Texts().Break;
    text += Sentence(Texts().Damage, {int64_t{weapon.Damage} * weapon.Projectiles});
    if (weapon.Pause > 0) text += "\n" + Sentence(Texts().Pause, {ToText(weapon.Pause)});
    text += "\n" + Sentence(Texts().Heat, {weapon.Heat});
    text += "\n" + Sentence(Texts().Range, {weapon.Range});
    return text;
}

std::string DescribeBoost(const BoostProfile& boost) {
    std::string text = boost.Requirements.empty() ? "" : Texts().BoostHeading;
    text += Sentence(Texts().Speed, {Percent(boost.PassiveMaxSpeedMultiplier)});
    text += Sentence(Texts().Fuel, {Percent(boost.PassiveFuelConsumptionMultiplier)});
    if (boost.HasActiveBoost) text += Sentence(Texts().BoostSpeed, {Percent(boost.ActiveMaxSpeedMultiplier)});
    return text;
}

}  // namespace

std::string EntryTextProvider::DescribeQuality(const Quality& quality) {
    std::vector<Effect> effects;
    for (const Shared<QualityAmount>& amount : quality.Amounts)
        effects.push_back({amount->Quality, amount->Amount});
    return Compose(quality.Text3.value_or(""), quality.Id, effects, &quality);
}

std::string EntryTextProvider::Describe(const HeldQualityViewModel& entry) {
    std::vector<Effect> effects;
    for (const auto& [quality, amount] : entry.Components) effects.push_back({quality, amount});
    const Shared<Quality> counted = Get<IQualityRepository>().Get(entry.QualityId);
    return Compose(entry.Description, entry.Id, effects, counted.TryGet());
}

std::string EntryTextProvider::SignMarker(int32_t value) const {
    return value >= 0 ? Texts().Gain : Texts().Loss;
}

std::string EntryTextProvider::Compose(const std::string& description, int32_t id,
                                       const std::vector<Effect>& effects, const Quality* counted) {
    const Ref<EquipmentItem> item = Get<IEquipmentCatalog>().Get(id);
    const Ref<IWeaponItem> weapon = item.As<IWeaponItem>();
    std::string text = description;
    if (weapon) text += DescribeWeapon(weapon->Figures());
    text += DescribeEffects(effects);
    if (counted) text += DescribeLoad(*counted);
    if (item) text += DescribeItem(*item);
    return text;
}

std::string EntryTextProvider::DescribeEffects(const std::vector<Effect>& effects) const {
    std::vector<std::string> lines;
    for (const auto& [quality, amount] : effects) {
        if (IsSame(Get<IKnownQualities>().NeverListed(), *quality)) continue;
        const std::string change = (amount > 0 ? "+" : "") + std::to_string(amount);
        // An engine that eats less is no loss.
        const bool isGain = amount >= 0 || IsSame(Get<IKnownQualities>().BurnRate(), *quality);
        lines.push_back(SignMarker(isGain ? 1 : -1) +
                        Sentence(Texts().Effect, {change, EffectLabel(*quality)}) + std::string(markerEnd));
    }
    if (std::ranges::any_of(effects, [](const Effect& effect) { return effect.Target->IsSkill(); }))
        lines.push_back(Texts().SkillNote);
    return lines.empty() ? "" : Texts().Break + Texts().Effects + Join(lines, "\n");
}

std::string EntryTextProvider::EffectLabel(const Quality& quality) const {
    if (IsSame(Get<IKnownQualities>().MostHull(), quality)) return Texts().HullLimit;
    if (IsSame(Get<IKnownQualities>().MostCrew(), quality)) return Texts().CrewLimit;
    return quality.Name.value_or("");
}

std::string EntryTextProvider::DescribeLoad(const Quality& quality) const {
    for (const Shared<QualityNestedPossession>& held : quality.Possessions) {
        if (held->Quality && IsSame(Get<IKnownQualities>().HoldLoad(), *held->Quality)) {
            return Texts().Break + Sentence(Texts().Load, {held->Amount});
        }
    }
    return "";
}

std::string EntryTextProvider::DescribeItem(const EquipmentItem& item) const {
    std::string text = Texts().Break;
    if (const auto* boost = dynamic_cast<const BoostProfile*>(&item)) text += DescribeBoost(*boost) + "\n";
    text += DescribeRequirements(item);
    const int32_t category = item.Category();
    return text + Sentence(Texts().Category, {Get<ICategoryLabels>().Get(category), category});
}

std::string EntryTextProvider::DescribeRequirements(const EquipmentItem& item) const {
    const Shared<CharacterEquipmentModel> character = Get<ICharacterProvider>().Current();
    const std::string& marker = character && item.CanBeUsedBy(*character) ? Texts().Met : Texts().Unmet;
    std::string text;
    for (const Shared<QualityRequirement>& requirement : item.GetRequirements()) {
        const Shared<Quality> quality = Get<IQualityRepository>().Get(requirement->Quality->Id);
        const std::string level = requirement->LowerBound ? std::to_string(*requirement->LowerBound) : "";
        text += marker + Sentence(Texts().Requirement, {quality ? quality->Name.value_or("") : "", level}) +
                std::string(markerEnd) + "\n";
    }
    return text;
}

}  // namespace vaylorn
