#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/Component.h"

namespace vaylorn {

/// The components whose class overrides one per-frame callback, in the order in which they get it.
class CallbackList {
public:
    explicit CallbackList(void (Component::*callback)()) : _callback(callback) {}

    /// Has its turn from the next run on.
    void Add(Component& component) { _arriving.push_back({&component, component._onCount}); }
    void Run();
    /// Forgets those that were switched off or destroyed; before their memory is freed.
    void Purge();
    void Clear();

private:
    struct Entry {
        Component* Target;
        uint32_t OnCount;
        bool IsCurrent() const { return Target->IsAlive() && Target->_isOn && Target->_onCount == OnCount; }
    };
    void TakeIn();

    void (Component::*_callback)();
    std::vector<Entry> _entries;
    std::vector<Entry> _arriving;
};

}  // namespace vaylorn
