#pragma once

#include "narrative/BranchOutcomeResolver.h"
#include "ui/PresenterBase.h"
#include "ui/port/ILocationMenuPresenter.h"
#include "ui/port/ILocationPanel.h"
#include "ui/port/IPresenterHub.h"
#include "ui/port/menu/ModalPopupView.h"
#include "world/captain/GameEventHub.h"
#include "world/trade/TradeRules.h"

namespace vaylorn {

class EventScreenPresenter;
class MarketScreenPresenter;
class StoryletScreenPresenter;
class TabbedMenuPresenter;
class VesselExchangeScreenPresenter;

/// Where the player can go in a port: its places, each with its stories, and then its exchange, its stalls,
/// its shipyard and its store. Each opens in the main panel, in place of what was there.
class LocationMenuPresenter final : public PresenterBase, public ILocationMenuPresenter, public IPopup {
public:
    FIELDS(PresenterBase)

    LocationMenuPresenter(ICharacterProvider& characters, IKnownQualities& known, ITradeRules& trade,
                          BranchOutcomeResolver& stories, IQualityChangeSource& changes,
                          QualityChangeText& text, IPresenterHub& hub)
        : _characters(characters),
          _known(known),
          _trade(trade),
          _stories(stories),
          _changes(changes),
          _text(text),
          _hub(hub) {}

    /// The first place that is open to the character is chosen at once.
    void Show(const LocationMenuData& location) override;
    void Close() override;

    bool IsMenuShown() const override { return _view && _view->IsOpen(); }
    void ToggleMenu(bool endAttention) override;
    void ToggleMenuByKey() override;

private:
    void OnWired() override;
    struct Entry {
        Ref<LocationMenuEntryView> View;
        std::string Note;
        /// What keeps the player out; nothing when the way is free.
        std::function<std::optional<std::string>()> Obstacle;
    };

    CharacterEquipmentModel& Character() const { return *_characters.Current(); }
    std::vector<Shared<ContentGroup>> FilterVenues(const std::vector<Shared<ContentGroup>>& venues) const;

    Entry& AddEntry(LocationMenuEntryKind kind, const std::string& text, const std::string& note,
                    ILocationPanel& panel, std::function<void()> open);
    void AddVenueEntries(const std::vector<Shared<ContentGroup>>& venues);
    void AddHeaderEntry(const LocationMenuData& location);
    void AddStoryletEntries(int32_t contextId);
    void AddStall(const Shared<MarketStall>& stall, bool sellsShips);
    void AddGatedEntry();
    std::optional<std::string> ObstacleOf(const MarketStall& stall) const;
    void RefreshEntries();

    void SelectVenue(const Shared<ContentGroup>& venue);
    void HideMenu();

    ICharacterProvider& _characters;
    IKnownQualities& _known;
    ITradeRules& _trade;
    BranchOutcomeResolver& _stories;
    IQualityChangeSource& _changes;
    QualityChangeText& _text;
    IPresenterHub& _hub;
    Service<IScreenStack> _screens{this};
    Service<IInputDeviceManager> _devices{this};
    Service<TabbedMenuPresenter> _story{this};
    Service<MarketScreenPresenter> _market{this};
    Service<VesselExchangeScreenPresenter> _shipyard{this};
    Service<EventScreenPresenter> _store{this};
    Service<StoryletScreenPresenter> _exchange{this};
    std::vector<ILocationPanel*> _panels;

    Ref<ModalPopupView> _view;
    std::vector<Entry> _entries;
    /// Back closes the menu, and not the screen below it.
    bool _holdsBackAction = false;
    Subscriptions _subscriptions;
};

}  // namespace vaylorn
