#include "world/RandomNamePicker.h"

#include "chart/IGameConfiguration.h"
#include "chart/libraries/FixedTexts.h"
#include "engine/time/Timers.h"

namespace vaylorn {

namespace {

/// Takes names from either pool, and gives none back.
constexpr int32_t anyName = 21;

}  // namespace

void RandomNamePicker::FillPools() {
    _firstNames = NameLists::Get().FirstNames;
    _secondNames = NameLists::Get().SecondNames;
    _cooldowns.clear();
}

RandomNamePicker::Pool* RandomNamePicker::PoolOf(int32_t kind) {
    if (kind == 1) return &_firstNames;
    return kind == 2 || kind == 3 ? &_secondNames : nullptr;
}

std::string RandomNamePicker::DrawName(int32_t kind) {
    Pool* const pool = kind == anyName ? (_random.CoinFlip() ? &_firstNames : &_secondNames) : PoolOf(kind);
    if (!pool || pool->empty()) return "";
    const auto name = pool->begin() + _random.Next(static_cast<int32_t>(pool->size()));
    std::string drawn = std::move(*name);
    pool->erase(name);
    return drawn;
}

void RandomNamePicker::ReturnName(int32_t kind, const std::string& name) {
    Pool* const pool = PoolOf(kind);
    if (pool && std::find(pool->begin(), pool->end(), name) == pool->end()) pool->push_back(name);
}

std::string RandomNamePicker::KindText(int32_t kind) const {
    return Assets::Load<CategoryLabels>("texts/VesselKinds")->Get(kind);
}

bool RandomNamePicker::TryUseKind(int32_t kind) {
    if (_cooldowns.contains(kind)) return false;
    StartKindCooldown(kind);
    return true;
}

void RandomNamePicker::StartKindCooldown(int32_t kind) {
    _cooldowns[kind] =
        After(_configuration.KindCooldownSeconds).Subscribe([this, kind] { SetKindAvailable(kind); });
}

}  // namespace vaylorn
