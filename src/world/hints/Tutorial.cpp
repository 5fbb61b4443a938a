#include "world/hints/Tutorial.h"

namespace vaylorn {

bool Tutorial::MeetsRequirements(const IQualityState& character) const {
    const auto has = [&](int32_t id) { return character.GetLevelByKey(id) >= 1; };
    return AreMet(Requirements, character) && AreMet(ExpressionRequirements, character) &&
           std::ranges::all_of(RequiredEntries, has);
}

bool Tutorial::IsDue(const TutorialMoment& now) const {
    return AreScreensRight(now.Screens) && (ZoneKind == 0 || ZoneKind == now.ZoneKind) &&
           (!NeedsFullHeat || now.IsHeatFull) && IsPlaceRight(now) && (!NeedsFind || now.Finds > 0) &&
           (!NeedsFirstApproach || now.IsFirstApproach);
}

bool Tutorial::AreScreensRight(const IScreenStack* screens) const {
    if (!screens) return RequiredScreens.empty();
    const auto isOpen = [&](ScreenId screen) { return screens->IsOpen(screen); };
    return std::ranges::all_of(RequiredScreens, isOpen) && std::ranges::none_of(ForbiddenScreens, isOpen);
}

bool Tutorial::IsPlaceRight(const TutorialMoment& now) const {
    if (!WhenInPort && !WhenAtSea && LocationName.empty()) return true;
    if (now.IsDocked && WhenInPort) return LocationName.empty() || LocationName == now.LocationName;
    return WhenAtSea && !now.IsDocked;
}

}  // namespace vaylorn
