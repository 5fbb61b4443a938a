#include "ui/port/store/EventScreenPresenter.h"

#include "ui/CreateView.h"
#include "ui/port/RefusalText.h"
#include "ui/port/store/UiElementLifecycle.h"

namespace vaylorn {

namespace {

constexpr size_t gridColumns = 4;
/// So that there is something to drop things on.
constexpr size_t fewestRows = 4;

/// The first or the last cell of that row, or of the last row there is.
Ref<Selectable> RowEdge(const Selectables& cells, size_t row, bool isFirst) {
    if (cells.empty()) return nullptr;
    const size_t start = std::min(row, (cells.size() - 1) / gridColumns) * gridColumns;
    return cells[isFirst ? start : std::min(start + gridColumns, cells.size()) - 1];
}

/// Beyond its left and its right edge lie the other grids, which may be empty.
void LinkGrid(const Selectables& cells, const Selectables& leftOfIt, const Selectables& rightOfIt) {
    for (size_t i = 0; i < cells.size(); ++i) {
        const size_t row = i / gridColumns;
        const bool endsRow = (i + 1) % gridColumns == 0 || i + 1 == cells.size();
        UiUtility::SetExplicitNavigation(*cells[i],
                                         i % gridColumns > 0 ? cells[i - 1] : RowEdge(leftOfIt, row, false),
                                         endsRow ? RowEdge(rightOfIt, row, true) : cells[i + 1],
                                         row > 0 ? cells[i - gridColumns] : nullptr,
                                         i + gridColumns < cells.size() ? cells[i + gridColumns] : nullptr);
    }
}

}  // namespace

EventScreenPresenter::EventScreenPresenter(IItemGrantHelper& grants, IEquipmentService& equipment,
                                           IQualityRepository& qualities, BasketTrader& trader,
                                           QualityChangeText& text, IEntryTextProvider& descriptions)
    : CounterPresenter(ScreenId::Transfer, "Store"),
      _grants(grants),
      _equipment(equipment),
      _qualities(qualities),
      _trader(trader),
      _text(text),
      _descriptions(descriptions) {
    _grants.RegisterStore(*this);
}

void EventScreenPresenter::Open() {
    _lastIndex = 0;
    _lastWasAdd = true;
    CounterPresenter::Open();
    GameState().IsTransferScreenOpen = true;
    ShowBackdrop();
}

void EventScreenPresenter::OnClosed() {
    GameState().IsTransferScreenOpen = false;
    _hold = _store = {};
}

ScreenPresenterBase::Parts EventScreenPresenter::Build(Transform& parent) {
    const StoreTexts& texts = PortTexts::Get().Store;
    _view = CreateView<SmallFormatterView>(parent);
    _view->Setup(texts.Title, texts.Subtitle, [this] { return ShouldAutoSelect(); });
    return PartsOf(*_view->Frame, Refresh());
}

void EventScreenPresenter::RefreshIfOpen() {
    if (!IsOpen() || !_view) return;
    const Ref<Selectable> first = Refresh();
    SetFirstSelection(first ? first->Object() : Ref<GameObject>());
    RefreshPrompts();
}

Ref<Selectable> EventScreenPresenter::Refresh() {
    _view->SetGauge(Level(Known().HoldLoad()), Level(Known().HoldCapacity()));
    _hold = _store = {};
    _view->LeftPool().Reset();
    _view->RightPool().Reset();
    FillHold();
    FillStore();
    _view->LeftPool().EnsureCount(fewestRows);
    _view->RightPool().EnsureCount(fewestRows);
    LinkGrid(_hold.Cells, {}, _store.Cells);
    LinkGrid(_store.Cells, _hold.Cells, {});

    const Selectables& used = _lastWasAdd ? _hold.Cells : _store.Cells;
    if (!used.empty()) return used[std::min(_lastIndex, used.size() - 1)];
    return RowEdge(_lastWasAdd ? _store.Cells : _hold.Cells, 0, true);
}

void EventScreenPresenter::FillHold() {
    Dictionary<Shared<Quality>, int32_t> spares;
    for (const Ref<EquipmentItem>& item : _equipment.GetUnequippedItems(Character()))
        ++spares[item->ItemQuality()];
    for (const auto& [item, count] : spares)
        AddCell(item, Characters().GetQualityViewModel(item), count, false);
    for (const HeldQualityViewModel& cargo :
         Characters().GetHoldingsInCategories({Categories::Cargo, Categories::FixedCargo})) {
        if (cargo.Level > 0) AddCell(_qualities.Get(cargo.QualityId), cargo, cargo.Level, false);
    }
}

void EventScreenPresenter::FillStore() {
    Dictionary<Shared<Quality>, int32_t>& stowed = Character().QualityValues;
    for (const auto& [goods, count] : Dictionary(stowed)) {
        if (count < 1) {
            stowed.Remove(goods);
            continue;
        }
        QualityAmount amount;
        amount.Quality = goods;
        amount.Amount = count;
        AddCell(goods, HeldQualityViewModel::FromAmount(amount, &Character(), _text), count, true);
    }
}

void EventScreenPresenter::AddCell(const Shared<Quality>& goods, const HeldQualityViewModel& entry,
                                   int32_t count, bool isStowed) {
    auto& cell = (isStowed ? _view->RightPool() : _view->LeftPool()).Next<UiElementLifecycle>();
    const auto move = [this, goods, isStowed] { isStowed ? OnEntryRemoved(goods) : OnEntryAdded(goods); };
    cell.Setup(entry, _descriptions.Describe(entry), isStowed, move, count);
    // Recorded players click by name.
    cell.Object().Name = (isStowed ? "Stowed " : "Carried ") + entry.QualityName;
    Grid& grid = isStowed ? _store : _hold;
    grid.Goods.push_back(goods);
    grid.Cells.push_back(cell.Button);
}

void EventScreenPresenter::RememberPlace(const Shared<Quality>& goods, bool isInHold) {
    const std::vector<Shared<Quality>>& all = (isInHold ? _hold : _store).Goods;
    _lastIndex = static_cast<size_t>(std::ranges::find(all, goods) - all.begin());
    _lastWasAdd = isInHold;
}

void EventScreenPresenter::OnEntryAdded(const Shared<Quality>& goods) {
    if (!IsOpen() || !IsInputUnblocked() || _trader.Available(goods, true) < 1) return;
    RememberPlace(goods, true);
    ++Character().QualityValues[goods];
    Character().ChangeQuality(goods, -1);
    Hub().RefreshCounters();
}

void EventScreenPresenter::OnEntryRemoved(const Shared<Quality>& goods) {
    if (!IsOpen() || !IsInputUnblocked() || _trader.Available(goods, false) < 1) return;
    if (!_trader.CanReceive(goods, 1)) {
        Dialogs().ShowMessage(PortTexts::Get().Store.Title, RefusalText({TradeRefusal::Limit, goods}));
        return;
    }
    RememberPlace(goods, false);
    if (--Character().QualityValues[goods] < 1) Character().QualityValues.Remove(goods);
    _grants.GrantItem(goods, Character(), *_instruments);
    Hub().RefreshCounters();
}

void EventScreenPresenter::ShowPrompts(ButtonPromptBar& prompts) {
    prompts.Show(PromptKind::Choose, PortTexts::Get().Store.Move, StateOf(HasChoices()));
    ShowLastPrompts(prompts);
}

}  // namespace vaylorn
