#include "ui/creation/CharacterIntroPresenter.h"

#include "content/storage/ResourceLoader.h"
#include "engine/time/Time.h"
#include "engine/ui/events/EventSystem.h"
#include "narrative/text/Sentence.h"
#include "state/Gate.h"
#include "ui/CreateView.h"
#include "ui/TransitionDurations.h"
#include "ui/creation/CreationTexts.h"
#include "ui/creation/ItemCardView.h"
#include "ui/creation/SceneLoadingController.h"
#include "ui/creation/SlotKindIconSet.h"
#include "ui/menus/title/TitleMenuPresenter.h"
#include "ui/widgets/CompanionView.h"
#include "world/captain/Succession.h"

namespace vaylorn {

namespace {

// In seconds.
constexpr float linePause = 2, lineFade = 2, lineScroll = 1;
/// The ship and its slots come before it.
constexpr int32_t firstLine = 2;
/// Above the slot: beside it may be another one.
constexpr Vec2F slotMarkerPlace = {0, 58};

}  // namespace

void IntroFadeStep::Tick(float delta) {
    if (Done) return;
    Elapsed = std::clamp(Elapsed + delta, 0.0f, Delay + Duration);
    if (Elapsed < Delay) return;
    if (Target) {
        if (!Started) Target->Object().SetActive(true);
        Target->SetAlpha(Duration > 0 ? (Elapsed - Delay) / Duration : 1);
    }
    if (Scroller && !Started) Scroller->TweenNormalizedPosition(0, Duration);
    Started = true;
    Done = Elapsed >= Delay + Duration;
}

void IntroFadeStep::Finish() {
    if (Done) return;
    Tick(std::numeric_limits<float>::infinity());
    if (Scroller) Scroller->CompleteTween();
}

void CharacterIntroPresenter::BeginIntro(bool variant) {
    EnterCreationScene(GameState(), MainView(), _sounds);
    ShowIntro(variant);
}

void CharacterIntroPresenter::ShowIntro(bool variant) {
    GameState().IsIntroShowing = GameState().IsBackHeld = true;
    const MusicTrack& track = _music.Current().Track;
    if (!variant && !track.IsEmpty()) _music.PlayTrack(track.Clip, true);

    // The heir finds the charts as they were last stored.
    const Shared<CharacterEquipmentModel> predecessor = _characters.Current();
    Shared<CharacterEquipmentModel> stored;
    Guarded("the last save", [&] { stored = _characters.LoadSessionCharacter(predecessor->SessionKey); });
    _builder.BeginSuccession(stored ? stored : predecessor, predecessor);

    _steps.clear();
    _isLeaving = false;
    CreateViews(variant);
    AddShip(*predecessor, variant);
    AddLines(*predecessor, variant);
    _running = RunRoutine(RunSteps(), this, "the heir's intro");
    _view->Scroll->EnableStickScrolling([this] { return CanContinue() && !_editor; });
}

void CharacterIntroPresenter::CreateViews(bool variant) {
    const CreationTexts& texts = CreationTexts::Get();
    _view = CreateView<StringIdView>(MainView().FrontEndRoot());
    CreateView<CompanionView>(_view->GetTransform()).Setup({{PromptKind::Choose, texts.Wizard.Choose}});
    _view->Variant->SetActive(variant);
    _view->Title->SetText(Sentence((variant ? texts.AfterLeave : texts.AfterLoss).Title,
                                   {_characters.Current()->Name.value_or("")}));
    AddFade(_view->TitleGroup->Object(), 0);
    AddFade(_view->ContentGroup->Object(), 0);
    _view->SlotMarker->Object().SetActive(false);

    _view->ContinueLabel->SetText(texts.Skip);
    _view->EditButton->GetInChildren<Label>()->SetText(texts.Difficulty);
    _view->ContinueButton->Clicked().Subscribe(*_view, [this] { OnContinue(); });
    _view->EditButton->Clicked().Subscribe(*_view, [this] { OpenCharacterEditor(); });
    _devices.LinkHorizontal(_view->EditButton, _view->ContinueButton);
    // The usual back action is held.
    Input().BackEvents().Subscribe(*_view, [this] {
        if (_editor) _editor->Cancel();
    });
    EventSystem::Get().SetNavigation(true);
    SelectContinueButton();
}

void CharacterIntroPresenter::AddShip(CharacterEquipmentModel& predecessor, bool variant) {
    const HeldQualityViewModel record = _characters.GetSlotContentViewModel(_known.ShipSlot());
    SlotKindIconSet& ship = CreateView<SlotKindIconSet>(*_view->ShipParent);
    const Ref<Sprite> picture = _ships.GetPicture(record.QualityId);
    ship.SetIcon(picture ? picture : ResourceLoader::Load(record.LevelIcon, SpriteKind::Icon));

    const Shared<EquipmentSlot> lost = _builder.TransferLoadout(predecessor, !variant);
    // Whether it is lost, and its name; what is lost comes last.
    std::map<std::pair<bool, std::string>, int32_t> fittings;
    for (const Shared<EquipmentSlot>& slot : predecessor.GetAvailableSlots()) {
        const bool isLost = slot == lost;
        const HeldQualityViewModel item =
            _characters.GetQualityViewModel(slot->Item ? slot->Item->ItemQuality() : nullptr);
        if (slot->Item) ++fittings[{isLost, item.QualityName}];

        const Ref<Transform> place = ship.GetPlace(slot->SlotKindId, slot->Grade);
        if (!place) continue;
        ItemPicture& cell =
            World::Get().Instantiate(Assets::Load<ItemPicture>("prefabs/ui/ItemPicture"), *place);
        cell.ShowIcon(item.LevelIcon);
        cell.Icon().SetEnabled(static_cast<bool>(slot->Item));
        AddFade(cell.Object(), linePause);
        if (!isLost) continue;
        _view->SlotMarker->SetParent(cell.GetTransform(), false);
        RectTransform::From(&*_view->SlotMarker)->SetAnchoredPosition(slotMarkerPlace);
        _view->SlotMarker->Object().SetActive(true);
    }
    const CreationTexts& texts = CreationTexts::Get();
    for (const auto& [fitting, count] : fittings) {
        const auto& [isLost, name] = fitting;
        AddCaption(Sentence(isLost ? texts.ItemLost : texts.ItemKept, {count, name}), linePause, isLost);
    }
}

void CharacterIntroPresenter::AddLines(CharacterEquipmentModel& predecessor, bool variant) {
    const IntroTexts& texts = variant ? CreationTexts::Get().AfterLeave : CreationTexts::Get().AfterLoss;
    int32_t line = firstLine;
    const auto addHeading = [&](const std::string& heading) {
        const float delay = linePause * static_cast<float>(line++);
        AddCaption(heading, delay, true);
        return delay;
    };
    ICharacterProvider::ViewModels kept, goals;
    const Succession& succession = Succession::Get();
    for (const Shared<CharacterQuality>& held : predecessor.Qualities) {
        if (held->EffectiveAmount() <= 0) continue;
        const bool isKept = held->Quality->Flag2 && held->Quality->QualityLink1;
        if (isKept) kept.push_back(_characters.GetQualityViewModel(held->Quality));
        if (held->Quality->Text6 == succession.GoalHeading)
            goals.push_back(_characters.GetQualityViewModel(held->Quality));
    }
    if (!kept.empty()) AddEntries(kept, addHeading(texts.Kept));
    for (const InheritedGroup& group : succession.Groups) {
        const auto inherited = _builder.InheritListedQualities(predecessor, group.QualityIds);
        if (!inherited.empty())
            AddEntries(inherited, addHeading(variant ? group.VariantCaption : group.Caption));
    }
    const std::pair<std::string, std::string> summary[] = {
        {texts.Purse, _builder.InheritHalfPurse(predecessor)},
        {texts.Charts, texts.ChartsKept},
        {texts.Rank, _builder.InheritLevel(predecessor)}};
    for (const auto& [heading, text] : summary) AddCaption(text, addHeading(heading), false);

    if (!goals.empty()) AddEntries(goals, addHeading(texts.Goals));
}

void CharacterIntroPresenter::AddCaption(const std::string& text, float delay, bool isHeading) {
    AddFade(_view->AddCaption(text, isHeading).Object(), delay);
    _steps.push_back({.Delay = delay, .Duration = lineScroll, .Scroller = _view->Scroll});
}

void CharacterIntroPresenter::AddEntries(const ICharacterProvider::ViewModels& entries, float delay) {
    for (const HeldQualityViewModel& entry : entries) {
        ItemCardView& card = World::Get().Instantiate(Assets::Load<ItemCardView>("prefabs/ui/InheritedItem"),
                                                      _view->Captions());
        card.SetItem(entry);
        card.SetActive(false);
        AddFade(card.Object(), delay);
    }
}

void CharacterIntroPresenter::AddFade(GameObject& object, float delay) {
    Ref<CanvasGroup> group = object.Get<CanvasGroup>();
    if (!group) group = object.Add<CanvasGroup>();
    group->SetAlpha(0);
    _steps.push_back({.Delay = delay, .Duration = lineFade, .Target = group});
}

Routine CharacterIntroPresenter::RunSteps() {
    while (!std::ranges::all_of(_steps, &IntroFadeStep::Done)) {
        co_yield NextFrame();
        for (IntroFadeStep& step : _steps) step.Tick(Time::UnscaledDelta());
    }
    ShowAll();
}

void CharacterIntroPresenter::ShowAll() {
    std::vector<IntroFadeStep> steps = std::exchange(_steps, {});
    // The end of the list is only known when all of it is there.
    std::ranges::stable_partition(steps, [](const IntroFadeStep& step) { return bool(step.Target); });
    for (IntroFadeStep& step : steps) step.Finish();
    if (_view) _view->ContinueLabel->SetText(CreationTexts::Get().Continue);
}

void CharacterIntroPresenter::OnContinue() {
    _running.Stop();
    if (!_steps.empty()) {
        ShowAll();
        return SelectContinueButton();
    }
    if (std::exchange(_isLeaving, true)) return;
    EventSystem::Get().SetNavigation(false);
    MainView().FadeOutAndIn(TransitionDurations::Medium, [this] { FinishIntro(); });
    GameState().IsBackHeld = false;
}

bool CharacterIntroPresenter::CanContinue() const {
    static const Gate gate = Gate::OfPanels().Without({&IGameState::IsDeveloperMenuOpen});
    return gate.IsOpen(GameState());
}

void CharacterIntroPresenter::OpenCharacterEditor() {
    if (_editor || _isLeaving) return;
    _editor = CreateView<ThreeChoiceDialogView>(MainView().FrontEndRoot());
    _editor->Setup(TitleTexts::Get().Difficulty, _builder.Successor(), [this] { SelectContinueButton(); },
                   {});
}

void CharacterIntroPresenter::SelectContinueButton() {
    _devices.SelectAndRemember(_view->ContinueButton->Object());
    _devices.Reselect();
}

void CharacterIntroPresenter::FinishIntro() {
    GameState().IsIntroShowing = false;
    _view->Close();
    _title->StartWithSession(_builder.Successor());
    EventSystem::Get().SetNavigation(true);
}

}  // namespace vaylorn
