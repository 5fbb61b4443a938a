#pragma once

#include "engine/wiring/Container.h"
#include "narrative/BranchOutcomeResolver.h"
#include "ui/UiUtility.h"
#include "ui/port/IPresenterHub.h"
#include "ui/port/PortScreenPresenter.h"
#include "ui/story/MenuEntriesPanelView.h"
#include "ui/widgets/LabelButtonItemView.h"
#include "ui/widgets/PanelFrameView.h"
#include "world/above/IEventScreen.h"
#include "world/captain/GameEventHub.h"

namespace vaylorn {

class IAchievementService;
class IOutcomeHooks;

/// The story screen: what a place offers, storylets with their choices, and what came of them. At sea it
/// opens for one storylet and then lets the voyage go on; in port it returns to the list.
///
/// What the character is in the middle of stands in the character alone: `Show` finds the page for it. So
/// every page can be built anew, after a failure too.
class TabbedMenuPresenter final : public PortScreenPresenter, public IEventScreen {
public:
    FIELDS(PortScreenPresenter)

    TabbedMenuPresenter(Container& services, BranchOutcomeResolver& stories, ICharacterProvider& characters,
                        IQualityChangeSource& changes, IPresenterHub& hub);

    void Initialize() override;
    /// Where the player must go on with a storylet, it stays as it is.
    void Open() override;
    void OpenStorylet(int32_t storyletId) override;
    void Interrupt(int32_t storyletId) override;
    void ResumeCurrentStorylet() override;
    void ResetIfOpenedInPort() override;

    /// Not while a storylet is played that may not be left.
    void Close() override;
    void MakeWay() override;
    void RefreshIfOpen() override;
    bool IsInputUnblocked() const override;

    /// As if the player did, on the page that is open.
    void ChooseBranch(int32_t branchId);

protected:
    Parts Build(Transform& parent) override;
    void ShowPrompts(ButtonPromptBar& prompts) override;
    void OnBack() override;
    void OnClosed() override;

private:
    using Action = std::function<void()>;
    using Lines = BranchOutcomeResolver::Lines;

    /// A full page, or one below what was read before: what came of a choice there, or how the story goes on
    /// after that.
    enum class Place { Anew, BelowChoice, BelowAnswer };

    SessionStateModel& Character() const { return *_characters.Current(); }
    const Shared<Storylet>& Current() const { return Character().CurrentStorylet; }
    bool IsOnOpenWater() const;
    bool IsMadeFast() const;

    // Pages.

    void Show();
    void ShowCurrent(Place place);
    void ShowList();
    void ShowPage(const StoryletViewModel& story, Place place);
    void ShowOutcome(Place place);
    void StartPage(Place place);
    void ShowBackdrop(const StoryletViewModel& story) const;
    void TrimPages() const;
    void SetWayOn(const std::string& label, Action action);
    /// What the third choice does: an outcome has no details for it to show, so it goes on.
    void SetRepeatAction(const Action& action);
    void Link(const Selectables& choices);
    void TellAchievements(void (IAchievementService::*news)()) const;
    void TellRefusal(const OutcomeValue& refusal);

    // The way through a storylet: TabbedMenuFlow.cpp.

    BranchOutcomeResolver::Page Begin(int32_t storyletId);
    void BeginFromList(int32_t storyletId);
    void OnChosen(const Ref<OptionsRowView>& choice);
    Action WayOnFrom(const StoryletViewModel& outcome, IOutcomeHooks* hooks);
    /// What follows the outcome becomes the current storylet; mostly nothing does.
    void Complete();
    /// Its next page.
    void GoOn();
    /// It was read before it was left, or the voyage was stored with it. One that leads away from here still
    /// has to.
    void PassReadOutcome();
    void Continue();
    /// In port the page stays until it is dark, or the town's list would flash up.
    void GoElsewhere(const Action& lead);
    void Finish();
    void Leave();
    void GiveUp();
    void Fail();
    void LeaveWithFade(const StoryletViewModel& outcome, Lines changes);
    /// Whoever closes the game after the last page finds the tale ended.
    void StoreEnd();

    /// Begins what opens by itself. Storylets without words are only played on the way.
    bool BeginFollowUp();
    bool PlayQuietly(const Storylet& storylet);
    bool CanFollowUpOpen() const;
    void AwaitFollowUp();
    Routine OpenFollowUp();

    // Motion: TabbedMenuMotion.cpp.

    /// Fades over to what the action builds.
    void Turn(Action build);
    Routine TurnPage(Action build);
    Routine Fade(float from, float to);
    /// The other choices leave, and what follows the chosen one appears below it.
    Routine Reveal(Ref<MenuEntriesPanelView> page, Ref<OptionsRowView> chosen, Lines challenges);
    Routine ReadOn();
    /// Once the other choices are gone.
    Routine ShowAnswer(Ref<MenuEntriesPanelView> page, Ref<OptionsRowView> chosen);
    /// At once.
    Routine ShowNextPage();
    /// As far as all of the part needs, and no further than to where the reader has come.
    void ScrollTo(StoryPartView& part, const RectTransform& start, float seconds);
    void BeginMotion();
    /// What is new gets its place on the page, still unseen.
    void MakeRoom();
    /// What is new on the page, and the way on from there.
    void ShowNext();
    /// However a motion ends, everything can be seen and used.
    void EndMotion();
    /// All of it stands: selection, prompts and the height of the panel follow.
    void FinishPage();

    Container& _services;
    BranchOutcomeResolver& _stories;
    ICharacterProvider& _characters;
    IPresenterHub& _hub;
    IQualityChangeSource& _changes;

    Ref<PanelFrameView> _frame;
    Ref<MenuEntriesPanelView> _page;
    /// Below the page, and not yet to be seen.
    Ref<StoryPartView> _next;
    Ref<LabelButtonItemView> _wayOn;
    Ref<Selectable> _firstChoice;
    /// The storylet that was begun from the list: it is selected there when the player comes back.
    int32_t _lastChosen = 0;
    Action _back;
    bool _wasOpenedInPort = false;

    Subscriptions _whileOpen;
    Subscription _qualityChanges;
    Subscription _worldEnd;
    RoutineHandle _followUp;
};

}  // namespace vaylorn
