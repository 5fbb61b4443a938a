#include "ui/UiTypes.h"

#include "ui/ButtonPromptBar.h"
#include "ui/ColliderClickTarget.h"
#include "ui/DelayedPointerEvents.h"
#include "ui/Slides.h"
#include "ui/TextSizeScaler.h"
#include "ui/menus/options/OptionsTypes.h"
#include "ui/scrolling/GamepadScrollController.h"
#include "ui/scrolling/RecyclingScroller.h"
#include "ui/scrolling/ScrollRectFocus.h"
#include "ui/scrolling/ScrollToSelection.h"

namespace vaylorn {

void RegisterUiTypes() {
    Assets::Register<PromptIcons>();

    RegisterComponent<AnchoredSlide>();
    RegisterComponent<ButtonPromptBar>();
    RegisterComponent<ColliderClickTarget>();
    RegisterComponent<DelayedPointerEvents>();
    RegisterComponent<GamepadScrollController>();
    RegisterComponent<RecyclingCellView>();
    RegisterComponent<RecyclingScroller>();
    RegisterComponent<RotationSlide>();
    RegisterComponent<ScrollRectFocus>();
    RegisterComponent<ScrollRectTweener>();
    RegisterComponent<ScrollToSelection>();
    RegisterComponent<TextSizeScaler>();

    RegisterOptionsTypes();
}

}  // namespace vaylorn
