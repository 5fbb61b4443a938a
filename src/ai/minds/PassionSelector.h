#pragma once

#include "ai/minds/Passion.h"
#include "ai/navigation/AiNavNode.h"
#include "engine/base/Random.h"

namespace vaylorn {

class AiLocationRegistry;
class ICharacterProvider;
class IRegionDataLookup;
class IVesselProvider;

/// Chooses what an agent wants, and where it goes for that.
class PassionSelector {
public:
    PassionSelector(IVesselProvider& vessels, ICharacterProvider& characters, AiLocationRegistry& locations,
                    IRandomSource& random, IRegionDataLookup& regions)
        : _vessels(vessels),
          _characters(characters),
          _locations(locations),
          _random(random),
          _regions(regions) {}

    /// By chance, in proportion to the weights; empty when none weighs anything.
    Ref<Passion> ChoosePassion(const std::vector<Ref<Passion>>& passions, AiMeasureContext& context);
    /// Empty when the passion leads nowhere.
    Ref<AiNavNode> ChooseLocus(const Passion& passion, AiMeasureContext& context);

private:
    Ref<AiNavNode> ChooseNodeLocus(const Passion& passion, AiMeasureContext& context);
    Ref<AiNavNode> ChooseZoneLocus(const Passion& passion);
    Ref<AiNavNode> DrawNode(const Passion& passion, const AiMeasureContext& context);
    std::vector<Vec2F> FindZonePoints(const Passion& passion);

    IVesselProvider& _vessels;
    ICharacterProvider& _characters;
    AiLocationRegistry& _locations;
    IRandomSource& _random;
    IRegionDataLookup& _regions;
};

}  // namespace vaylorn
