#pragma once

#include "world/TickSource.h"

namespace vaylorn {

/// Seconds that a test counts itself.
struct HandClock : ITickSource {
    Subject<> Beat;
    Stream<Unit> Ticks() const override { return Beat.AsStream(); }
};

}  // namespace vaylorn
