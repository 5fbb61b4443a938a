#include "ui/ship/outfitting/DiscardPresenter.h"

#include "chart/libraries/EquipmentItem.h"
#include "content/CategoryCodes.h"
#include "engine/input/Keyboard.h"
#include "engine/ui/events/UiSelection.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/Layout.h"
#include "narrative/text/InterfaceTexts.h"
#include "state/Gate.h"
#include "ui/CreateView.h"
#include "ui/UiUtility.h"
#include "ui/ship/outfitting/OutfittingTexts.h"

namespace vaylorn {

namespace {

/// No hold takes as many; a voyage may state any number, and each has an entry.
constexpr int32_t mostOfAKind = 500;

/// What may lie over the screen.
const Gate& DiscardGate() {
    static const Gate gate = {&IGameState::IsChartOpen,     &IGameState::IsUpgradeScreenOpen,
                              &IGameState::IsBannerShown,   &IGameState::IsBugReportOpen,
                              &IGameState::IsPauseMenuOpen, &IGameState::IsRadialMenuOpen};
    return gate;
}

Selectables ControlsOf(const std::vector<Ref<IconEntryView>>& entries) {
    Selectables controls;
    for (const Ref<IconEntryView>& entry : entries) controls.emplace_back(entry->Button);
    return controls;
}

}  // namespace

bool DiscardPresenter::IsNeeded() const {
    return _characters.Current() && Level(_known.HoldLoad()) > Level(_known.HoldCapacity()) &&
           !ListItems().empty();
}

ICharacterProvider::ViewModels DiscardPresenter::ListItems() const {
    Dictionary<int32_t, int32_t> spare;
    for (const Ref<EquipmentItem>& item : _hub.GetItems()) ++spare[item->QualityId];
    ICharacterProvider::ViewModels items = _characters.BuildAmountViewModels(spare);
    std::ranges::copy_if(_characters.GetHoldingsInCategories({Categories::Cargo, Categories::FixedCargo}),
                         std::back_inserter(items), [](const auto& goods) { return goods.Level > 0; });
    return items;
}

// Opening and closing.

void DiscardPresenter::Open(std::function<void()> then) {
    if (_view) return;
    _view = CreateView<NumberTextView>(MainView().ListDetailRoot());
    _then = std::move(then);
    _savedBack = std::exchange(_devices->BackAction, [this] { Cancel(); });
    GameState().IsScreenOpen.Set(true);
    GameState().IsDiscardScreenOpen.Set(true);
    _view->Setup(Level(_known.HoldCapacity()), CanLetGo());
    _view->CancelButton().SetInteractable(CanConfirm());
    BuildEntries();
    _devices->ForgetSelection();
    _devices->SelectAndRemember(_kept.empty() ? _view->ConfirmButton().Object() : _kept.front()->Object());
    ListenToPlayer();
}

void DiscardPresenter::BuildEntries() {
    for (const HeldQualityViewModel& item : ListItems()) {
        for (int32_t i = 0; i < std::min(item.Level, mostOfAKind); ++i) {
            IconEntryView& entry = CreateView<IconEntryView>(_view->KeptParent());
            entry.Setup(item, true);
            entry.SetClickAction([this, moved = Ref(entry)] {
                Move(moved, Keyboard::IsHeld(Key::LeftShift) || Keyboard::IsHeld(Key::RightShift));
            });
            _kept.emplace_back(entry);
        }
    }
    ShowTotal();
}

void DiscardPresenter::ListenToPlayer() {
    _view->ConfirmButton().Clicked().Subscribe(*_view, [this] { Confirm(); });
    _view->CancelButton().Clicked().Subscribe(*_view, [this] { Cancel(); });
    _subscriptions.Add(Input().PressEvents(ActionId::SecondChoice).Subscribe([this] {
        if (DiscardGate().IsOpen(GameState())) Confirm();
    }));
    _subscriptions.Add(Input().PressEvents(ActionId::ThirdChoice).Subscribe([this] {
        if (!DiscardGate().IsOpen(GameState())) return;
        for (const Column* const column : {&_kept, &_discarded}) {
            const auto entry = std::ranges::find_if(
                *column, &IconEntryView::IsSelected, [](const auto& one) -> const auto& { return *one; });
            if (entry != column->end()) return Move(Ref(*entry), true);
        }
    }));
    _subscriptions.Add(GameState().IsUsingGamepad.Subscribe([this] {
        RefreshPrompts();
        ShowTotal();
        EnsureSelection();
    }));
    _subscriptions.Add(GameState().IsDiscardScreenOpen.Subscribe([this](bool isShown) {
        if (!isShown) Close();
    }));
    _subscriptions.Add(GameState().IsSceneTransitionActive.Subscribe([this](bool isActive) {
        if (isActive) Close();
    }));
}

void DiscardPresenter::Confirm() {
    if (!CanLetGo()) return;
    Dictionary<int32_t, int32_t> lost;
    for (const Ref<IconEntryView>& entry : _discarded) ++lost[entry->QualityId()];
    for (const auto& [id, count] : lost) _characters.Current()->ChangeQuality(_qualities.Get(id), -count);
    _characters.RecomputeCargoLoad();
    const std::function<void()> then = _then;
    Close();
    _hub.NotifyDiscardClosed();
    if (!CanConfirm()) return Open(then);
    if (then) then();
}

void DiscardPresenter::Cancel() {
    if (CanConfirm() && DiscardGate().IsOpen(GameState())) Close();
}

void DiscardPresenter::Close() {
    const Ref<NumberTextView> view = std::exchange(_view, nullptr);
    if (!view) return;
    view->Close();
    _subscriptions.Dispose();
    _kept.clear();
    _discarded.clear();
    _then = nullptr;
    _devices->BackAction = std::exchange(_savedBack, nullptr);
    GameState().IsDiscardScreenOpen.Set(false);
    GameState().EndScreen();
    _devices->ForgetSelection();
    _screens->SelectFocusedTarget();
}

// Sorting.

void DiscardPresenter::Move(const Ref<IconEntryView>& entry, bool withItsKind) {
    const bool wasKept = std::ranges::count(_kept, entry) > 0;
    Column& from = wasKept ? _kept : _discarded;
    Column& to = wasKept ? _discarded : _kept;
    const auto place = std::ranges::find(from, entry);
    const auto index = static_cast<size_t>(place - from.begin());
    const auto stays = [&](const Ref<IconEntryView>& other) {
        return withItsKind ? other->QualityId() != entry->QualityId() : other != entry;
    };
    const auto moved = std::ranges::stable_partition(from, stays);
    for (const Ref<IconEntryView>& piece : moved) {
        piece->GetTransform().SetParent(wasKept ? _view->DiscardedParent() : _view->KeptParent(), false);
        to.push_back(piece);
    }
    from.erase(moved.begin(), moved.end());
    ShowTotal();
    RewireNavigation();
    from.empty() ? Select(to, to.size() - 1)
                 : Select(from, std::min(index > 0 ? index - 1 : 0, from.size() - 1));
}

void DiscardPresenter::ShowTotal() {
    _view->SetValue(static_cast<int32_t>(_kept.size()));
    _view->SetInteractable(CanLetGo());
    _view->Prompts().SetState(PromptKind::SecondAction, StateOf(CanLetGo()));
}

void DiscardPresenter::Select(const Column& column, size_t index) {
    GameObject& piece = column[index]->Object();
    _devices->SelectAndRemember(piece);
    if (_devices->HasSelection()) UiUtility::BringIntoView(piece);
}

void DiscardPresenter::RewireNavigation() {
    Selectables buttons;
    if (!GameState().IsUsingGamepad && CanConfirm()) buttons.emplace_back(_view->CancelButton());
    if (CanLetGo()) buttons.emplace_back(_view->ConfirmButton());
    Layout::Update();
    const auto columns = static_cast<size_t>(_view->KeptParent().Get<GridLayout>()->ColumnCount());
    std::vector<Selectables> rows = UiUtility::InRows(ControlsOf(_kept), columns);
    std::ranges::copy(UiUtility::InRows(ControlsOf(_discarded), columns), std::back_inserter(rows));
    const Selectables last = rows.empty() ? Selectables() : rows.back();
    rows.push_back(buttons);
    UiUtility::LinkRows(rows);
    // From anywhere above them down leads to confirming.
    if (!buttons.empty()) UiUtility::LinkToNearest(last, {buttons.back()}, true, true);
}

void DiscardPresenter::RefreshPrompts() {
    const bool hasGamepad = GameState().IsUsingGamepad;
    const DiscardTexts& texts = InterfaceTexts::Get().Discard;
    ButtonPromptBar& prompts = _view->Prompts();
    prompts.HideAll();
    if (hasGamepad) {
        prompts.Show(PromptKind::Choose, OutfittingTexts::Get().Move);
        prompts.Show(PromptKind::OtherSection, OutfittingTexts::Get().MoveKind);
        prompts.Show(PromptKind::SecondAction, texts.Confirm);
        if (CanConfirm()) prompts.Show(PromptKind::Back, texts.Cancel);
        prompts.RebuildLayout();
    }
    _view->CancelButton().Object().SetActive(!hasGamepad);
    RewireNavigation();
}

void DiscardPresenter::EnsureSelection() {
    if (!GameState().IsUsingGamepad || !DiscardGate().IsOpen(GameState())) return;
    const Ref<GameObject> selected = UiSelection::GetSelected();
    if (selected && selected->GetTransform().IsBelow(_view->GetTransform())) return;
    const Column& column = _kept.empty() ? _discarded : _kept;
    if (!column.empty()) Select(column, 0);
}

}  // namespace vaylorn
