#include "ui/port/shipyard/VesselExchangeScreenPresenter.h"

#include "chart/libraries/FixedTexts.h"
#include "content/CategoryCodes.h"
#include "content/storage/ResourceLoader.h"
#include "engine/base/Text.h"
#include "narrative/text/Sentence.h"
#include "ui/CreateView.h"
#include "ui/UiUtility.h"
#include "ui/port/PortTexts.h"
#include "ui/port/shipyard/ListSummaryView.h"
#include "ui/widgets/TextViews.h"
#include "world/vessel/PlayerShipAssembler.h"

namespace vaylorn {

namespace {

constexpr int32_t comparedSlots[] = {Categories::LightWeapon, Categories::HeavyWeapon, Categories::Plating,
                                     Categories::EngineRoom, Categories::Bridge};

/// Lies behind the other panel.
constexpr std::string_view slipway = "Yard";

}  // namespace

void VesselExchangeScreenPresenter::Open(const Shared<MarketStall>& stall) {
    if (!stall) return;
    _stall = stall;
    CounterPresenter::Open();
    ShowBackdrop(stall->Text3, slipway);
}

void VesselExchangeScreenPresenter::OnClosed() {
    CloseNamingDialog();
    _stall = nullptr;
}

ScreenPresenterBase::Parts VesselExchangeScreenPresenter::Build(Transform& parent) {
    ListSummaryView& view = CreateView<ListSummaryView>(parent);
    view.SetHeader(_stall->Title.value_or(""), _stall->Text2.value_or(""), Level(Known().Money()));
    _offers.clear();
    Selectables column;
    for (const Shared<MarketOffer>& offer : _trade.GetShipsOnOffer(*_stall)) {
        if (offer->Quality == PresentShip()) continue;
        StatComparisonEntryView& entry = AddEntry(offer, view.Frame->Content());
        entry.Selects().Subscribe(entry, [this] { RefreshPrompts(); });
        _offers.emplace_back(entry);
        // Also what is too dear can be looked at.
        column.push_back(entry.Button);
    }
    if (_offers.empty())
        CreateView<PlainTextView>(view.Frame->Content()).SetText(PortTexts::Get().Shipyard.NoShips);
    view.SetItems({_offers.begin(), _offers.end()});
    view.Frame->Scroll().EnableStickScrolling([this] { return ShouldAutoSelect(); });
    UiUtility::LinkListVertical(column);
    return PartsOf(*view.Frame, column.empty() ? nullptr : column.front());
}

bool VesselExchangeScreenPresenter::IsAffordable(const MarketOffer& offer) const {
    // The old ship is paid for in money, which is no help with a price in kind.
    const int64_t tradeIn = offer.SecondQuality == Known().Money() ? _trade.GetPrice(PresentShip()) : 0;
    return Level(offer.SecondQuality) + tradeIn >= offer.Number1;
}

ShipFigures VesselExchangeScreenPresenter::FiguresOf(const Quality& ship) const {
    const Shared<Quality> present = PresentShip();
    const TradeSummary now = present ? _trade.GetTradeSummary(*present, present.TryGet()) : TradeSummary();
    const TradeSummary then = _trade.GetTradeSummary(ship, present.TryGet());
    const auto exchanged = [this](const Shared<Quality>& quality, int32_t given, int32_t taken) {
        return ClampToInt(int64_t{Level(quality)} - given + taken);
    };
    return {.Hull = exchanged(Known().MostHull(), now.Hull, then.Hull),
            .Hold = exchanged(Known().HoldCapacity(), now.Hold, then.Hold),
            .Berths = exchanged(Known().MostCrew(), now.Berths, then.Berths),
            .FuelFactor = then.FuelFactor > 0 ? then.FuelFactor : 1};
}

StatComparisonEntryView& VesselExchangeScreenPresenter::AddEntry(const Shared<MarketOffer>& offer,
                                                                 Transform& parent) {
    const Quality& ship = *offer->Quality;
    const Shared<Quality> present = PresentShip();
    const Ref<Sprite> picture = _ships.GetPicture(ship.Id);
    auto& entry = CreateView<StatComparisonEntryView>(parent);
    entry.Setup(
        {.Name = ship.Name.value_or(""),
         .Description = ship.Text3.value_or(""),
         .Picture = picture ? picture : ResourceLoader::Load(ship.Text4.value_or(""), SpriteKind::Icon),
         .Price = offer->Number1,
         .TradeIn = _trade.GetPrice(present),
         .IsAffordable = IsAffordable(*offer),
         .Figures = FiguresOf(ship),
         .PresentFigures = present ? FiguresOf(*present) : ShipFigures()},
        [this, offer] { ExchangeVessel(*offer); });
    for (const int32_t kind : comparedSlots) {
        const int32_t slots = _ships.GetSlotCount(ship.Id, kind),
                      before = present ? _ships.GetSlotCount(present->Id, kind) : 0;
        entry.AddStat(kind, Sentence(PortTexts::Get().Shipyard.Slots.at(kind), {slots}),
                      PlayerShipAssembler::FormatStatDelta(static_cast<float>(before),
                                                           static_cast<float>(slots), false, false));
    }
    return entry;
}

void VesselExchangeScreenPresenter::ExchangeVessel(const MarketOffer& offer) {
    if (!IsInputUnblocked()) return;
    // A storylet beside the shipyard may have emptied the purse.
    if (offer.Quality == PresentShip() || !IsAffordable(offer)) return RefreshIfOpen();
    GameState().IsExchangePending = true;
    _trade.ApplyTrade(Known().Money(), offer.SecondQuality, -offer.Number1, _trade.GetPrice(PresentShip()));
    _vessels->ChangeShip(offer.Quality);
    // Whoever leaves before answering the painter has a ship with a name all the same.
    NameShip(_random.PickOne(FlavourTextTable::Get().Lines));
    _equipment.Initialize();
    // She may have room for less plating.
    _vessels->ApplyShipStats();
    _vessels->RefreshVesselMounts();
    Hub().RefreshVesselScreens();
    OpenNamingDialog();
}

void VesselExchangeScreenPresenter::OpenNamingDialog() {
    const ShipyardTexts& texts = PortTexts::Get().Shipyard;
    TextLineView& dialog = CreateView<TextLineView>(MainView().PopupRoot());
    dialog.Setup(texts.NamingTitle, texts.NamingText);
    LabelButtonItemView& suggest = CreateView<LabelButtonItemView>(dialog.ButtonParent());
    suggest.SetLabel(texts.Suggest);
    suggest.Clicks().Subscribe(
        dialog, [this] { _namingDialog->Field().SetText(_random.PickOne(FlavourTextTable::Get().Lines)); });
    LabelButtonItemView& confirm = CreateView<LabelButtonItemView>(dialog.ButtonParent());
    confirm.SetLabel(texts.Confirm);
    confirm.Clicks().Subscribe(dialog, [this] { ConfirmName(); });
    dialog.SetConfirmControl(confirm);

    InputField& field = dialog.Field();
    // A name leads on to what confirms it, not to what would replace it.
    const auto next = [&suggest, &confirm]() -> Button& {
        return (confirm.Button().IsInteractable() ? confirm : suggest).Button();
    };
    UiUtility::SetExplicitNavigation(field, nullptr, nullptr, nullptr, next());
    UiUtility::SetExplicitNavigation(suggest.Button(), nullptr, confirm.Button(), field, nullptr);
    UiUtility::SetExplicitNavigation(confirm.Button(), suggest.Button(), nullptr, field, nullptr);
    field.Changed().Subscribe(dialog, [this, &field, next] {
        UiUtility::SetExplicitNavigation(field, nullptr, nullptr, nullptr, next());
        if (GameState().IsUsingGamepad) next().Select();
    });
    field.Submitted().Subscribe(dialog, [next] { next().Select(); });

    _namingDialog = dialog;
    GameState().IsDialogOpen = GameState().IsMenuFlowBusy = true;
    Devices().SelectAndRemember(suggest.Object());
    if (!GameState().IsUsingGamepad) Devices().Select(field.Object());
}

void VesselExchangeScreenPresenter::NameShip(const std::string& name) const {
    const Shared<CharacterQuality> slot = Character().GetEntry(Known().ShipSlot());
    if (slot && slot->EquippedEntry) slot->EquippedEntry->Text = name;
}

void VesselExchangeScreenPresenter::ConfirmName() {
    NameShip(std::string(Trim(_namingDialog->Field().Text())));
    CloseNamingDialog();
    _vessels->ApplyShipStats();
    Hub().RefreshVesselScreens();
}

void VesselExchangeScreenPresenter::CloseNamingDialog() {
    if (!_namingDialog) return;
    std::exchange(_namingDialog, nullptr)->Close();
    GameState().IsDialogOpen = GameState().IsMenuFlowBusy = false;
    // The dock would only notice the new ship once the port is closed.
    GameState().IsExchangePending = false;
}

void VesselExchangeScreenPresenter::ShowPrompts(ButtonPromptBar& prompts) {
    const bool canExchange = std::ranges::any_of(
        _offers, [](const auto& offer) { return offer && offer->IsSelected() && !offer->IsLocked(); });
    prompts.Show(PromptKind::Choose, PortTexts::Get().Shipyard.Exchange, StateOf(canExchange));
    ShowLastPrompts(prompts);
}

}  // namespace vaylorn
