#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// A picture with a text and room for buttons, in one of two states.
class LabelledIconView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _icon, _text, _buttons, _firstState, _secondState)

    /// The icon is a path among the pictures. The second state shows unless the present one is kept.
    void Setup(std::string_view text, bool keepsState, const std::string& icon);
    Transform& ButtonParent() const { return *_buttons; }

private:
    Ref<Image> _icon;
    Ref<Label> _text;
    Ref<Transform> _buttons;
    Ref<GameObject> _firstState;
    Ref<GameObject> _secondState;
};

}  // namespace vaylorn
