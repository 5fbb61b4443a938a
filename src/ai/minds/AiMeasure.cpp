#include "ai/minds/AiMeasure.h"

#include "ai/agents/AgentController.h"
#include "engine/physics/Physics.h"
#include "presentation/GameUtilities.h"
#include "presentation/ObjectTags.h"
#include "world/vessel/IPlayerVessel.h"

namespace vaylorn {

namespace {

/// Somebody this near to the exclusion point stands in the agent's own place.
constexpr float ownReach = 4;

Vec3F PlaceOf(const Ref<GameObject>& object) { return object->GetTransform().WorldPosition(); }

using Quantity = float (*)(const AiMeasureContext&);
const std::unordered_map<AiQuantity, Quantity> quantities = {
    {AiQuantity::TargetDistance, [](auto& at) { return Distance(at.TargetPoint, at.OwnPosition); }},
    {AiQuantity::TargetToNearestOther,
     [](auto& at) { return Distance(at.TargetPoint, PlaceOf(at.NearestOther)); }},
    {AiQuantity::TargetToThird, [](auto& at) { return Distance(at.TargetPoint, PlaceOf(at.ThirdObject)); }},
    {AiQuantity::FacingTarget, [](auto& at) { return AiMeasure::Angle(at.OwnObject, at.TargetPoint); }},
    {AiQuantity::FacedByTarget, [](auto& at) { return AiMeasure::Angle(at.Target, at.OwnPosition); }},
    {AiQuantity::Health, [](auto& at) { return static_cast<float>(at.HealthPercent); }},
    {AiQuantity::LineOfSight,
     [](auto& at) {
         return AiMeasure::HasLineOfSight(at.TargetPoint, at.OwnPosition, at.SightExclusionPoint) ? 1.0f
                                                                                                  : 0.0f;
     }},
    {AiQuantity::WithoutRam, [](auto& at) { return at.WithoutRam; }},
    {AiQuantity::WithoutCharge, [](auto& at) { return at.WithoutCharge; }},
    {AiQuantity::TargetToHome, [](auto& at) { return Distance(at.TargetPoint, at.HomePosition); }},
    {AiQuantity::PlayerNoticed, [](auto& at) { return at.PlayerNoticed; }},
    {AiQuantity::JudgeFacingTarget, [](auto& at) { return AiMeasure::Angle(at.Judge, at.TargetPoint); }},
    {AiQuantity::JudgeToTarget, [](auto& at) { return Distance(PlaceOf(at.Judge), at.TargetPoint); }},
    {AiQuantity::OwnHealth,
     [](auto& at) { return static_cast<float>(AiMeasure::HealthPercent(at.OwnObject)); }}};

bool IsUnbounded(float bound) { return TruncateToInt(bound) == -1; }

}  // namespace

const Ref<GameObject>& AiMeasureContext::FindNearestOther() {
    if (const auto agent = std::exchange(NearestOtherFinder, nullptr))
        NearestOther = agent->NearestOtherAgent();
    return NearestOther;
}

AiMeasure AiMeasure::Never() {
    AiMeasure measure;
    measure.Kind = AiQuantity::None;
    measure.Upper = -1;
    return measure;
}

float AiMeasure::Evaluate(AiMeasureContext& context) const {
    if (context.Target) context.TargetPoint = PlaceOf(context.Target);
    if (context.OwnObject) context.OwnPosition = PlaceOf(context.OwnObject);
    if (Kind == AiQuantity::TargetToNearestOther && !context.FindNearestOther()) return 0;
    if (Kind == AiQuantity::TargetToThird && !context.ThirdObject) return 0;
    const auto quantity = quantities.find(Kind);
    return quantity == quantities.end() ? 0 : quantity->second(context);
}

bool AiMeasure::InRange(float value) const {
    return (IsUnbounded(Upper) || value <= Upper) && (IsUnbounded(Lower) || value >= Lower);
}

bool AiMeasure::Test(AiMeasureContext& context) const {
    return Kind != AiQuantity::None && InRange(Evaluate(context));
}

bool AiMeasure::TestAll(const std::vector<AiMeasure>& measures, AiMeasureContext& context) {
    return std::all_of(measures.begin(), measures.end(),
                       [&](const AiMeasure& measure) { return measure.Test(context); });
}

float AiMeasure::Angle(const Ref<GameObject>& object, Vec3F point) {
    if (!object) return 0;
    return AngleBetween(object->GetTransform().Up(), (point - PlaceOf(object)).XY());
}

bool AiMeasure::HasLineOfSight(Vec3F from, Vec3F to, const std::optional<Vec3F>& exclusion) {
    // Areas and other triggers are no obstacles.
    const Physics::TriggerScope solidOnly(false);
    const Vec2F way = (to - from).XY();
    Scratch<CastHit> hits = Physics::RaycastAll(from.XY(), way, way.Length());
    const auto placeOf = [](const CastHit& hit) { return hit.Collider->GetTransform().WorldPosition(); };
    if (hits.size() > 1 && exclusion) {
        const auto own = std::find_if(hits.begin(), hits.end(), [&](const CastHit& hit) {
            return Approximately(placeOf(hit), *exclusion);
        });
        if (own != hits.end()) hits.erase(own);
        if (hits.size() > 1 && Distance(placeOf(hits[0]), *exclusion) < ownReach)
            hits.erase(hits.begin() + 1);
    }
    if (hits.size() > 1 && Approximately(placeOf(hits[0]), from)) hits.erase(hits.begin() + 1);
    return hits.size() == 1;
}

int32_t AiMeasure::HealthPercent(const Ref<GameObject>& object) {
    if (!object) return 0;
    if (GameUtilities::HasTag(object, tags::Player)) {
        const Ref<IPlayerVessel> vessel = object->Get<IPlayerVessel>();
        return vessel ? vessel->HullPercent() : 0;
    }
    const Ref<AgentController> agent = object->Get<AgentController>();
    return agent ? agent->GetPercent() : 0;
}

float AiWeightedMeasure::Score(AiMeasureContext& context) const {
    const float distance = std::abs(Evaluate(context) - Centre());
    // Without a width only the centre itself counts.
    const float nearness = distance == 0 ? 1 : Clamp01(1 - distance / std::abs(Width()));
    return Weight >= 0 ? Weight * nearness : -Weight * (1 - nearness);
}

float AiWeightedMeasure::MeanScore(const std::vector<AiWeightedMeasure>& measures,
                                   AiMeasureContext& context) {
    float sum = 0;
    float weight = 0;
    for (const AiWeightedMeasure& measure : measures) {
        sum += measure.Score(context);
        weight += std::abs(measure.Weight);
    }
    return sum / weight;
}

int32_t TacticModifier::Apply(int32_t weight, const std::vector<TacticModifier>& modifiers,
                              AiMeasureContext& context) {
    for (const TacticModifier& modifier : modifiers) {
        if (!modifier.Condition.Test(context)) continue;
        weight = static_cast<int32_t>(static_cast<int64_t>(weight) * modifier.Factor);
    }
    return weight;
}

}  // namespace vaylorn
