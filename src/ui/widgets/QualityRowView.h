#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

class HeldQualityViewModel;

/// A quality with its icon and level.
class QualityRowView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _icon, _level, _name, TooltipTarget)

    /// May be empty, as may the level and the name.
    Ref<GameObject> TooltipTarget;

    void Setup(const HeldQualityViewModel& entry);

private:
    Ref<Image> _icon;
    Ref<Label> _level;
    Ref<Label> _name;
};

}  // namespace vaylorn
