#pragma once

#include "chart/libraries/SerializedRecords.h"
#include "world/above/IScreenStack.h"

namespace vaylorn {

/// What goes on around the vessel, as far as tutorials ask for it.
struct TutorialMoment {
    const IScreenStack* Screens = nullptr;
    int32_t ZoneKind = 0;
    bool IsHeatFull = false;
    bool IsDocked = false;
    std::string LocationName;
    int32_t Finds = 0;
    bool IsFirstApproach = false;
};

/// Something that the player is told once, when all of this holds.
class Tutorial final : public Described {
public:
    FIELDS(Described, TutorialId, Heading, Body, Requirements, ExpressionRequirements, RequiredScreens,
           ForbiddenScreens, RequiredEntries, ZoneKind, NeedsFullHeat, WhenInPort, WhenAtSea, LocationName,
           NeedsFind, NeedsFirstApproach)

    /// Positive; by it the character remembers the tutorial.
    int32_t TutorialId = 0;
    std::string Heading;
    std::string Body;

    std::vector<SerializedQualityRequirement> Requirements;
    std::vector<SerializedExpressionRequirement> ExpressionRequirements;
    std::vector<ScreenId> RequiredScreens;
    std::vector<ScreenId> ForbiddenScreens;
    /// Qualities of which the character has one at least, whatever equipment adds.
    std::vector<int32_t> RequiredEntries;
    /// 0 for any place.
    int32_t ZoneKind = 0;
    bool NeedsFullHeat = false;
    /// Neither of them is both.
    bool WhenInPort = false;
    bool WhenAtSea = false;
    /// Only in this port, with `WhenInPort`.
    std::string LocationName;
    /// A scout has found something.
    bool NeedsFind = false;
    /// At the moment in which a dock is first seen.
    bool NeedsFirstApproach = false;

    bool MeetsRequirements(const IQualityState& character) const;
    bool IsDue(const TutorialMoment& now) const;

private:
    bool AreScreensRight(const IScreenStack* screens) const;
    bool IsPlaceRight(const TutorialMoment& now) const;
};

/// All tutorials: data/Tutorials. They are looked at in this order.
class TutorialLibrary final : public Asset {
public:
    FIELDS(Asset, Tutorials)
    std::vector<Shared<Tutorial>> Tutorials;
};

}  // namespace vaylorn
