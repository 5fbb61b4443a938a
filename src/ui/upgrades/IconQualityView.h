#pragma once

#include "ui/UiViewBase.h"
#include "ui/widgets/ItemPicture.h"

namespace vaylorn {

class QualityEffectViewModel;

/// What becomes of a quality, as an icon with an amount.
class IconQualityView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _picture)

    void Setup(const QualityEffectViewModel& effect);
    void SetAmount(int32_t amount) { _picture->SetCount(amount); }
    void ShowNormalFrame() { _picture->ShowUsualFrame(); }
    void ShowHighlightedFrame() { _picture->ShowCargoFrame(); }

private:
    Ref<ItemPicture> _picture;
};

}  // namespace vaylorn
