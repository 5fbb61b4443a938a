#include "ui/upgrades/FacetChanges.h"

#include "content/CategoryCodes.h"
#include "content/storage/ResourceLoader.h"
#include "narrative/above/ICharacterProvider.h"
#include "narrative/text/Sentence.h"
#include "rules/KnownQualities.h"
#include "ui/upgrades/UpgradeTexts.h"

namespace vaylorn {

bool FacetChanges::IsListed(int32_t category, std::string_view heading, bool excludeMarked) {
    return category != Categories::Hidden && !(excludeMarked && heading == ICharacterProvider::FacetHeading);
}

FacetChanges::Changes FacetChanges::Combine(Changes first, Changes second, bool excludeMarked) {
    for (QualityEffectViewModel& change : second) {
        const auto same = std::ranges::find(first, change.QualityName, &QualityEffectViewModel::QualityName);
        if (same == first.end()) continue;
        change.Amount += same->Amount;
        first.erase(same);
    }
    first.insert(first.end(), second.begin(), second.end());
    std::erase_if(first, [&](const QualityEffectViewModel& change) {
        return !IsListed(change.QualityCategory, change.Heading, excludeMarked);
    });
    return first;
}

bool FacetChanges::IsOfStat(const QualityEffectViewModel& change) {
    return IKnownQualities::IsAttributeQuality(change.QualityId);
}

std::string FacetChanges::Describe(const QualityEffectViewModel& change) {
    const bool isGain = !change.SetsLevel && change.Amount > 0;
    const std::string amount = (isGain ? "+" : "") + std::to_string(change.Amount);
    return Sentence(UpgradeTexts::Get().Change, {amount, change.QualityName});
}

Ref<Sprite> FacetChanges::IconOf(const QualityEffectViewModel& change) {
    return ResourceLoader::Load(change.QualityImage, SpriteKind::Icon);
}

}  // namespace vaylorn
