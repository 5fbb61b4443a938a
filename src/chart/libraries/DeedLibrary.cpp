#include "chart/libraries/DeedLibrary.h"

namespace vaylorn {

bool DeedEntry::IsOwnedBy(const IQualityState& character) const {
    return character.GetEffectiveLevelByKey(QualityId) > 0;
}

bool DeedEntry::MatchesUnowned(const IQualityState& character) const {
    return !IsOwnedBy(character) && AreMet(Requirements, character);
}

}  // namespace vaylorn
