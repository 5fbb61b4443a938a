#include "ui/menus/title/SpawnedPreviewView.h"

#include "engine/objects/World.h"
#include "ui/menus/title/SessionTexts.h"

namespace vaylorn {

void SpawnedPreviewView::SetTexts(std::string_view title, std::string_view text, std::string_view firstNote,
                                  std::string_view secondNote) {
    _title->SetText(title);
    _text->SetText(text);
    _firstNote->SetText(firstNote);
    _secondNote->SetText(secondNote);
}

void SpawnedPreviewView::ShowSummary(const SessionSummary& session, std::unique_ptr<Texture> picture) {
    _summary->SetActive(true);
    _summaryTitle->SetText(SessionTexts::Title(session));
    _summaryDetails->SetText(SessionTexts::Details(session));
    _texture = std::move(picture);
    _thumbnail->SetEnabled(_texture != nullptr);
    _thumbnail->SetTexture(_texture ? Ref<Texture>(*_texture) : nullptr);
    RectTransform& copy = World::Get().Instantiate(_previewPrefab, *_previewPrefab->Parent());
    copy.Scale = {1, 1, 1};
    copy.Object().SetActive(true);
}

}  // namespace vaylorn
