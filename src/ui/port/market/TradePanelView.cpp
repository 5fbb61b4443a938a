#include "ui/port/market/TradePanelView.h"

#include "narrative/text/InterfaceTexts.h"
#include "ui/port/RefusalText.h"

namespace vaylorn {

void TradePanelView::Setup(const std::string& name, const std::string& description) {
    Unbind();
    Frame->SetTitle(name);
    Frame->SetSubtitle(description);
    ClearButton->GetInChildren<Label>()->SetText(PortTexts::Get().Market.PutBack);
    for (const Ref<Button>& button : {BuyButton, SellButton, HoldButton, StoreButton, ClearButton})
        SoundClicks(button);
    Listen(_state->IsUsingGamepad, [this] { ShowTabPrompts(); });
}

void TradePanelView::ShowTabPrompts() {
    for (const Ref<TabToggleHeader>& tabs : {_sides, _places}) {
        const bool isShown = _state->IsUsingGamepad && (tabs == _sides || StoreButton->IsInteractableSelf());
        isShown ? tabs->ShowPromptBar() : tabs->HidePromptBar();
        if (isShown) tabs->ShowPrompt();
    }
}

void TradePanelView::SetMode(bool isBuying, bool usesHold, bool hasStore) {
    _isBuying = isBuying;
    _sides->SetSection(isBuying);
    _places->SetSection(usesHold);
    if (hasStore != StoreButton->IsInteractableSelf()) {
        StoreButton->SetInteractable(hasStore);
        ShowTabPrompts();
    }
    _deal->SetLabel(isBuying ? PortTexts::Get().Market.BuyAll : PortTexts::Get().Market.SellAll);
}

void TradePanelView::SetValues(int32_t funds, int32_t load, int32_t capacity) {
    Frame->SetNote(Sentence(InterfaceTexts::Get().Funds, {funds}));
    _load = load;
    _capacity = capacity;
}

void TradePanelView::PreviewChange(const BasketTotals& totals, bool isEmpty) {
    const int64_t load = std::clamp<int64_t>(_load + totals.Load, 0, std::numeric_limits<int32_t>::max());
    _gauge->Show(static_cast<int32_t>(load), _capacity);
    _preview->Play(load != _load && load > _capacity ? "Over" : load > _load ? "Rising" : "Level");
    ClearButton->SetInteractable(!isEmpty);
    LinkControls();
    _deal->SetReady(totals.Price > 0 && !totals.Refusal);

    const MarketTexts& texts = PortTexts::Get().Market;
    if (totals.Refusal) return _summary->SetText(RefusalText(totals.Refusal));
    if (totals.Price > 0)
        return _summary->SetText(Sentence(_isBuying ? texts.Pay : texts.Get, {totals.Price}));
    _summary->SetText(isEmpty ? texts.EmptyBasket : texts.Barter);
}

void TradePanelView::SetEntries(Selectables entries) {
    _entries = std::move(entries);
    LinkControls();
}

void TradePanelView::LinkControls() const {
    Selectables column = _entries;
    column.push_back(ConfirmButton);
    UiUtility::LinkListVertical(column);
    if (!ClearButton->IsInteractableSelf()) return;
    const Ref<Selectable> above = ConfirmButton->Navigation().Up;
    UiUtility::SetExplicitNavigation(*ConfirmButton, ClearButton, nullptr, above, nullptr);
    UiUtility::SetExplicitNavigation(*ClearButton, nullptr, ConfirmButton, above, nullptr);
}

void TradePanelView::Update() {
    if (_state->IsUsingGamepad) UiUtility::GlideToSelected(Frame->Scroll(), _entries);
}

}  // namespace vaylorn
