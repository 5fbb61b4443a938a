#include "ui/widgets/WidgetTypes.h"

#include "engine/objects/World.h"
#include "ui/widgets/banners/AnimatedBannerView.h"
#include "ui/widgets/banners/ExternalLinkButton.h"
#include "ui/widgets/banners/VideoPanelView.h"
#include "ui/widgets/controls/ActionBarView.h"
#include "ui/widgets/controls/EntryFields.h"
#include "ui/widgets/controls/IconButtonView.h"
#include "ui/widgets/controls/PointingIndicator.h"
#include "ui/widgets/controls/ResizingBarView.h"
#include "ui/widgets/controls/ScaledIconView.h"
#include "ui/widgets/controls/TabToggleHeader.h"
#include "ui/widgets/items/IconQualityView.h"
#include "ui/widgets/items/ItemCardView.h"
#include "ui/widgets/items/ItemIconCellView.h"
#include "ui/widgets/items/ItemIconView.h"
#include "ui/widgets/items/SlotKindIconSet.h"
#include "ui/widgets/items/ToggleIconEntry.h"
#include "ui/widgets/items/UiElementLifecycle.h"
#include "ui/widgets/items/UiEntryView.h"
#include "ui/widgets/layout/ChartRowFiller.h"
#include "ui/widgets/layout/InsetFrame.h"
#include "ui/widgets/layout/UiZoomControl.h"
#include "ui/widgets/layout/WorldLabels.h"
#include "ui/widgets/panels/ListSummaryView.h"
#include "ui/widgets/panels/MessagePopupView.h"
#include "ui/widgets/panels/NumberTextView.h"
#include "ui/widgets/panels/PanelPlateFitter.h"
#include "ui/widgets/panels/QualityRowsView.h"
#include "ui/widgets/panels/ReadoutPanelView.h"
#include "ui/widgets/panels/ScrollTargetView.h"
#include "ui/widgets/panels/ScrollingPanelView.h"
#include "ui/widgets/panels/SmallFormatterView.h"
#include "ui/widgets/panels/StringIdView.h"
#include "ui/widgets/panels/TextLineView.h"
#include "ui/widgets/panels/TextListPanelView.h"
#include "ui/widgets/pointer/ColorWheelPicker.h"
#include "ui/widgets/pointer/DraggablePanel.h"
#include "ui/widgets/pointer/TooltipFollower.h"
#include "ui/widgets/rows/ColoredLabelView.h"
#include "ui/widgets/rows/ExpandableEntryView.h"
#include "ui/widgets/rows/IconTextItemView.h"
#include "ui/widgets/rows/InfoEntryView.h"
#include "ui/widgets/rows/LabelledIconView.h"
#include "ui/widgets/rows/QualityDetailRows.h"
#include "ui/widgets/rows/SignedAmountView.h"
#include "ui/widgets/rows/SlotEntryView.h"
#include "ui/widgets/rows/StatComparisonEntryView.h"
#include "ui/widgets/rows/TextViews.h"
#include "ui/widgets/rows/TimedTextEntry.h"
#include "ui/widgets/rows/ToggleRowView.h"
#include "ui/widgets/switches/ParticleStartScaler.h"
#include "ui/widgets/switches/SceneSwitchDropdown.h"
#include "ui/widgets/switches/SmallSwitches.h"

namespace vaylorn {

void RegisterWidgetTypes() {
    RegisterComponent<ActionBarView>();
    RegisterComponent<AnimatedBannerView>();
    RegisterComponent<AnimatorBoolToggle>();
    RegisterComponent<AspectFieldOfView>();
    RegisterComponent<CanvasGroupToggle>();
    RegisterComponent<ChartRow>();
    RegisterComponent<ChartRowFiller>();
    RegisterComponent<ColliderTextSizeScaler>();
    RegisterComponent<ColorWheelPicker>();
    RegisterComponent<ColoredLabelView>();
    RegisterComponent<ComponentModeSwitch>();
    RegisterComponent<CountGauge>();
    RegisterComponent<CountLabelView>();
    RegisterComponent<DragToMove>();
    RegisterComponent<DraggablePanel>();
    RegisterComponent<DropArea>();
    RegisterComponent<DualBannerView>();
    RegisterComponent<ExpandableEntryView>();
    RegisterComponent<ExternalLinkButton>();
    RegisterComponent<IconButtonView>();
    RegisterComponent<IconCaptionView>();
    RegisterComponent<IconLabelView>();
    RegisterComponent<IconQualityView>();
    RegisterComponent<IconTextItemView>();
    RegisterComponent<InfoEntryView>();
    RegisterComponent<InsetFrame>();
    RegisterComponent<ItemCardView>();
    RegisterComponent<ItemIconCellView>();
    RegisterComponent<ItemIconView>();
    RegisterComponent<ItemPicture>();
    RegisterComponent<LabelledIconView>();
    RegisterComponent<LinkedToggleRowView>();
    RegisterComponent<ListSummaryView>();
    RegisterComponent<LocalScaleReset>();
    RegisterComponent<MarkedTextView>();
    RegisterComponent<MessagePopupView>();
    RegisterComponent<NumberCommandView>();
    RegisterComponent<NumberEntryView>();
    RegisterComponent<NumberTextView>();
    RegisterComponent<PanelFrameView>();
    RegisterComponent<PanelPlateFitter>();
    RegisterComponent<ParticleStartScaler>();
    RegisterComponent<PlainTextView>();
    RegisterComponent<NoteTextView>();
    RegisterComponent<PointingIndicator>();
    RegisterComponent<QualityChangeItemView>();
    RegisterComponent<QualityLabelRowView>();
    RegisterComponent<QualityLevelRowView>();
    RegisterComponent<QualityRowsView>();
    RegisterComponent<RandomClipPlayer>();
    RegisterComponent<ReadoutPanelView>();
    RegisterComponent<ResizingBarView>();
    RegisterComponent<ScaledIconView>();
    RegisterComponent<SceneSwitchDropdown>();
    RegisterComponent<ScrollTargetView>();
    RegisterComponent<ScrollingPanelView>();
    RegisterComponent<SignedAmountView>();
    RegisterComponent<SelfDestroyingCallbackItem>();
    RegisterComponent<SlotEntryView>();
    RegisterComponent<SlotKindIconSet>();
    RegisterComponent<SmallFormatterView>();
    RegisterComponent<StatComparisonEntryView>();
    RegisterComponent<StaticItemCardView>();
    RegisterComponent<StringIdView>();
    RegisterComponent<TabToggleHeader>();
    RegisterComponent<TextEntryView>();
    RegisterComponent<TextLineView>();
    RegisterComponent<TextListPanelView>();
    RegisterComponent<TimedTextEntry>();
    RegisterComponent<ToggleIconEntry>();
    RegisterComponent<ToggleRowView>();
    RegisterComponent<TooltipFollower>();
    RegisterComponent<UiElementLifecycle>();
    RegisterComponent<UiEntryView>();
    RegisterComponent<UiListPool>();
    RegisterComponent<UiZoomControl>();
    RegisterComponent<VideoPanelView>();
}

}  // namespace vaylorn
