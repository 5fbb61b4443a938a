#include "ui/ship/ItemGridScreenPresenter.h"

#include "content/CategoryCodes.h"
#include "engine/ui/layout/GridLayout.h"
#include "narrative/AchievementEntries.h"
#include "ui/CreateView.h"
#include "ui/ship/ScrollTargetView.h"
#include "ui/ship/ScrollingPanelView.h"
#include "ui/ship/ShipTexts.h"
#include "ui/widgets/TextViews.h"

namespace vaylorn {

namespace {

constexpr int32_t itemsInRow = 3;
constexpr int32_t fullComplement = 5;

}  // namespace

ItemGridScreenPresenter::ItemGridScreenPresenter(ICharacterProvider& characters, IKnownQualities& known,
                                                 IQualityRepository& qualities,
                                                 IAchievementService& achievements)
    : ScreenPresenterBase(ScreenId::ItemGrid, ShipTexts::Get().Possessions),
      _characters(characters),
      _known(known),
      _qualities(qualities),
      _achievements(achievements) {}

ScreenPresenterBase::Parts ItemGridScreenPresenter::Build(Transform& parent) {
    ScrollingPanelView& frame = CreateView<ScrollingPanelView>(parent);
    ScrollTargetView& list = CreateView<ScrollTargetView>(frame.ContentParent());
    list.BindScrollGate([this] { return ShouldAutoSelect(); });
    _items.clear();
    _rows.clear();
    _highlighted = nullptr;
    for (const Shared<Quality>& kind : _known.TrackedQualities()) AddKind(kind, list.Content());
    for (const Ref<ItemIconView>& item : _items) item->RefreshState();
    UiUtility::LinkRows(_rows);
    return {
        .View = frame, .Controls = list.Group(), .List = list.Scroll(), .FirstSelection = FirstSelection()};
}

void ItemGridScreenPresenter::AddKind(const Shared<Quality>& kind, Transform& parent) {
    ICharacterProvider::ViewModels items = _characters.GetHoldingsOfGroup(kind);
    std::erase_if(items, [](const HeldQualityViewModel& item) { return item.Level <= 0; });
    CountLabelView& heading = CreateView<CountLabelView>(parent);
    heading.SetText(kind->Name.value_or(""), static_cast<int32_t>(items.size()));
    heading.EntryParent().Get<GridLayout>()->SetColumns(itemsInRow);
    for (const HeldQualityViewModel& item : items) {
        if (&item == &items.front() || _rows.back().size() == itemsInRow) _rows.emplace_back();
        _rows.back().emplace_back(AddItem(item, heading.EntryParent()).Button);
    }
}

ItemIconView& ItemGridScreenPresenter::AddItem(const HeldQualityViewModel& item, Transform& parent) {
    ItemIconView& view = CreateView<ItemIconView>(parent);
    view.Setup(item);
    _items.emplace_back(view);
    view.Selects().Subscribe(view, [this, &view] { Highlight(view); });
    const auto choose = [this, isUsable = item.IsUsable(), id = item.QualityId,
                         story = item.LinkedStoryletId] {
        // The gamepad has another button for the story; keys reach the box of one that has a story by Tab.
        const bool uses = GameState().IsUsingGamepad || story <= 0;
        if (isUsable && uses) return ToggleItemInUse(id);
        OpenStory(story);
    };
    view.Clicks().Subscribe(view, choose);
    view.UseClicks().Subscribe(view, [this, id = item.QualityId] { ToggleItemInUse(id); });
    return view;
}

Ref<GameObject> ItemGridScreenPresenter::FirstSelection() const {
    const auto used = std::ranges::find_if(
        _items, [this](const Ref<ItemIconView>& item) { return item->ItemId() == _usedLast; });
    if (used != _items.end()) return (*used)->Button->Object();
    return _items.empty() ? nullptr : Ref<GameObject>(_items.front()->Button->Object());
}

void ItemGridScreenPresenter::Highlight(ItemIconView& item) {
    const Ref<ItemIconView> selected = item;
    if (std::exchange(_highlighted, selected) != selected) RefreshPrompts();
}

void ItemGridScreenPresenter::OpenStory(int32_t storyletId) {
    if (storyletId > 0 && IsInputUnblocked()) _stories->OpenStorylet(storyletId);
}

bool ItemGridScreenPresenter::CanChangeHere() const {
    return GameState().IsVesselDocked || GameState().IsDialogOpen;
}

void ItemGridScreenPresenter::ToggleItemInUse(int32_t qualityId) {
    if (!IsInputUnblocked() || Time::Frame() <= _focusFrame) return;
    if (!CanChangeHere()) {
        const ShipTexts& texts = ShipTexts::Get();
        Dialogs().ShowMessage(texts.NotHereTitle, texts.NotHereText);
        return;
    }
    if (Devices().HasSelection()) _usedLast = qualityId;
    CharacterEquipmentModel& character = *_characters.Current();
    const Shared<Quality> item = _qualities.Get(qualityId);
    const std::vector<Shared<Quality>> used = character.GetEquippedItems();
    if (std::ranges::find(used, item) != used.end()) {
        character.Unequip(item, true, true);
    } else {
        character.Equip(item, true);
    }
    RefreshIfOpen();
    const auto isOfficer = [](const Shared<Quality>& held) { return held->Category == Categories::Officer; };
    if (std::ranges::count_if(character.GetEquippedItems(), isOfficer) >= fullComplement)
        _achievements.Unlock(Achievement::FiveOfficers);
}

void ItemGridScreenPresenter::RegisterActions() {
    const auto onFocused = [this](auto action) {
        return [this, action] {
            if (IsInputUnblocked()) action();
        };
    };
    Screens().Register(ScreenId::ItemGrid, ActionId::Interact, *this, onFocused([this] {
                           if (_highlighted) OpenStory(_highlighted->LinkedId());
                       }));
    Screens().Register(ScreenId::ItemGrid, ActionId::ThirdChoice, *this,
                       onFocused([this] { _tooltips->ToggleTooltip(); }));
}

void ItemGridScreenPresenter::OnFocusChanged(bool hasFocus) {
    if (hasFocus) {
        _focusFrame = Time::Frame();
    } else {
        _tooltips->SetSelectionMode(false);
    }
}

void ItemGridScreenPresenter::ShowPrompts(ButtonPromptBar& prompts) {
    const ShipTexts& texts = ShipTexts::Get();
    const bool isUsable = _highlighted && _highlighted->IsUsable();
    const bool hasStory = _highlighted && _highlighted->LinkedId() > 0;
    // What is only there to be read is opened by choosing it.
    const bool isRead = hasStory && !isUsable;
    prompts.Show(PromptKind::Choose, isRead ? texts.Read : texts.Use, StateOf(isUsable || isRead));
    if (!isRead) prompts.Show(PromptKind::PortMenu, texts.Read, StateOf(hasStory));
    prompts.Show(PromptKind::OtherSection, texts.Tooltip, _tooltips->IsForSelection());
    prompts.Show(PromptKind::Back, texts.Close);
}

}  // namespace vaylorn
