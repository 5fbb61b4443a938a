#pragma once

#include "content/entities/EnumerableExtensions.h"
#include "content/entities/Quality.h"

// What all entities with effects or requirements do with those lists. An element belongs to its quality: a
// list holds one for each.

namespace vaylorn {

/// The same elements, seen as their base class.
template <class Base, class T>
List<Shared<Base>> ViewAs(const List<Shared<T>>& list) {
    return List<Shared<Base>>(std::vector<Shared<Base>>(list.begin(), list.end()));
}

/// A copy of the same class; none of none.
template <class T>
Shared<T> CloneAs(const Shared<T>& entity) {
    return entity ? entity->Clone().template As<T>() : nullptr;
}

/// A new element about the quality.
template <class T>
Shared<T> NewForQuality(const Shared<Quality>& quality) {
    Shared<T> element = MakeShared<T>();
    element->Quality = quality;
    return element;
}

template <class T>
Shared<T> FindForQuality(const List<Shared<T>>& list, const Shared<Quality>& quality) {
    const auto found = std::find_if(list.begin(), list.end(),
                                    [&](const Shared<T>& element) { return element->Quality == quality; });
    return found == list.end() ? nullptr : *found;
}

/// An amount of 0 that carries nothing else: setting it takes an effect away.
bool IsEmptyChange(const QualityEffect& effect);
/// Everything but the identity of `effect` and its quality.
void AssignChange(QualityEffect& effect, const QualityEffect& change);

/// A change that applies only between two levels, may set the level outright, and may put the quality on.
inline QualityEffect EffectWith(const Shared<Quality>& quality, int32_t amount,
                                std::optional<int32_t> lowerLimit, std::optional<int32_t> upperLimit,
                                std::optional<int32_t> setTo, bool putsOn) {
    QualityEffect effect(quality, amount);
    effect.LowerLimit = lowerLimit;
    effect.UpperLimit = upperLimit;
    effect.SetTo = setTo;
    effect.EffectFlag = putsOn;
    return effect;
}

/// Makes the list's effect on the quality of `change` equal to it: changes it, adds it, or takes it out when
/// the change is empty.
template <class T>
void SetEffect(const List<Shared<T>>& effects, const QualityEffect& change) {
    Shared<T> effect = FindForQuality(effects, change.Quality);
    if (!effect) {
        effect = NewForQuality<T>(change.Quality);
        effects.Add(effect);
    } else if (IsEmptyChange(change)) {
        effects.RemoveWhere([&](const Shared<T>& other) { return other.TryGet() == effect.TryGet(); });
    }
    AssignChange(*effect, change);
}

/// The requirement on the quality, changed or added.
template <class T>
Shared<T> SetRequirement(const List<Shared<T>>& requirements, const Shared<Quality>& quality,
                         std::optional<int32_t> lowerBound, std::optional<int32_t> upperBound) {
    Shared<T> requirement = FindForQuality(requirements, quality);
    if (!requirement) {
        requirement = NewForQuality<T>(quality);
        requirements.Add(requirement);
    }
    requirement->LowerBound = lowerBound;
    requirement->UpperBound = upperBound;
    return requirement;
}

/// Takes out whatever is about the quality of that id.
template <class T>
bool RemoveMatching(const List<Shared<T>>& list, int32_t qualityId) {
    list.RemoveWhere([&](const Shared<T>& element) { return element->Quality->Id == qualityId; });
    return true;
}

/// The first effect on the quality of that id. `value` 0 takes any; others only one that changes something.
template <class T>
Shared<T> FindMatching(const List<Shared<T>>& effects, int32_t qualityId, int32_t value) {
    const auto found = std::find_if(effects.begin(), effects.end(), [&](const Shared<T>& effect) {
        return effect->Quality->Id == qualityId && (value == 0 || !IsEmptyChange(*effect));
    });
    return found == effects.end() ? nullptr : *found;
}

/// Mixed into entities with a list `Effects`; all but reading needs the list to be there.
template <class Entity>
class EffectOwner {
public:
    List<Shared<QualityEffect>> GetEffects() const { return ViewAs<QualityEffect>(Self().Effects); }
    /// Every element in a list of its own.
    auto ProjectEffects() const { return Self().Effects.Copy(); }
    auto FindEffect(const IdentifiedEntity& quality, int32_t value = 1) const {
        return FindMatching(Self().Effects, quality.Id, value);
    }
    void AddEffect(const Shared<Quality>& quality, int32_t amount) const {
        SetEffect(Self().Effects, QualityEffect(quality, amount));
    }
    /// Takes what `EffectWith` does.
    void AddEffectWith(const auto&... values) const { SetEffect(Self().Effects, EffectWith(values...)); }
    bool RemoveEffects(int32_t qualityId) const { return RemoveMatching(Self().Effects, qualityId); }
    /// Applies the effects that are meant for this holder, and tells what they did.
    RuleValue CollectEffectResults(IQualityState& holder) const {
        return EnumerableExtensions::CollectItemResults(Self().Effects, holder);
    }

private:
    const Entity& Self() const { return static_cast<const Entity&>(*this); }
};

/// Mixed into entities with a list `Requirements`.
template <class Entity>
class RequirementOwner {
public:
    List<Shared<QualityRequirement>> GetRequirements() const {
        return ViewAs<QualityRequirement>(Self().Requirements);
    }
    auto SetRequirement(const Shared<Quality>& quality, std::optional<int32_t> lowerBound,
                        std::optional<int32_t> upperBound) const {
        return vaylorn::SetRequirement(Self().Requirements, quality, lowerBound, upperBound);
    }
    bool RemoveRequirements(int32_t qualityId) const {
        return RemoveMatching(Self().Requirements, qualityId);
    }
    /// Without requirements everybody meets them.
    bool RequirementsMet(const IQualityState* subject) const {
        return EnumerableExtensions::AllMatchOrEmpty(Self().Requirements, subject);
    }

private:
    const Entity& Self() const { return static_cast<const Entity&>(*this); }
};

}  // namespace vaylorn
