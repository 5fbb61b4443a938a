#include "ai/minds/Tactic.h"

namespace vaylorn {

int32_t Tactic::Score(AiMeasureContext& context) const {
    return TacticModifier::Apply(BaseWeight, Modifiers, context);
}

float Tactic::GetMeasureScore(AiMeasureContext& context) const {
    return AiWeightedMeasure::MeanScore(Measures, context);
}

TacticSelector::Scores TacticSelector::ScoreAll(const std::vector<Ref<Tactic>>& tactics,
                                                AiMeasureContext& context) {
    Scores scores;
    for (const Ref<Tactic>& tactic : tactics) scores.emplace_back(tactic->Score(context), tactic);
    return scores;
}

Ref<Tactic> TacticSelector::Pick(const std::vector<Ref<Tactic>>& tactics, AiMeasureContext& context) {
    return _random.PickWeighted(ScoreAll(tactics, context)).value_or(nullptr);
}

}  // namespace vaylorn
