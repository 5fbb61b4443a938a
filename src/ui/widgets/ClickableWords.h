#pragma once

#include "engine/ui/controls/Selectable.h"
#include "engine/ui/events/EventStreams.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

/// A click on the words, which have to be a ray target, is one on the control that they belong to.
inline void LeadClicks(const Label& words, const Selectable& control) {
    EventsOf(words.Object()).Clicks().Subscribe(control, [control = Ref(control)](const PointerEvent& event) {
        // The keys go on from there.
        EventSystem::Get().Select(control->Object());
        EventSystem::Tell(Ref(control->Object()), &IClickHandler::OnPointerClick, event);
    });
}

}  // namespace vaylorn
