#pragma once

#include "ui/ScreenPresenterBase.h"

namespace vaylorn {

class EquipmentItem;

/// The outfitting screen knows what equipment lies in no slot: one entry for each piece.
class ISpareItemSource {
public:
    virtual ~ISpareItemSource() = default;
    virtual std::vector<Ref<EquipmentItem>> GetItems() const = 0;
};

/// The screens in port, and beside them, as one: what happens on one of them changes what others show.
class IPresenterHub : public ISpareItemSource {
public:
    /// Each screen says itself that it is there. The hub makes none.
    virtual void Register(ScreenId screen, IScreenPresenter& presenter) = 0;

    /// Something was put into a slot or taken out of it.
    virtual void Refresh() = 0;
    virtual void NotifyMarketTrade() = 0;
    /// Goods were moved between hold and store.
    virtual void RefreshCounters() = 0;
    virtual void NotifyDiscardClosed() = 0;
    /// A vessel has another name.
    virtual void RefreshVesselScreens() = 0;
    virtual void NotifyOutcome() = 0;
    /// Something was bought, sold or taken.
    virtual void RefreshIndicators() = 0;

    /// Closes the screens in port, so that `kept` can open; the game goes on waiting.
    virtual void CloseOthers(ScreenId kept) = 0;
};

}  // namespace vaylorn
