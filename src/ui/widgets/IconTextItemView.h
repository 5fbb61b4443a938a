#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// An icon with a text beside it.
class IconTextItemView : public UiViewBase {
public:
    FIELDS(UiViewBase, _icon, _text)

    void Setup(const Ref<Sprite>& icon, std::string_view text) {
        SetIcon(icon);
        SetText(text);
    }
    void SetIcon(const Ref<Sprite>& icon) { _icon->SetSprite(icon); }
    void HideIcon() { _icon->Object().SetActive(false); }
    void SetText(std::string_view text) { _text->SetText(text); }

private:
    Ref<Image> _icon;
    Ref<Label> _text;
};

/// An icon with a text below it.
class IconCaptionView final : public IconTextItemView {
public:
    FIELDS(IconTextItemView)
};

}  // namespace vaylorn
