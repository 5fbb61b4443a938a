#include "world/hints/Tutorial.h"

namespace vaylorn {

bool Tutorial::MeetsRequirements(const IQualityState& character) const {
    const auto has = [&](int32_t id) { return character.GetEffectiveLevelByKey(id) >= 1; };
    return AreMet(Requirements, character) && AreMet(ExpressionRequirements, character) &&
           std::ranges::all_of(RequiredEntries, has);
}

bool Tutorial::IsDue(const TutorialMoment& now) const {
    return AreScreensRight(now.Screens) && (Focus == 0 || Focus == now.Focus) &&
           (!NeedsFullHeat || now.IsHeatFull) && IsPlaceRight(now) && (!NeedsEvents || now.Events > 0) &&
           (!NeedsPulse || now.IsPulse);
}

bool Tutorial::AreScreensRight(const IScreenStack* screens) const {
    if (!screens) return RequiredScreens.empty();
    const auto isOpen = [&](ScreenId screen) { return screens->IsOpen(screen); };
    return std::ranges::all_of(RequiredScreens, isOpen) && std::ranges::none_of(ForbiddenScreens, isOpen);
}

bool Tutorial::IsPlaceRight(const TutorialMoment& now) const {
    if (!WhenBlocked && !WhenNotBlocked && LocationName.empty()) return true;
    if (now.IsDocked && WhenBlocked) return LocationName.empty() || LocationName == now.LocationName;
    return WhenNotBlocked && !now.IsDocked;
}

}  // namespace vaylorn
