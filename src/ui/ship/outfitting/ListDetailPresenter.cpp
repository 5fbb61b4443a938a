#include "ui/ship/outfitting/ListDetailPresenter.h"

#include "narrative/text/Sentence.h"
#include "presentation/audio/SoundSettings.h"
#include "ui/CreateView.h"
#include "ui/ship/ShipTexts.h"
#include "ui/ship/outfitting/OutfittingTexts.h"
#include "ui/ship/outfitting/SlotEntryView.h"
#include "world/vessel/PlayerShipAssembler.h"

namespace vaylorn {

namespace {

constexpr size_t entriesInRow = 6;

}  // namespace

ListDetailPresenter::ListDetailPresenter(ICharacterProvider& characters, IKnownQualities& known,
                                         IEquipmentService& equipment, IQualityChangeSource& changes,
                                         IItemGrantHelper& store, IProspectBargainService& prospects,
                                         IPresenterHub& hub)
    : ScreenPresenterBase(ScreenId::Outfitting, OutfittingTexts::Get().Title),
      _characters(characters),
      _known(known),
      _equipment(equipment),
      _changes(changes),
      _store(store),
      _prospects(prospects),
      _hub(hub) {
    _store.RegisterOutfitting(*this);
    _prospects.SetListScreen(*this);
}

IEquipmentService::Items ListDetailPresenter::GetItems() const {
    return _equipment.GetUnequippedItems(Character());
}

// Building.

ScreenPresenterBase::Parts ListDetailPresenter::Build(Transform& parent) {
    _view = CreateView<StatLineView>(parent);
    const HeldQualityViewModel ship = _characters.GetSlotContentViewModel(_known.ShipSlot());
    const std::string name = ship.NameText.empty() ? ship.QualityName : ship.NameText;
    _view->Setup(name, name == ship.QualityName ? "" : ship.QualityName,
                 [this] { return ShouldAutoSelect(); });
    ShowFigures();
    _grid = CreateView<EquipmentSlotGrid>(_view->DetailParent());
    _grid->Build(ship.QualityId);
    BuildSlots();
    const Selectables prospects = BuildProspects();
    const Selectables items = BuildItems();
    WireNavigation(prospects, items);

    _view->PapersButton().Clicked().Subscribe(*_view, [this] { SwitchToPapers(); });
    _view->DiscardButton().Clicked().Subscribe(*_view, [this] { OpenDiscard(); });
    _view->SetSelectionCallback([this](GameObject& selected) { UpdateSelectionPrompt(selected); });
    _whileBuilt.Dispose();
    _whileBuilt.Add(_changes.QualityChanges().Subscribe([this] { ShowFigures(); }));
    _whileBuilt.Add(Input().PressEvents(ActionId::SecondChoice).Subscribe([this] {
        if (HasFocus()) OpenDiscard();
    }));
    const Ref<Selectable> first = items.empty() ? _grid->UpperLines().front().front() : items.front();
    return {.View = _view,
            .Controls = _view->Group(),
            .List = _view->Scroll(),
            .FirstSelection = first ? first->Object() : _view->TopSelectables().front().front()->Object()};
}

void ListDetailPresenter::ShowFigures() {
    if (!_view) return;
    const auto level = [this](const Shared<Quality>& of) { return Character().GetEffectiveLevel(of); };
    const auto stat = [&](const Shared<Quality>& of) {
        return StatLineView::Stat{of->Name.value_or(""), level(of)};
    };
    _view->SetCount(level(_known.Money()));
    _view->SetHold(level(_known.HoldLoad()), level(_known.HoldCapacity()));
    _view->SetHull(level(_known.Hull()), level(_known.MostHull()));
    _view->SetStats(
        {stat(_known.Gunnery()), stat(_known.Cunning()), stat(_known.Learning()), stat(_known.Nerve())});
    _view->SetFuelFactor(Character().FuelRateFactor);
}

void ListDetailPresenter::BuildSlots() {
    for (const Ref<EquipmentSlotView>& view : _grid->Slots()) {
        const Shared<EquipmentSlot> slot = view->Slot();
        view->Placements().Subscribe(*view,
                                     [this, slot](const Ref<IEquippableItem>& item) { Equip(item, slot); });
        view->Removals().Subscribe(*view, [this, slot] { Unequip(slot); });
    }
}

Selectables ListDetailPresenter::BuildProspects() {
    std::vector<Shared<ProspectOffer>> taken;
    std::ranges::copy_if(Character().ContextRecords, std::back_inserter(taken), [](const auto& offer) {
        return offer->Accepted && offer->Demand > 0 && offer->Template;
    });
    Selectables controls;
    for (size_t i = 0; std::cmp_less(i, Configuration().MaxTakenProspects); ++i) {
        SlotEntryView& entry = CreateView<SlotEntryView>(_view->ProspectParent());
        controls.emplace_back(entry.Button);
        if (i >= taken.size()) continue;
        entry.Setup(taken[i]->Template, taken[i]->Demand);
        entry.Clicks().Subscribe(
            entry, [this, &entry, prospect = taken[i]->Template] { AskToGiveUp(prospect, entry.Title()); });
    }
    return controls;
}

Selectables ListDetailPresenter::BuildItems() {
    Selectables controls;
    for (const Ref<EquipmentItem>& item : GetItems()) {
        UiEntryView& entry = AddEntry(_characters.GetQualityViewModel(item->Quality), true);
        entry.Item = item;
        ConnectEquipment(entry);
        controls.emplace_back(entry.Button);
    }
    for (const HeldQualityViewModel& goods :
         _characters.GetHoldingsInCategories({Categories::Cargo, Categories::FixedCargo})) {
        if (goods.Level > 0) controls.emplace_back(AddEntry(goods, false).Button);
    }
    return controls;
}

UiEntryView& ListDetailPresenter::AddEntry(const HeldQualityViewModel& held, bool isEquipment) {
    UiEntryView& entry = CreateView<UiEntryView>(_view->ItemParent());
    entry.Object().Name = held.QualityName;
    entry.Setup(held, _texts->Describe(held), isEquipment);
    return entry;
}

void ListDetailPresenter::ConnectEquipment(UiEntryView& entry) {
    const Ref<EquipmentItem> item = entry.Item;
    entry.Picks().Subscribe(entry, [this, item] {
        if (IsInputUnblocked()) _grid->BeginPlacing(item);
    });
    entry.DragStarts().Subscribe(entry, [this, item] {
        _grid->CancelPlacing();
        _grid->HighlightSlots(*item->Quality);
    });
    entry.DragEnds().Subscribe(entry, [grid = _grid] {
        if (grid) grid->UnhighlightSlots();
    });
    entry.Drops().Subscribe(entry, [this, item](const std::vector<Ref<GameObject>>& targets) {
        for (const Ref<GameObject>& target : targets) {
            if (const auto view = target->Get<EquipmentSlotView>()) return Equip(item, view->Slot());
        }
    });
}

void ListDetailPresenter::WireNavigation(const Selectables& prospects, const Selectables& items) {
    std::vector<Selectables> rows = _view->TopSelectables();
    // Without its gaps a line leads to what lies beside it: the deliveries, half of them beside each.
    const auto half = prospects.begin() + static_cast<std::ptrdiff_t>((prospects.size() + 1) / 2);
    std::vector<Selectables> upper = _grid->UpperLines(), lower = _grid->LowerLines();
    upper.front().insert(upper.front().end(), prospects.begin(), half);
    lower.front().insert(lower.front().end(), half, prospects.end());
    for (const std::vector<Selectables>& lines : {upper, lower}) {
        for (Selectables line : lines) {
            // A line that begins with a gap has no slot.
            if (!line.front()) std::erase(line, nullptr);
            rows.push_back(line);
        }
    }
    std::ranges::copy(UiUtility::InRows(items, entriesInRow), std::back_inserter(rows));
    rows.push_back({_view->PapersButton(), _view->DiscardButton()});
    UiUtility::LinkRows(rows);
}

// Prompts and keys.

void ListDetailPresenter::UpdateSelectionPrompt(GameObject& selected) {
    const Ref<UiEntryView> entry = selected.Get<UiEntryView>();
    const Ref<EquipmentSlotView> slot = selected.Get<EquipmentSlotView>();
    const Ref<SlotEntryView> prospect = selected.Get<SlotEntryView>();
    _isDelivery = bool(prospect);
    const bool isFitting = entry && entry->Item && _equipment.HasSlotOfKind(entry->Item->Category());
    const bool isSlotInUse = slot && (slot->Slot()->Item || _grid->IsPlacing());
    _canChoose = isFitting || isSlotInUse || (prospect && prospect->HasEntity());
    RefreshPrompts();
}

void ListDetailPresenter::ShowPrompts(ButtonPromptBar& prompts) {
    const OutfittingTexts& texts = OutfittingTexts::Get();
    prompts.Show(PromptKind::Choose, _isDelivery ? texts.GiveUp : texts.Fit, StateOf(_canChoose));
    prompts.Show(PromptKind::SecondAction, texts.Discard);
    prompts.Show(PromptKind::PortMenu, texts.Papers);
    prompts.Show(PromptKind::OtherSection, texts.Notes, _tooltips->IsForSelection());
    prompts.Show(PromptKind::Back, ShipTexts::Get().Close);
}

void ListDetailPresenter::RegisterActions() {
    Screens().Register(ScreenId::Outfitting, ActionId::Interact, *this, [this] { SwitchToPapers(); });
    Screens().Register(ScreenId::Outfitting, ActionId::Horn, *this, [this] { OpenDiscard(); });
    Screens().Register(ScreenId::Outfitting, ActionId::ThirdChoice, *this, [this] {
        if (_view->IsStale() && IsInputUnblocked()) _tooltips->ToggleTooltip();
    });
}

void ListDetailPresenter::OnFocusChanged(bool hasFocus) {
    if (hasFocus) return;
    if (_grid) _grid->CancelPlacing();
    _tooltips->SetSelectionMode(false);
}

void ListDetailPresenter::OnBack() {
    if (!IsInputUnblocked()) return;
    _grid && _grid->IsPlacing() ? _grid->CancelPlacing() : Close();
}

// What the player does.

void ListDetailPresenter::Equip(const Ref<IEquippableItem>& item, const Shared<EquipmentSlot>& slot) {
    if (!IsInputUnblocked()) return;
    _grid->CancelPlacing();
    Conclude(_equipment.Equip(slot, item), _sounds->CueTable().UI.Equip);
}

void ListDetailPresenter::Unequip(const Shared<EquipmentSlot>& slot) {
    if (!IsInputUnblocked() || !slot->Item) return;
    Conclude(_equipment.Unequip(slot), _sounds->CueTable().UI.Unequip);
}

void ListDetailPresenter::Conclude(const OutcomeValue& outcome, const SoundCue& sound) {
    if (!outcome.IsSuccess()) {
        Dialogs().ShowMessage(OutfittingTexts::Get().RefusedTitle, outcome.Payload.value_or(""));
        return;
    }
    if (!GameState().IsPrologue) _sounds->PlayCue(sound);
    PlayerShipAssembler::KeepWithinLimits(Character(), _known);
    _store.RefreshStore();
    _hub.Refresh();
}

void ListDetailPresenter::AskToGiveUp(const Shared<Venture>& prospect, const std::string& title) {
    if (!IsInputUnblocked()) return;
    const OutfittingTexts& texts = OutfittingTexts::Get();
    Dialogs().ShowQuestion(texts.GiveUpTitle, Sentence(texts.GiveUpText, {title}), texts.GiveUp,
                           texts.KeepDelivery, [this, prospect] { _prospects.RemoveProspect(prospect); });
}

void ListDetailPresenter::OpenDiscard() {
    if (!IsInputUnblocked()) return;
    _grid->CancelPlacing();
    if (_tooltips->IsTooltipShown()) _tooltips->DismissTooltip();
    _discard->Open();
}

void ListDetailPresenter::SwitchToPapers() {
    if (!IsInputUnblocked()) return;
    _papers->SetReturnTarget(this);
    GiveUpFocus();
    _papers->Open();
}

}  // namespace vaylorn
