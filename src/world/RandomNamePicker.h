#pragma once

#include <map>

#include "engine/base/Random.h"
#include "engine/reactive/Subscription.h"

namespace vaylorn {

class IGameConfiguration;

/// Names for vessels and other strangers, and what each kind of them is called. A name is drawn once, until
/// it is given back.
class IRandomNamePicker {
public:
    virtual ~IRandomNamePicker() = default;

    virtual void FillPools() = 0;
    /// **Takes the name out of its pool.** Empty when none is left, or for a kind without names.
    virtual std::string DrawName(int32_t kind) = 0;
    virtual void ReturnName(int32_t kind, const std::string& name) = 0;
    virtual std::string KindText(int32_t kind) const = 0;
    /// **Asking starts the cooldown**: true once, and then not before it is over.
    virtual bool TryUseKind(int32_t kind) = 0;
    virtual void StartKindCooldown(int32_t kind) = 0;
    virtual void SetKindAvailable(int32_t kind) = 0;
};

class RandomNamePicker final : public IRandomNamePicker {
public:
    RandomNamePicker(IGameConfiguration& configuration, IRandomSource& random)
        : _configuration(configuration), _random(random) {}

    void FillPools() override;
    std::string DrawName(int32_t kind) override;
    void ReturnName(int32_t kind, const std::string& name) override;
    std::string KindText(int32_t kind) const override;
    bool TryUseKind(int32_t kind) override;
    void StartKindCooldown(int32_t kind) override;
    void SetKindAvailable(int32_t kind) override { _cooldowns.erase(kind); }

private:
    using Pool = std::vector<std::string>;
    Pool* PoolOf(int32_t kind);

    IGameConfiguration& _configuration;
    IRandomSource& _random;
    /// Of kinds that can't be used now.
    std::map<int32_t, Subscription> _cooldowns;
    Pool _firstNames, _secondNames;
};

}  // namespace vaylorn
