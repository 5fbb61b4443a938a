#include "content/entities/Branch.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/SpecialActions.h"
#include "content/entities/Storylet.h"
#include "engine/ui/events/PressRules.h"
#include "state/Gate.h"
#include "ui/CreateView.h"
#include "ui/above/IOutcomeHooks.h"
#include "ui/story/EntryListPanelView.h"
#include "ui/story/StoryTexts.h"
#include "ui/story/TabbedMenuPresenter.h"
#include "world/captain/Autosave.h"
#include "world/captain/IAchievementService.h"
#include "world/vessel/IPlayerVessel.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

namespace {

constexpr Seconds beforeFollowUp = {1, ClockKind::Real};
constexpr float lastPageFade = 1;

bool IsBlankText(const std::optional<std::string>& text) { return !text || text->empty(); }

const Gate& FollowUpGate() {
    static const Gate gate = Gate::OfScreens().With(
        {&IGameState::IsScreenOpen, &IGameState::IsArrivalPending, &IGameState::IsStoryletTransitionRunning});
    return gate;
}

}  // namespace

void TabbedMenuPresenter::Initialize() {
    _followUp.Stop();
    // First, for it may run at once: the world can start while scenes are still being swapped.
    _worldEnd = GameState().IsSceneTransitionActive.Subscribe([this](bool isActive) {
        if (!isActive) return;
        _qualityChanges.Dispose();
        _followUp.Stop();
    });
    _qualityChanges = _changes.QualityChanges().Subscribe([this] { AwaitFollowUp(); });
}

BranchOutcomeResolver::Page TabbedMenuPresenter::Begin(int32_t storyletId) {
    const bool hasOneLife = !_characters.Current()->SummaryFlag;
    const Shared<Storylet> storylet = _stories.GetStorylet(storyletId);
    // What was done in port up to here outlasts the loss of the ship.
    if (hasOneLife && IsMadeFast() && storylet && storylet->CanLoseShip()) Autosave(_characters, Dialogs());
    return _stories.BeginStorylet(storyletId);
}

void TabbedMenuPresenter::OpenStorylet(int32_t storyletId) {
    if (GameState().IsInStorylet || !IsInputUnblocked()) return;
    const BranchOutcomeResolver::Page begun = Begin(storyletId);
    if (!begun.IsSuccess()) return TellRefusal(begun);
    _hub.CloseOthers(ScreenId::Story);
    ShowCurrent(Place::Anew);
}

void TabbedMenuPresenter::Interrupt(int32_t storyletId) {
    OpenStorylet(storyletId);
    if (GameState().IsScreenOpen) PressRules::Get().NoteInterruption();
}

void TabbedMenuPresenter::ResumeCurrentStorylet() {
    TellAchievements(&IAchievementService::CheckAll);
    _characters.ApplyChartRegionFlags();
    // The port opens with it.
    if (_characters.Current()->ResumeAtMarker) return;
    PassReadOutcome();
    const bool isInTheMiddle =
        Current() && (!Current()->IsTopLevel() || Current()->Kind1 == Storylet::OpensByItself);
    isInTheMiddle ? ShowCurrent(Place::Anew) : AwaitFollowUp();
}

void TabbedMenuPresenter::BeginFromList(int32_t storyletId) {
    _lastChosen = storyletId;
    const BranchOutcomeResolver::Page begun = Begin(storyletId);
    if (!begun.IsSuccess()) return TellRefusal(begun);
    Turn([this] { ShowCurrent(Place::Anew); });
}

void TabbedMenuPresenter::OnChosen(const Ref<OptionsRowView>& choice) {
    if (!IsInputUnblocked() || !_page) return;
    const Ref<MenuEntriesPanelView> page = _page;
    OutcomeWith<Lines> result;
    const bool isDone = Guarded("a choice of a storylet", [&] {
        result = _stories.ChooseBranch(choice->Id());
        if (result.IsSuccess()) ShowCurrent(Place::BelowChoice);
    });
    if (!isDone) return Fail();
    if (!result.IsSuccess()) {
        TellRefusal(result);
        // It may be locked by now, as others may.
        return Turn([this] { ShowCurrent(Place::Anew); });
    }
    // The outcome may have closed the screen or turned the page.
    if (_frame && _next) RunRoutine(Reveal(page, choice, result.Value), &*_frame, "an outcome's appearance");
}

