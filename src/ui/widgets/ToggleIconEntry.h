#pragma once

#include "engine/animation/Animator.h"
#include "ui/EntryViewBase.h"
#include "ui/widgets/ItemPicture.h"

namespace vaylorn {

class RequirementLineViewModel;

/// One thing that a choice or a bargain asks for, as an icon.
class ToggleIconEntry final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _picture, _motion)

    void SetItem(const RequirementLineViewModel& item);
    void SetItemWithTooltip(const RequirementLineViewModel& item);
    void SetCount(int32_t count) { _picture->SetCount(count); }

private:
    Ref<ItemPicture> _picture;
    Ref<Animator> _motion;
};

}  // namespace vaylorn
