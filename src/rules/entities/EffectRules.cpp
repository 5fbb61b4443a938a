#include "content/CategoryCodes.h"
#include "content/entities/EnumerableExtensions.h"
#include "content/entities/Quality.h"
#include "content/results/QualityChange.h"
#include "engine/base/Log.h"

namespace vaylorn {

std::optional<int32_t> QualityEffect::ResolveUpperLimit(const IQualityState* state) const {
    return NarrativeRuleEvaluator::Resolve(state, UpperLimitExpression, UpperLimit, this);
}

std::optional<int32_t> QualityEffect::ResolveLowerLimit(const IQualityState* state) const {
    return NarrativeRuleEvaluator::Resolve(state, LowerLimitExpression, LowerLimit, this);
}

bool QualityEffect::UpperLimitHolds(const IQualityState* state) const {
    const std::optional<int32_t> limit = ResolveUpperLimit(state);
    return !limit || state->HasAtMost(Quality, *limit);
}

bool QualityEffect::LowerLimitHolds(const IQualityState* state) const {
    const std::optional<int32_t> limit = ResolveLowerLimit(state);
    return !limit || state->HasAtLeast(Quality, *limit);
}

int32_t QualityEffect::ChangeKind(int32_t level) const {
    constexpr int32_t unreported = 0;
    constexpr int32_t beyondThreshold = 4;
    if (Quality->Category == Categories::Condition) return unreported;
    if (Quality->OptionalNumber1 && *Quality->OptionalNumber1 < level) return beyondThreshold;
    return Quality->Number2;
}

Shared<QualityEffect> NarrativeRuleEvaluator::WithValues(const QualityEffect& effect,
                                                         const IQualityState* state) {
    const Shared<QualityEffect> change = effect.Clone().As<QualityEffect>();
    change->SetTo = Resolve(state, effect.SetToExpression, effect.SetTo, &effect);
    change->Amount = *Resolve(state, effect.AmountExpression, effect.Amount, &effect);
    change->SetToExpression = change->AmountExpression = std::nullopt;
    return change;
}

bool NarrativeRuleEvaluator::IsEffective(const QualityEffect& effect, const IQualityState* state) {
    if (effect.SetTo || (effect.SetToExpression && !effect.SetToExpression->empty())) return true;
    return EvaluateAmountExpression(effect, state).value_or(effect.Amount) != 0;
}

RuleValue NarrativeRuleEvaluator::SingleItemResult(IQualityState& state, const QualityEffect& effect) {
    RuleValue result;
    if (!effect.Quality) {
        Log::Error("the " + std::string(effect.ClassName()) + " " + std::to_string(effect.Id) +
                   " changes a quality that the content lacks");
        return result;
    }
    return result.AddItem(state.MatchEntry(effect));
}

void NarrativeRuleEvaluator::CollectItem(IQualityState& subject, const QualityEffect& effect,
                                         RuleValue& result) {
    result.AddItem(subject.ApplyEffect(effect));
    result.Success = true;
}

void* EnumerableExtensions::FindField(Described& owner, std::string_view key,
                                      void (*copy)(void*, const void*)) {
    struct Finder final : FieldWalker {
        Finder(std::string_view key, void (*copy)(void*, const void*)) : Key(key), Copy(copy) {}
        bool Take(std::string_view name, FieldPlace place) override {
            if (name == Key && place.Copy == Copy) Found = place.Address;
            return true;
        }
        const std::string_view Key;
        void (*const Copy)(void*, const void*);
        void* Found = nullptr;
    } finder(key, copy);
    owner.VisitFields(finder);
    return finder.Found;
}

void EnumerableExtensions::ApplyTransferEffect(const QualityEffect& effect, IQualityState& receiver,
                                               IQualityState& other, RuleValue& result) {
    if (effect.SetTo) return;
    const auto change = [&](int32_t amount) {
        QualityEffect made(effect.Quality, amount);
        made.LowerLimit = effect.LowerLimit;
        made.UpperLimit = effect.UpperLimit;
        return made;
    };
    const int32_t amount = std::min(effect.Amount, other.GetEffectiveLevel(effect.Quality));
    if (amount < 1) return;
    const bool isDebited = effect.EffectFlag;
    if (isDebited && !NarrativeRuleEvaluator::CanApply(effect, &other)) return;
    NarrativeRuleEvaluator::CollectItem(receiver, change(amount), result);
    if (isDebited) result.AddSecondItem(other.ApplyEffect(change(-effect.Amount)));
}

}  // namespace vaylorn
