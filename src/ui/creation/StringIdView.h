#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"
#include "ui/scrolling/GamepadScrollController.h"

namespace vaylorn {

/// Introduces a new captain: a title, the ship, and lines that a presenter lets appear one after another.
class StringIdView final : public UiViewBase {
public:
    FIELDS(UiViewBase, Title, TitleGroup, Variant, Scroll, ContentGroup, ShipParent, SlotMarker,
           ContinueButton, ContinueLabel, EditButton, _captions, _heading, _line)

    Ref<Label> Title;
    Ref<CanvasGroup> TitleGroup;
    /// Only for those who follow another captain.
    Ref<GameObject> Variant;
    Ref<GamepadScrollController> Scroll;
    Ref<CanvasGroup> ContentGroup;
    Ref<Transform> ShipParent;
    /// Points at the slot that matters.
    Ref<Transform> SlotMarker;
    Ref<Button> ContinueButton;
    Ref<Label> ContinueLabel;
    Ref<Button> EditButton;

    /// For what stands between the captions.
    Transform& Captions() const { return *_captions; }
    /// Inactive and transparent at first.
    CanvasGroup& AddCaption(std::string_view text, bool isHeading);

private:
    Ref<Transform> _captions;
    // Patterns, which stay inactive.
    Ref<CanvasGroup> _heading;
    Ref<CanvasGroup> _line;
};

}  // namespace vaylorn
