#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "ui/port/IPresenterHub.h"
#include "ui/ship/outfitting/IconEntryView.h"
#include "ui/ship/outfitting/NumberTextView.h"
#include "world/above/IDiscardScreen.h"

namespace vaylorn {

/// Lays out the hold piece by piece, for the player to sort into what stays and what goes. Nothing is lost
/// until that is confirmed. At sea it comes again and again until the rest fits.
class DiscardPresenter final : public PresenterBase, public IDiscardScreen {
public:
    FIELDS(PresenterBase)

    DiscardPresenter(ICharacterProvider& characters, IKnownQualities& known, IQualityRepository& qualities,
                     IPresenterHub& hub)
        : _characters(characters), _known(known), _qualities(qualities), _hub(hub) {}

    bool IsNeeded() const override;
    void Open(std::function<void()> then = {}) override;
    void Confirm();
    /// Only when it may be left as it is.
    void Cancel();
    void Close();
    /// Whether it may be left: in port always.
    bool CanConfirm() const { return GameState().IsVesselDocked || !IsNeeded(); }
    /// Or else it would only come again as it is.
    bool CanLetGo() const { return !_discarded.empty() || CanConfirm(); }

private:
    using Column = std::vector<Ref<IconEntryView>>;

    /// Equipment that lies in no slot, then goods; the level of each says how many.
    ICharacterProvider::ViewModels ListItems() const;
    void BuildEntries();
    void ListenToPlayer();
    /// To the other column, by itself or with all of its kind that lie beside it.
    void Move(const Ref<IconEntryView>& entry, bool withItsKind);
    /// What stays, and whether that can be confirmed.
    void ShowTotal();
    void RewireNavigation();
    void RefreshPrompts();
    void Select(const Column& column, size_t index);
    void EnsureSelection();
    int32_t Level(const Shared<Quality>& of) const { return _characters.Current()->GetEffectiveLevel(of); }

    ICharacterProvider& _characters;
    IKnownQualities& _known;
    IQualityRepository& _qualities;
    IPresenterHub& _hub;
    Service<IInputDeviceManager> _devices{this};
    Service<IScreenStack> _screens{this};

    Ref<NumberTextView> _view;
    Column _kept;
    Column _discarded;
    std::function<void()> _then;
    std::function<void()> _savedBack;
    Subscriptions _subscriptions;
};

}  // namespace vaylorn
