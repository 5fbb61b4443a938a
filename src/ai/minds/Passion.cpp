#include "ai/minds/Passion.h"

namespace vaylorn {

int32_t Passion::GetWeight(AiMeasureContext& context) const {
    return TacticModifier::Apply(BaseWeight, Modifiers, context);
}

float Passion::Score(AiMeasureContext& context) const {
    if (Tethered && Distance(context.TargetPoint.XY(), context.HomePosition.XY()) > HomeRadius) return -1;
    return LocusMeasures.empty() ? 0 : AiWeightedMeasure::MeanScore(LocusMeasures, context);
}

}  // namespace vaylorn
