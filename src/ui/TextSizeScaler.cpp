#include "ui/TextSizeScaler.h"

namespace vaylorn {

void TextSizeScaler::Awake() {
    _text = Get<Label>();
    if (!_text) return;
    _size = _text->FontSize();
    _hasAutoSize = _text->Format().AutoSize;
    _gameState->IsTextLarge.Subscribe(*this, [this](bool isLarge) { Apply(isLarge); });
}

void TextSizeScaler::Apply(bool isLarge) const {
    _text->SetAutoSize(_hasAutoSize && !isLarge);
    _text->SetFontSize(_size * (isLarge ? LargeTextFactor : 1) * ExtraFactor);
}

}  // namespace vaylorn
