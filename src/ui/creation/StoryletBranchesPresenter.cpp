#include "ui/creation/StoryletBranchesPresenter.h"

#include "chart/libraries/FixedTexts.h"
#include "content/entities/Branch.h"
#include "content/entities/EnumerableExtensions.h"
#include "content/entities/Storylet.h"
#include "engine/base/Text.h"
#include "engine/platform/Screen.h"
#include "engine/ui/events/UiSelection.h"
#include "game/SceneFlow.h"
#include "ui/CreateView.h"
#include "ui/TransitionDurations.h"
#include "ui/creation/CreationTexts.h"
#include "ui/widgets/CompanionView.h"

namespace vaylorn {

namespace {

/// An heir who would begin with this much terror begins with that.
constexpr int32_t heirsTerrorLimit = 20, heirsTerror = 10;

std::string NameOf(const auto& entity) { return entity ? entity->Name.value_or("") : ""; }
std::string DescriptionOf(const Shared<Storylet>& outcome) {
    return outcome ? outcome->Text3.value_or("") : "";
}
std::string DescriptionOf(const Shared<Branch>& choice) { return choice ? choice->Text2.value_or("") : ""; }

}  // namespace

void StoryletBranchesPresenter::Open(const Shared<CharacterEquipmentModel>& successor,
                                     std::function<void()> finished, bool withHeirs,
                                     const Shared<CharacterEquipmentModel>& character) {
    Close();
    _isConfirmed = false;
    _onFinished = std::move(finished);
    _successor = successor;
    _hasCharacter = character != nullptr;
    _withHeirs = successor ? successor->SummaryFlag : withHeirs;
    // Somebody for the texts to tell of.
    if (!character) _characters.CreateCharacter("", false, false, false);
    _firstStorylet = _storylets.Get(FirstChoiceStoryletId);
    _secondStorylet = _storylets.Get(SecondChoiceStoryletId);

    _screen = CreateView<StepWizardView>(MainView().FrontEndRoot());
    CreatePages();
    CreateButtons();
    // The lock keeps the pause menu and the chart from opening beneath the screen.
    GameState().IsBackHeld = GameState().IsCharacterCreationOpen = GameState().IsSceneInputLocked = true;
    _screen->Begin([this] { Confirm(); },
                   [this](LabelButtonItemView& button) { button.SetInteractable(BuildSummary().IsWhole()); });
    RegisterBackHandler();
    if (const MusicTrack& track = _music.Current().Track; !track.IsEmpty())
        _music.PlayTrack(track.Clip, true);
}

void StoryletBranchesPresenter::CreatePages() {
    const CharacterEquipmentModel& character = *_characters.Current();
    Transform& parent = *_screen->PageParent;

    _primaryList = CreateView<ScrollingListView>(parent);
    _primaryList->Init(*_screen,
                       StoryletViewModel(*_firstStorylet, character, _text, BranchList::None).Description);
    for (const Shared<Branch>& branch : _firstStorylet->Branches) {
        _primaryList->AddEntry(BranchOptionViewModel(*branch, character, _text),
                               [this](int32_t, OptionCardView& card) { OnPrimaryChosen(card); });
    }
    _followUpList = CreateView<FollowUpChoiceListView>(parent);
    _secondaryList = CreateView<OptionListView>(parent);
    _secondaryList->Populate(
        StoryletViewModel(*_secondStorylet, character, _text, BranchList::Visible, _successor.TryGet()),
        [this](int32_t, OptionCardView& card) { OnSecondaryChosen(card); }, *_screen);
    _namePanel = CreateView<CharacterCreationView>(parent);
    _namePanel->Setup(*_screen, ReadNameParts());
    _namePanel->RandomizeAppearance();
    _namePanel->RandomizeNameAndValue();
    _summaryPanel = CreateView<CreationSummaryPanelView>(parent);
    _summaryPanel->Setup([this] { return BuildSummary(); }, *_screen);

    _screen->AddPage(*_primaryList, CreationStep::Past);
    _screen->AddPage(*_followUpList, CreationStep::FollowUp);
    _screen->AddPage(*_secondaryList, CreationStep::Possession);
    _screen->AddPage(*_namePanel, CreationStep::Name);
    _screen->AddPage(*_summaryPanel, CreationStep::Summary);
}

CharacterCreationView::NameParts StoryletBranchesPresenter::ReadNameParts() const {
    CharacterCreationView::NameParts parts;
    for (const TableEntry& entry : _known.NameParts()->GetLevelTexts()) {
        if (const std::optional<int32_t> level = ParseInt(entry.Item))
            parts.emplace_back(entry.Value, *level);
    }
    return parts;
}

void StoryletBranchesPresenter::CreateButtons() {
    const WizardTexts& texts = CreationTexts::Get().Wizard;
    const auto add = [this](const std::string& label, std::function<void()> action) -> LabelButtonItemView& {
        LabelButtonItemView& button = CreateView<LabelButtonItemView>(*_screen->ButtonParent);
        button.SetLabel(label);
        button.Clicks().Subscribe(button, std::move(action));
        return button;
    };
    LabelButtonItemView& previous = add(texts.Previous, [this] { _screen->StepBack(); });
    LabelButtonItemView& random = add(texts.Random, [this] { RandomizeAll(); });
    random.Button().SetForQuickPresses(true);
    LabelButtonItemView& next = add(texts.Next, [this] { _screen->StepForward(); });
    CompanionView& prompts = CreateView<CompanionView>(_screen->GetTransform());
    prompts.Setup({{PromptKind::PreviousTab, ""},
                   {PromptKind::NextTab, texts.Page},
                   {PromptKind::Choose, texts.Choose},
                   {PromptKind::Back, texts.Previous}});
    _screen->SetButtons(previous, next, random.Button(), prompts);
}

void StoryletBranchesPresenter::RegisterBackHandler() {
    // Not the usual back action: that is held, so that nothing closes beneath the screen.
    _back = Input().BackEvents().Subscribe([this] {
        if (_screen && !GameState().IsBugReportOpen) _screen->StepBack();
    });
}

Shared<Storylet> StoryletBranchesPresenter::Past() const {
    return OutcomeOfChoice(FindChoice(_firstStorylet, _primaryList->ChosenId()));
}

Shared<Storylet> StoryletBranchesPresenter::FollowUp() const {
    return OutcomeOfChoice(FindChoice(Past(), _followUpList->ChosenId()));
}

Shared<Storylet> StoryletBranchesPresenter::Possession() const {
    return OutcomeOfChoice(FindChoice(_secondStorylet, _secondaryList->ChosenId()));
}

void StoryletBranchesPresenter::OnPrimaryChosen(OptionCardView& card) {
    _primaryList->SetSelected(card);
    _followUpList->Fill(
        StoryletViewModel(*Past(), *_characters.Current(), _text, BranchList::Visible),
        [this](int32_t, OptionCardView& followUp) { OnFollowUpChosen(followUp); }, *_screen);
    ShowPreviews();
    _screen->GoTo(CreationStep::FollowUp);
}

void StoryletBranchesPresenter::OnFollowUpChosen(OptionCardView& card) {
    _followUpList->SetSelected(card);
    ShowPreviews();
    _screen->GoTo(CreationStep::Possession);
}

void StoryletBranchesPresenter::OnSecondaryChosen(OptionCardView& card) {
    _secondaryList->SetSelected(card);
    _screen->GoTo(CreationStep::Name);
}

void StoryletBranchesPresenter::RandomizeAll() {
    const Ref<GameObject> selected = UiSelection::GetSelected();
    _primaryList->PickRandomId();
    OnPrimaryChosen(*_primaryList->ChosenCard());
    _followUpList->PickRandomId();
    OnFollowUpChosen(*_followUpList->ChosenCard());
    _secondaryList->PickRandomId();
    OnSecondaryChosen(*_secondaryList->ChosenCard());
    _namePanel->RandomizeAppearance();
    _namePanel->RandomizeNameAndValue();
    // The player may want to throw again.
    UiSelection::Select(selected);
    _screen->GoTo(CreationStep::Summary);
}

CreationSummaryPanelView::Previews StoryletBranchesPresenter::PreviewsOf(
    const Shared<Storylet>& outcome) const {
    CreationSummaryPanelView::Previews previews;
    if (!outcome || !outcome->Effects) return previews;
    for (const Shared<StoryletEffect>& effect : outcome->Effects) {
        QualityAmount gain;
        gain.Quality = effect->Quality;
        gain.Amount = effect->Amount >= 1 ? effect->Amount : effect->SetTo.value_or(effect->Amount);
        previews.push_back(HeldQualityViewModel::FromAmount(gain, nullptr, _text));
    }
    return previews;
}

void StoryletBranchesPresenter::ShowPreviews() {
    _summaryPanel->ShowPreviews(PreviewsOf(Past()), PreviewsOf(FollowUp()));
}

CreationSummary StoryletBranchesPresenter::BuildSummary() const {
    CreationSummary summary;
    summary.PrimaryId = _primaryList->ChosenId();
    summary.FollowUpId = _followUpList->ChosenId();
    summary.SecondaryId = _secondaryList->ChosenId();
    summary.NamePanelValue = _namePanel->GetValue();
    summary.Name = _namePanel->GetName();

    summary.PrimaryTitle = summary.PrimaryIconName = NameOf(Past());
    summary.PrimaryDescription = DescriptionOf(Past());
    summary.PrimaryMarkedText = MarkedText(DescriptionOf(FindChoice(_firstStorylet, summary.PrimaryId))).Tail;

    const Shared<Branch> followUp = FindChoice(Past(), summary.FollowUpId);
    summary.FollowUpTitle = FollowUp() ? NameOf(followUp) : "";
    summary.FollowUpDescription = DescriptionOf(FollowUp());
    summary.FollowUpIconName = DescriptionOf(followUp);
    summary.FollowUpMarkedText = MarkedText(summary.FollowUpIconName).Tail;

    summary.SecondaryTitle = summary.SecondaryIconName =
        NameOf(FindChoice(_secondStorylet, summary.SecondaryId));
    summary.SecondaryDescription = DescriptionOf(Possession());
    return summary;
}

void StoryletBranchesPresenter::Confirm() {
    if (_isConfirmed) return;
    const CreationSummary summary = BuildSummary();
    if (!summary.IsWhole()) return;
    _isConfirmed = true;
    UiSelection::Select(nullptr);
    _screen->CloseTabs();
    SetUpCharacter(summary.Name);
    ApplyChoices(summary);
    RunRoutine(CaptureRoutine(), this, "a new captain's portrait");
    GameState().IsBackHeld = GameState().IsCharacterCreationOpen = false;
}

void StoryletBranchesPresenter::SetUpCharacter(const std::string& name) {
    if (_successor) {
        InstallSuccessor();
    } else if (!_hasCharacter) {
        const Shared<CharacterEquipmentModel> present = _characters.Current();
        _characters.StartNewCharacter(name, _withHeirs, present ? present->SessionKey : "", false);
    }
    _characters.Current()->Name = name;
}

void StoryletBranchesPresenter::InstallSuccessor() {
    GameState().IsFirstUpgradeDue = true;
    _characters.SetCurrent(_successor);
    _characters.SyncLevel();
    CharacterEquipmentModel& heir = *_successor;

    // The heir takes the ship over in the port that it was last seen in.
    ChartRingData& charts = *heir.ChartSet;
    std::optional<SessionChartSummary> port;
    Guarded("the last save", [&] { port = _characters.GetSessionChartSummary(heir.SessionKey); });
    if (port && !port->SceneName.empty()) {
        charts.CurrentRegionKey = port->RegionKey;
        charts.CurrentSceneName = port->SceneName;
        charts.CurrentPlaceName = port->PlaceName;
        charts.CurrentCell = port->Cell;
    } else {
        charts.ResetCurrentPlace();
    }

    heir.ChangeQuality(_known.SignedOn(), 1);
    if (heir.HasAtLeast(_known.Terror(), heirsTerrorLimit))
        heir.SetQualityValue(_known.Terror(), heirsTerror);
    const Shared<CharacterQuality> slot = heir.GetEntry(_known.ShipSlot());
    if (slot && slot->EquippedEntry)
        slot->EquippedEntry->Text = _random.PickOne(FlavourTextTable::Get().Lines);
}

void StoryletBranchesPresenter::ApplyChoices(const CreationSummary& summary) {
    CharacterEquipmentModel& character = *_characters.Current();
    for (const Shared<Storylet>& outcome : {Past(), FollowUp(), Possession()}) {
        if (outcome) EnumerableExtensions::CollectItemResults(outcome->Effects, character);
    }
    if (summary.NamePanelValue) character.SetQualityValue(_known.NameParts(), *summary.NamePanelValue);
    if (_successor) _heirs.FitOut();
    _characters.RecomputeCargoLoad();
}

Routine StoryletBranchesPresenter::CaptureRoutine() {
    // A fade would be in the picture.
    while (GameState().IsScreenTransitionRunning) co_yield NextFrame();
    co_yield EndOfFrame();
    std::unique_ptr<Texture> portrait;
    Guarded("taking the portrait", [&] { portrait = TakePortrait(); });
    GameState().IsSceneInputLocked = false;
    _characters.Current()->NewCharacter = false;
    Store(std::move(portrait));
    _card->RefreshHeader();
    Guarded("what follows a new captain", std::exchange(_onFinished, {}));
    _music.FadeOutMusic(TransitionDurations::Long);
    World::Get().UnloadScene(SceneNames::Creation);
    MainView().FadeOutAndIn(TransitionDurations::Long, [this, screen = _screen] {
        if (screen) Close();
    });
}

std::unique_ptr<Texture> StoryletBranchesPresenter::TakePortrait() const {
    const std::unique_ptr<Texture> screen = Screen::Capture();
    const std::array<Vec3F, 4> corners = _summaryPanel->GetCaptureArea().WorldCorners();
    // Whole pixels within the area.
    const auto x = static_cast<int32_t>(std::ceil(corners[0].X));
    const auto y = static_cast<int32_t>(std::ceil(corners[0].Y));
    const int32_t width = static_cast<int32_t>(corners[2].X) - x;
    const int32_t height = static_cast<int32_t>(corners[2].Y) - y;
    return screen && width > 0 && height > 0 ? screen->CopyArea(x, y, width, height) : nullptr;
}

void StoryletBranchesPresenter::Store(std::unique_ptr<Texture> portrait) {
    // At once: otherwise the next start would bring back a nameless captain, or the lost one.
    if (!Guarded("storing a new captain", [this] { _characters.SaveCurrent(); })) {
        const WizardTexts& texts = CreationTexts::Get().Wizard;
        Dialogs().ShowMessage(texts.NotSavedTitle, texts.NotSaved);
    }
    _sessions.SaveSessionImage(_characters.Current()->SessionKey, std::move(portrait));
}

void StoryletBranchesPresenter::Close() {
    _back.Dispose();
    _successor = nullptr;
    // The pages go with it.
    if (_screen) _screen->Close();
}

}  // namespace vaylorn
