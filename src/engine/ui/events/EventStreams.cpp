#include "engine/ui/events/EventStreams.h"

namespace vaylorn {

namespace {

// One component for each kind: an object that listens to clicks must not keep drags from those above it.

class HoverEvents final : public Component, public IHoverHandler {
public:
    FIELDS_HERE(Component)
    Subject<PointerEvent> Entered;
    Subject<PointerEvent> Exited;
    void OnPointerEnter(const PointerEvent& event) override { Entered.Send(event); }
    void OnPointerExit(const PointerEvent& event) override { Exited.Send(event); }
    void OnDestroy() override {
        Entered.Complete();
        Exited.Complete();
    }
};

class ClickEvents final : public Component, public IClickHandler {
public:
    FIELDS_HERE(Component)
    Subject<PointerEvent> Clicked;
    void OnPointerClick(const PointerEvent& event) override { Clicked.Send(event); }
    void OnDestroy() override { Clicked.Complete(); }
};

class SelectEvents final : public Component, public ISelectHandler {
public:
    FIELDS_HERE(Component)
    Subject<> Selected;
    Subject<> Deselected;
    void OnSelect() override { Selected.Send(); }
    void OnDeselect() override { Deselected.Send(); }
    void OnDestroy() override {
        Selected.Complete();
        Deselected.Complete();
    }
};

class DestroyEvents final : public Component {
public:
    FIELDS_HERE(Component)
    Subject<> Destroyed;
    void OnDestroy() override { Destroyed.Complete(); }
};

}  // namespace

Stream<PointerEvent> EventStreams::PointerEnters() const {
    return _object.GetOrAdd<HoverEvents>().Entered.AsStream();
}
Stream<PointerEvent> EventStreams::PointerExits() const {
    return _object.GetOrAdd<HoverEvents>().Exited.AsStream();
}
Stream<PointerEvent> EventStreams::Clicks() const {
    return _object.GetOrAdd<ClickEvents>().Clicked.AsStream();
}
Stream<Unit> EventStreams::Selects() const { return _object.GetOrAdd<SelectEvents>().Selected.AsStream(); }
Stream<Unit> EventStreams::Deselects() const {
    return _object.GetOrAdd<SelectEvents>().Deselected.AsStream();
}

Stream<Unit> EventStreams::Destroyed() const {
    return _object.GetOrAdd<DestroyEvents>().Destroyed.AsStream();
}

}  // namespace vaylorn
