#include "presentation/runtime/MaintenanceRegistry.h"

#include <algorithm>

#include "engine/time/Timers.h"

namespace vaylorn {

void MaintenanceRegistry::Register(const Ref<IMaintained>& entry) {
    if (!entry || entry->MaintenanceName().empty()) return;
    if (std::find(Entries.begin(), Entries.end(), entry) == Entries.end()) Entries.push_back(entry);
}

void MaintenanceRegistry::StartCooldown() {
    if (!IsIdle) return;
    IsIdle = false;
    const std::vector<Ref<IMaintained>> entries(Entries.rbegin(), Entries.rend());
    for (const Ref<IMaintained>& entry : entries) {
        if (entry) entry->Finish();
    }
    std::erase_if(Entries, [](const Ref<IMaintained>& entry) { return !entry; });
    static Subscription cooldown;
    cooldown = After(CooldownSeconds).Subscribe([] { IsIdle = true; });
}

}  // namespace vaylorn
