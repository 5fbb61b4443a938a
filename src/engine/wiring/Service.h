#pragma once

#include "engine/wiring/Container.h"

namespace vaylorn {

/// A service that its owner takes from the container; null until then.
template <class T>
class Service final : ServiceMember {
public:
    explicit Service(Wired* owner)
        : ServiceMember(*owner, [](Container& services) -> void* { return &services.Resolve<T>(); }) {}

    T* operator->() const { return static_cast<T*>(_service); }
    operator T*() const { return static_cast<T*>(_service); }
};

}  // namespace vaylorn
