#pragma once

#include "chart/libraries/FixedIdTables.h"
#include "narrative/above/ICharacterProvider.h"
#include "narrative/text/QualityChangeText.h"
#include "presentation/above/IMusicDirector.h"
#include "ui/PresenterBase.h"
#include "ui/creation/CharacterCreationView.h"
#include "ui/creation/CreationSummaryPanelView.h"
#include "ui/creation/IStoryletBranchesPresenter.h"
#include "ui/creation/OptionCardLists.h"
#include "ui/hud/ICharacterStatusPresenter.h"
#include "world/captain/SuccessorBuilder.h"

namespace vaylorn {

/// Makes a captain from the choices of two storylets: a past and what follows from it, and a possession.
/// Nothing happens to the character before the player confirms; then it is stored, with its portrait.
class StoryletBranchesPresenter final : public PresenterBase, public IStoryletBranchesPresenter {
public:
    FIELDS(PresenterBase)

    static constexpr int32_t FirstChoiceStoryletId = FixedStorylets::Past;
    static constexpr int32_t SecondChoiceStoryletId = FixedStorylets::Possession;

    StoryletBranchesPresenter(ICharacterProvider& characters, IStoryletRepository& storylets,
                              ISessionService& sessions, IMusicDirector& music, QualityChangeText& text,
                              IKnownQualities& known, IRandomSource& random, SuccessorBuilder& heirs)
        : _characters(characters),
          _storylets(storylets),
          _sessions(sessions),
          _music(music),
          _text(text),
          _known(known),
          _random(random),
          _heirs(heirs) {}

    void Open(const Shared<CharacterEquipmentModel>& successor, std::function<void()> finished,
              bool withHeirs, const Shared<CharacterEquipmentModel>& character) override;
    void RandomizeAll();
    CreationSummary BuildSummary() const;
    /// Once in an opening, and only when nothing is missing.
    void Confirm();
    void Close();

private:
    void CreatePages();
    void CreateButtons();
    void RegisterBackHandler();
    CharacterCreationView::NameParts ReadNameParts() const;

    void OnPrimaryChosen(OptionCardView& card);
    void OnFollowUpChosen(OptionCardView& card);
    void OnSecondaryChosen(OptionCardView& card);
    // Where the present choices lead; absent while there is none.
    Shared<Storylet> Past() const;
    Shared<Storylet> FollowUp() const;
    Shared<Storylet> Possession() const;
    void ShowPreviews();
    CreationSummaryPanelView::Previews PreviewsOf(const Shared<Storylet>& outcome) const;

    void SetUpCharacter(const std::string& name);
    void InstallSuccessor();
    void ApplyChoices(const CreationSummary& summary);
    Routine CaptureRoutine();
    std::unique_ptr<Texture> TakePortrait() const;
    void Store(std::unique_ptr<Texture> portrait);

    ICharacterProvider& _characters;
    IStoryletRepository& _storylets;
    ISessionService& _sessions;
    IMusicDirector& _music;
    QualityChangeText& _text;
    IKnownQualities& _known;
    IRandomSource& _random;
    SuccessorBuilder& _heirs;
    Service<ICharacterStatusPresenter> _card{this};

    Ref<StepWizardView> _screen;
    Ref<ScrollingListView> _primaryList;
    Ref<FollowUpChoiceListView> _followUpList;
    Ref<OptionListView> _secondaryList;
    Ref<CharacterCreationView> _namePanel;
    Ref<CreationSummaryPanelView> _summaryPanel;
    Subscription _back;

    Shared<Storylet> _firstStorylet;
    Shared<Storylet> _secondStorylet;
    std::function<void()> _onFinished;
    Shared<CharacterEquipmentModel> _successor;
    bool _hasCharacter = false;
    bool _withHeirs = false;
    bool _isConfirmed = false;
};

}  // namespace vaylorn
