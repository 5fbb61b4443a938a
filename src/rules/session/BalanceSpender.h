#pragma once

#include "content/entities/RuntimeRecords.h"
#include "content/results/RuleEntries.h"

namespace vaylorn {

class SessionStateModel;

/// An account that payments are taken from: the purse of a character.
class IBalanceAccount {
public:
    virtual ~IBalanceAccount() = default;
    virtual int32_t Balance() const = 0;
    virtual void SetBalance(int32_t balance) = 0;
};

/// The level of a quality, the character's money, as an account.
class QualityAccount final : public IBalanceAccount {
public:
    QualityAccount(SessionStateModel& holder, Shared<Quality> money)
        : _holder(holder), _money(std::move(money)) {}

    int32_t Balance() const override;
    void SetBalance(int32_t balance) override;

private:
    SessionStateModel& _holder;
    Shared<Quality> _money;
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

    /// Notes a purchase with the present time.
    Shared<StampedRecord> AddRecord(Shared<Described> subject, Shared<Described> reference,
                                    std::optional<int32_t> first = {}, std::optional<int32_t> second = {});
    /// Notes the purchase of a thing, with the id of its quality in one of the two places or in none.
    /// Nothing, and an error in the log, for one that is counted already.
    enum class IdPlace { None, First, Second };
    Shared<StampedRecord> AddRecordFrom(const QualityRecord& source, IdPlace place = IdPlace::None);
    const std::vector<Shared<StampedRecord>>& Records() const { return _records; }

private:
    Shared<CostEntry> PayFor(int32_t amount, int32_t kind, Shared<QualityAmount> target);

    IBalanceAccount& _account;
    Shared<IdentifiedEntity> _owner;
    std::vector<Shared<StampedRecord>> _records;
};

}  // namespace vaylorn
