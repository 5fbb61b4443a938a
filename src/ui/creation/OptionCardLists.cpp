#include "ui/creation/OptionCardLists.h"

#include "content/entities/Branch.h"
#include "content/entities/Storylet.h"
#include "engine/time/Time.h"
#include "narrative/text/Sentence.h"
#include "ui/CreateView.h"
#include "ui/creation/CreationTexts.h"

namespace vaylorn {

namespace {

/// Of the way that is left, in a second.
constexpr float stripSpeed = 4;
/// In cards.
constexpr float stripOvershoot = 2.5f;
/// Of its whole way: the strip rests when it is so near.
constexpr float restingWay = 0.01f;

}  // namespace

Shared<Branch> FindChoice(const Shared<Storylet>& storylet, std::optional<int32_t> id) {
    if (!storylet || !storylet->Branches) return nullptr;
    for (const Shared<Branch>& branch : storylet->Branches) {
        if (branch->Id == id) return branch;
    }
    return nullptr;
}

Shared<Storylet> OutcomeOfChoice(const Shared<Branch>& choice) {
    if (!choice) return nullptr;
    const std::vector<Shared<Storylet>> outcomes = choice->AllOutcomes();
    return outcomes.empty() ? nullptr : outcomes.front();
}

void OptionCardList::AddCard(const BranchOptionViewModel& item, const std::string& label, bool altTitle,
                             bool neverLocked, Ref<OptionCardView> StepWizardView::*mirror) {
    if (std::ranges::any_of(_cards, [&](const auto& card) { return card->Id() == item.Id; }))
        throw InvalidArgument("the choice " + std::to_string(item.Id) + " is in the list twice");
    OptionCardView& card = CreateView<OptionCardView>(*_cardParent);
    const auto choose = [this, &card, mirror] {
        _chosenId = card.Id();
        if (const Ref<OptionCardView> detail = *_screen.*mirror) detail->SetIcon(card.GetIcon());
        _chosen(card.Id(), card);
    };
    card.Setup(item, label, choose, _screen->GetOptionSprite(item.Name), altTitle, neverLocked);
    _cards.emplace_back(card);
}

void OptionCardList::RemoveCards() {
    for (const Ref<OptionCardView>& card : std::exchange(_cards, {})) card->Close();
    _chosenId.reset();
}

Ref<OptionCardView> OptionCardList::ChosenCard() const {
    const auto found =
        std::ranges::find_if(_cards, [this](const auto& card) { return card->Id() == _chosenId; });
    return found == _cards.end() ? nullptr : *found;
}

void OptionCardList::PickRandomId() {
    std::vector<int32_t> open;
    for (const Ref<OptionCardView>& card : _cards) {
        if (!card->IsLocked()) open.push_back(card->Id());
    }
    _chosenId = _random->PickOne(open);
}

void OptionCardList::SetSelected(OptionCardView& card) {
    for (const Ref<OptionCardView>& other : _cards) other->HideHighlight();
    card.ShowHighlight();
    card.PlayChosen();
}

Selectables OptionCardList::CardButtons() const {
    Selectables buttons;
    for (const Ref<OptionCardView>& card : _cards) buttons.emplace_back(card->Button());
    return buttons;
}

void OptionCardList::SelectCard(StepWizardView& screen, const Selectable& otherwise) const {
    const Ref<OptionCardView> card = ChosenCard() ? ChosenCard() : _cards.empty() ? nullptr : _cards.front();
    screen.Select(card ? card->Button() : otherwise);
}

void OptionCardList::WireNavigation(StepWizardView& screen, const StepButtons& buttons) const {
    const auto link = [](const Selectables& row, const Selectables& other) {
        for (size_t i = 0; i < row.size(); ++i) {
            const Ref<Selectable> across = other.empty() ? nullptr : other[std::min(i, other.size() - 1)];
            UiUtility::SetExplicitNavigation(*row[i], i > 0 ? row[i - 1] : nullptr,
                                             i + 1 < row.size() ? row[i + 1] : nullptr, across, across);
        }
    };
    const Selectables cards = CardButtons();
    link(cards, buttons.LeftToRight());
    link(buttons.LeftToRight(), cards);
    SelectCard(screen, *buttons.Previous);
}

void ScrollingListView::Init(StepWizardView& screen, const std::string& title) {
    Unbind();
    _screen = screen;
    _title = title;
    _target = 0;
    _isAtEnd = false;
    // The selection goes along, or it would pull the strip back.
    Listen(_toEnd->Clicked(), [this] {
        ScrollToEnd();
        _screen->Select(_cards.back()->Button());
    });
    Listen(_toStart->Clicked(), [this] {
        ScrollToStart();
        _screen->Select(_cards.front()->Button());
    });
}

void ScrollingListView::AddEntry(const BranchOptionViewModel& item, Chosen onChosen) {
    _chosen = std::move(onChosen);
    AddCard(item, item.Description, false, false, &StepWizardView::DetailCard);
}

void ScrollingListView::Focus(StepWizardView& screen, const StepButtons& buttons) {
    screen.ShowTitle(_title);
    const Selectables cards = CardButtons();
    for (size_t i = 0; i < cards.size(); ++i) {
        UiUtility::SetExplicitNavigation(*cards[i], i > 0 ? cards[i - 1] : nullptr,
                                         i + 1 < cards.size() ? cards[i + 1] : nullptr, buttons.Next,
                                         buttons.Next);
    }
    // The third card is on the screen at both ends of the strip.
    const Ref<Selectable> back = cards.empty() ? nullptr : cards[std::min<size_t>(2, cards.size() - 1)];
    UiUtility::SetExplicitNavigation(*buttons.Previous, nullptr, buttons.Middle, back, back);
    UiUtility::SetExplicitNavigation(*buttons.Middle, nullptr, buttons.Next, back, back);
    UiUtility::SetExplicitNavigation(*buttons.Next, buttons.Middle, nullptr, back, back);
    SelectCard(screen, *buttons.Next);
}

float ScrollingListView::EndTarget() const {
    return 1 + stripOvershoot / static_cast<float>(std::max<size_t>(1, _cards.size()));
}

void ScrollingListView::FollowSelection() {
    if (_cards.empty()) return;
    for (const Ref<OptionCardView>& card : _cards) card->UpdateOnScreen();
    if (_cards.front()->IsOnScreen()) _isAtEnd = false;
    if (_cards.back()->IsOnScreen()) _isAtEnd = true;
    const auto selected = std::ranges::find_if(_cards, [](const auto& card) { return card->IsSelected(); });
    if (selected == _cards.end() || (*selected)->IsOnScreen()) return;
    _isAtEnd ? ScrollToStart() : ScrollToEnd();
}

void ScrollingListView::Update() {
    FollowSelection();
    // A second click on an arrow must not choose a card that glides by where that was.
    const bool isGliding = std::abs(_scroll->HorizontalPosition() - Clamp01(_target)) > restingWay;
    _toStart->Object().SetActive(_target > 0 || isGliding);
    _toEnd->Object().SetActive(_target <= 0 || isGliding);
    const float share = Clamp01(Time::UnscaledDelta() * stripSpeed);
    _scroll->SetHorizontalPosition(Clamp01(Lerp(_scroll->HorizontalPosition(), _target, share)));
}

void FollowUpChoiceListView::Fill(const StoryletViewModel& model, Chosen onChosen, StepWizardView& screen) {
    _screen = screen;
    _chosen = std::move(onChosen);
    SetHeader(model.Name, model.Description);
    RemoveCards();
    for (const BranchOptionViewModel& item : *model.Branches)
        AddCard(item, item.Description, true, false, &StepWizardView::SecondDetailCard);
}

void FollowUpChoiceListView::SetHeader(const std::string& title, const std::string& description) {
    _header = Sentence(CreationTexts::Get().Wizard.FollowUpHeader, {title, description});
}

void FollowUpChoiceListView::Focus(StepWizardView& screen, const StepButtons& buttons) {
    screen.ShowTitle(_screen ? _header : CreationTexts::Get().Wizard.NoPastYet);
    WireNavigation(screen, buttons);
}

void OptionListView::Populate(const StoryletViewModel& model, Chosen onChosen, StepWizardView& screen) {
    _screen = screen;
    _chosen = std::move(onChosen);
    RemoveCards();
    for (const BranchOptionViewModel& item : *model.Branches) {
        std::string label = item.Description;
        if (const Shared<Storylet> outcome = OutcomeOfChoice(FindChoice(_storylets->Get(model.Id), item.Id)))
            label += std::string(MarkedText::Mark) + outcome->Name.value_or("");
        AddCard(item, label, false, true, &StepWizardView::ThirdDetailCard);
    }
}

void OptionListView::Focus(StepWizardView& screen, const StepButtons& buttons) {
    const WizardTexts& texts = CreationTexts::Get().Wizard;
    screen.ShowTitle(texts.PossessionTitle + "\n" + texts.PossessionText);
    WireNavigation(screen, buttons);
}

}  // namespace vaylorn
