#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

class QualityViewModel;

/// A gain or a loss beside an icon.
class SignedAmountView : public UiViewBase {
public:
    FIELDS(UiViewBase, _amount, _icon)

    void Setup(const std::string& title, const std::string& text, int32_t amount, const Ref<Sprite>& icon);

private:
    Ref<Label> _amount;
    Ref<Image> _icon;
};

/// How far a quality rose or fell.
class QualityChangeItemView final : public SignedAmountView {
public:
    FIELDS(SignedAmountView)

    void Setup(const QualityViewModel& entry);
};

}  // namespace vaylorn
