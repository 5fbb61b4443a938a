#include "engine/ui/CanvasGroup.h"
#include "engine/ui/events/EventStreams.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Mask.h"
#include "engine/ui/graphics/RawImage.h"
#include "support/InterfaceTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> events;

class Witness : public Component, public IHoverHandler, public IPressHandler, public ISelectHandler {
public:
    FIELDS_HERE(Component)
    void OnPointerEnter(const PointerEvent&) override { Note("enter"); }
    void OnPointerExit(const PointerEvent&) override { Note("exit"); }
    void OnPointerDown(const PointerEvent&) override { Note("down"); }
    void OnPointerUp(const PointerEvent&) override { Note("up"); }
    void OnSelect() override { Note("select"); }
    void OnDeselect() override { Note("deselect"); }

protected:
    void Note(const std::string& what) { events.push_back(Object().Name + " " + what); }
};

class Clickable final : public Witness, public IClickHandler {
public:
    FIELDS_HERE(Witness)
    void OnPointerClick(const PointerEvent&) override { Note("click"); }
};

class Draggable final : public Witness, public IDragHandler, public IScrollHandler {
public:
    FIELDS_HERE(Witness)
    void OnBeginDrag(const PointerEvent&) override { Note("begin"); }
    void OnDrag(const PointerEvent& event) override { Note("drag " + event.Delta.ToText()); }
    void OnEndDrag(const PointerEvent&) override { Note("end"); }
    void OnScroll(const PointerEvent&) override { Note("scroll"); }
};

class EventTest : public InterfaceTest {
protected:
    EventTest() { events.clear(); }
    static std::vector<std::string> Events() { return std::exchange(events, {}); }
    /// An object that the pointer meets, from a lower left corner.
    template <class Handler>
    RectTransform& MakeTarget(const std::string& name, const RectF& area,
                              Ref<RectTransform> parent = nullptr) {
        RectTransform& rect = MakeRect(name, area.Size(), parent);
        rect.SetAnchors(Anchor::BottomLeft);
        rect.SetAnchoredPosition(area.Position());
        rect.Object().Add<RawImage>();
        if constexpr (!std::is_void_v<Handler>) rect.Object().Add<Handler>();
        return rect;
    }
    std::string HitAt(Vec2F point) const {
        const auto hits = EventSystem::Get().CastRay(point);
        return hits.empty() ? "" : hits[0]->Name;
    }
    EventSystem& system = EventSystem::Get();
};

TEST_F(EventTest, PointerEventsGoToTheNearestHandler) {
    RectTransform& panel = MakeTarget<Draggable>("panel", {0, 0, 300, 300});
    RectTransform& button = MakeTarget<Clickable>("button", {50, 50, 100, 100}, panel);
    MakeTarget<void>("icon", {0, 0, 20, 20}, button);
    PointAt({60, 60});
    EXPECT_THAT(Events(), ElementsAre("button enter", "panel enter"));
    Press();
    Release();
    EXPECT_THAT(Events(), ElementsAre("button down", "button up", "button click"));
    PointAt({200, 200});
    EXPECT_THAT(Events(), ElementsAre("button exit"));
    Player.Hands.Wheel = {0, 1};
    RunFrames();
    EXPECT_THAT(Events(), ElementsAre("panel scroll"));
    // Let go elsewhere, a press is no click.
    PointAt({60, 60});
    Press();
    PointAt({900, 400});
    Events();
    Release();
    EXPECT_THAT(Events(), testing::Not(testing::Contains("button click")));
}

TEST_F(EventTest, APressThatMovesFarEnoughDragsInsteadOfClicking) {
    RectTransform& panel = MakeTarget<Draggable>("panel", {0, 0, 300, 300});
    MakeTarget<Clickable>("button", {50, 50, 100, 100}, panel);
    PointAt({60, 60});
    Press();
    PointAt({65, 60});
    Events();
    PointAt({80, 60});
    EXPECT_THAT(Events(), ElementsAre("panel begin", "button up", "panel drag (15, 0)"));
    RunFrames();
    EXPECT_THAT(Events(), IsEmpty());
    Release();
    EXPECT_THAT(Events(), ElementsAre("panel end"));
}

TEST_F(EventTest, WhatIsDraggedAndDroppedOnItselfIsNotClicked) {
    RectTransform& item = MakeTarget<Draggable>("item", {50, 50, 100, 100});
    item.Object().Add<Clickable>();
    PointAt({60, 60});
    Press();
    PointAt({90, 60});
    PointAt({60, 60});
    Events();
    Release();
    EXPECT_THAT(Events(), testing::Not(testing::Contains("item click")));
    Press();
    Release();
    EXPECT_THAT(Events(), testing::Contains("item click"));
}

