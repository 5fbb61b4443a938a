#pragma once

#include "engine/time/Timers.h"

namespace vaylorn {

/// The slow clock of the world: one tick for each second of game time, for all at once.
class ITickSource {
public:
    virtual ~ITickSource() = default;
    virtual Stream<Unit> Ticks() const = 0;

    /// Each listener counts from when it begins to listen.
    Stream<Unit> EveryNthTick(size_t count) const {
        if (count == 0) throw InvalidArgument("a period has one tick at least");
        return Ticks().Where([count, passed = size_t(0)](Unit) mutable { return ++passed % count == 0; });
    }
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
