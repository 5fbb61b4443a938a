#pragma once

#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/RawImage.h"
#include "ui/ButtonPromptBar.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

struct SessionSummary;

/// Asks for the kind of a new game, and shows a stored one that it leaves as it is.
class SpawnedPreviewView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _title, _text, _firstNote, _secondNote, _group, _previewPrefab, _choices, _footer,
           _prompts, _summary, _summaryTitle, _summaryDetails, _thumbnail)

    /// The notes tell of the two kinds.
    void SetTexts(std::string_view title, std::string_view text, std::string_view firstNote,
                  std::string_view secondNote);
    bool IsInteractable() const { return _group->IsInteractable(); }
    void SetInteractable(bool isInteractable) { _group->SetInteractable(isInteractable); }
    /// Without a picture the place for it stays empty.
    void ShowSummary(const SessionSummary& session, std::unique_ptr<Texture> picture);
    Transform& Choices() const { return *_choices; }
    Transform& Footer() const { return *_footer; }
    const Ref<ButtonPromptBar>& Prompts() const { return _prompts; }

private:
    Ref<Label> _title;
    Ref<Label> _text;
    Ref<Label> _firstNote;
    Ref<Label> _secondNote;
    Ref<CanvasGroup> _group;
    /// The frame of the picture: each session that is shown gets a copy in its place.
    Ref<RectTransform> _previewPrefab;
    Ref<Transform> _choices;
    Ref<Transform> _footer;
    Ref<ButtonPromptBar> _prompts;

    Ref<GameObject> _summary;
    Ref<Label> _summaryTitle;
    Ref<Label> _summaryDetails;
    Ref<RawImage> _thumbnail;
    std::unique_ptr<Texture> _texture;
};

}  // namespace vaylorn
