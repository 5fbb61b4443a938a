#include "ui/UiTypes.h"

#include "ui/ButtonPromptBar.h"
#include "ui/DelayedPointerEvents.h"
#include "ui/KeyedReferenceAsset.h"
#include "ui/Slides.h"
#include "ui/TextSizeScaler.h"
#include "ui/Theme.h"
#include "ui/dialogs/ConfirmDialogView.h"
#include "ui/dialogs/PromptPairView.h"
#include "ui/menus/options/OptionsTypes.h"
#include "ui/scrolling/GamepadScrollController.h"
#include "ui/scrolling/RecyclingScroller.h"
#include "ui/scrolling/ScrollToSelection.h"
#include "ui/tooltips/ChartOverlayView.h"
#include "ui/widgets/CompanionView.h"
#include "ui/widgets/CountGauge.h"
#include "ui/widgets/IconTextItemView.h"
#include "ui/widgets/InputActionBinder.h"
#include "ui/widgets/ItemPicture.h"
#include "ui/widgets/LabelButtonItemView.h"
#include "ui/widgets/LinkedOptionCyclerView.h"
#include "ui/widgets/MessagePopupView.h"
#include "ui/widgets/OptionCyclerView.h"
#include "ui/widgets/PanelFrameView.h"
#include "ui/widgets/QualityRowView.h"
#include "ui/widgets/TextViews.h"
#include "ui/widgets/ToggleIconEntry.h"

namespace vaylorn {

void RegisterUiTypes() {
    RegisterOptionsTypes();
    Assets::Register<KeyedReferenceAsset>();
    Assets::Register<PromptIcons>();
    Assets::Register<Theme>();
    RegisterComponent<AnchoredSlide>();
    RegisterComponent<ButtonPromptBar>();
    RegisterComponent<ChartOverlayView>();
    RegisterComponent<ConfirmDialogView>();
    RegisterComponent<CountGauge>();
    RegisterComponent<CountLabelView>();
    RegisterComponent<DelayedPointerEvents>();
    RegisterComponent<GamepadScrollController>();
    RegisterComponent<IconCaptionView>();
    RegisterComponent<IconTextItemView>();
    RegisterComponent<InputActionBinder>();
    RegisterComponent<ItemPicture>();
    RegisterComponent<CompanionView>();
    RegisterComponent<LabelButtonItemView>();
    RegisterComponent<LinkedOptionCyclerView>();
    RegisterComponent<MessagePopupView>();
    RegisterComponent<NoteTextView>();
    RegisterComponent<OptionCyclerView>();
    RegisterComponent<PanelFrameView>();
    RegisterComponent<PlainTextView>();
    RegisterComponent<PromptItemView>();
    RegisterComponent<PromptPairView>();
    RegisterComponent<QualityRowView>();
    RegisterComponent<RecyclingCellView>();
    RegisterComponent<RecyclingScroller>();
    RegisterComponent<RotationSlide>();
    RegisterComponent<ScrollRectTweener>();
    RegisterComponent<ScrollToSelection>();
    RegisterComponent<TextSizeScaler>();
    RegisterComponent<Themed>();
    RegisterComponent<ToggleIconEntry>();
}

}  // namespace vaylorn
