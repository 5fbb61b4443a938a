#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

class HeldQualityViewModel;

/// A quality with its icon and level.
class QualityRowView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _icon, _level, TooltipTarget)

    /// May be empty, as may the level.
    Ref<GameObject> TooltipTarget;

    void Setup(const HeldQualityViewModel& entry);

private:
    Ref<Image> _icon;
    Ref<Label> _level;
};

}  // namespace vaylorn
