#include "ui/story/MenuEntriesPanelView.h"

#include "ui/UiUtility.h"

namespace vaylorn {

void MenuEntriesPanelView::Setup(const std::string& title, const std::string& text,
                                 std::function<bool()> canConfirm) {
    Unbind();
    _title->SetText(title);
    _title->Object().SetActive(!title.empty());
    _text->SetText(text);
    Listen(_input->PressEvents(ActionId::ThirdChoice), [this, canConfirm = std::move(canConfirm)] {
        if (canConfirm()) ConfirmSelected();
    });
}

Ref<OptionsRowView> MenuEntriesPanelView::SelectedEntry() const {
    const auto selected = std::ranges::find_if(
        _entries, [](const Ref<OptionsRowView>& entry) { return entry && entry->IsSelected(); });
    return selected == _entries.end() ? nullptr : *selected;
}

bool MenuEntriesPanelView::IsTextIn(const ScrollView& list) const {
    return UiUtility::OverlapsViewport(list, *_text->Get<RectTransform>());
}

void MenuEntriesPanelView::ConfirmSelected() {
    if (const Ref<OptionsRowView> entry = SelectedEntry()) entry->OpenOptionsPopup();
}

}  // namespace vaylorn
