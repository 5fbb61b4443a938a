#pragma once

#include "engine/animation/Animator.h"
#include "ui/UiUtility.h"
#include "ui/port/DealButton.h"
#include "ui/port/TabToggleHeader.h"
#include "ui/widgets/CountGauge.h"
#include "ui/widgets/PanelFrameView.h"
#include "world/trade/BasketTrader.h"

namespace vaylorn {

/// A stall: whether the player buys or sells, whether for the hold or for the store, and below the goods what
/// the basket would do to purse and hold. With the gamepad the list glides along with the selection.
class TradePanelView final : public UiViewBase {
public:
    FIELDS(UiViewBase, Frame, BuyButton, SellButton, HoldButton, StoreButton, ClearButton, ConfirmButton,
           _sides, _places, _gauge, _preview, _summary, _deal)

    Ref<PanelFrameView> Frame;
    Ref<Button> BuyButton, SellButton;
    Ref<Button> HoldButton, StoreButton;
    Ref<Button> ClearButton, ConfirmButton;

    void Setup(const std::string& name, const std::string& description);
    void SetMode(bool isBuying, bool usesHold, bool hasStore);
    void SetValues(int32_t funds, int32_t load, int32_t capacity);
    /// After `SetMode` and `SetValues`.
    void PreviewChange(const BasketTotals& totals, bool isEmpty);
    /// The lines of the stall; below them lie the buttons for the basket.
    void SetEntries(Selectables entries);
    /// Whether the basket can be traded.
    bool IsReady() const { return _deal->IsReady(); }

    void Update() override;

private:
    void ShowTabPrompts();
    void LinkControls() const;

    Ref<TabToggleHeader> _sides;
    Ref<TabToggleHeader> _places;
    Ref<CountGauge> _gauge;
    /// How the gauge looks: "Level", "Rising" or "Over".
    Ref<Animator> _preview;
    Ref<Label> _summary;
    Ref<DealButton> _deal;

    Service<IGameState> _state{this};
    Selectables _entries;
    bool _isBuying = true;
    int32_t _load = 0;
    int32_t _capacity = 0;
};

}  // namespace vaylorn
