#include "game/regions/SceneMarker.h"

#include "presentation/TransformFollower.h"

#include "world/things/ChartRecords.h"

namespace vaylorn {

void SceneMarker::Construct(ICharacterProvider& characters, IVesselProvider& vessels,
                            IActivationGate& world) {
    _characters = &characters;
    _vessels = &vessels;
    _world = &world;
}

void SceneMarker::AttachToEntry(ChartEntryInfo& entry) {
    Log::Info("a scene was put on the chart: " + entry.ItemName);
    Owner = entry;
    entry.SpawnedContent = *this;
    IDepthLayer::RefreshAllBelow(Object());
    FindParts();
    MeasureReveal();
    // Only now, so that what wakes finds itself in its place.
    if (StartRoutine) StartRoutine->Activate();
    _discoveries.Dispose();
    for (const Ref<InteractableBase>& landmark : LandmarksOf(Object())) LinkLandmark(*landmark);

    const Shared<CharacterEquipmentModel> character = _characters->Current();
    if (!character || !character->ResumeAtMarker) return;
    for (const Ref<DockPoint>& dock : DockPoints) {
        if (dock->LocationKey == character->ChartSet->CurrentSceneName) return ResumeAt(*dock);
    }
}

void SceneMarker::FindParts() {
    DockPoints = Object().GetAllInChildren<DockPoint>(true);
    HiddenChildren = Object().GetAllInChildren<TriggerZone>(true);
    TargetRoot = GetInChildren<AiNavigationGraph>(true);
    StartRoutine = GetInChildren<StaggeredActivator>(true);
}

void SceneMarker::MeasureReveal() {
    RevealSpeed = 0;
    std::erase_if(RevealObjects, [](const Ref<GameObject>& object) { return !object; });
    if (RevealObjects.empty()) return;
    Vec2F low = RevealObjects.front()->GetTransform().WorldPosition().XY();
    Vec2F high = low;
    for (const Ref<GameObject>& object : RevealObjects) {
        const Vec2F position = object->GetTransform().WorldPosition().XY();
        low = Vec2F::Min(low, position);
        high = Vec2F::Max(high, position);
    }
    RevealSpeed = Distance(low, high);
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
    const Transform& place = dock.GetTransform();
    _vessels->SpawnVessel(place.WorldPosition(), place.WorldAngle());
    _world->WelcomeVessel();
    dock.RequestApproach();
}

}  // namespace vaylorn
