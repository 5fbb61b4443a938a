#pragma once

#include "ui/port/CounterPresenter.h"
#include "ui/port/prospects/ItemDetailDialogView.h"
#include "ui/port/prospects/ItemListSummaryView.h"
#include "ui/port/prospects/TextListPanelView.h"
#include "world/captain/GameEventHub.h"
#include "world/trade/BasketTrader.h"
#include "world/trade/IProspectBargainService.h"

namespace vaylorn {

/// The exchange of a port. In a home port it has prospects to take on; in all others contraband to take on,
/// the prospects that are delivered there, and bargains.
///
/// What is left of each offer stands in the character alone: the cards only show it, and every deal asks
/// anew.
class StoryletScreenPresenter final : public CounterPresenter {
public:
    FIELDS(CounterPresenter)

    StoryletScreenPresenter(IProspectBargainService& offers, ITradeRules& rules, BasketTrader& trader,
                            QualityChangeText& text, IQualityChangeSource& changes);

    /// For the next time that it is built; empty ones stand for the usual texts.
    void SetTitles(const std::string& title, const std::string& subtitle);
    void Open() override;
    bool IsInputUnblocked() const override;

protected:
    Parts Build(Transform& parent) override;
    void ShowPrompts(ButtonPromptBar& prompts) override;
    void RegisterActions() override;
    void OnFocusChanged(bool hasFocus) override;
    void OnMenuLeaves() override;
    void OnClosed() override;

private:
    using Prospects = std::vector<Shared<ProspectOffer>>;

    bool IsHomePort() const { return GameState().IsInHomePort; }
    Prospects ProspectsWhere(const std::function<bool(const ProspectOffer&)>& test) const;
    /// Absent when it has lapsed or was given up.
    Shared<ProspectOffer> FindProspect(int32_t id) const;
    static std::string DestinationName(const Venture& prospect);

    // The cards.

    void AddHeader(const std::string& text) const;
    void AddOffered();
    void AddDeliveries();
    void AddBargains();
    ItemDetailDialogView& CreateTradeEntry(void (StoryletScreenPresenter::*deal)(ItemDetailDialogView&));
    void Enlist(OfferEntryView& entry);
    Ref<OfferEntryView> SelectedEntry() const;
    void RefreshEntries();
    void RefreshProspectEntry(ItemEntryView& entry) const;
    void RefreshSellEntry(ItemDetailDialogView& entry) const;
    void RefreshBuyEntry(ItemDetailDialogView& entry) const;
    /// Why no more prospects can be taken on here; empty when one can.
    std::string LimitText() const;

    // The deals: StoryletScreenDeals.cpp.

    /// Looks at the offer once more, and keeps a second press from making a second deal.
    bool BeginDeal(const OfferEntryView& entry);
    void EndDeal();
    void BlockInputBriefly();
    void Take(ItemEntryView& entry);
    void Sell(ItemDetailDialogView& entry);
    void Buy(ItemDetailDialogView& entry);
    void ShowTakenPopup(const Venture& prospect, const Shared<Quality>& firstMark, OfferEntryView& entry);
    void ShowDemandMetPopup(const Venture& prospect, OfferEntryView& entry);
    void Reveal(QualitiesPanelView& popup) const;

    IProspectBargainService& _offers;
    ITradeRules& _rules;
    BasketTrader& _trader;
    QualityChangeText& _text;
    IQualityChangeSource& _changes;

    std::string _title;
    std::string _subtitle;
    int64_t _inputAllowedFromFrame = 0;
    Ref<TextListPanelView> _view;
    Ref<ItemListSummaryView> _summary;
    /// All cards from the top down, and those of each kind.
    std::vector<Ref<OfferEntryView>> _entries;
    std::vector<Ref<ItemEntryView>> _offeredEntries;
    std::vector<Ref<ItemDetailDialogView>> _tradeEntries;
};

}  // namespace vaylorn
