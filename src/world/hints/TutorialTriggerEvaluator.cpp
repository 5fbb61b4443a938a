#include "world/hints/TutorialTriggerEvaluator.h"

#include "engine/time/Timers.h"

namespace vaylorn {

namespace {

constexpr int32_t fullHeat = 100;
constexpr int32_t framesToWait = 10;

}  // namespace

void TutorialTriggerEvaluator::Initialize() {
    _subscriptions.Dispose();
    PutAway();
    // What the last captain went through is over, and this one may come with a hot boiler.
    _now.ZoneKind = _now.Finds = 0;
    _now.IsFirstApproach = false;
    const Shared<CharacterEquipmentModel> character = _captain = _characters.Current();
    _now.IsHeatFull = character && character->Heat() == fullHeat;
    // Changes come in bursts, also while a screen holds the game's time.
    _subscriptions.Add(
        BufferByTime(_changes.QualityChanges(), 1, ClockKind::Real).Subscribe([this] { Evaluate(); }));
    _subscriptions.Add(_changes.Heat().Subscribe([this](int32_t heat) { SetHeat(heat); }));
    _subscriptions.Add(_state.IsVesselDocked.Subscribe([this](bool isDocked) { SetDocked(isDocked); }));
    _subscriptions.Add(_state.IsSceneTransitionActive.Subscribe([this](bool isActive) {
        if (isActive) PutAway();
    }));
}

void TutorialTriggerEvaluator::SetDocked(bool isDocked) {
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    // What was told in port was read there.
    if (std::exchange(_now.IsDocked, isDocked) && !isDocked) TakeDown();
    _now.LocationName = isDocked && character ? character->ChartSet->CurrentPlaceName : "";
    Evaluate();
}

void TutorialTriggerEvaluator::SetHeat(int32_t heat) {
    const bool isFull = heat == fullHeat;
    if (std::exchange(_now.IsHeatFull, isFull) != isFull) Evaluate();
}

void TutorialTriggerEvaluator::SetZoneKind(int32_t zoneKind) {
    _now.ZoneKind = zoneKind;
    Evaluate();
}

void TutorialTriggerEvaluator::AddFinds(int32_t count) {
    _now.Finds += count;
    if (count > 0) Evaluate();
}

void TutorialTriggerEvaluator::NoteFirstApproach() {
    _now.IsFirstApproach = true;
    Evaluate();
}

void TutorialTriggerEvaluator::SetScreenStack(const IScreenStack& screens) {
    _now.Screens = &screens;
    Evaluate();
}

void TutorialTriggerEvaluator::Evaluate() {
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    // The next captain is there before his world is.
    if (!character || (_captain && character != _captain)) return;
    // Behind a loading picture nobody would read it, and its panel would go with the scene.
    if (_state.IsRegionLoading || _state.IsArrivalPending || _state.IsScreenTransitionRunning) {
        _later = AfterFrames(framesToWait).Subscribe([this] { Evaluate(); });
        return;
    }
    Tutorials due = GetPendingTutorials();
    std::erase_if(due, [&](const auto& tutorial) {
        return !tutorial->MeetsRequirements(*character) || !tutorial->IsDue(_now);
    });
    // Over by now; but one that had to wait for a picture to go is still to be told.
    _now.IsFirstApproach = false;
    for (const Shared<Tutorial>& tutorial : due) TryShow(tutorial);
}

void TutorialTriggerEvaluator::TryShow(const Shared<Tutorial>& tutorial) {
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    if (!character || character->HintState.ShownTutorialIds.Contains(tutorial->TutorialId)) return;
    // Whoever shows it may open a screen, and that asks for hints again.
    MarkShown(tutorial);
    _up = tutorial;
    _fired.Send(tutorial);
}

void TutorialTriggerEvaluator::MarkShown(const Shared<Tutorial>& tutorial) {
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    if (!character) return;
    const List<int32_t>& shown = character->HintState.ShownTutorialIds;
    if (!shown.Contains(tutorial->TutorialId)) shown.Add(tutorial->TutorialId);
}

void TutorialTriggerEvaluator::TakeDown() {
    PutAway();
    _shownChanged.Send();
}

void TutorialTriggerEvaluator::Reset() {
    PutAway();
    _now.Finds = 0;
    if (const auto character = _characters.Current()) {
        character->HintState.ShownTutorialIds = List<int32_t>::Empty();
    }
    _shownCleared.Send();
    _shownChanged.Send();
}

ITutorialTriggers::Tutorials TutorialTriggerEvaluator::GetPendingTutorials() const {
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    Tutorials pending = _library.Tutorials;
    std::erase_if(pending, [&](const auto& tutorial) {
        return character && character->HintState.ShownTutorialIds.Contains(tutorial->TutorialId);
    });
    return pending;
}

ITutorialTriggers::Tutorials TutorialTriggerEvaluator::GetShownTutorials() const {
    Tutorials shown;
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    if (!character) return shown;
    for (const int32_t id : character->HintState.ShownTutorialIds) {
        const auto found =
            std::ranges::find(_library.Tutorials, id, [](const auto& one) { return one->TutorialId; });
        if (found != _library.Tutorials.end()) shown.push_back(*found);
    }
    return shown;
}

}  // namespace vaylorn
