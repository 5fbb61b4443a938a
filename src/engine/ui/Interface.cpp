#include "engine/ui/Interface.h"

#include "engine/text/Font.h"
#include "engine/time/FrameLoop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/layout/Fitters.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LinearLayout.h"

namespace vaylorn {

void RegisterInterfaceTypes() {
    RegisterFonts();
    RegisterComponent<RectTransform>();
    RegisterComponent<Canvas>();
    RegisterComponent<VerticalLayout>();
    RegisterComponent<HorizontalLayout>();
    RegisterComponent<GridLayout>();
    RegisterComponent<LayoutElement>();
    RegisterComponent<ContentSizeFitter>();
    RegisterComponent<AspectRatioFitter>();
    static const Subscription layout =
        FrameLoop::Get().During(FramePhase::Layout).Subscribe([] { Layout::Update(); });
}

}  // namespace vaylorn