void TabbedMenuPresenter::ChooseBranch(int32_t branchId) {
    const MenuEntriesPanelView::Entries rows = _page ? _page->Choices() : MenuEntriesPanelView::Entries();
    const auto row = std::ranges::find(rows, branchId, [](const auto& one) { return one->Id(); });
    if (row == rows.end()) return Log::Error("the story's page has no choice " + std::to_string(branchId));
    OnChosen(*row);
}

TabbedMenuPresenter::Action TabbedMenuPresenter::WayOnFrom(const StoryletViewModel& outcome,
                                                           IOutcomeHooks* hooks) {
    GameState().IsFollowUpPending = false;
    if (hooks && (hooks->PrimaryAction() || hooks->SecondaryAction())) {
        if (hooks->PrimaryAction()) TellAchievements(&IAchievementService::ProgressAtTurningPoint);
        return [this, action = hooks->PrimaryAction() ? hooks->PrimaryAction() : hooks->SecondaryAction()] {
            // Until the voyage goes on elsewhere, this page is where it is left.
            if (IsMadeFast()) Autosave(_characters, Dialogs());
            GoElsewhere(action);
        };
    }
    GameState().IsFollowUpPending = _stories.HasDrawableStorylet().IsSuccess();
    if (!outcome.HasContinuation) return [this] { Continue(); };
    const int32_t continuation = outcome.ParentBranch ? outcome.ParentBranch->ContinuationId : 0;
    if (continuation == 0) {
        return [this] {
            Complete();
            GoOn();
        };
    }
    // Already now: a voyage that is stored here goes on there.
    _stories.CompleteStoryletUnchecked();
    Character().CurrentStorylet = _stories.GetStorylet(continuation);
    return [this] { GoOn(); };
}

void TabbedMenuPresenter::GoOn() {
    if (!Guarded("a page of the story", [this] { ShowCurrent(Place::BelowAnswer); })) return Fail();
    if (_frame && _next) RunRoutine(ReadOn(), &*_frame, "the way to a story's next page");
}

void TabbedMenuPresenter::Complete() {
    const Shared<Storylet> read = Current();
    _stories.CompleteStorylet();
    // One that can't be completed must not hold the character.
    if (Current() == read) Character().LeaveStorylet();
}

void TabbedMenuPresenter::PassReadOutcome() {
    const bool isOutcome = Current() && !Current()->IsTopLevel() && Current()->HasNoBranches();
    if (isOutcome && !SpecialActions::IsAwaited(Current()->Text5.value_or(""))) Complete();
}

void TabbedMenuPresenter::Continue() {
    if (Current()) Complete();
    GameState().IsInStorylet.Set(false);
    GameState().IsVesselDocked ? Turn([this] { Show(); }) : Leave();
}

void TabbedMenuPresenter::GoElsewhere(const Action& lead) {
    if (!GameState().IsVesselDocked) {
        Continue();
    } else if (Current()) {
        // The story isn't over before the screen closes, or the town would be within reach.
        Complete();
    }
    _back = nullptr;
    lead();
}

bool TabbedMenuPresenter::IsMadeFast() const {
    const IVesselProvider* const vessels = _services.Find<IVesselProvider>();
    return vessels && vessels->IsMadeFast();
}

bool TabbedMenuPresenter::IsOnOpenWater() const {
    const SessionStateModel& character = Character();
    const bool isThere = character.CurrentGroup &&
                         character.CurrentGroup->Id == Configuration().DefaultContentGroupId &&
                         character.ContextId() == Configuration().DefaultStoryContextId;
    return !GameState().IsVesselDocked && (isThere || _stories.ListAvailableStorylets().empty());
}

/// Leaves a storylet before a choice was made.
void TabbedMenuPresenter::Finish() {
    const OutcomeValue left = _stories.LeaveStorylet();
    if (!left.IsSuccess()) return TellRefusal(left);
    GameState().IsInStorylet.Set(false);
    IsOnOpenWater() ? Leave() : Turn([this] { Show(); });
}

