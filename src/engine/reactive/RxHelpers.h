#pragma once

#include "engine/reactive/Stream.h"

namespace vaylorn {

/// Actions for the two values of a flag's stream; they run each time the value comes.
class RxHelpers {
public:
    template <class Flags>
    static Subscription WhereSelect(const Flags& flags, std::function<void()> action, bool value,
                                    const CodeLine& line = CodeLine::current()) {
        return flags.Subscribe(
            [action = std::move(action), value](bool sent) {
                if (sent == value) action();
            },
            {}, {}, line);
    }
    /// One subscription for both.
    template <class Flags>
    static Subscription CombineTargets(const Flags& flags, std::function<void()> onTrue,
                                       std::function<void()> onFalse,
                                       const CodeLine& line = CodeLine::current()) {
        return flags.Subscribe([onTrue = std::move(onTrue),
                                onFalse = std::move(onFalse)](bool sent) { (sent ? onTrue : onFalse)(); },
                               {}, {}, line);
    }
};

}  // namespace vaylorn
