#pragma once

#include "engine/platform/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "engine/ui/layout/Layout.h"
#include "support/FontTest.h"

namespace vaylorn {

/// An engine test with a canvas whose units are pixels of a screen of 1000 by 500.
class InterfaceTest : public FontTest {
protected:
    InterfaceTest() {
        RegisterInterfaceTypes();
        Screen::SetResolution(1000, 500, false);
        CanvasObject = World::Get().Create("Canvas");
        CanvasObject->Add<Canvas>().SetReferenceSize({});
    }

    /// Below the canvas unless said otherwise.
    RectTransform& MakeRect(const std::string& name, Vec2F size, Ref<RectTransform> parent = nullptr) const {
        GameObject& object = World::Get().Create(name, parent ? parent : CanvasRect());
        RectTransform& rect = object.Add<RectTransform>();
        rect.SetSize(size);
        return rect;
    }
    Ref<RectTransform> CanvasRect() const { return CanvasObject->Get<RectTransform>(); }

    Ref<GameObject> CanvasObject;
};

}  // namespace vaylorn
