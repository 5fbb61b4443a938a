#pragma once

#include <string>
#include <vector>

#include "content/results/RuleEntry.h"

namespace vaylorn {

/// What a rule did: whether it succeeded, and an entry for everything that happened.
class RuleValue {
public:
    using Entries = std::vector<Shared<RuleEntry>>;

    explicit RuleValue(bool success = false) : Success(success) {}

    bool Success = false;
    bool ChallengePassed = false;
    /// For the acting character, and for the other side of an exchange.
    Entries Items, SecondItems;

    /// These take no absent entry, and give the result itself.
    RuleValue& AddItem(Shared<RuleEntry> entry);
    RuleValue& AddSecondItem(Shared<RuleEntry> entry);
    RuleValue& InsertItemAtFront(Shared<RuleEntry> entry);
    RuleValue& InsertSecondItemAtFront(Shared<RuleEntry> entry);
    /// Takes over the other's entries, not its flags.
    RuleValue& AppendFrom(const RuleValue& other);
    /// The same in front of its own entries: the other's last one comes first.
    RuleValue& PrependFrom(const RuleValue& other);

    std::string JoinItemTexts() const;
    std::string JoinSecondItemTexts() const;
};

}  // namespace vaylorn
