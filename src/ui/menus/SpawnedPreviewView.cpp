#include "ui/menus/SpawnedPreviewView.h"

#include "ui/menus/SessionTexts.h"

namespace vaylorn {

void SpawnedPreviewView::ShowSummary(const SessionSummary& session, std::unique_ptr<Texture> picture) {
    _summary->SetActive(true);
    _summaryTitle->SetText(SessionTexts::Title(session));
    _summaryDetails->SetText(SessionTexts::Details(session));
    _texture = std::move(picture);
    _thumbnail->SetEnabled(_texture != nullptr);
    _thumbnail->SetTexture(_texture ? Ref<Texture>(*_texture) : nullptr);
}

}  // namespace vaylorn
