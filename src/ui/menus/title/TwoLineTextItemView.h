#pragma once

#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/RawImage.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// Something with a title, a line of details and a picture, and room for buttons.
class TwoLineTextItemView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _title, _details, _picture, _buttons)

    void Setup(std::string_view title, std::string_view details) {
        _title->SetText(title);
        _details->SetText(details);
    }
    /// Keeps it. Without one the place stays empty.
    void SetPicture(std::unique_ptr<Texture> picture) {
        _texture = std::move(picture);
        _picture->SetEnabled(_texture != nullptr);
        _picture->SetTexture(_texture ? Ref<Texture>(*_texture) : nullptr);
    }
    Transform& ButtonParent() const { return *_buttons; }

private:
    Ref<Label> _title;
    Ref<Label> _details;
    Ref<RawImage> _picture;
    Ref<Transform> _buttons;
    std::unique_ptr<Texture> _texture;
};

}  // namespace vaylorn
