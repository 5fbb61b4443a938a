#pragma once

#include <string>
#include <vector>

#include "engine/base/Tracked.h"

namespace vaylorn {

/// Something that may be cleared away when nobody is near.
class IMaintained {
public:
    virtual ~IMaintained() = default;
    virtual std::string MaintenanceName() const = 0;
    virtual void Finish() = 0;
};

/// Clears its entries away, at most once in five minutes.
class MaintenanceRegistry {
public:
    static constexpr float CooldownSeconds = 300;

    static inline std::vector<Ref<IMaintained>> Entries;
    static inline bool IsIdle = true;

    /// Each at most once, and only those with a name.
    static void Register(const Ref<IMaintained>& entry);
    static void StartCooldown();
};

}  // namespace vaylorn
