#include "ui/port/menu/LocationMenuPresenter.h"

#include "content/entities/EnumerableExtensions.h"
#include "engine/base/Text.h"
#include "narrative/text/Sentence.h"
#include "state/Gate.h"
#include "ui/CreateView.h"
#include "ui/port/PortTexts.h"
#include "ui/port/market/MarketScreenPresenter.h"
#include "ui/port/prospects/StoryletScreenPresenter.h"
#include "ui/port/shipyard/VesselExchangeScreenPresenter.h"
#include "ui/port/store/EventScreenPresenter.h"
#include "ui/story/TabbedMenuPresenter.h"

namespace vaylorn {

namespace {

/// Nobody walks out of a storylet that must be played, nor out of a page that is turning.
const Gate& EntryGate() {
    static const Gate gate =
        Gate::OfScreens().With({&IGameState::IsInStorylet, &IGameState::IsStoryletTransitionRunning});
    return gate;
}

}  // namespace

void LocationMenuPresenter::OnWired() { _panels = {_store, _exchange, _shipyard, _market, _story}; }

void LocationMenuPresenter::Show(const LocationMenuData& location) {
    Close();
    // Beside the panel's views, so that it comes and goes with the panel.
    _view = CreateView<ModalPopupView>(*MainView().MainPanel().Parent());
    _screens->SetPopup(*this);
    const bool isNewToPorts =
        !Character().HasQuality(_known.Ashore()) && !Character().HasQuality(_known.PrologueRuns());
    _view->Setup(isNewToPorts, [this] { Character().SetQualityValue(_known.Ashore(), 1); });
    _view->SetTitle(location.Name);

    const std::vector<Shared<ContentGroup>> venues = FilterVenues(location.Venues);
    AddVenueEntries(venues);
    if (!location.IsLimited || !location.ExtraEntryText.empty()) AddHeaderEntry(location);
    if (!location.IsLimited || location.ListsStoryletsWhenLimited)
        AddStoryletEntries(location.MarketContextId);
    if (!location.IsLimited && GameState().IsInHomePort) AddGatedEntry();
    RefreshEntries();

    IGameState& state = GameState();
    _subscriptions.Add(_changes.QualityChanges().Subscribe([this] { RefreshEntries(); }));
    _subscriptions.Add(state.IsInStorylet.Subscribe([this](bool isPlayed) {
        if (isPlayed) HideMenu();
    }));
    _subscriptions.Add(state.IsScreenOpen.Subscribe([this](bool isOpen) {
        if (!isOpen) HideMenu();
    }));
    _subscriptions.Add(state.IsSceneTransitionActive.Subscribe([this](bool isActive) {
        if (isActive) Close();
    }));
    if (!venues.empty()) SelectVenue(venues.front());
}

void LocationMenuPresenter::Close() {
    HideMenu();
    _subscriptions.Dispose();
    _entries.clear();
    _screens->SetPopup(nullptr);
    if (_view) std::exchange(_view, nullptr)->Close();
}

std::vector<Shared<ContentGroup>> LocationMenuPresenter::FilterVenues(
    const std::vector<Shared<ContentGroup>>& venues) const {
    std::vector<Shared<ContentGroup>> open;
    std::ranges::copy_if(venues, std::back_inserter(open), [this](const Shared<ContentGroup>& venue) {
        return venue && !ContentGroupViewModel(venue, Character()).IsLocked;
    });
    return open;
}

LocationMenuPresenter::Entry& LocationMenuPresenter::AddEntry(LocationMenuEntryKind kind,
                                                              const std::string& text,
                                                              const std::string& note, ILocationPanel& panel,
                                                              std::function<void()> open) {
    const auto choose = [this, &panel, index = _entries.size(), open = std::move(open)] {
        if (!EntryGate().IsOpen(GameState())) return;
        HideMenu();
        panel.SetReturnSelection(_entries[index].View->Object());
        open();
    };
    return _entries.emplace_back(
        Entry{_view->AddEntry(kind, text, choose, kind == LocationMenuEntryKind::Venue), note, nullptr});
}

void LocationMenuPresenter::AddVenueEntries(const std::vector<Shared<ContentGroup>>& venues) {
    for (const Shared<ContentGroup>& venue : venues) {
        AddEntry(LocationMenuEntryKind::Venue, venue->Name.value_or(""), venue->Text1.value_or(""), *_story,
                 [this, venue] { SelectVenue(venue); });
    }
    if (!_entries.empty()) _devices->ThirdDefault = _entries.front().View->Object();
}

void LocationMenuPresenter::AddHeaderEntry(const LocationMenuData& location) {
    const LocationMenuTexts& texts = PortTexts::Get().Menu;
    _exchange->SetTitles(
        location.Title.empty() ? Sentence(texts.ExchangeTitle, {location.Name}) : location.Title,
        location.Subtitle);
    AddEntry(LocationMenuEntryKind::Header, texts.Exchange,
             GameState().IsInHomePort ? texts.ProspectsNote : texts.BargainsNote, *_exchange,
             [this] { _exchange->Open(); });
}

void LocationMenuPresenter::AddStoryletEntries(int32_t contextId) {
    if (contextId == 0) return;
    Shared<MarketStall> shipyard;
    for (const Shared<MarketStall>& stall : _trade.GetStalls(contextId)) {
        if (!_trade.SellsShips(*stall)) {
            AddStall(stall, false);
        } else if (!shipyard) {
            shipyard = stall;
        }
    }
    if (shipyard) AddStall(shipyard, true);
}

void LocationMenuPresenter::AddStall(const Shared<MarketStall>& stall, bool sellsShips) {
    const std::string title = stall->Title.value_or(""), note = stall->Text2.value_or("");
    Entry& entry = sellsShips ? AddEntry(LocationMenuEntryKind::SpecialStorylet, title, note, *_shipyard,
                                         [this, stall] { _shipyard->Open(stall); })
                              : AddEntry(LocationMenuEntryKind::Storylet, title, note, *_market,
                                         [this, stall] { _market->Open(stall); });
    entry.Obstacle = [this, stall] { return ObstacleOf(*stall); };
}

std::optional<std::string> LocationMenuPresenter::ObstacleOf(const MarketStall& stall) const {
    if (EnumerableExtensions::AllMatchOrEmpty(stall.Requirements, &Character())) return std::nullopt;
    std::vector<std::string> reasons;
    for (const Shared<MarketStallRequirement>& requirement : stall.Requirements) {
        const RequirementLineViewModel line(*requirement, Character(), _text);
        if (line.IsUnmet && !line.LineText.empty()) reasons.push_back(line.LineText);
    }
    return Join(reasons, "\n");
}

void LocationMenuPresenter::AddGatedEntry() {
    const LocationMenuTexts& texts = PortTexts::Get().Menu;
    Entry& entry = AddEntry(LocationMenuEntryKind::Gated, texts.Store, texts.StoreNote, *_store,
                            [this] { _store->Open(); });
    entry.Obstacle = [this]() -> std::optional<std::string> {
        const Shared<Quality> pass = _known.HarbourPass();
        if (Character().HasQuality(pass)) return std::nullopt;
        return Sentence(PortTexts::Get().Menu.Needs, {pass->Name.value_or("")});
    };
}

void LocationMenuPresenter::RefreshEntries() {
    if (!_view) return;
    for (const Entry& entry : _entries) {
        const std::optional<std::string> obstacle = entry.Obstacle ? entry.Obstacle() : std::nullopt;
        entry.View->SetLocked(obstacle.has_value());
        entry.View->SetNote(obstacle.value_or(entry.Note));
    }
    _view->LinkEntries();
}

void LocationMenuPresenter::SelectVenue(const Shared<ContentGroup>& venue) {
    // One that may not be left goes on: a voyage can be stored in the middle of it.
    if (Character().CurrentStorylet) _stories.LeaveStorylet();
    if (!(Character().CurrentGroup == venue)) Character().SetGroup(venue);
    _hub.CloseOthers(ScreenId::Story);
    _story->Open();
}

void LocationMenuPresenter::ToggleMenu(bool endAttention) {
    if (!_view) return;
    _view->ToggleOpen(endAttention);
    for (ILocationPanel* const panel : _panels) panel->SetPromptsSuppressed(IsMenuShown());
    // What has opened over the menu since keeps its own.
    if (!IsMenuShown() && std::exchange(_holdsBackAction, false) && Gate::OfScreens().IsOpen(GameState()))
        _devices->BackAction = MainView().GetBackAction(nullptr);
}

void LocationMenuPresenter::ToggleMenuByKey() {
    ToggleMenu(true);
    if (!IsMenuShown()) return;
    _holdsBackAction = true;
    _devices->BackAction = [this] { HideMenu(); };
}

void LocationMenuPresenter::HideMenu() {
    if (IsMenuShown()) ToggleMenu(false);
}

}  // namespace vaylorn
