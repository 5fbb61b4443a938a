#include "content/entities/QualityRecords.h"

#include "content/entities/Quality.h"

namespace vaylorn {

DEFINE_FIELDS(QualityReference, IdentifiedEntity, Quality)
DEFINE_FIELDS(QualityAmount, QualityReference, Amount)
DEFINE_FIELDS(QualityRequirement, QualityReference, LowerBound, UpperBound, LowerBoundExpression,
              UpperBoundExpression)
DEFINE_FIELDS(QualityEffect, QualityAmount, EffectFlag, UpperLimitExpression, LowerLimit, UpperLimit,
              SetToExpression, AmountExpression, LowerLimitExpression, SetTo, SecondQuality, CarriedNumber,
              CarriedText)

const std::optional<std::string>& QualityReference::QualityName() const { return Quality->Name; }

QualityEffect::QualityEffect(Shared<vaylorn::Quality> quality, int32_t amount) {
    Quality = std::move(quality);
    Amount = amount;
}

}  // namespace vaylorn
