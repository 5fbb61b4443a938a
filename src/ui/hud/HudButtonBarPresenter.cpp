#include "ui/hud/HudButtonBarPresenter.h"

#include "engine/ui/events/PressRules.h"
#include "state/Gate.h"
#include "ui/CreateView.h"
#include "ui/UiHelpers.h"

namespace vaylorn {

namespace {

/// A vessel that was put at a jetty is taken by it only once the clock runs, which a screen would stop.
constexpr Seconds timeToDock = {1, ClockKind::Game};

/// The keys do nothing; clicks still count.
const Gate& KeyGate() {
    static const Gate gate = {&IGameState::IsPauseMenuOpen,     &IGameState::IsInStorylet,
                              &IGameState::IsBannerShown,       &IGameState::IsDialogOpen,
                              &IGameState::IsDiscardScreenOpen, &IGameState::IsChartOpen,
                              &IGameState::IsUpgradeScreenOpen, &IGameState::IsExchangePending};
    return gate;
}

/// Wherever the unusable item lies, the special slot alone doesn't hold the engine back.
bool HoldsEngineBack(const std::vector<Shared<EquipmentSlot>>& unusable) {
    return !unusable.empty() &&
           !(unusable.size() == 1 && unusable.front()->SlotKindId == EquipmentSlot::SpecialItem);
}

}  // namespace

void HudButtonBarPresenter::Show() {
    ClearSubscriptions();
    Close();
    _bar = CreateView<InputHintsView>(MainView().HudElement());
    _quickMenu = CreateView<RadialMenuView>(MainView().QuickMenuRoot());
    ConnectScreens();
    _bar->BindHints();
    _devices.FirstDefault = _bar->GetButton(HudButton::Outfitting).Object();

    _subscriptions.Add(
        GameState().IsInStorylet.Subscribe([this](bool isShown) { _bar->SetLocked(isShown); }));
    _subscriptions.Add(
        GameState().IsUsingGamepad.Subscribe([this](bool isUsed) { _bar->SetActive(!isUsed); }));
    // The options behind the pause menu switch hints on and off.
    _subscriptions.Add(
        GameState().IsPauseMenuOpen.Subscribe([this] { SetHintsHidden(_settings->AreHintsHidden()); }));
    _subscriptions.Add(_changes.SlotChanges().Subscribe([this] { OnGoodsChanged(); }));
    // What the captain can use depends on talents, too.
    _subscriptions.Add(_changes.QualityChanges().Subscribe([this] { OnGoodsChanged(); }));
    OnGoodsChanged();
    ShowBadge(_characters.Current()->NewsOnChart);
    // Whoever shows the badge hears that it is gone, whatever it was.
    for (const int32_t level : {1, 0}) _characters.Current()->SetQualityValue(_known.QuickMenuBadge(), level);
    if (const Ref<IPlayerVessel> vessel = _screens.Vessel()) vessel->CountUnusableItems();
    CheckCarriedOverCharacter();
    _subscriptions.Add(GameState().IsSceneTransitionActive.Subscribe([this](bool isActive) {
        if (!isActive) return;
        ClearSubscriptions();
        Close();
    }));
}

void HudButtonBarPresenter::Close() {
    if (_bar) _bar->Close();
    if (_quickMenu) _quickMenu->Close();
    _bar = nullptr;
    _quickMenu = nullptr;
}

void HudButtonBarPresenter::ClearSubscriptions() {
    _subscriptions.Dispose();
    _isStartPending = false;
}

void HudButtonBarPresenter::ConnectScreens() {
    const auto side = [this](ScreenId id) -> Action {
        IScreenPresenter* const screen = _screens.Side(id);
        return screen ? Action([screen] { screen->OpenOrClose(); }) : nullptr;
    };
    Connect(HudButton::Outfitting, side(ScreenId::Outfitting), ActionId::Outfitting);
    Connect(HudButton::Character, side(ScreenId::CharacterSheet), ActionId::Character);
    Connect(HudButton::Journal, side(ScreenId::Journal), ActionId::Journal);
    Connect(HudButton::Hold, side(ScreenId::ItemGrid), ActionId::Hold);
    IChartPresenter* const chart = _screens.Chart();
    Connect(HudButton::Chart, chart ? Action([chart] { chart->Toggle(); }) : nullptr);
    PauseMenuPresenter* const menu = _screens.PauseMenu();
    Connect(HudButton::Menu, menu ? Action([menu] { menu->TogglePauseMenu(); }) : nullptr);
    IBugReportScreen* const reports = _screens.Reports();
    Connect(HudButton::Report, reports ? Action([reports] { reports->Open(nullptr); }) : nullptr);
}

void HudButtonBarPresenter::Connect(HudButton button, Action open, int32_t shortcut) {
    _bar->SetUsable(button, open != nullptr);
    UiHelpers::AddClickListener(_bar->GetButton(button), open);
    if (open && shortcut != 0) ConnectKey(shortcut, open);
}

void HudButtonBarPresenter::ConnectKey(int32_t action, const Action& open) {
    _subscriptions.Add(Input().PressEvents(action).Subscribe([this, open] { RunIfIdle(open); }));
}

void HudButtonBarPresenter::RunIfIdle(const Action& action) const {
    if (KeyGate().IsOpen(GameState())) action();
}

void HudButtonBarPresenter::OnGoodsChanged() const {
    const std::vector<Shared<EquipmentSlot>> unusable = _characters.Current()->GetSlotsWithUnusableItems();
    _bar->SetIndicator(!unusable.empty());
    GameState().IsOverdriveBlocked.Set(HoldsEngineBack(unusable));
}

void HudButtonBarPresenter::ShowBadge(int32_t count) {
    _characters.Current()->NewsOnChart = count;
    if (_bar) UiHelpers::SetBadge(_bar->GetButton(HudButton::Chart), count);
}

void HudButtonBarPresenter::AddToBadge(int32_t count) {
    _characters.Current()->NewsOnChart += count;
    if (_bar) UiHelpers::AddToBadge(_bar->GetButton(HudButton::Chart), count);
}

void HudButtonBarPresenter::SetHintsHidden(bool isHidden) {
    if (_bar) _bar->SetTogglesActive(!isHidden);
}

void HudButtonBarPresenter::CheckCarriedOverCharacter() {
    if (!std::exchange(GameState().IsFirstUpgradeDue, false)) return;
    _isStartPending = IsPromotionDue() && _screens.Upgrades();
    _subscriptions.Add(GameState().IsVesselDocked.Subscribe([this] { OpenStartScreenAtSea(); }));
    if (_isStartPending) RunRoutine(AwaitArrival(), this, "an heir's promotions");
}

bool HudButtonBarPresenter::IsPromotionDue() const {
    const CharacterEquipmentModel& character = *_characters.Current();
    return character.GetEffectiveLevel(_known.RanksTakenUp()) < character.GetEffectiveLevel(_known.Rank());
}

Routine HudButtonBarPresenter::AwaitArrival() {
    while (GameState().IsRegionLoading) co_yield NextFrame();
    co_yield timeToDock;
    OpenStartScreenAtSea();
}

void HudButtonBarPresenter::OpenStartScreenAtSea() {
    if (!_isStartPending || GameState().IsRegionLoading || GameState().IsVesselDocked) return;
    _isStartPending = false;
    // It may have been taken up in port.
    if (!IsPromotionDue()) return;
    PressRules::Get().NoteInterruption();
    _screens.Upgrades()->Open();
    GameState().IsScreenOpen.Set(true);
}

}  // namespace vaylorn
