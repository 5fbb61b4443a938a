#pragma once

#include "content/entities/NarrativeRuleEvaluator.h"

namespace vaylorn {

/// What becomes of whole lists of requirements and effects.
class EnumerableExtensions {
public:
    /// An absent or empty list is met by everybody. All upper bounds are tested before the first lower one.
    template <class Requirement>
    static bool AllMatchOrEmpty(const List<Shared<Requirement>>& requirements, const IQualityState* state) {
        if (!requirements) return true;
        const auto all = [&](auto test) {
            return std::all_of(requirements.begin(), requirements.end(),
                               [&](const auto& requirement) { return ((*requirement).*test)(state); });
        };
        return all(&QualityRequirement::UpperBoundHolds) && all(&QualityRequirement::LowerBoundHolds);
    }

    /// Applies those effects that are meant for this holder, and tells what they did.
    template <class Effect>
    static RuleValue CollectItemResults(const List<Shared<Effect>>& effects, IQualityState& holder) {
        RuleValue result(true);
        if (!effects) return result;
        for (const auto& effect : effects) {
            result.AppendFrom(NarrativeRuleEvaluator::SingleItemResult(holder, *effect));
        }
        return result;
    }

    /// Gives the receiver what the effect says, as far as the other has it. An effect with `EffectFlag` takes
    /// it from the other: the full amount, even if less was there.
    static void ApplyTransferEffect(const QualityEffect& effect, IQualityState& receiver,
                                    IQualityState& other, RuleValue& result);

    /// Makes the list's effect on the same quality equal to the source, or adds the source itself.
    template <class Effect>
    static void CopyIntoMatching(const List<Shared<Effect>>& effects, const Shared<Effect>& source) {
        if (const auto effect = FindForQuality(effects, source->Quality)) {
            AssignChange(*effect, *source);
        } else {
            effects.Add(source);
        }
    }

    /// The records that are about one quality, in a list of their own.
    template <class Record>
    static List<Shared<Record>> FilterByValue(const List<Shared<Record>>& records,
                                              const Shared<Quality>& quality) {
        const List<Shared<Record>> kept = records.Copy();
        kept.RemoveWhere([&](const Shared<Record>& record) { return !(record->Quality == quality); });
        return kept;
    }

    /// Reads or writes a field by its name; false when the owner has none of that name and type.
    template <class T>
    static bool TryGetAs(Described& owner, std::string_view key, T& value) {
        const T* field = static_cast<const T*>(FindField(owner, key, &fields::CopyValue<T>));
        value = field ? *field : T();
        return field;
    }
    template <class T>
    static bool TrySetAs(Described& owner, std::string_view key, const T& value) {
        T* field = static_cast<T*>(FindField(owner, key, &fields::CopyValue<T>));
        if (field) *field = value;
        return field;
    }

private:
    /// The copy function tells the field's type.
    static void* FindField(Described& owner, std::string_view key, void (*copy)(void*, const void*));
};

}  // namespace vaylorn
