#include "ui/upgrades/UpgradeMainPanelView.h"

#include "content/entities/Branch.h"
#include "content/storage/ResourceLoader.h"
#include "narrative/text/Sentence.h"
#include "narrative/viewmodels/StoryletViewModels.h"
#include "presentation/runtime/HierarchyCleanup.h"
#include "ui/CreateView.h"
#include "ui/UiHelpers.h"
#include "ui/UiUtility.h"
#include "ui/upgrades/FacetChanges.h"
#include "ui/upgrades/GrantingBranchPresenter.h"
#include "ui/upgrades/UpgradeTexts.h"
#include "ui/widgets/IconTextItemView.h"

namespace vaylorn {

namespace {

constexpr size_t slotsInRow = 5;

}  // namespace

void UpgradeEntryView::Setup(const HeldQualityViewModel& slot, std::function<void()> click) {
    _slotId = slot.QualityId;
    _click = std::move(click);
    Object().Name = slot.QualityName;
    _icon->SetSprite(ResourceLoader::Load(slot.LevelIcon, SpriteKind::Icon));
    _icon->Object().SetActive(true);
    _badge->SetSprite(_upgrades->GetStatIcon(_upgrades->FindMainStat(slot)));
    _badge->Object().SetActive(bool(_badge->Sprite()));
    if (IsChosen()) _click();
}

void UpgradeEntryView::Choose() {
    if (IsChosen()) return;
    ShowChosen();
    if (_click) _click();
}

void BranchEntryView::Clear() {
    for (Label* const label : {&*_title, &*_text, &*_nextTitle, &*_nextText}) label->SetText("");
    UiHelpers::ShowOrHide(*_note, "");
    for (const Ref<GameObject>& part : _whileShown) part->SetActive(false);
    HierarchyCleanup::DestroyChildren(*_changes);
}

std::string BranchEntryView::Tell(const Branch& choice) const {
    const CharacterEquipmentModel& character = *_characters->Current();
    const std::string before = BranchOptionViewModel(choice, character, *_wording).Description;
    const std::string after =
        StoryletViewModel(*choice.Outcome2, character, *_wording, BranchList::None).Description;
    // One paragraph, however the page had it.
    return ReplaceAll(Trim(before + " " + after), "\n\n", " ");
}

void BranchEntryView::Show(const HeldQualityViewModel* slot) {
    Clear();
    if (!slot) {
        _title->SetText(UpgradeTexts::Get().NoFacetTitle);
        _text->SetText(UpgradeTexts::Get().NoFacetText);
        return;
    }
    for (const Ref<GameObject>& part : _whileShown) part->SetActive(true);
    const auto [holder, option] = _upgrades->FindGrantingPair(*slot);
    if (!holder || !option) return;
    const CharacterEquipmentModel& character = *_characters->Current();
    _title->SetText(_wording->ProcessText(holder->Name, &character));
    _text->SetText(Tell(*holder));
    _nextTitle->SetText(_wording->ProcessText(option->Name, &character));
    _nextText->SetText(Tell(*option));
    UiHelpers::ShowOrHide(*_note, std::string(Trim(slot->NoteLine)));
    for (const QualityEffectViewModel& change : GrantingBranchPresenter::MergeChangeLists(
             _upgrades->ChangesOf(*holder), _upgrades->ChangesOf(*option), true)) {
        CreateView<IconTextItemView>(*_changes).Setup(FacetChanges::IconOf(change),
                                                      FacetChanges::Describe(change));
    }
    _scroll->ResetToTop();
}

void UpgradeMainPanelView::Setup(std::function<void()> choose, std::function<void()> back, int32_t newSlotId,
                                 std::function<bool()> scrollGate) {
    Listen(_choose->Clicks(), std::move(choose));
    Listen(_back->Clicks(), std::move(back));
    _detail->BindScrollGate(std::move(scrollGate));
    _detail->Show(nullptr);
    FillEntries(newSlotId);
    ShowStatus();
    WireNavigation();
}

void UpgradeMainPanelView::FillEntries(int32_t newSlotId) {
    const std::vector<HeldQualityViewModel> slots = _upgrades->Facets();
    for (size_t i = 0; i < _grid->ChildCount(); ++i) {
        const Ref<UpgradeEntryView> entry = _grid->Child(i).Object().Get<UpgradeEntryView>();
        const bool isFilled = i < slots.size() && slots[i].Level > 0;
        entry->SetLocked(!isFilled);
        if (!isFilled) continue;
        entry->Setup(slots[i], [this, slot = slots[i]] { ChooseEntry(slot); });
        _entries.push_back(entry);
    }
    if (_entries.empty()) return;
    _entries.front()->Button->Click();
    const auto fresh =
        std::ranges::find_if(_entries, [&](const auto& entry) { return entry->SlotId() == newSlotId; });
    if (fresh != _entries.end()) (*fresh)->PlayAttention();
}

void UpgradeMainPanelView::ShowStatus() {
    const UpgradeTexts& texts = UpgradeTexts::Get();
    const bool buysStats = _upgrades->AreStatsForSale();
    const bool canChoose = buysStats || _upgrades->HasUpgradeReady();
    _title->SetText(texts.Facets);
    _back->SetLabel(texts.Close);
    _choose->SetLabel(buysStats ? texts.Practise : texts.TakeUp);
    _choose->SetInteractable(canChoose);
    if (buysStats) {
        _status->SetText(_upgrades->StatChoiceReady() ? texts.StatReady : texts.NoStatReady);
    } else {
        const int32_t waiting = _progression->GetRaisableLevels();
        _status->SetText(Sentence(waiting > 0 ? texts.Waiting : texts.NoneWaiting, {waiting}));
    }
    _mouseHint->SetText(_entries.empty() ? "" : texts.Hint);
    Listen(_state->IsUsingGamepad, [this](bool isOn) { _mouseHint->Object().SetActive(!isOn); });
    CompanionView::Prompts prompts = {{PromptKind::Choose, texts.Choose}, {PromptKind::Back, texts.Close}};
    // The main action has a button of its own.
    if (canChoose) prompts.insert(prompts.begin() + 1, {PromptKind::PortMenu, _choose->Text()});
    _prompts->Setup(prompts);
}

void UpgradeMainPanelView::ChooseEntry(const HeldQualityViewModel& slot) {
    _detail->Show(&slot);
    for (const Ref<UpgradeEntryView>& entry : _entries) {
        if (entry->SlotId() != slot.QualityId) entry->ResetLook();
    }
}

void UpgradeMainPanelView::WireNavigation() {
    const size_t count = _entries.size();
    const auto at = [&](size_t i) { return i < count ? Ref<Selectable>(_entries[i]->Button) : nullptr; };
    const Ref<Selectable> back = _back->Button();
    const Ref<Selectable> choose = _choose->Button();
    for (size_t i = 0; i < count; ++i) {
        const bool endsRow = i + 1 == count || (i + 1) % slotsInRow == 0;
        const bool isInLastRow = i / slotsInRow == (count - 1) / slotsInRow;
        UiUtility::SetExplicitNavigation(*at(i), i % slotsInRow > 0 ? at(i - 1) : nullptr,
                                         endsRow ? back : at(i + 1),
                                         i >= slotsInRow ? at(i - slotsInRow) : nullptr,
                                         isInLastRow ? back : at(std::min(i + slotsInRow, count - 1)));
    }
    const Ref<Selectable> last = count > 0 ? at(count - 1) : nullptr;
    UiUtility::SetExplicitNavigation(*back, last, choose->IsInteractableSelf() ? choose : nullptr, nullptr,
                                     nullptr);
    UiUtility::SetExplicitNavigation(*choose, back, nullptr, nullptr, nullptr);
    _devices->SelectAndRemember((count > 0 ? at(0) : back)->Object());
}

}  // namespace vaylorn
