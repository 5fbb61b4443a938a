#pragma once

#include "ui/UiViewBase.h"
#include "ui/widgets/ItemPicture.h"

namespace vaylorn {

class HeldQualityViewModel;

/// A quality with its name and level. Things look as they do everywhere.
class QualityLevelRowView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _picture, _title, _level, TooltipTarget)

    Ref<GameObject> TooltipTarget;

    void Setup(const HeldQualityViewModel& entry);

private:
    Ref<ItemPicture> _picture;
    Ref<Label> _title;
    /// Hidden for qualities that have words in place of a number.
    Ref<Label> _level;
};

/// A quality with all that is to say about it.
class QualityLabelRowView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _icon, _label, _description, _level, TooltipTarget)

    Ref<GameObject> TooltipTarget;

    /// With `splitsLabel` the level's words take the place of the description: "Wounds: a scratch" becomes a
    /// title and a line.
    void Setup(const HeldQualityViewModel& entry, bool splitsLabel);

private:
    Ref<Image> _icon;
    Ref<Label> _label;
    Ref<Label> _description;
    Ref<Label> _level;
};

}  // namespace vaylorn
