#pragma once

#include "content/entities/Character.h"
#include "content/results/RuleEntry.h"

namespace vaylorn {

/// One challenge with its result.
class RequirementTermEntry : public RuleEntry {
public:
    RequirementTermEntry(const Quality& quality, int32_t level, int32_t target);
    /// A passed one; `flag` says that it could not fail.
    RequirementTermEntry(const Quality& quality, int32_t level, int32_t target, bool flag);

    int32_t TermQualityId = 0;
    int32_t TestedLevel = 0, TargetLevel = 0;
    bool IsPassed = false;
    bool CouldNotFail = false;

    Shared<TextLineViewModel> Accept(IRuleEntryVisitor& visitor) const override {
        return visitor.VisitRequirementTerm(*this);
    }
};

/// Something was paid, from up to two sources.
class CostEntry : public RuleEntry {
public:
    CostEntry(int32_t firstAmount, int32_t secondAmount, Shared<IdentifiedEntity> subject, int32_t kind);

    int32_t TotalChange = 0;
    Shared<IdentifiedEntity> CostSubject;
    int32_t FirstAmount = 0, SecondAmount = 0;
    int32_t CostKind = 0;

    Shared<TextLineViewModel> Accept(IRuleEntryVisitor& visitor) const override {
        return visitor.VisitCost(*this);
    }
    void Apply(IRuleEntryTarget* target) override;
};

/// A payment for something that is handed over once.
class CostEntryWithTarget : public CostEntry {
public:
    CostEntryWithTarget(int32_t firstAmount, int32_t secondAmount, Shared<IdentifiedEntity> subject,
                        int32_t kind, Shared<QualityAmount> target);
    Shared<QualityAmount> Target;
    void Apply(IRuleEntryTarget* target) override;
};

/// Two counters of the character rose.
class KindEntry : public RuleEntry {
public:
    explicit KindEntry(int32_t kind);
    int32_t EntryKind = 0;
    Shared<TextLineViewModel> Accept(IRuleEntryVisitor& visitor) const override {
        return visitor.VisitCost(*this);
    }
};

class TextEntry : public RuleEntry {
public:
    explicit TextEntry(std::string text, std::string qualityText = "", std::string compositeText = "",
                       std::optional<std::string> plainText = std::nullopt);
};

/// Something new is within reach.
class LinkedEntry : public RuleEntry {
public:
    explicit LinkedEntry(Shared<IdentifiedEntity> linked);
    Shared<IdentifiedEntity> Linked;
    /// 0 for what is about no quality, such as a stay at a location.
    int32_t LinkedQualityId = 0;
    Shared<TextLineViewModel> Accept(IRuleEntryVisitor& visitor) const override {
        return visitor.VisitLinked(*this);
    }
    /// Says nothing any more once it is applied to somebody who knows the thing.
    void Apply(IRuleEntryTarget* target) override;
};

class QualityValueEntry : public RuleEntry {
public:
    QualityValueEntry(const Quality& quality, Shared<Character> owner, int32_t firstValue,
                      int32_t secondValue);
    int32_t ValueQualityId = 0;
    Shared<Character> ValueOwner;
    int32_t FirstValue = 0, SecondValue = 0;
    Shared<TextLineViewModel> Accept(IRuleEntryVisitor& visitor) const override {
        return visitor.VisitQualityValue(*this);
    }
};

}  // namespace vaylorn
