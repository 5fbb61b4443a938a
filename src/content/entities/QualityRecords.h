#pragma once

#include "content/entities/IdentifiedEntity.h"

namespace vaylorn {

class IQualityState;
class Quality;

/// Base of every record that is about one quality.
class QualityReference : public IdentifiedEntity {
public:
    ENTITY_DECLARED

    Shared<vaylorn::Quality> Quality;
    /// The storylet that it stands in, if it does: errors name it.
    int32_t StoryletId = 0;

    /// Throws `NullReference` without a quality.
    const std::optional<std::string>& QualityName() const;
};

/// A quality with a number: a level, or a change of it.
class QualityAmount : public QualityReference {
public:
    ENTITY_DECLARED

    int32_t Amount = 0;
};

/// A condition on the level of one quality. Both bounds are inclusive; an absent one does not restrict.
class QualityRequirement : public QualityReference {
public:
    ENTITY_DECLARED

    std::optional<int32_t> LowerBound, UpperBound;
    /// Take the place of the fixed bounds while they give a value.
    std::optional<std::string> LowerBoundExpression, UpperBoundExpression;

    /// The upper bound is tested first; without bounds it holds for everybody, and for nobody.
    bool IsSatisfied(const IQualityState* state) const {
        return UpperBoundHolds(state) && LowerBoundHolds(state);
    }
    bool UpperBoundHolds(const IQualityState* state) const;
    bool LowerBoundHolds(const IQualityState* state) const;
    std::optional<int32_t> ResolveUpperBound(const IQualityState* state) const;
    std::optional<int32_t> ResolveLowerBound(const IQualityState* state) const;
};

/// A change of one quality: by `Amount`, or to the level `SetTo`.
class QualityEffect : public QualityAmount {
public:
    ENTITY_DECLARED

    QualityEffect() = default;
    QualityEffect(Shared<vaylorn::Quality> quality, int32_t amount);

    /// The character also puts the quality on, if it is held afterwards.
    bool EffectFlag = false;
    /// The effect applies only at levels within these limits, ends included.
    std::optional<int32_t> LowerLimit, UpperLimit;
    std::optional<std::string> LowerLimitExpression, UpperLimitExpression;
    std::optional<int32_t> SetTo;
    /// Take the place of `SetTo` and `Amount` while they give a value.
    std::optional<std::string> SetToExpression, AmountExpression;
    /// What the held quality carries along afterwards; only journal entries do. A status has the first from
    /// whoever gives it.
    Shared<vaylorn::Quality> SecondQuality;
    std::optional<int32_t> CarriedNumber;
    std::optional<std::string> CarriedText;

    /// Both limits allow the effect at the present level.
    bool LimitsHold(const IQualityState* state) const {
        return LowerLimitHolds(state) && UpperLimitHolds(state);
    }
    bool LowerLimitHolds(const IQualityState* state) const;
    bool UpperLimitHolds(const IQualityState* state) const;
    std::optional<int32_t> ResolveLowerLimit(const IQualityState* state) const;
    std::optional<int32_t> ResolveUpperLimit(const IQualityState* state) const;
    /// The code under which a change to this level is reported.
    virtual int32_t ChangeKind(int32_t level) const;
};

}  // namespace vaylorn
