#include "ui/story/TabbedMenuPresenter.h"

#include "content/entities/ContentGroup.h"
#include "content/entities/SpecialActions.h"
#include "content/entities/Storylet.h"
#include "content/storage/ResourceLoader.h"
#include "engine/ui/events/UiSelection.h"
#include "engine/ui/layout/Layout.h"
#include "state/Gate.h"
#include "ui/CreateView.h"
#include "ui/above/IOutcomeHooks.h"
#include "ui/story/QualitiesPanelView.h"
#include "ui/story/StoryTexts.h"
#include "ui/story/TimedTextEntry.h"
#include "world/captain/IAchievementService.h"

namespace vaylorn {

namespace {

/// Of a long storylet, what was read before scrolls out and is taken away.
constexpr size_t mostPages = 5;

/// Whoever takes the vessel over may open a storylet.
const Gate& ListGate() {
    static const Gate gate = Gate::OfScreens().Without({&IGameState::IsVesselObjectAttached});
    return gate;
}

const Gate& InputGate() {
    static const Gate gate = ListGate().With({&IGameState::IsStoryletTransitionRunning});
    return gate;
}

/// What is locked can still be selected, so that it can be read and asked about.
bool CanBeChosen(const Ref<Selectable>& control) { return control->IsInteractableSelf(); }

}  // namespace

TabbedMenuPresenter::TabbedMenuPresenter(Container& services, BranchOutcomeResolver& stories,
                                         ICharacterProvider& characters, IQualityChangeSource& changes,
                                         IPresenterHub& hub)
    : PortScreenPresenter(ScreenId::Story, "Story"),
      _services(services),
      _stories(stories),
      _characters(characters),
      _hub(hub),
      _changes(changes) {
    _hub.Register(ScreenId::Story, *this);
}

bool TabbedMenuPresenter::IsInputUnblocked() const { return InputGate().IsOpen(GameState()); }

void TabbedMenuPresenter::Open() {
    if (IsOpen() && GameState().IsInStorylet) return ScreenPresenterBase::Open();
    Show();
}

void TabbedMenuPresenter::RefreshIfOpen() {
    if (IsOpen() && !GameState().IsInStorylet) Show();
}

void TabbedMenuPresenter::Close() {
    if (GameState().IsInStorylet && !GameState().IsSceneTransitionActive && _frame) {
        return Log::Info("The story screen stays open: a storylet is being played");
    }
    ScreenPresenterBase::Close();
}

void TabbedMenuPresenter::OnClosed() {
    _whileOpen.Dispose();
    _frame = nullptr;
    _page = nullptr;
    _next = nullptr;
    _wayOn = nullptr;
    _back = nullptr;
    SetRepeatAction(nullptr);
    _wasOpenedInPort = false;
    GameState().IsInStorylet.Set(false);
}

void TabbedMenuPresenter::MakeWay() {
    if (_wasOpenedInPort) Character().LeaveStorylet();
    CloseQuietly();
}

void TabbedMenuPresenter::ResetIfOpenedInPort() {
    if (!_wasOpenedInPort) return;
    Character().LeaveStorylet();
    GameState().IsInStorylet.Set(false);
    Close();
}

ScreenPresenterBase::Parts TabbedMenuPresenter::Build(Transform& parent) {
    _frame = CreateView<PanelFrameView>(parent);
    _wasOpenedInPort = GameState().IsVesselDocked;
    _frame->CloseClicks().Subscribe(*this, [this] { OnBack(); });
    _frame->Scroll().EnableStickScrolling([this] { return ShouldAutoSelect(); }, true, true);
    const auto dim = [this] {
        const bool isCovered = GameState().IsDiscardScreenOpen || GameState().IsPopupListOpen;
        if (_frame) _frame->Prompts().SetAlpha(isCovered ? 0.5f : 1);
    };
    _whileOpen.Dispose();
    _whileOpen.Add(GameState().IsDiscardScreenOpen.Subscribe(dim));
    _whileOpen.Add(GameState().IsPopupListOpen.Subscribe(dim));
    return {
        .View = *_frame, .Controls = _frame->Group(), .List = _frame->Scroll(), .Prompts = _frame->Prompts()};
}

void TabbedMenuPresenter::ShowPrompts(ButtonPromptBar& prompts) {
    const StoryTexts& texts = StoryTexts::Get();
    // Below an answer there is nothing else to choose.
    const bool isAnswer = _wayOn && !_page;
    const Ref<GameObject> selected = UiSelection::GetSelected();
    const Ref<Selectable> control = selected ? selected->Get<Selectable>() : nullptr;
    prompts.Show(PromptKind::Choose, isAnswer ? _wayOn->Text() : texts.Choose,
                 StateOf(!control || CanBeChosen(control)));
    if (isAnswer) return;
    const Ref<OptionsRowView> entry = _page ? _page->SelectedEntry() : nullptr;
    if (entry && entry->HasOptions()) prompts.Show(PromptKind::OtherSection, texts.Details);
    if (_back) prompts.Show(PromptKind::Back, _wayOn ? _wayOn->Text() : texts.Back);
}

void TabbedMenuPresenter::OnBack() {
    // Nothing is lost by leaving the list, so that needs no pause.
    const bool isFree = Current() ? IsInputUnblocked() : ListGate().IsOpen(GameState());
    if (!isFree || !_back) return;
    // It may put another one in its place.
    const Action back = _back;
    back();
}

/// The page for whatever the character is in the middle of, or else the list.
void TabbedMenuPresenter::Show() {
    PassReadOutcome();
    if (Current() || BeginFollowUp()) {
        ShowCurrent(Place::Anew);
    } else {
        ShowList();
    }
}

void TabbedMenuPresenter::ShowCurrent(Place place) {
    // Outcomes without words only lead on; content could lead them in a circle.
    std::set<int32_t> passed;
    while (Current() && Current()->IsLinkOnly() && passed.insert(Current()->Id).second) Complete();
    // They are the answer to the choice all the same, and what comes is the page after it.
    if (!passed.empty() && place == Place::BelowChoice) place = Place::BelowAnswer;
    if (!Current()) return Continue();
    if (Current()->HasNoBranches()) return ShowOutcome(place);
    ShowPage(*_stories.ShowCurrentStorylet().Value, place);
}

void TabbedMenuPresenter::StartPage(Place place) {
    ScreenPresenterBase::Open();
    _next = nullptr;
    _firstChoice = nullptr;
    _back = nullptr;
    SetRepeatAction(nullptr);
    if (_wayOn) std::exchange(_wayOn, nullptr)->Close();
    _page = nullptr;
    if (place != Place::Anew) return TrimPages();
    _frame->ClearContent();
    _frame->Scroll().ResetToTop();
    const Shared<ContentGroup>& surroundings = Character().CurrentGroup;
    _frame->SetTitle("");
    _frame->SetSubtitle(surroundings ? surroundings->Name.value_or("") : "");
}

/// What is in view stays where it is.
void TabbedMenuPresenter::TrimPages() const {
    const Transform& pages = _frame->Content();
    if (pages.ChildCount() < mostPages) return;
    ScrollView& scroll = _frame->Scroll();
    const auto hiddenPart = [&scroll] {
        Layout::Update();
        return scroll.Content()->Height() - scroll.Viewport().Height();
    };
    const float before = hiddenPart();
    const float belowView = before * scroll.VerticalPosition();
    World::Get().Destroy(pages.Child(0).Object());
    const float after = hiddenPart();
    if (before > 0 && after > 0) scroll.SetVerticalPosition(Clamp01(belowView / after));
}

void TabbedMenuPresenter::SetWayOn(const std::string& label, Action action) {
    _wayOn = CreateView<LabelButtonItemView>(_frame->Footer());
    _wayOn->SetLabel(label);
    _back = std::move(action);
    _wayOn->Clicks().Subscribe(*this, [this] { OnBack(); });
    // It has no details, as the choice before it may have.
    EventsOf(_wayOn->Button().Object()).Selects().Subscribe(*this, [this] { RefreshPrompts(); });
}

void TabbedMenuPresenter::SetRepeatAction(const Action& action) {
    Devices().RepeatAction = action;
    Screens().SetMainRepeatAction(action);
}

void TabbedMenuPresenter::Link(const Selectables& choices) {
    Selectables column = choices;
    if (_wayOn) column.push_back(_wayOn->Button());
    UiUtility::LinkListVertical(column);
    const auto first = std::ranges::find_if(column, &CanBeChosen);
    _firstChoice = first != column.end() ? *first : column.empty() ? nullptr : column.front();
}

void TabbedMenuPresenter::ShowList() {
    StartPage(Place::Anew);
    const Shared<ContentGroup>& place = Character().CurrentGroup;
    _frame->SetTitle(place ? place->Name.value_or("") : "");
    _frame->SetSubtitle("");
    if (place)
        MainView().SetBackground(ResourceLoader::Load(place->Text2.value_or(""), SpriteKind::Background));
    _back = [this] { Leave(); };

    const std::vector<StoryletEntryViewModel> offers = _stories.ListAvailableStorylets();
    auto& list = CreateView<TimedTextEntry>(_frame->Content());
    list.SetText(place ? place->Text1.value_or("") : "", offers.empty());
    std::vector<Ref<IconLabelView>> lines;
    Selectables choices;
    Ref<Selectable> lastChosen;
    for (const StoryletEntryViewModel& offer : offers) {
        auto& line = CreateView<IconLabelView>(list.EntryParent());
        line.Setup({.Id = offer.Id,
                    .Name = offer.Name,
                    .Description = offer.Excerpt,
                    .Icon = offer.SceneImage,
                    .IsLocked = offer.IsLocked});
        line.Clicks().Subscribe(*this, [this, shown = Ref<IconLabelView>(line)] {
            if (!IsInputUnblocked()) return;
            shown->PlaySound();
            BeginFromList(shown->Id());
        });
        line.Selects().Subscribe(*this, [this] { RefreshPrompts(); });
        lines.push_back(line);
        choices.push_back(line.Button);
        if (!offer.IsLocked && offer.Id == _lastChosen) lastChosen = line.Button;
    }
    list.Reveal(std::move(lines));
    Link(choices);
    if (lastChosen) _firstChoice = lastChosen;
    // It stands when the page does, for it is selected then.
    if (_firstChoice) _firstChoice->Object().GetInParents<IconLabelView>()->Highlight();
    FinishPage();
}

void TabbedMenuPresenter::ShowPage(const StoryletViewModel& story, Place place) {
    StartPage(place);
    if (place != Place::BelowChoice) ShowBackdrop(story);
    auto& page = CreateView<MenuEntriesPanelView>(_frame->Content());
    page.Setup(story.Name, story.Description, [this] { return IsInputUnblocked() && HasFocus(); });
    MenuEntriesPanelView::Entries entries;
    Selectables choices;
    for (const BranchOptionViewModel& branch : *story.Branches) {
        auto& row = CreateView<OptionsRowView>(page.EntryParent());
        row.Setup(branch, _frame->Scroll(), [this, chosen = Ref<OptionsRowView>(row)] { OnChosen(chosen); });
        row.Selects().Subscribe(*this, [this] { RefreshPrompts(); });
        entries.push_back(row);
        choices.push_back(row.Button);
    }
    page.SetEntries(std::move(entries));
    _page = page;
    if (place != Place::Anew) _next = page;
    // Whoever has made a choice is in the middle of the storylet.
    const bool canLeave = story.CanLeave && place != Place::BelowChoice;
    GameState().IsInStorylet.Set(!canLeave);
    if (canLeave) {
        SetWayOn(StoryTexts::Get().Leave, [this] { Finish(); });
    } else if (std::ranges::none_of(choices, &CanBeChosen)) {
        // Nobody is to be caught in a storylet that asks too much.
        SetWayOn(StoryTexts::Get().GoOn, [this] { GiveUp(); });
    }
    Link(choices);
    if (place == Place::Anew) FinishPage();
}

void TabbedMenuPresenter::ShowOutcome(Place place) {
    const auto outcome = _stories.ShowCurrentStoryletWithContext();
    const StoryletViewModel& story = *outcome.Value.Storylet;
    TellAchievements(&IAchievementService::CheckAll);
    _hub.NotifyOutcome();
    IOutcomeHooks* const hooks = _services.Find<IOutcomeHooks>();
    if (hooks) {
        hooks->ClearPendingActions();
        if (!story.ActionKey.empty()) hooks->SetCommand(story.ActionKey);
        if (const Action action = hooks->ThirdAction()) return GoElsewhere(action);
    }
    if (story.ActionKey.find(SpecialActions::LastPage) != std::string::npos) {
        return LeaveWithFade(story, outcome.Value.Changes);
    }
    StartPage(place);
    GameState().IsInStorylet.Set(true);
    auto& panel = CreateView<QualitiesPanelView>(_frame->Content());
    panel.Populate(story.Name, story.Description, outcome.Value.Changes);
    if (place != Place::Anew) _next = panel;
    const bool hasOwnLabel = hooks && hooks->PrimaryAction() && !hooks->PrimaryActionLabel().empty();
    SetWayOn(hasOwnLabel ? hooks->PrimaryActionLabel() : StoryTexts::Get().GoOn, WayOnFrom(story, hooks));
    SetRepeatAction([this] {
        if (HasFocus()) OnBack();
    });
    Link({});
    if (place == Place::Anew) FinishPage();
}

void TabbedMenuPresenter::ShowBackdrop(const StoryletViewModel& story) const {
    const Shared<ContentGroup>& place = Character().CurrentGroup;
    const std::string behind = !story.SceneImage.empty() ? story.SceneImage
                               : place                   ? place->Text2.value_or("")
                                                         : "";
    const Ref<Sprite> backdrop = ResourceLoader::Load(behind, SpriteKind::Background);
    if (story.ImageName.empty()) return MainView().SetBackground(backdrop);
    MainView().SetBackgrounds(backdrop, ResourceLoader::Load(story.ImageName, SpriteKind::Scene));
}

void TabbedMenuPresenter::TellAchievements(void (IAchievementService::*news)()) const {
    // The story goes on whatever the store makes of it.
    Guarded("the achievements", [&] { (_services.Resolve<IAchievementService>().*news)(); });
}

void TabbedMenuPresenter::TellRefusal(const OutcomeValue& refusal) {
    Dialogs().ShowMessage(StoryTexts::Get().Refused, refusal.Payload.value_or(StoryTexts::Get().Locked));
}

}  // namespace vaylorn
