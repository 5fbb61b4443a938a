#pragma once

#include "ai/navigation/AiNavigationGraph.h"
#include "engine/objects/World.h"
#include "presentation/runtime/StaggeredActivator.h"
#include "world/above/IActivationGate.h"
#include "world/things/TriggerZone.h"
#include "world/things/docks/DockPoint.h"

namespace vaylorn {

/// Something that one scene does of its own, on the object of its marker.
class ISceneBehaviour {
public:
    virtual ~ISceneBehaviour() = default;
    virtual bool IsWanted() const = 0;
    virtual bool HasStarted() const = 0;
    virtual void Begin(SceneMarker& marker) = 0;
    /// The scene has come to stand in its place.
    virtual void OnPlaced() = 0;
};

/// The root of a scene that was dealt to a cell of a region's chart: ties what is in it to the chart.
class SceneMarker final : public Component {
public:
    FIELDS(Component, SceneData, RevealObjects)

    Ref<vaylorn::SceneData> SceneData;
    /// What appears piece by piece when the vessel comes near.
    std::vector<Ref<GameObject>> RevealObjects;

    // Known once the scene stands in its place.

    /// The cell's entry that the scene stands for.
    Ref<ChartEntryInfo> Owner;
    /// Where the vessel can lie here.
    std::vector<Ref<DockPoint>> DockPoints;
    /// Inactive ones included.
    std::vector<Ref<TriggerZone>> Zones;
    /// Of the agents that live here; empty when none do.
    Ref<AiNavigationGraph> Waypoints;
    /// The diagonal of the box around the reveal objects: what is that far away appears after a second.
    float RevealDistance = 0;
    /// Switches on what the scene starts with.
    Ref<StaggeredActivator> StartActivator;

    /// Call it when the scene stands in its place. A character that was stored at one of its docks comes back
    /// there, with its vessel.
    void AttachToEntry(ChartEntryInfo& entry);
    /// By its place; empty when the scene has none of that name.
    Ref<DockPoint> FindDockPoint(const std::string& locationKey) const;
    /// What its author has to mend; the log tells of it when the scene is attached.
    std::vector<std::string> FindFaults() const;
    void TryStartBehaviour();
    /// Notes its entry among those of the whole process, once.
    void RegisterEntry() const;
    static inline std::vector<Ref<ChartEntryInfo>> RegisteredEntries;
    /// Looks at the scene anew when the character has come back to its dock.
    Routine WaitForResume();
    void Open() { _isClosed = false; }
    void Close() { _isClosed = true; }
    bool IsOpen() const { return !_isClosed; }
    /// Unloads the scene.
    void Dismiss() { World::Get().UnloadScene(Object().GetScene()); }

private:
    void Init();
    void FindParts();
    void MeasureReveal();
    void LinkLandmark(InteractableBase& landmark);
    void ResumeAt(DockPoint& dock);

    Service<ICharacterProvider> _characters{this};
    Service<IVesselProvider> _vessels{this};
    Service<IActivationGate> _world{this};
    Subscriptions _discoveries;
    bool _isClosed = false;
};

}  // namespace vaylorn
