#include "demos/widgets/ScrollRectFocus.h"

#include "engine/ui/events/UiSelection.h"
#include "ui/UiUtility.h"

namespace vaylorn {

namespace {

/// Of the height of what was selected.
constexpr float margin = 0.3f;

}  // namespace

void ScrollRectFocus::FocusSelected() {
    const Ref<ScrollView> view = Get<ScrollView>();
    const Ref<GameObject> selected = UiSelection::GetSelected();
    const RectTransform* const rect = selected ? RectTransform::From(&selected->GetTransform()) : nullptr;
    if (!rect) return;
    const auto position = UiUtility::PositionToShow(*view, *rect, margin * rect->Height());
    if (position) view->SetVerticalPosition(*position);
}

}  // namespace vaylorn
