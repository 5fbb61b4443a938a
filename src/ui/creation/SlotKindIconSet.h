#pragma once

#include "engine/ui/graphics/Image.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// The picture of a ship, with a place on it for each of its slots.
class SlotKindIconSet final : public UiViewBase {
public:
    FIELDS(UiViewBase, _picture, _mounts, _places)

    void SetIcon(const Ref<Sprite>& ship) { _picture->SetSprite(ship); }
    Ref<Sprite> CurrentSprite() const { return _picture->Sprite(); }
    /// `kind` is that of the slot, 70004 to 70010. The weapons have two mounts; of the others there is only
    /// the first. Empty for anything else.
    Ref<Transform> GetPlace(int32_t kind, int32_t number) const;

private:
    Ref<Image> _picture;
    std::vector<Ref<Transform>> _mounts;
    std::map<int32_t, Ref<Transform>> _places;
};

}  // namespace vaylorn
