#pragma once

#include "engine/ui/controls/Button.h"
#include "ui/UiViewBase.h"
#include "ui/widgets/ItemPicture.h"

namespace vaylorn {

class HeldQualityViewModel;

/// A thing and its name. Its description is the tooltip.
class ItemCardView : public UiViewBase {
public:
    FIELDS(UiViewBase, _picture, _name)

    void SetItem(const HeldQualityViewModel& item);

private:
    Ref<ItemPicture> _picture;
    Ref<Label> _name;
};

/// The same on a button, which the selection can be kept from.
class StaticItemCardView final : public ItemCardView {
public:
    FIELDS(ItemCardView, _button)

    vaylorn::Button& Button() const { return *_button; }
    void DisableNavigation() {
        Navigation navigation = _button->Navigation();
        navigation.Mode = NavigationMode::None;
        _button->SetNavigation(navigation);
    }

private:
    Ref<vaylorn::Button> _button;
};

}  // namespace vaylorn
