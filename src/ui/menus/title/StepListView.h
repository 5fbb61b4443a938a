#pragma once

#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "ui/ButtonPromptBar.h"
#include "ui/UiUtility.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// A list whose scrolling follows the selection. When entries have gone, the selection steps back to one that
/// is still there.
class StepListView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _scroll, _title, _note, _footer, _prompts)

    Transform& Content() const { return *_scroll->Content(); }
    Transform& Footer() const { return *_footer; }
    const Ref<ButtonPromptBar>& Prompts() const { return _prompts; }
    /// Entry by entry.
    std::vector<Selectables> Rows() const;
    int32_t Count() const { return static_cast<int32_t>(_controls.size()); }

    void Setup(std::string_view title, Selectables controls);
    void SetNote(std::string_view text) { _note->SetText(text); }
    /// Forgets controls that are gone.
    void Refresh();

    void Update() override;

private:
    Ref<ScrollView> _scroll;
    Ref<Label> _title;
    Ref<Label> _note;
    Ref<Transform> _footer;
    Ref<ButtonPromptBar> _prompts;

    Selectables _controls;
    int32_t _index = 0;
};

}  // namespace vaylorn
