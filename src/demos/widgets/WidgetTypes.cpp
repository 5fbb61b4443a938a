#include "demos/widgets/WidgetTypes.h"

#include "demos/widgets/ChartRowFiller.h"
#include "demos/widgets/CheckForwarder.h"
#include "demos/widgets/ColliderClickTarget.h"
#include "demos/widgets/ColorWheelPicker.h"
#include "demos/widgets/ColoredLabelView.h"
#include "demos/widgets/CountBarView.h"
#include "demos/widgets/DraggablePanel.h"
#include "demos/widgets/IconButtonView.h"
#include "demos/widgets/InsetFrame.h"
#include "demos/widgets/ParticleStartScaler.h"
#include "demos/widgets/PlainItemView.h"
#include "demos/widgets/PointingIndicator.h"
#include "demos/widgets/ResizingBarView.h"
#include "demos/widgets/ScaledIconView.h"
#include "demos/widgets/SceneSwitchDropdown.h"
#include "demos/widgets/ScrollRectFocus.h"
#include "demos/widgets/SettingVariantSwitch.h"
#include "demos/widgets/SmallSwitches.h"
#include "demos/widgets/TooltipFollower.h"
#include "demos/widgets/UiZoomControl.h"
#include "engine/objects/World.h"

namespace vaylorn {

void RegisterWidgetTypes() {
    RegisterComponent<AnimatorBoolToggle>();
    RegisterComponent<CanvasGroupToggle>();
    RegisterComponent<ChartRow>();
    RegisterComponent<ChartRowFiller>();
    RegisterComponent<CheckForwarder>();
    RegisterComponent<ColliderClickTarget>();
    RegisterComponent<ColorWheelPicker>();
    RegisterComponent<ColoredLabelView>();
    RegisterComponent<ComponentModeSwitch>();
    RegisterComponent<CountBarView>();
    RegisterComponent<DragToMove>();
    RegisterComponent<DraggablePanel>();
    RegisterComponent<IconButtonView>();
    RegisterComponent<InsetFrame>();
    RegisterComponent<LocalScaleReset>();
    RegisterComponent<ParticleStartScaler>();
    RegisterComponent<PlainItemView>();
    RegisterComponent<PointingIndicator>();
    RegisterComponent<RandomClipPlayer>();
    RegisterComponent<ResizingBarView>();
    RegisterComponent<ScaledIconView>();
    RegisterComponent<SceneSwitchDropdown>();
    RegisterComponent<ScrollRectFocus>();
    RegisterComponent<SelfDestroyingCallbackItem>();
    RegisterComponent<SettingVariantSwitch>();
    RegisterComponent<TooltipFollower>();
    RegisterComponent<UiZoomControl>();
}

}  // namespace vaylorn
