#include "ui/dialogs/NoticePopupPresenter.h"

#include "narrative/viewmodels/QualityViewModels.h"
#include "ui/CreateView.h"

namespace vaylorn {

void NoticePopupPresenter::Initialize() {
    SetOpen(false);
    _flags.Dispose();
    for (const ReactiveProperty<bool>* flag : {&_state.IsSceneTransitionActive, &_state.IsOverlayPanelShown,
                                               &_state.IsUpgradeScreenOpen, &_state.IsScreenOpen}) {
        _flags.Add(flag->Subscribe([this] { UpdateVisibility(); }));
    }
}

void NoticePopupPresenter::Show(const std::string& text, int32_t action,
                                const std::vector<HeldQualityViewModel>& needed) {
    SetPrompts({{text, action}});
    for (const HeldQualityViewModel& item : needed) {
        QualityRowView& entry = CreateView<QualityRowView>(View().EntryRoot());
        _entries.emplace_back(entry);
        entry.Setup(item);
    }
    View().SetEntriesShown(!needed.empty());
}

void NoticePopupPresenter::SetPrompts(const std::vector<ActionPrompt>& prompts) {
    ClearEntries();
    View().ShowPrompts(prompts);
    SetOpen(true);
}

void NoticePopupPresenter::ClearEntries() {
    for (const Ref<QualityRowView>& entry : std::exchange(_entries, {})) {
        if (entry) entry->Close();
    }
}

PromptPairView& NoticePopupPresenter::View() {
    // With the hints, it lies under the menus and the picture of a passage.
    if (!_view) _view = CreateView<PromptPairView>(_mainView.HintsRoot());
    return *_view;
}

void NoticePopupPresenter::SetOpen(bool isOpen) {
    _isOpen = isOpen;
    UpdateVisibility();
}

void NoticePopupPresenter::UpdateVisibility() {
    if (!_view && !_isOpen) return;
    View().SetShown(_isOpen && !_state.IsSceneTransitionActive && !_state.IsOverlayPanelOpen &&
                    !_state.IsUpgradeScreenOpen && !_state.IsScreenOpen);
}

}  // namespace vaylorn
