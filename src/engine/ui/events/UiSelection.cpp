#include "engine/ui/events/UiSelection.h"

#include "engine/ui/events/EventSystem.h"

namespace vaylorn {

namespace {

Ref<GameObject> previous;

}  // namespace

Ref<GameObject> UiSelection::GetSelected() { return EventSystem::Get().Selected(); }

bool UiSelection::Select(const Ref<GameObject>& object) {
    if (object && !object->IsActive()) return false;
    previous = GetSelected();
    EventSystem::Get().Select(object);
    return bool(object);
}

Ref<GameObject> UiSelection::GetPreviousSelected() { return previous; }

std::string UiSelection::Describe(const Ref<GameObject>& object) {
    return object ? object->Path() : "nothing";
}

}  // namespace vaylorn
