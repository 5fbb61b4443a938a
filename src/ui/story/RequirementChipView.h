#pragma once

#include "engine/ui/graphics/Image.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

class RequirementCheckViewModel;

/// The quality that a choice tests, in the colour of the odds.
class RequirementChipView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _icon, _tint)

    void Setup(const RequirementCheckViewModel& check);

private:
    Ref<Image> _icon;
    Ref<Graphic> _tint;
};

}  // namespace vaylorn
