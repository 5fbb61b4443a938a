#include "chart/IGameConfiguration.h"
#include "engine/animation/Animator.h"
#include "presentation/audio/SoundPlayer.h"
#include "presentation/runtime/MaintenanceRegistry.h"
#include "world/captain/Autosave.h"
#include "world/things/Discovery.h"
#include "world/things/SceneMarker.h"
#include "world/things/TriggerZone.h"
#include "world/things/docks/DockPoint.h"
#include "world/things/sequences/AttachSequenceEvents.h"
#include "world/things/sequences/SoundAnimationEvent.h"
#include "world/vessel/CameraZoomRig.h"
#include "world/vessel/PlayerVesselSystems.h"

namespace vaylorn {

namespace {

/// A switch that the animators of docks have.
constexpr const char* dockedParameter = "Docked";
constexpr double cellEntryDelay = 0.3;

void SetDocked(const Ref<Animator>& animator, bool isDocked) {
    if (animator) animator->SetBool(dockedParameter, isDocked);
}

}  // namespace

void PlayerVesselSystems::DockAt(const Ref<DockPoint>& dock, DockedCallback onDocked, bool isHomePort) {
    const Berth berth = {dock->Get<Animator>(), dock->Get<SoundPlayer>(),
                         dock->NearestBerth(GetTransform().WorldPosition())};
    Dock(dock, berth, std::move(onDocked), isHomePort);
}

void PlayerVesselSystems::DockAtObject(const Ref<Animator>& animator, const Ref<SoundPlayer>& sound,
                                       const Ref<GameObject>& object, DockedCallback onDocked) {
    Dock(nullptr, {animator, sound, object}, std::move(onDocked), false);
}

void PlayerVesselSystems::Dock(const Ref<DockPoint>& dock, Berth berth, DockedCallback onDocked,
                               bool isHomePort) {
    _onDocked = std::move(onDocked);
    StopCruising();
    if (_engineMode == EngineMode::Boosted && _boostHeat > 0) SetChargeSound(false);
    _isChargeSoundOn = false;
    SetDocked(berth.Animator, true);
    if (berth.Sound) berth.Sound->PlayIfIntervalElapsed();

    Transform& vessel = GetTransform();
    const Transform& place = berth.Object->GetTransform();
    // What is no dock may move with its animator; a dock's has no side of the jetty.
    const bool followsAnimator = berth.Animator && !dock;
    const Vec3F position = (followsAnimator ? berth.Animator->GetTransform() : place).WorldPosition();
    // Bow or stern first, whichever is nearer.
    float turn = DeltaAngle(vessel.WorldAngle(), place.WorldAngle());
    if (std::abs(turn) > 90) turn = DeltaAngle(180, turn);

    _attachState = VesselAttachState::Moving;
    Body->Velocity = {};
    Body->AngularVelocity = 0;
    // Nothing that stands on the way may keep it from arriving.
    Body->Type = BodyType::Kinematic;
    const float seconds = Configuration().DockDuration;
    const auto getPosition = [&vessel] { return vessel.WorldPosition(); };
    const auto setPosition = [&vessel](Vec3F now) { vessel.SetWorldPosition(now); };
    const auto getAngle = [&vessel] { return vessel.WorldAngle(); };
    const auto setAngle = [&vessel](float now) { vessel.SetWorldAngle(now); };
    const float angle = vessel.WorldAngle() + turn;
    _docking = Tween::To<Vec3F>(getPosition, setPosition, {position.XY(), vessel.WorldPosition().Z}, seconds)
                   .Join(Tween::To<float>(getAngle, setAngle, angle, seconds))
                   .Append(Tween::Do([this, dock, isHomePort] { FinishDocking(dock, isHomePort); }))
                   .Play(*this);
    // It would turn with the vessel.
    if (const Ref<CameraZoomRig> rig = CameraRig()) rig->Detach();
}

void PlayerVesselSystems::FinishDocking(const Ref<DockPoint>& dock, bool isHomePort) {
    if (Body) Body->Type = BodyType::Dynamic;
    _attachState = VesselAttachState::Attached;
    _boostHeat = 0;
    _isChargeSoundOn = false;
    // The port's page stops the game at once, and the vessel would lie there as if under way.
    UpdatePresentation();
    if (const DockedCallback onDocked = std::exchange(_onDocked, nullptr)) onDocked(dock, isHomePort);
    if (dock) dock->RefreshPrompt();
    MaintenanceRegistry::StartCooldown();
}

void PlayerVesselSystems::Attach(const Ref<DockPoint>& dock, const DockedCallback& onDocked) {
    if (dock) SetDocked(dock->Get<Animator>(), true);
    _attachState = VesselAttachState::Attached;
    if (onDocked) onDocked(dock, dock && dock->IsHomePort);
    if (dock) dock->RefreshPrompt();
}

void PlayerVesselSystems::Detach(const Ref<DockPoint>& dock) {
    _docking.Kill();
    if (Body) Body->Type = BodyType::Dynamic;
    _attachState = VesselAttachState::Free;
    _freedFrame = Time::Frame();
    if (dock) {
        dock->RefreshPrompt();
        SetDocked(dock->Get<Animator>(), false);
        if (const Ref<SoundPlayer> sound = dock->Get<SoundPlayer>()) sound->PlayIfIntervalElapsed();
        // A ship that sails about is cleared away once nobody is near.
        MaintenanceRegistry::Register(dock->GetTransform().Root().Get<IMaintained>());
    }
    if (const Ref<CameraZoomRig> rig = CameraRig()) rig->Reattach();
}

void PlayerVesselSystems::ClearAttachFlag() {
    GameState().IsVesselObjectAttached.Set(false);
    Detach(nullptr);
    if (std::exchange(_isArriving, false)) return FinishArrival();
    // They were put away for the passage.
    _services->Instruments.Show();
}

Ref<CameraZoomRig> PlayerVesselSystems::CameraRig() {
    if (!_cameraRig) _cameraRig = GetInChildren<CameraZoomRig>();
    return _cameraRig;
}

void PlayerVesselSystems::HideShipModel() { ModelParent->Object().SetActive(false); }
void PlayerVesselSystems::ShowShipModel() { ModelParent->Object().SetActive(true); }

void PlayerVesselSystems::RunWhenScreenOpen(std::function<void()> action) {
    _screenWait.Stop();
    if (action) _screenWait = StartRoutine(WaitForScreen(std::move(action)));
}

Routine PlayerVesselSystems::WaitForScreen(std::function<void()> action) {
    while (!GameState().IsScreenOpen) co_yield NextFrame();
    action();
}

// To another region: a gate takes the vessel in, and one there lets it out.

void PlayerVesselSystems::StartPassage(const std::string& regionKey) {
    // The other gate would let out a vessel that still lies in port.
    if (GameState().IsVesselDocked) return Log::Warning("a vessel in port can't leave for " + regionKey);
    // A story that leads through a gate may have been told at a mooring.
    if (_attachState != VesselAttachState::Free) Detach(nullptr);
    _targetRegionKey = regionKey;
    GameState().IsVesselObjectAttached.Set(true);
    Body->Velocity = {};
    const Ref<Discovery> gate = _services->Props.CurrentProp();
    const Ref<SoundAnimationEvent> passage = gate ? gate->Get<SoundAnimationEvent>() : nullptr;
    _services->Props.Clear();
    if (!passage) return TravelToArrivalPoint();
    passage->SetCallbackAndTrigger([self = Ref(*this)] {
        if (self) self->TravelToArrivalPoint();
    });
}

void PlayerVesselSystems::TravelToArrivalPoint() {
    const auto character = Character();
    const Shared<RegionChart> chart =
        character ? character->ChartSet->FindChartByKey(_targetRegionKey) : nullptr;
    if (!chart) {
        Log::Error("there is no region \"" + _targetRegionKey + "\" to sail to");
        ShowShipModel();
        return ClearAttachFlag();
    }
    const Arrival arrival = FindArrival(*chart, character->ChartSet->CurrentRegionKey);
    _services->Instruments.Hide();
    StartRoutine(EnterCellLater(arrival.Cell));
    const auto place = [self = Ref(*this), arrival] {
        if (self) self->GetTransform().SetWorldPosition(arrival.Position);
    };
    const auto arrive = [self = Ref(*this)] {
        if (self) self->ArriveInRegion();
    };
    _services->Travel.ChangeRegion(chart, place, arrive, false);
}

void PlayerVesselSystems::ForEachMarker(const RegionChart& chart, const MarkerVisitor& visit) const {
    const Ref<RegionData> region = _services->Regions.GetRegionData(chart);
    for (const Shared<ChartCell>& cell : chart.GetAllCells()) {
        const Ref<SceneData> scene = cell->Entry ? _services->Regions.GetSceneData(cell->Entry) : nullptr;
        if (!region || !scene) continue;
        for (const ChartMarker& marker : scene->ChartMarkers) {
            visit(*cell, marker, ChartGeometry::MarkerWorldPosition(*region, *cell, marker));
        }
    }
}

PlayerVesselSystems::Arrival PlayerVesselSystems::FindArrival(const RegionChart& chart,
                                                              const std::string& from) const {
    std::optional<Arrival> gate, port;
    ForEachMarker(chart, [&](ChartCell& cell, const ChartMarker& marker, Vec2F position) {
        if (!gate && marker.Target == from) gate = {cell, position};
        if (!port && marker.PortFlag) port = {cell, position};
    });
    if (gate || port) return gate ? *gate : *port;
    const RegionData& region = *_services->Regions.GetRegionData(chart);
    const Vec2F edge = region.Centre - Vec2F{0, static_cast<float>(region.Radius)};
    return {chart.CellAt(ChartGeometry::GetCellAt(edge, region)), edge};
}

Routine PlayerVesselSystems::EnterCellLater(Ref<ChartCell> cell) {
    co_yield Seconds{cellEntryDelay, ClockKind::Real};
    const auto character = Character();
    if (!character || !cell) co_return;
    character->ChartSet->EnterCell(*cell);
    _services->Characters.ApplyChartRegionFlags();
    _services->Achievements.CheckAllWaters();
    _services->Instruments.OnCellEntered(*cell);
}

void PlayerVesselSystems::ArriveInRegion() {
    const Ref<SceneMarker> place = CurrentPlace();
    const Ref<AttachSequenceEvents> sequence = place ? place->GetInChildren<AttachSequenceEvents>() : nullptr;
    sequence ? EnterDockScene(*sequence) : EndPassage();
}

Ref<SceneMarker> PlayerVesselSystems::CurrentPlace() const {
    const Shared<ChartEntryInfo> entry = Character()->ChartSet->GetCell().Entry;
    return entry ? entry->SpawnedContent : nullptr;
}

Ref<SoundAnimationEvent> PlayerVesselSystems::CurrentPassage() const {
    const Ref<SceneMarker> place = CurrentPlace();
    return place ? place->GetInChildren<SoundAnimationEvent>() : nullptr;
}

void PlayerVesselSystems::PrepareZones() const {
    const Ref<SceneMarker> place = CurrentPlace();
    if (!place) return;
    for (const Ref<TriggerZone>& zone : place->Zones) {
        if (zone) zone->InitialiseSpawners();
    }
}

void PlayerVesselSystems::EnterDockScene(AttachSequenceEvents& sequence) {
    SetBackgroundMaterial(CurrentRegion());
    HideShipModel();
    PrepareZones();
    _isArriving = true;
    sequence.FireAnimatorTrigger();
}

void PlayerVesselSystems::EndPassage() {
    SetBackgroundMaterial(CurrentRegion());
    if (const Ref<SoundAnimationEvent> passage = CurrentPassage()) {
        passage->Trigger();
        GetTransform().SetWorldAngle(passage->GetTransform().WorldAngle());
    }
    GameState().IsVesselObjectAttached.Set(false);
    PrepareZones();
    FinishArrival();
}

void PlayerVesselSystems::FinishArrival() {
    ShowShipModel();
    _services->Instruments.Show();
    // The vessel lies in it, but only the next step of the physics would tell: too late to be stored.
    const Ref<SoundAnimationEvent> passage = CurrentPassage();
    if (const Ref<Discovery> gate = passage ? passage->Get<Discovery>() : nullptr) gate->SetDiscovered(true);
    StoreVoyage();
}

void PlayerVesselSystems::StoreVoyage() {
    if (IsFree()) StoreNearestRoads();
    Autosave(_services->Characters, _services->Dialogs);
}

void PlayerVesselSystems::StoreNearestRoads() const {
    ChartRingData& charts = *Character()->ChartSet;
    const Vec2F here = GetTransform().WorldPosition().XY();
    float nearest = std::numeric_limits<float>::infinity();
    ForEachMarker(*charts.FindChart(), [&](ChartCell& cell, const ChartMarker& marker, Vec2F position) {
        const float distance = SquaredDistance(position, here);
        if (marker.StateCode != MarkState::Roads || distance >= nearest) return;
        nearest = distance;
        charts.CurrentSceneName = marker.Target;
        charts.CurrentCell = cell.Address;
    });
    // Of waters without a port the menus name only the region.
    charts.CurrentPlaceName.clear();
    ForEachMarker(*charts.FindChart(), [&](const ChartCell&, const ChartMarker& marker, Vec2F) {
        if (marker.Kind == ChartMarkerKind::Port && marker.Target == charts.CurrentSceneName)
            charts.CurrentPlaceName = marker.Name;
    });
}

}  // namespace vaylorn
