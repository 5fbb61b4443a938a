#include "engine/ui/Interface.h"

#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "engine/objects/World.h"
#include "engine/text/Font.h"
#include "engine/time/FrameLoop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/WorldCanvas.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Mask.h"
#include "engine/ui/graphics/RawImage.h"
#include "engine/ui/graphics/WorldText.h"
#include "engine/ui/layout/Fitters.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LinearLayout.h"

namespace vaylorn {

namespace {

template <class... Components>
void RegisterAll() {
    (RegisterComponent<Components>(), ...);
}

/// The middle of the first object that can be seen and whose path ends like that.
std::optional<Vec2F> FindOnScreen(const std::string& path) {
    for (const Ref<RectTransform>& rect : World::Get().FindAll<RectTransform>()) {
        if (!("/" + rect->Object().Path()).ends_with("/" + path)) continue;
        const Ref<Canvas> canvas = rect->Object().GetInParents<Canvas>();
        if (canvas) return canvas->ToScreenPoint(rect->ToWorld().Apply(rect->Rect().Center()));
    }
    return std::nullopt;
}

}  // namespace

void RegisterInterfaceTypes() {
    RegisterFonts();
    RegisterAll<RectTransform, Canvas, CanvasGroup, WorldCanvas>();
    RegisterAll<VerticalLayout, HorizontalLayout, GridLayout, LayoutElement, ContentSizeFitter,
                AspectRatioFitter>();
    RegisterAll<Image, RawImage, Label, Mask, WorldText>();
    RegisterAll<Selectable, Button, Toggle, Slider, Scrollbar, Dropdown, InputField, ScrollView>();

    EventSystem::Get().SetInput(&Input::ForInterface());
    InputScript::SetFinder(FindOnScreen);
    static const Subscription events =
        FrameLoop::Get().During(FramePhase::InterfaceEvents).Subscribe([] { EventSystem::Get().RunFrame(); });
    static const Subscription layout =
        FrameLoop::Get().During(FramePhase::Layout).Subscribe([] { Layout::Update(); });
}

}  // namespace vaylorn
