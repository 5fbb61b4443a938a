#pragma once

#include "ui/UiUtility.h"
#include "ui/port/CounterPresenter.h"
#include "ui/port/ItemGrantHelper.h"
#include "ui/port/store/SmallFormatterView.h"
#include "world/trade/BasketTrader.h"
#include "world/vessel/IVesselCueSink.h"

namespace vaylorn {

/// The store of a home port: on the left what is on board, on the right what lies in bond. Each click moves
/// one piece across. What is fitted to the ship stays on board.
class EventScreenPresenter final : public CounterPresenter {
public:
    FIELDS(CounterPresenter)

    EventScreenPresenter(IItemGrantHelper& grants, IEquipmentService& equipment,
                         IQualityRepository& qualities, BasketTrader& trader, QualityChangeText& text,
                         IEntryTextProvider& descriptions);

    void Open() override;
    /// The list stays where it is scrolled to.
    void RefreshIfOpen() override;

    /// One piece into the store, and one out of it.
    void OnEntryAdded(const Shared<Quality>& goods);
    void OnEntryRemoved(const Shared<Quality>& goods);

protected:
    Parts Build(Transform& parent) override;
    void ShowPrompts(ButtonPromptBar& prompts) override;
    void OnClosed() override;

private:
    struct Grid {
        std::vector<Shared<Quality>> Goods;
        Selectables Cells;
    };

    /// Gives what is to be selected.
    Ref<Selectable> Refresh();
    void FillHold();
    void FillStore();
    void AddCell(const Shared<Quality>& goods, const HeldQualityViewModel& entry, int32_t count,
                 bool isStowed);
    void RememberPlace(const Shared<Quality>& goods, bool isInHold);

    IItemGrantHelper& _grants;
    IEquipmentService& _equipment;
    IQualityRepository& _qualities;
    BasketTrader& _trader;
    QualityChangeText& _text;
    IEntryTextProvider& _descriptions;
    Service<IVesselCueSink> _instruments{this};

    Ref<SmallFormatterView> _view;
    Grid _hold, _store;
    /// Where the last click was.
    size_t _lastIndex = 0;
    bool _lastWasAdd = true;
};

}  // namespace vaylorn
