#include "ui/creation/LabelledIconView.h"

#include "content/storage/ResourceLoader.h"

namespace vaylorn {

void LabelledIconView::Setup(std::string_view text, bool keepsState, const std::string& icon) {
    _text->SetText(text);
    _icon->SetSprite(ResourceLoader::LoadRaw(icon));
    if (keepsState) return;
    _firstState->SetActive(false);
    _secondState->SetActive(true);
}

}  // namespace vaylorn
