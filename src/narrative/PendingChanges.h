#pragma once

#include "narrative/viewmodels/LineViewModels.h"

namespace vaylorn {

/// What rules did and no screen has told yet.
class IPendingChangeQueue {
public:
    using Entries = std::vector<Shared<RuleEntry>>;
    using Lines = std::vector<Shared<TextLineViewModel>>;

    virtual ~IPendingChangeQueue() = default;
    virtual void Add(Shared<RuleEntry> entry) = 0;
    virtual void Clear() = 0;
    virtual Entries TakeAll() = 0;
    /// Entries without a line are left out.
    virtual Lines CreateViewModels(IRuleEntryVisitor& text) const = 0;
    virtual Lines CreateViewModelsAndClear(IRuleEntryVisitor& text) = 0;
    /// The last one first.
    virtual Lines TakeChallengeLines(IRuleEntryVisitor& text) = 0;
};

class QualityChangeReporterHost final : public IPendingChangeQueue {
public:
    void Add(Shared<RuleEntry> entry) override { _pending.push_back(std::move(entry)); }
    void Clear() override { _pending.clear(); }
    Entries TakeAll() override { return std::exchange(_pending, {}); }
    Lines CreateViewModels(IRuleEntryVisitor& text) const override;
    Lines CreateViewModelsAndClear(IRuleEntryVisitor& text) override;
    Lines TakeChallengeLines(IRuleEntryVisitor& text) override;

private:
    Entries _pending;
};

}  // namespace vaylorn
