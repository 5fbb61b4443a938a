#include "world/things/SceneMarker.h"

#include "presentation/TransformFollower.h"

#include "world/things/ChartRecords.h"
#include "world/things/Discovery.h"

namespace vaylorn {

void SceneMarker::AttachToEntry(ChartEntryInfo& entry) {
    Log::Info("a scene was put on the chart: " + entry.ItemName);
    Owner = entry;
    entry.SpawnedContent = *this;
    Init();
    for (const std::string& fault : FindFaults()) Log::Warning(Object().Path() + ": " + fault);

    const Shared<CharacterEquipmentModel> character = _characters->Current();
    if (!character || !character->ResumeAtMarker) return;
    if (const Ref<DockPoint> dock = FindDockPoint(character->ChartSet->CurrentSceneName)) ResumeAt(*dock);
}

Ref<DockPoint> SceneMarker::FindDockPoint(const std::string& locationKey) const {
    const auto found = std::ranges::find(DockPoints, locationKey,
                                         [](const Ref<DockPoint>& dock) { return dock->LocationKey; });
    return found == DockPoints.end() ? nullptr : *found;
}

void SceneMarker::Init() {
    IDepthLayer::RefreshAllBelow(Object());
    FindParts();
    MeasureReveal();
    // Only now, so that what wakes finds itself in its place.
    if (StartActivator) StartActivator->Activate();
    _discoveries.Dispose();
    for (const Ref<InteractableBase>& landmark : LandmarksOf(Object())) {
        if (Owner) LinkLandmark(*landmark);
    }
    if (const Ref<ISceneBehaviour> behaviour = Get<ISceneBehaviour>(); behaviour && behaviour->IsWanted())
        behaviour->OnPlaced();
}

std::vector<std::string> SceneMarker::FindFaults() const {
    std::vector<std::string> faults;
    if (!SceneData || SceneData->SceneName != Object().GetScene()->Name)
        faults.emplace_back("The Scene name in the SceneData needs to match the name of this scene!");
    std::set<std::string> keys;
    for (const Ref<DockPoint>& dock : DockPoints) keys.insert(dock->LocationKey);
    if (keys.size() < DockPoints.size())
        faults.emplace_back("Contains duplicate entries of the same landmark!");
    std::set<std::string> things;
    for (const Ref<Discovery>& thing : Object().GetAllInChildren<Discovery>(true)) {
        if (!thing->IsSpawned() && !things.insert(ChartKeyOf(*thing)).second)
            faults.push_back("two things to find are both " + ChartKeyOf(*thing) +
                             ", and would be used up together");
    }
    return faults;
}

void SceneMarker::TryStartBehaviour() {
    const Ref<ISceneBehaviour> behaviour = Get<ISceneBehaviour>();
    if (behaviour && !behaviour->HasStarted() && behaviour->IsWanted()) behaviour->Begin(*this);
}

void SceneMarker::RegisterEntry() const {
    if (Owner && !Owner->ItemName.empty() && std::ranges::count(RegisteredEntries, Owner) == 0)
        RegisteredEntries.push_back(Owner);
}

Routine SceneMarker::WaitForResume() {
    while (_characters->Current()->ResumeAtMarker) co_yield NextFrame();
    Init();
}

void SceneMarker::FindParts() {
    DockPoints = Object().GetAllInChildren<DockPoint>(true);
    Zones = Object().GetAllInChildren<TriggerZone>(true);
    Waypoints = GetInChildren<AiNavigationGraph>(true);
    StartActivator = GetInChildren<StaggeredActivator>(true);
}

void SceneMarker::MeasureReveal() {
    RevealDistance = 0;
    std::erase_if(RevealObjects, [](const Ref<GameObject>& object) { return !object; });
    if (RevealObjects.empty()) return;
    Vec2F low = RevealObjects.front()->GetTransform().WorldPosition().XY();
    Vec2F high = low;
    for (const Ref<GameObject>& object : RevealObjects) {
        const Vec2F position = object->GetTransform().WorldPosition().XY();
        low = Vec2F::Min(low, position);
        high = Vec2F::Max(high, position);
    }
    RevealDistance = Distance(low, high);
}

void SceneMarker::LinkLandmark(InteractableBase& landmark) {
    const Shared<ChartCellRef> onChart = Owner->FindOrAddRef(landmark.LocationKey);
    // The character may have been here before; the scene is as new.
    if (onChart->Flag) landmark.SetDiscovered(true);
    _discoveries.Add(landmark.Discovered.Subscribe([onChart](bool isDiscovered) {
        if (isDiscovered) onChart->Flag = true;
    }));
}

void SceneMarker::ResumeAt(DockPoint& dock) {
    const CharacterEquipmentModel& character = *_characters->Current();
    const Transform& berth = dock.BerthNamed(character.BerthName).GetTransform();
    _vessels->SpawnVessel(berth.WorldPosition(), berth.WorldAngle() + (character.LiesReversed ? 180 : 0));
    _world->WelcomeVessel();
    dock.RequestApproach();
}

}  // namespace vaylorn
