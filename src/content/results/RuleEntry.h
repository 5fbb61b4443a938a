#pragma once

#include <optional>
#include <string>

#include "engine/base/Shared.h"

namespace vaylorn {

class CounterEntry;
class EntityEntry;
class IdentifiedEntity;
class LinkedEntry;
class PlainEntry;
class Quality;
class QualityChangeEntry;
class QualityValueEntry;
class RequirementTermEntry;
class RuleEntry;
class TextLineViewModel;

/// Makes something of each entry by its kind; the texts of the game make lines for the screen.
class IRuleEntryVisitor {
public:
    virtual ~IRuleEntryVisitor() = default;
    virtual Shared<TextLineViewModel> VisitText(const RuleEntry& entry) = 0;
    virtual Shared<TextLineViewModel> VisitQualityChange(const QualityChangeEntry& entry) = 0;
    virtual Shared<TextLineViewModel> VisitEntity(const EntityEntry& entry) = 0;
    virtual Shared<TextLineViewModel> VisitCounter(const CounterEntry& entry) = 0;
    virtual Shared<TextLineViewModel> VisitPlain(const PlainEntry& entry) = 0;
    virtual Shared<TextLineViewModel> VisitRequirementTerm(const RequirementTermEntry& entry) = 0;
    /// Costs and gains that explain themselves by their text.
    virtual Shared<TextLineViewModel> VisitCost(const RuleEntry& entry) = 0;
    virtual Shared<TextLineViewModel> VisitQualityValue(const QualityValueEntry& entry) = 0;
    virtual Shared<TextLineViewModel> VisitLinked(const LinkedEntry& entry) = 0;
};

/// Whoever can take an entry over and repeat what it tells.
class IRuleEntryTarget {
public:
    virtual ~IRuleEntryTarget() = default;
    virtual void HandleEntry(const RuleEntry& entry) = 0;
    virtual int32_t& Counter(std::string_view key) = 0;
    virtual bool IsKnown(const IdentifiedEntity& linked) const = 0;
};

/// One thing that a rule did, for the result and for the screen.
class RuleEntry {
public:
    RuleEntry() = default;
    explicit RuleEntry(const Quality& quality) { InitFrom(quality); }
    virtual ~RuleEntry() = default;

    std::optional<std::string> Text;
    Shared<IdentifiedEntity> Subject;
    /// Name, description and contents of the quality that the entry is about.
    std::string CompositeText;
    std::optional<std::string> Note;
    /// Image name of that quality's icon.
    std::optional<std::string> QualityText;
    std::optional<std::string> PlainTextOverride;
    std::optional<std::string> Emphasis;
    std::optional<int32_t> QualityId;

    void InitFrom(const Quality& quality);
    /// The text without markup.
    std::string PlainText() const;
    std::string DecoratedText() const;
    std::string NoteText() const;

    virtual Shared<TextLineViewModel> Accept(IRuleEntryVisitor& visitor) const {
        return visitor.VisitText(*this);
    }
    /// Does it again for somebody else.
    virtual void Apply(IRuleEntryTarget*) {}
};

/// Something happened to an entity: a place was entered.
class EntityEntry : public RuleEntry {
public:
    explicit EntityEntry(const IdentifiedEntity& entity);
    int32_t EntityId = 0;
    Shared<TextLineViewModel> Accept(IRuleEntryVisitor& visitor) const override {
        return visitor.VisitEntity(*this);
    }
};

/// A counter was raised.
class CounterEntry : public RuleEntry {
public:
    /// Where `Apply` counts.
    static constexpr std::string_view CounterKey = "actions";

    CounterEntry(int32_t value, int32_t amount) : Value(value), Amount(amount) {}
    /// Before the change.
    int32_t Value = 0;
    int32_t Amount = 0;
    Shared<TextLineViewModel> Accept(IRuleEntryVisitor& visitor) const override {
        return visitor.VisitCounter(*this);
    }
    void Apply(IRuleEntryTarget* target) override;
};

class PlainEntry : public RuleEntry {
public:
    Shared<TextLineViewModel> Accept(IRuleEntryVisitor& visitor) const override {
        return visitor.VisitPlain(*this);
    }
};

}  // namespace vaylorn
