#include "rules/holders/BalanceSpender.h"

namespace vaylorn {

SpendRecord BalanceSpender::Spend(int32_t amount) {
    if (amount < 1) return {};
    _account.SetBalance(Balance() - amount);
    return {0, amount};
}

Shared<CostEntry> BalanceSpender::PayAs(int32_t amount, int32_t kind) {
    if (!CanAfford(amount)) return nullptr;
    const SpendRecord record = Spend(amount);
    return MakeShared<CostEntry>(record.Refund, record.Spent, _owner, kind);
}

Shared<CostEntry> BalanceSpender::PayFor(int32_t amount, int32_t kind, Shared<QualityAmount> target) {
    if (!CanAfford(amount)) return nullptr;
    const SpendRecord record = Spend(amount);
    return MakeShared<CostEntryWithTarget>(record.Refund, record.Spent, _owner, kind, std::move(target));
}

}  // namespace vaylorn
