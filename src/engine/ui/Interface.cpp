#include "engine/ui/Interface.h"

#include "engine/input/Input.h"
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

}  // namespace

void RegisterInterfaceTypes() {
    RegisterFonts();
    RegisterAll<RectTransform, Canvas, CanvasGroup, WorldCanvas>();
    RegisterAll<VerticalLayout, HorizontalLayout, GridLayout, LayoutElement, ContentSizeFitter,
                AspectRatioFitter>();
    RegisterAll<Image, RawImage, Label, Mask, WorldText>();
    RegisterAll<Selectable, Button, Toggle, Slider, Scrollbar, Dropdown, InputField, ScrollView>();

    EventSystem::Get().SetInput(&Input::ForInterface());
    static const Subscription events =
        FrameLoop::Get().During(FramePhase::InterfaceEvents).Subscribe([] { EventSystem::Get().RunFrame(); });
    static const Subscription layout =
        FrameLoop::Get().During(FramePhase::Layout).Subscribe([] { Layout::Update(); });
}

}  // namespace vaylorn