TEST_F(EventTest, RaysMeetTheTopmostObjectThatIsThere) {
    MakeTarget<void>("back", {0, 0, 300, 300});
    RectTransform& group = MakeTarget<void>("group", {0, 0, 100, 100});
    RectTransform& child = MakeTarget<void>("child", {50, 50, 200, 200}, group);
    EXPECT_EQ(HitAt({60, 60}), "child");
    EXPECT_EQ(HitAt({150, 150}), "child");
    EXPECT_EQ(HitAt({10, 10}), "group");
    EXPECT_EQ(HitAt({301, 10}), "");
    Mask& mask = group.Object().Add<Mask>();
    EXPECT_EQ(HitAt({150, 150}), "back");
    World::Get().Destroy(mask);
    child.Get<RawImage>()->SetRayTarget(false);
    EXPECT_EQ(HitAt({60, 60}), "group");
    group.Object().Add<CanvasGroup>().SetBlocksRays(false);
    EXPECT_EQ(HitAt({60, 60}), "back");
    GameObject& front = World::Get().Create("front canvas");
    front.Add<Canvas>().SetReferenceSize({});
    MakeTarget<void>("front", {0, 0, 100, 100}, front.Get<RectTransform>());
    EXPECT_EQ(HitAt({60, 60}), "front");
    front.Get<Canvas>()->SetOrder(-1);
    EXPECT_EQ(HitAt({60, 60}), "back");
}

TEST_F(EventTest, SelectingTellsBothObjectsAtOnce) {
    GameObject& first = MakeTarget<Witness>("first", {0, 0, 50, 50}).Object();
    GameObject& second = MakeTarget<Witness>("second", {100, 0, 50, 50}).Object();
    system.Select(first);
    system.Select(first);
    system.Select(second);
    EXPECT_THAT(Events(), ElementsAre("first select", "first deselect", "second select"));
    first.SetActive(false);
    system.Select(first);
    EXPECT_EQ(system.Selected(), &second);
    second.SetActive(false);
    EXPECT_FALSE(system.Selected());
    second.SetActive(true);
    EXPECT_EQ(system.Selected(), &second);
    system.Select(nullptr);
    EXPECT_FALSE(system.Selected());
    EXPECT_THAT(Events(), ElementsAre("second deselect"));
    system.Select(second);
    World::Get().Destroy(second);
    EXPECT_FALSE(system.Selected());
    RunFrames();
}

TEST_F(EventTest, StreamsOfOneObjectEndWithIt) {
    RectTransform& panel = MakeTarget<Draggable>("panel", {0, 0, 300, 300});
    GameObject& row = MakeTarget<void>("row", {0, 0, 100, 100}, panel).Object();
    const EventStreams streams = EventsOf(row);
    std::vector<Subscription> all;
    const auto listen = [&](const auto& stream, const std::string& name) {
        all.push_back(stream.Subscribe([name] { events.push_back(name); },
                                       [name] { events.push_back(name + " end"); }));
    };
    listen(streams.PointerEnters(), "enter");
    listen(streams.Clicks(), "click");
    listen(streams.Selects(), "select");
    listen(streams.Destroyed(), "destroy");
    ClickAt({10, 10});
    EXPECT_THAT(Events(), ElementsAre("enter", "panel enter", "panel down", "panel up", "click"));
    // Listening to clicks keeps no drags from the panel.
    Press();
    PointAt({50, 10});
    EXPECT_THAT(Events(), testing::Contains("panel begin"));
    World::Get().Destroy(row);
    RunFrames();
    EXPECT_THAT(Events(), testing::IsSupersetOf({"enter end", "click end", "select end", "destroy end"}));
}

TEST_F(EventTest, AnErrorInAHandlerEndsOnlyThatHandler) {
    GameObject& row = MakeTarget<Clickable>("row", {0, 0, 100, 100}).Object();
    const Subscription broken = EventsOf(row).Clicks().Subscribe([] { throw GameError("broken"); });
    const LogCapture log;
    ClickAt({10, 10});
    EXPECT_EQ(log.Lines.size(), 1u);
    EXPECT_THAT(Events(), testing::Contains("row click"));
}

}  // namespace
}  // namespace vaylorn
