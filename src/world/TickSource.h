#pragma once

#include "engine/time/Timers.h"

namespace vaylorn {

/// The slow clock of the world: one tick for each second of game time, for all at once.
class ITickSource {
public:
    virtual ~ITickSource() = default;
    virtual Stream<Unit> Ticks() const = 0;
};

class TickSource final : public ITickSource {
public:
    TickSource() : _timer(Every(1, 1).Subscribe([this] { _ticks.Send(); })) {}
    Stream<Unit> Ticks() const override { return _ticks.AsStream(); }

private:
    Subject<> _ticks;
    Subscription _timer;
};

}  // namespace vaylorn
