#include "rules/session/BalanceSpender.h"

#include "engine/base/Log.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

int32_t QualityAccount::Balance() const { return _holder.GetLevel(_money); }

void QualityAccount::SetBalance(int32_t balance) { _holder.SetQualityValue(_money, balance); }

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

Shared<StampedRecord> BalanceSpender::AddRecord(Shared<Described> subject, Shared<Described> reference,
                                                std::optional<int32_t> first, std::optional<int32_t> second) {
    return _records.emplace_back(MakeShared<StampedRecord>(std::move(subject), std::move(reference), nullptr,
                                                           nullptr, first.value_or(0), second.value_or(0)));
}

Shared<StampedRecord> BalanceSpender::AddRecordFrom(const QualityRecord& source, IdPlace place) {
    if (source.Number4 > 0) {
        Log::Error("a purchase can't be noted twice");
        return nullptr;
    }
    const auto idFor = [&](IdPlace one) {
        return one == place ? std::optional(source.Quality->Id) : std::nullopt;
    };
    return AddRecord(source.RefA, source.RefB, idFor(IdPlace::First), idFor(IdPlace::Second));
}

}  // namespace vaylorn
