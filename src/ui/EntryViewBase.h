#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/events/EventStreams.h"
#include "ui/INavigableEntry.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// Base of the entries of lists that are, or hold, one button.
class EntryViewBase : public UiViewBase, public INavigableEntry {
public:
    FIELDS(UiViewBase, Button)

    Ref<vaylorn::Button> Button;

    ControlEvent<>& Clicks() const { return Button->Clicked(); }
    /// Each time the selection comes to it.
    Stream<Unit> Selects() const { return EventsOf(Button->Object()).Selects(); }
    bool IsSelected() const { return Button->IsSelected(); }
    bool IsLocked() const { return !Button->IsInteractableSelf(); }
    void SetLocked(bool isLocked) { Button->SetInteractable(!isLocked); }

    Ref<RectTransform> Owner() const override { return GetRectTransform(); }
    Ref<Selectable> GetSelectable() const override { return Button; }
};

}  // namespace vaylorn
