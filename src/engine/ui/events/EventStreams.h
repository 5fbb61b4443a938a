#pragma once

#include "engine/objects/GameObject.h"
#include "engine/reactive/Stream.h"
#include "engine/ui/events/Handlers.h"

namespace vaylorn {

/// What happens to one object, as streams: `EventsOf(row).PointerEnters()`. Listening begins with the first
/// question for a kind of event; all complete when the object is destroyed.
class EventStreams {
public:
    explicit EventStreams(GameObject& object) : _object(object) {}

    Stream<PointerEvent> PointerEnters() const;
    Stream<PointerEvent> PointerExits() const;
    Stream<PointerEvent> Clicks() const;
    Stream<Unit> Selects() const;
    Stream<Unit> Deselects() const;
    /// Sends nothing but its completion.
    Stream<Unit> Destroyed() const;

private:
    GameObject& _object;
};

inline EventStreams EventsOf(GameObject& object) { return EventStreams(object); }

}  // namespace vaylorn
