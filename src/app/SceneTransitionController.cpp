#include "app/SceneTransitionController.h"

#include "engine/objects/World.h"
#include "game/SceneFlow.h"
#include "regions/RenamedPlaces.h"
#include "world/VoyageTexts.h"

namespace vaylorn {

namespace {

Routine ReturnToTitle(IGameState* state, IDialogService* dialogs) {
    LeaveWorld(*state);
    EnterScene(SceneNames::Title);
    while (!state->IsTitleActive) co_yield NextFrame();
    dialogs->ShowMessage("", VoyageTexts::Get().EntryProblem);
}

}  // namespace

void SceneTransitionController::Start() {
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    if (!character) {
        Log::Error("there is nobody to enter the world");
        return EnterScene(SceneNames::Title);
    }
    _state->IsStandaloneScene = false;
    _state->IsPrologue = character->HasQuality(_known->PrologueRuns());
    if (!Guarded("entering the world", [&] { Setup(*character); })) {
        RunRoutine(ReturnToTitle(_state, _dialogs), nullptr, "returning to the title");
        return;
    }
    _state->IsChartHintSeen.Set(character->HasSeenChartHint);
    _achievements->SubscribeAll();
    _state->IsSceneTransitionActive.Subscribe(*this, [this](bool isActive) {
        if (isActive) _achievements->DisposeAll();
    });
}

void SceneTransitionController::Setup(CharacterEquipmentModel& character) {
    // The vessel and all that it makes end with this scene.
    World::Get().SetActiveScene(*Object().GetScene());
    ChartRingData& charts = *character.ChartSet;
    RepairStoredPlace(charts);
    _cells->Initialize(_state->IsPrologue);
    _hud->OnCellEntered(charts.GetCell());
    _world->BeginWorld();
    PlaceVessel(character);
    _state->IsArrivalPending = false;
}

void SceneTransitionController::RepairStoredPlace(ChartRingData& charts) const {
    if (_state->IsArrivalPending && charts.CurrentSceneName.empty()) charts.ResetCurrentPlace();
    RenamedPlaces::Get().Repair(charts);
    const Shared<RegionChart> chart = charts.FindChart();
    if (chart && chart->FindCell(charts.CurrentCell)) return;
    Log::Warning("the character was stored in a region that is gone: " + charts.CurrentRegionKey);
    charts.ResetCurrentPlace();
}

void SceneTransitionController::PlaceVessel(CharacterEquipmentModel& character) {
    const bool arrives = _state->IsArrivalPending;
    const ChartRingData& charts = *character.ChartSet;
    if (!charts.CurrentSceneName.empty() || charts.CurrentRegionKey != ChartRingData::DefaultRegionKey) {
        if (arrives) _state->IsInStorylet.Set(false);
        if (arrives) _state->IsVesselDocked.Set(false);
        // The dock of that name takes the vessel when its scene has come.
        character.ResumeAtMarker = true;
        return;
    }
    _state->IsVesselDocked.Set(false);
    _world->SpawnVesselAtSea(arrives ? _state->LastVesselPosition
                                     : Vec3F(_configuration->VesselStartPosition));
}

}  // namespace vaylorn
