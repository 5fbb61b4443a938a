#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

/// How much of the room for something is taken.
class CountGauge final : public Component {
public:
    FIELDS(Component, _fill, _text)

    void Show(int32_t count, int32_t maximum) {
        _fill->SetFillAmount(count == 0 ? 0 : static_cast<float>(count) / static_cast<float>(maximum));
        _text->SetText(std::to_string(count) + " / " + std::to_string(maximum));
    }

private:
    Ref<Image> _fill;
    Ref<Label> _text;
};

}  // namespace vaylorn
