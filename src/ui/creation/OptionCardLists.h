#pragma once

#include "content/storage/Repositories.h"
#include "engine/base/Random.h"
#include "narrative/viewmodels/StoryletViewModels.h"
#include "ui/creation/StepWizardView.h"

namespace vaylorn {

/// A page with a row of cards, of which the player chooses one.
class OptionCardList : public StepPageView {
public:
    FIELDS(StepPageView, _cardParent)

    /// Gets the id of the choice.
    using Chosen = std::function<void(int32_t, OptionCardView&)>;

    /// Absent until a card is clicked or drawn.
    std::optional<int32_t> ChosenId() const { return _chosenId; }
    Ref<OptionCardView> ChosenCard() const;
    /// Marks no card and tells nobody.
    void PickRandomId();
    /// Marks this card alone.
    void SetSelected(OptionCardView& card);

protected:
    /// Each card leads up and down to the nearest button.
    void WireNavigation(StepWizardView& screen, const StepButtons& buttons) const;
    /// `mirror` is the wizard's card that shows this page's choice.
    void AddCard(const BranchOptionViewModel& item, const std::string& label, bool altTitle, bool neverLocked,
                 Ref<OptionCardView> StepWizardView::*mirror);
    void RemoveCards();
    Selectables CardButtons() const;
    /// The chosen one, or else the first; the button when there is none.
    void SelectCard(StepWizardView& screen, const Selectable& otherwise) const;

    Ref<StepWizardView> _screen;
    Chosen _chosen;
    std::vector<Ref<OptionCardView>> _cards;

private:
    Ref<Transform> _cardParent;
    Service<IRandomSource> _random{this};
    std::optional<int32_t> _chosenId;
};

/// The pasts: more cards than the screen has room for, on a strip that slides from one end to the other.
class ScrollingListView final : public OptionCardList {
public:
    FIELDS(OptionCardList, _toEnd, _toStart, _scroll)

    void Init(StepWizardView& screen, const std::string& title);
    /// The last callback counts for all cards.
    void AddEntry(const BranchOptionViewModel& item, Chosen onChosen);
    void ScrollToEnd() { _target = EndTarget(); }
    void ScrollToStart() { _target = 0; }

    void Focus(StepWizardView& screen, const StepButtons& buttons) override;
    void Update() override;

private:
    /// Beyond the end, so that the strip gets there quickly.
    float EndTarget() const;
    void FollowSelection();

    Ref<Button> _toEnd;
    Ref<Button> _toStart;
    Ref<ScrollView> _scroll;

    std::string _title;
    float _target = 0;
    bool _isAtEnd = false;
};

/// What may follow from the chosen past; empty until there is one.
class FollowUpChoiceListView final : public OptionCardList {
public:
    FIELDS(OptionCardList)

    /// Forgets the choice that was made here.
    void Fill(const StoryletViewModel& model, Chosen onChosen, StepWizardView& screen);
    void SetHeader(const std::string& title, const std::string& description);

    void Focus(StepWizardView& screen, const StepButtons& buttons) override;

private:
    std::string _header;
};

/// The possessions; each card also names what the choice leads to.
class OptionListView final : public OptionCardList {
public:
    FIELDS(OptionCardList)

    void Populate(const StoryletViewModel& model, Chosen onChosen, StepWizardView& screen);

    void Focus(StepWizardView& screen, const StepButtons& buttons) override;

private:
    Service<IStoryletRepository> _storylets{this};
};

/// The choice of that id, and the one storylet that it leads to. Absent where a link is missing.
Shared<Branch> FindChoice(const Shared<Storylet>& storylet, std::optional<int32_t> id);
Shared<Storylet> OutcomeOfChoice(const Shared<Branch>& choice);

}  // namespace vaylorn
