#pragma once

#include "engine/time/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "ui/ButtonPromptBar.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// The menu of the title: its entries, a note on them, the game's version, and a marker that glides to what
/// is selected.
class VersionLabel final : public UiViewBase {
public:
    FIELDS(UiViewBase, _version, _note, _marker, _content, _prompts)

    Transform& Content() const { return *_content; }
    const Ref<ButtonPromptBar>& Prompts() const { return _prompts; }
    void SetVersion(std::string_view text) { _version->SetText(text); }
    void SetNote(std::string_view text) { _note->SetText(text); }

    void Start() override;
    void Update() override;

private:
    void MoveTo(float middle);

    Ref<Label> _version;
    Ref<Label> _note;
    Ref<RectTransform> _marker;
    Ref<Transform> _content;
    Ref<ButtonPromptBar> _prompts;

    float _usualPlace = 0;
    /// The height on the screen that the marker is on its way to.
    std::optional<float> _goal;
    Tween::Handle _motion;
};

}  // namespace vaylorn
