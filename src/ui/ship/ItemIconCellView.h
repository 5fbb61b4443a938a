#pragma once

#include "ui/EntryViewBase.h"
#include "ui/widgets/ItemPicture.h"

namespace vaylorn {

class HeldQualityViewModel;

/// Something that the character has, as one icon of many.
class ItemIconCellView final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _picture)

    void Setup(const HeldQualityViewModel& entry, bool showsCount = false);

private:
    Ref<ItemPicture> _picture;
};

}  // namespace vaylorn
