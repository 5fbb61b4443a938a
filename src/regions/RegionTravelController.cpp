#include "regions/RegionTravelController.h"

#include "content/entities/SpecialActions.h"
#include "engine/base/Text.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/SceneFlow.h"
#include "presentation/audio/SoundSettings.h"
#include "world/VoyageTexts.h"

namespace vaylorn {

namespace {

constexpr float longFade = 2, shortFade = 1;
constexpr float musicFade = 1;
/// How the search for a free place goes inwards.
constexpr float placeStep = 100, lastPlaceStep = 10000;

}  // namespace

void RegionTravelController::SetCommand(const std::string& command) {
    const VoyageTexts& texts = VoyageTexts::Get();
    if (command == SpecialActions::BeginAgain) {
        _primary = [this] { BeginFollowOnScene(); };
        _primaryLabel = texts.SailOn;
    } else if (command == SpecialActions::ShipLost) {
        _secondary = [this] { ResolveCharacterLoss(); };
    } else if (command == SpecialActions::StepDown) {
        _primary = [this] { _mainView.FadeOutAndIn(longFade, [this] { _successors.StepDown(); }); };
        _primaryLabel = texts.StepDown;
    } else if (command == SpecialActions::EnterWorld) {
        _secondary = [this] { BeginWorldEntry(); };
    } else if (command == SpecialActions::TurnBack) {
        _primary = [this] { ReturnVesselToRegionEdge(); };
        _primaryLabel = texts.TurnBack;
    } else if (command.find(SpecialActions::ThroughGate) != std::string::npos) {
        const std::vector<std::string> parts = Split(command, ",");
        if (parts.size() < 2) return Log::Warning("an outcome names no region: " + command);
        _vessels.Vessel()->StartPassage(parts[1]);
    }
}

void RegionTravelController::ClearPendingActions() { _primary = _secondary = _third = {}; }

void RegionTravelController::BeginWorldEntry() {
    _state.IsPrologue = false;
    _primary = {};
    _mainView.FadeOutAndIn(longFade, [this] {
        _secondary = {};
        _mainView.FadeOutAndIn(longFade, [this] { EnterWorld(); });
    });
}

void RegionTravelController::EnterWorld() {
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    ChartRingData& charts = *character->ChartSet;
    if (charts.CurrentSceneName.empty()) charts.ResetCurrentPlace();
    _state.IsArrivalPending = true;
    if (const Ref<Transform> vessel = _vessels.VesselTransform()) {
        _state.LastVesselPosition = vessel->WorldPosition();
    }
    EnterGame(_state);
    character->SetQualityValue(_known.PrologueRuns(), 0);
    character->Recalculate();
    _creation.Open(
        nullptr, [this] { PlaceVesselAfterWorldEntry(); }, character->SummaryFlag, character);
}

void RegionTravelController::PlaceVesselAfterWorldEntry() {
    if (!_state.IsVesselDocked) PlaceVesselAtRegionDistance(_configuration.ArrivalDistance);
}

void RegionTravelController::ResolveCharacterLoss() {
    Log::Info("the ship is lost");
    _sounds.PlayClip(_sounds.CueTable().General.ShipLost);
    _primary = {};
    if (_characters.Current()->HasQuality(_known.PrologueRuns())) {
        _mainView.FadeOut(longFade, [this] { StartTutorialCharacter(); });
    } else {
        _mainView.FadeOutAndIn(longFade, [this] { _successors.BeginCreationFlow(); });
    }
}

void RegionTravelController::StartTutorialCharacter() {
    const Shared<CharacterEquipmentModel> lost = _characters.Current();
    _sounds.FadeOutMusic(musicFade);
    LeaveWorld(_state);
    _state.Pause();
    _characters.StartNewCharacter(lost->Name.value_or(""), lost->SummaryFlag, lost->SessionKey, true);
    _characters.Current()->ContinueGameOf(*lost);
    _mainView.FadeOut(shortFade, [this] { LoadFollowOnScene(_state); });
}

void RegionTravelController::BeginFollowOnScene() {
    _achievements.ProgressDebtFree();
    _secondary = {};
    _mainView.FadeOutAndIn(longFade, [this] { LoadFollowOnScene(_state); });
}

void RegionTravelController::ReturnVesselToRegionEdge() {
    PlaceVesselAtRegionDistance(static_cast<float>(CurrentRegion()->Radius));
    _mainView.ClosePanel(IMainUiView::MainSlot);
    _state.IsScreenOpen.SetAndNotify(false);
}

void RegionTravelController::PlaceVesselAtRegionDistance(float distance) {
    const Ref<Transform> vessel = _vessels.VesselTransform();
    if (!vessel) return;
    const Vec2F centre = CurrentRegion()->Centre;
    const Vec2F offset = vessel->WorldPosition().XY() - centre;
    const Vec2F direction = offset == Vec2F::Zero ? Vec2F::Up : offset.Normalized();
    Vec2F place;
    for (float step = 0; step <= lastPlaceStep; step += placeStep) {
        place = centre + direction * (distance - step);
        if (IsFree(place, *vessel)) break;
    }
    vessel->SetWorldPosition(place);
    // Upright it looks away from the centre.
    vessel->SetWorldAngle(direction.Angle() + 90);
    // Its way would carry it straight out again, stern first.
    if (const Ref<RigidBody> body = vessel->Get<RigidBody>()) {
        body->Velocity = {};
        body->AngularVelocity = 0;
    }
}

bool RegionTravelController::IsFree(Vec2F place, const Transform& vessel) const {
    const Physics::Colliders met = Physics::OverlapPoint(place, Physics::AllLayers);
    return std::none_of(met.begin(), met.end(), [&](const Ref<Collider>& one) {
        return !one->IsTrigger && &one->GetTransform().Root() != &vessel.Root();
    });
}

Ref<RegionData> RegionTravelController::CurrentRegion() const {
    return _regions.GetRegionData(*_characters.Current()->ChartSet->FindChart());
}

}  // namespace vaylorn
