#include "app/WorldSetupCoordinator.h"

#include "ai/agents/IRouteSpawner.h"
#include "app/WorldDriver.h"
#include "engine/objects/World.h"
#include "game/SceneFlow.h"
#include "presentation/runtime/ReferencePoint.h"
#include "rules/session/ISessionService.h"
#include "world/things/SceneMarker.h"
#include "world/vessel/CameraScaledSceneObject.h"

namespace vaylorn {

namespace {

struct StartingValue {
    Shared<Quality> (IKnownQualities::*Known)() const;
    int32_t Level;
};
using Known = IKnownQualities;
constexpr StartingValue startingValues[] = {
    {&Known::ShipSlot, 1},  {&Known::Money, 11000},  {&Known::RanksTakenUp, 1}, {&Known::Gunnery, 110},
    {&Known::Cunning, 110}, {&Known::Learning, 110}, {&Known::Nerve, 110},      {&Known::HoldCapacity, 300},
    {&Known::Fuel, 100},    {&Known::Supplies, 100}, {&Known::Rank, 1},         {&Known::MostHull, 15},
    {&Known::Hull, 15},     {&Known::Terror, 0}};
constexpr int32_t stowedGoods = 30;
/// From the middle of the region to where that of a place in the first ring comes into sight.
constexpr Vec2F firstRing = {0, 8300};

}  // namespace

void WorldSetupCoordinator::Setup(const std::string& scene) {
    Log::Info("the scene " + scene + " runs on its own");
    _state.HasShownTitleIntro = _state.IsStandaloneScene = true;
    CreateCaptain();
    _arrival = World::Get().SceneLoaded().Subscribe([this, scene](const Ref<Scene>& loaded) {
        if (loaded->Name == scene) BeginWorld(*loaded);
    });
    EnterScene(scene);
}

void WorldSetupCoordinator::CreateCaptain() {
    _characters.StartNewCharacter("Nobody", true, ISessionService::TrialKey, false);
    const Shared<CharacterEquipmentModel> captain = _characters.Current();
    for (const auto& [quality, level] : startingValues) captain->SetQualityValue((_known.*quality)(), level);
    for (const Shared<Quality>& goods : {_known.Fuel(), _known.Supplies()}) {
        captain->QualityValues[goods] = stowedGoods;
    }
    for (const Shared<ChartCell>& cell : captain->ChartSet->FindChart()->GetRing(0)) cell->Visited = true;
}

void WorldSetupCoordinator::BeginWorld(Scene& scene) {
    _arrival.Dispose();
    World::Get().SetActiveScene(scene);
    // The services forget who listened to them before they began.
    std::vector<Ref<GameObject>> roots = scene.Roots();
    std::erase_if(roots, [](const Ref<GameObject>& root) { return !root->IsActiveSelf(); });
    for (const Ref<GameObject>& root : roots) root->SetActive(false);
    _world.BeginWorld();
    // What is far away is left out, as seen from the vessel.
    World::Get().Create("ReferencePoint").Add<ReferencePoint>();
    // Elsewhere the vessel would be beyond the edge of its region.
    const Vec2F centre = _configuration.Regions.front()->Centre;
    for (const Ref<GameObject>& root : scene.Roots()) root->GetTransform().SetWorldPosition(centre);
    for (const Ref<GameObject>& root : roots) root->SetActive(true);
    Vec3F start = _configuration.VesselStartPosition;
    for (const Ref<SceneMarker>& marker : World::Get().FindAll<SceneMarker>()) {
        PutOnChart(*marker);
        if (marker->SceneData && marker->SceneData->RingIndex > 0) start = centre + firstRing;
    }
    _vessels.SpawnVessel(start, 0);
    _world.WelcomeVessel();
    for (const auto& scaled : World::Get().FindAll<CameraScaledSceneObject>()) scaled->Bind();
    World::Get().Create("Driver").Add<WorldDriver>();
    for (const Ref<IRouteSpawner>& spawner : World::Get().FindAll<IRouteSpawner>()) spawner->TrySpawn(false);
    _state.RegionLoadedEvent.Send();
}

void WorldSetupCoordinator::PutOnChart(SceneMarker& marker) {
    if (!marker.SceneData) return;
    ChartCell& middle = _characters.Current()->ChartSet->GetCell();
    middle.Entry = MakeShared<ChartEntryInfo>(middle, *marker.SceneData);
    marker.AttachToEntry(*middle.Entry);
    _locations.RegisterLocation(*middle.Entry);
    _sounds.PlayMusicClip(marker.SceneData->MusicTrack, 1);
}

}  // namespace vaylorn
