#pragma once

#include "rules/results/RuleEntries.h"

namespace vaylorn {

/// An account that payments are taken from: the purse of a character.
class IBalanceAccount {
public:
    virtual ~IBalanceAccount() = default;
    virtual int32_t Balance() const = 0;
    virtual void SetBalance(int32_t balance) = 0;
};

struct SpendRecord {
    int32_t Refund = 0;
    int32_t Spent = 0;
};

/// Pays from an account and tells of it; never more than is there.
class BalanceSpender {
public:
    /// `owner` is named in the entries.
    BalanceSpender(IBalanceAccount& account, Shared<IdentifiedEntity> owner)
        : _account(account), _owner(std::move(owner)) {}

    int32_t Balance() const { return _account.Balance(); }
    bool CanAfford(int32_t amount) const { return Balance() >= amount; }
    /// Nothing for an amount below 1.
    SpendRecord Spend(int32_t amount);

    /// These give nothing, and spend nothing, when the balance is too low.
    Shared<CostEntry> Pay(int32_t amount, Shared<QualityAmount> target) {
        return PayFor(amount, 1, std::move(target));
    }
    Shared<CostEntry> PaySpecial(int32_t amount, Shared<QualityAmount> target) {
        return PayFor(amount, 23, std::move(target));
    }
    Shared<CostEntry> PayAs(int32_t amount, int32_t kind);

private:
    Shared<CostEntry> PayFor(int32_t amount, int32_t kind, Shared<QualityAmount> target);

    IBalanceAccount& _account;
    Shared<IdentifiedEntity> _owner;
};

}  // namespace vaylorn
