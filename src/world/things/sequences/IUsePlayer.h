#pragma once

#include <functional>

#include "engine/objects/Component.h"

namespace vaylorn {

class Discovery;

/// Shows how a thing is used, and calls back when that is done.
class IUsePlayer {
public:
    using Callback = std::function<void(const Ref<Discovery>& prop, int32_t eventId)>;

    virtual ~IUsePlayer() = default;
    virtual void Play(Callback callback, const Ref<Discovery>& prop, int32_t eventId) = 0;
};

}  // namespace vaylorn
