#pragma once

#include "narrative/viewmodels/QualityViewModels.h"
#include "world/above/IUpgradeScreenService.h"

namespace vaylorn {

/// What facets do to the captain, as the upgrade screen lists it.
class FacetChanges {
public:
    using Changes = IUpgradeScreenService::Changes;

    /// Whether a change of the quality is told. Marked are the qualities by which facets are held.
    static bool IsListed(int32_t category, std::string_view heading, bool excludeMarked);
    /// What is left of the first list, then the second: a quality that is in both stands where the second has
    /// it, with both amounts.
    static Changes Combine(Changes first, Changes second, bool excludeMarked);
    static bool IsOfStat(const QualityEffectViewModel& change);
    /// "+5 Gunnery".
    static std::string Describe(const QualityEffectViewModel& change);
    static Ref<Sprite> IconOf(const QualityEffectViewModel& change);
};

}  // namespace vaylorn
