#pragma once

#include "content/CategoryCodes.h"
#include "narrative/above/ICharacterProvider.h"
#include "ui/ScreenPresenterBase.h"

namespace vaylorn {

/// Stands between the outfitting screen and the store, which show the same things side by side.
class IItemGrantHelper {
public:
    virtual ~IItemGrantHelper() = default;

    virtual void RegisterOutfitting(IScreenPresenter& screen) = 0;
    virtual void RegisterStore(IScreenPresenter& screen) = 0;

    virtual bool IsOutfittingOpen() const = 0;
    /// After equipment changed.
    virtual void RefreshStore() = 0;
    /// One more of the item. The listener hears of a scout.
    virtual void GrantItem(const Shared<Quality>& item, SessionStateModel& character,
                           ISpecialSlotListener& listener) = 0;
};

class ItemGrantHelper final : public IItemGrantHelper {
public:
    void RegisterOutfitting(IScreenPresenter& screen) override { _outfitting = screen; }
    void RegisterStore(IScreenPresenter& screen) override { _store = screen; }

    bool IsOutfittingOpen() const override { return _outfitting && _outfitting->IsOpen(); }
    void RefreshStore() override {
        if (_store) _store->RefreshIfOpen();
    }
    void GrantItem(const Shared<Quality>& item, SessionStateModel& character,
                   ISpecialSlotListener& listener) override {
        character.ChangeQuality(item, 1);
        if (item->Category == Categories::Scout) listener.SpecialSlotRefreshed();
    }

private:
    Ref<IScreenPresenter> _outfitting;
    Ref<IScreenPresenter> _store;
};

}  // namespace vaylorn
