#pragma once

#include "engine/objects/Prefab.h"
#include "engine/platform/Screen.h"
#include "engine/render/Rendering.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/layout/Layout.h"
#include "support/FontTest.h"

namespace vaylorn {

/// A player whose hands a test moves.
class FakePlayer final : public IInterfaceInput {
public:
    InterfaceInput Hands;
    bool IsTyping = false;

    void Read(InterfaceInput& input) override {
        input = Hands;
        for (PointerButtonInput& button : Hands.Buttons) button.WentDown = button.WentUp = false;
        Hands.Wheel = {};
        Hands.Submit = Hands.Cancel = false;
        Hands.Text.clear();
        Hands.EditKeys.clear();
    }
    void SetTyping(bool isTyping) override { IsTyping = isTyping; }
};

/// An engine test with a canvas whose units are pixels of a screen of 1000 by 500, and a player before it.
class InterfaceTest : public FontTest {
protected:
    InterfaceTest() {
        RegisterObjectTypes();
        RegisterRenderTypes();
        RegisterInterfaceTypes();
        EventSystem::Get().Reset();
        EventSystem::Get().SetInput(&Player);
        Screen::SetResolution(1000, 500, false);
        CanvasObject = World::Get().Create("Canvas");
        CanvasObject->Add<Canvas>().SetReferenceSize({});
    }
    ~InterfaceTest() override { EventSystem::Get().Reset(); }

    /// Below the canvas unless said otherwise.
    RectTransform& MakeRect(const std::string& name, Vec2F size, Ref<RectTransform> parent = nullptr) const {
        GameObject& object = World::Get().Create(name, parent ? parent : CanvasRect());
        RectTransform& rect = object.Add<RectTransform>();
        rect.SetSize(size);
        return rect;
    }
    Ref<RectTransform> CanvasRect() const { return CanvasObject->Get<RectTransform>(); }

    // What the player does; each takes a frame.

    void PointAt(Vec2F point) {
        Player.Hands.Pointer = point;
        Player.Hands.HasPointer = true;
        RunFrames();
    }
    void Press(PointerButton button = PointerButton::Left) {
        Player.Hands.Buttons[static_cast<size_t>(button)] = {.IsHeld = true, .WentDown = true};
        RunFrames();
    }
    void Release(PointerButton button = PointerButton::Left) {
        Player.Hands.Buttons[static_cast<size_t>(button)] = {.WentUp = true};
        RunFrames();
    }
    void ClickAt(Vec2F point, PointerButton button = PointerButton::Left) {
        PointAt(point);
        Press(button);
        Release(button);
    }
    void Steer(Vec2F direction) {
        Player.Hands.Navigation = direction;
        RunFrames();
        Player.Hands.Navigation = {};
        RunFrames();
    }
    void Submit() {
        Player.Hands.Submit = true;
        RunFrames();
    }
    void Cancel() {
        Player.Hands.Cancel = true;
        RunFrames();
    }
    void Type(const std::string& text, std::vector<EditKey> keys = {}) {
        Player.Hands.Text = text;
        Player.Hands.EditKeys = std::move(keys);
        RunFrames();
    }

    FakePlayer Player;
    Ref<GameObject> CanvasObject;
};

}  // namespace vaylorn