void TabbedMenuPresenter::Leave() {
    Close();
    if (GameState().IsFollowUpPending) AwaitFollowUp();
}

/// Out of a storylet that can't go on.
void TabbedMenuPresenter::GiveUp() {
    Character().LeaveStorylet();
    Continue();
}

/// After an error: what was read is lost, but neither the screen nor the voyage hangs.
void TabbedMenuPresenter::Fail() {
    Character().LeaveStorylet();
    GameState().IsInStorylet.Set(false);
    GameState().IsStoryFadingOut = false;
    Close();
    Dialogs().ShowMessage(StoryTexts::Get().Refused, StoryTexts::Get().Failed);
}

void TabbedMenuPresenter::LeaveWithFade(const StoryletViewModel& outcome, Lines changes) {
    GameState().IsFollowUpPending = false;
    GameState().IsStoryFadingOut = true;
    const auto tell = [this, title = outcome.Name, text = outcome.Description, changes] {
        const bool isShown = Guarded("the last page of a tale", [&] {
            // Ashore the captain comes back to the list.
            GameState().IsInStorylet.Set(false);
            if (IsOpen()) Show();
            CreateView<EntryListPanelView>(MainView().PopupRoot()).Show(title, text, changes);
            // Whoever is impatient in the dark doesn't mean it.
            PressRules::Get().NoteInterruption();
        });
        if (!isShown) GameState().IsStoryFadingOut = false;
    };
    GoElsewhere([this, &tell] {
        StoreEnd();
        MainView().FadeOutAndIn(lastPageFade, tell);
    });
}

void TabbedMenuPresenter::StoreEnd() {
    const IVesselProvider* const vessels = _services.Find<IVesselProvider>();
    if (const Ref<IPlayerVessel> vessel = vessels ? vessels->Vessel() : nullptr) vessel->StoreVoyage();
}

bool TabbedMenuPresenter::BeginFollowUp() {
    // One that changes nothing would be drawn again and again.
    std::set<int32_t> drawn;
    while (true) {
        const BranchOutcomeResolver::Page next = _stories.DrawNextStorylet();
        if (!next.IsSuccess() || !drawn.insert(next.Value->Id).second) return false;
        if (PlayQuietly(*_stories.GetStorylet(next.Value->Id))) {
            if (Current()) return true;
            continue;
        }
        const BranchOutcomeResolver::Page begun = Begin(next.Value->Id);
        if (begun.IsSuccess()) return true;
        Log::Warning("the storylet " + std::to_string(next.Value->Id) +
                     " can't open by itself: " + begun.Payload.value_or(""));
        return false;
    }
}

bool TabbedMenuPresenter::PlayQuietly(const Storylet& storylet) {
    if (!IsBlankText(storylet.Text3)) return false;
    if (storylet.HasNoBranches()) return true;
    const Shared<Branch> branch = storylet.Branches[0];
    if (storylet.Branches.Count() > 1 || !IsBlankText(branch->Text2)) return false;
    _characters.RecordHistoryEntry(storylet.Id);
    if (storylet.RequirementsMet(&Character()) && branch->PassesStateGate(&Character())) {
        branch->Choose(Character());
        if (Current()) Complete();
    }
    return true;
}

bool TabbedMenuPresenter::CanFollowUpOpen() const {
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    if (!character || character->ResumeAtMarker || !FollowUpGate().IsOpen(GameState())) return false;
    // The jetty would lose the vessel to a story that begins the voyage anew.
    const IVesselProvider* const vessels = _services.Find<IVesselProvider>();
    return !vessels || vessels->GetVesselAttachState() != VesselAttachState::Moving;
}

void TabbedMenuPresenter::AwaitFollowUp() {
    if (!_followUp.IsRunning())
        _followUp = RunRoutine(OpenFollowUp(), this, "a storylet that opens by itself");
}

Routine TabbedMenuPresenter::OpenFollowUp() {
    do {
        co_yield beforeFollowUp;
    } while (!CanFollowUpOpen());
    GameState().IsFollowUpPending = false;
    if (!BeginFollowUp()) co_return;
    if (!GameState().IsVesselDocked) PressRules::Get().NoteInterruption();
    ShowCurrent(Place::Anew);
}

}  // namespace vaylorn
