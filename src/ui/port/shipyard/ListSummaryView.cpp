#include "ui/port/shipyard/ListSummaryView.h"

#include "narrative/text/InterfaceTexts.h"
#include "narrative/text/Sentence.h"
#include "ui/UiUtility.h"

namespace vaylorn {

void ListSummaryView::SetHeader(const std::string& title, const std::string& subtitle, int32_t funds) {
    Frame->SetTitle(title);
    Frame->SetSubtitle(subtitle);
    SetCount(funds);
}

void ListSummaryView::SetCount(int32_t funds) {
    Frame->SetNote(Sentence(InterfaceTexts::Get().Funds, {funds}));
}

void ListSummaryView::Update() {
    if (!_state->IsUsingGamepad) return;
    Selectables visible;
    for (const Ref<INavigableEntry>& item : _items) {
        if (item && item->Owner()->Object().IsActiveSelf()) visible.push_back(item->GetSelectable());
    }
    UiUtility::GlideToSelected(Frame->Scroll(), visible);
}

}  // namespace vaylorn
