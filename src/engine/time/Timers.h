#pragma once

#include "engine/reactive/Stream.h"
#include "engine/time/Time.h"

// Streams driven by time. Each subscription starts its own count.

namespace vaylorn {

/// Sends once and completes.
Stream<Unit> After(double seconds, ClockKind clock = ClockKind::Game);
Stream<Unit> AfterFrames(int frames);
/// Sends first after `first` seconds and then every `period`; a period of 0 means every frame.
Stream<Unit> Every(double first, double period, ClockKind clock = ClockKind::Game);
inline Stream<Unit> EveryFrame() { return Every(0, 0, ClockKind::Real); }

/// What another stream sent in each span of `seconds`; spans without a value are left out unless `keepEmpty`.
template <class T>
Stream<std::vector<T>> BufferByTime(const Stream<T>& source, double seconds, ClockKind clock,
                                    bool keepEmpty = false) {
    return Stream<std::vector<T>>([=](std::shared_ptr<ListenerOf<std::vector<T>>> listener) {
        const auto group = std::make_shared<std::vector<T>>();
        const auto links = std::make_shared<Subscriptions>();
        const auto complete = [listener, links] {
            links->Dispose();
            listener->Complete();
        };
        // The timer notices when nobody listens any more and ends both links.
        links->Add(Every(seconds, seconds, clock).Subscribe([=] {
            if (!listener->IsWanted()) return links->Dispose();
            if (keepEmpty || !group->empty()) listener->Next(std::exchange(*group, {}));
        }));
        links->Add(source.Subscribe([=](const T& value) { group->push_back(value); }, complete));
    });
}

/// Forgets all timers and tweens; for tests.
void ResetTimers();

}  // namespace vaylorn
