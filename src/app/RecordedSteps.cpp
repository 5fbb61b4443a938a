#include "app/RecordedSteps.h"

#include "app/PageWalk.h"
#include "app/VoyageNotes.h"
#include "chart/IRegionDataLookup.h"
#include "content/storage/Repositories.h"
#include "engine/input/InputScript.h"
#include "engine/objects/World.h"
#include "engine/physics/RigidBody.h"
#include "engine/platform/Application.h"
#include "engine/platform/StoreClient.h"
#include "engine/wiring/Container.h"
#include "narrative/above/ICharacterProvider.h"
#include "state/Gate.h"
#include "world/above/IEventScreen.h"
#include "world/things/docks/DockPoint.h"
#include "world/vessel/IVesselProvider.h"
#include "world/vessel/fittings/IEquipmentService.h"

namespace vaylorn {

namespace {

#define FLAG(name) \
    { #name, &IGameState::name }
const std::map<std::string, StateFlag> flagsByName = {
    FLAG(IsTitleActive),
    FLAG(IsMainPanelOpen),
    FLAG(IsOverlayPanelOpen),
    FLAG(IsBannerShown),
    FLAG(IsTitlePanelOpen),
    FLAG(IsTransferScreenOpen),
    FLAG(IsMenuFlowBusy),
    FLAG(IsMessagePopupOpen),
    FLAG(IsDialogOpen),
    FLAG(IsPopupListOpen),
    FLAG(IsSceneInputLocked),
    FLAG(IsStoryFadingOut),
    FLAG(IsIntroShowing),
    FLAG(IsCharacterCreationOpen),
    FLAG(IsChartOpen),
    FLAG(IsPauseMenuOpen),
    FLAG(IsBugReportOpen),
    FLAG(IsDiscardScreenOpen),
    FLAG(IsUpgradeScreenOpen),
    FLAG(IsRadialMenuOpen),
    FLAG(IsOverlayPanelShown),
    FLAG(IsSceneTransitionActive),
    FLAG(IsFirstUpgradeDue),
    FLAG(IsArrivalPending),
    FLAG(HasShownTitleIntro),
    FLAG(IsRegionLoading),
    FLAG(IsScreenTransitionRunning),
    FLAG(IsScreenDarkening),
    FLAG(IsVesselObjectAttached),
    FLAG(IsUsingGamepad),
    FLAG(IsScreenOpen),
    FLAG(IsTextLarge),
    FLAG(IsPaused),
    FLAG(IsBackHeld),
    FLAG(IsSceneExitPending),
    FLAG(IsPointerOverUi),
    FLAG(IsPlatformClientReady),
    FLAG(IsAchievementCheckAllowed),
    FLAG(IsFollowUpPending),
    FLAG(IsExchangePending),
    FLAG(AreShipObjectsOff),
    FLAG(IsOverdriveMode),
    FLAG(IsInHomePort),
    FLAG(IsVesselDocked),
    FLAG(IsOverdriveBlocked),
    FLAG(IsInStorylet),
    FLAG(IsChartHintSeen),
    FLAG(IsStoryletTransitionRunning),
    FLAG(IsStartingFromTitle),
    FLAG(IsPrologue),
    FLAG(IsDeveloperMenuOpen),
    FLAG(IsStandaloneScene),
    FLAG(AreAgentLabelsShown),
};
#undef FLAG

using Comparison = std::function<bool(int32_t, int32_t)>;
const std::map<std::string, Comparison> comparisons = {{"=", std::equal_to()},
                                                       {"<", std::less()},
                                                       {"<=", std::less_equal()},
                                                       {">", std::greater()},
                                                       {">=", std::greater_equal()}};

template <class Value>
const Value& Named(const std::map<std::string, Value>& known, const std::string& name) {
    const auto found = known.find(name);
    if (found == known.end()) throw DataError("nothing is called \"" + name + "\"");
    return found->second;
}

/// Takes the last word off the line; names, which may have spaces, are what is left.
std::string TakeWord(std::string& line) {
    const size_t space = line.rfind(' ');
    const std::string word = line.substr(space == std::string::npos ? 0 : space + 1);
    line.resize(space == std::string::npos ? 0 : space);
    return word;
}

int32_t TakeNumber(std::string& line) {
    const std::optional<int32_t> number = ParseInt(TakeWord(line));
    if (!number) throw DataError("a whole number was expected");
    return *number;
}

Shared<Quality> QualityNamed(Container& services, const std::string& name) {
    auto& qualities = services.Resolve<IQualityRepository>();
    const std::optional<int32_t> id = ParseInt(name);
    const Shared<Quality> quality = id ? qualities.Get(*id) : qualities.GetByKey(name);
    if (!quality) throw DataError("there is no quality \"" + name + "\"");
    return quality;
}

Ref<Transform> FindThing(const std::string& path, bool alsoHidden = false) {
    for (const Ref<Transform>& thing : World::Get().FindAll<Transform>(alsoHidden)) {
        if (thing->Object().PathEndsWith(path)) return thing;
    }
    return nullptr;
}

Ref<Transform> FindShownOrHiddenThing(const std::string& path) {
    const Ref<Transform> shown = FindThing(path);
    return shown ? shown : FindThing(path, true);
}

bool HasLevel(Container& services, std::string line) {
    const int32_t level = TakeNumber(line);
    const Comparison& holds = Named(comparisons, TakeWord(line));
    const auto character = services.Resolve<ICharacterProvider>().Current();
    return character && holds(character->GetEffectiveLevel(QualityNamed(services, line)), level);
}

bool IsInRegion(Container& services, const std::string& key) {
    const auto character = services.Resolve<ICharacterProvider>().Current();
    return character && character->ChartSet->CurrentRegionKey == key;
}

bool IsCharted(Container& services, std::string line) {
    const auto y = static_cast<float>(TakeNumber(line));
    const auto x = static_cast<float>(TakeNumber(line));
    const auto chart = services.Resolve<ICharacterProvider>().Current()->ChartSet->FindChart();
    const RegionData& region = *services.Resolve<IRegionDataLookup>().GetRegionData(*chart);
    const auto cell = [&](float offset) {
        return TruncateToInt((offset / static_cast<float>(region.Radius) + 1) / 2 * chart->GridSize);
    };
    return !chart->FogCells[static_cast<size_t>(cell(y) * chart->GridSize + cell(x))];
}

bool HasHeading(const Transform& vessel, std::string line) {
    constexpr float tolerance = 5;
    return std::abs(DeltaAngle(vessel.WorldAngle(), static_cast<float>(TakeNumber(line)))) < tolerance;
}

void Grant(Container& services, std::string line) {
    const int32_t level = TakeNumber(line);
    services.Resolve<ICharacterProvider>().Current()->SetQualityValue(QualityNamed(services, line), level);
}

void PutAtRest(Transform& vessel, Vec2F position, float angle) {
    vessel.SetWorldPosition(position);
    vessel.SetWorldAngle(angle);
    vessel.Get<RigidBody>()->Velocity = Vec2F::Zero;
    vessel.Get<RigidBody>()->AngularVelocity = 0;
}

void PutBeside(Transform& vessel, const Transform& thing, float right, float ahead) {
    PutAtRest(vessel, thing.WorldPosition().XY() + thing.Right() * right + thing.Up() * ahead,
              thing.WorldAngle());
}

/// Also where nothing is shown yet, the vessel being too far away.
void MoveToMark(Container& services, std::string line) {
    const auto ahead = static_cast<float>(TakeNumber(line));
    const auto right = static_cast<float>(TakeNumber(line));
    Transform& vessel = *services.Resolve<IVesselProvider>().VesselTransform();
    // A port lets nobody in who doesn't lie along its jetty, which its scene may have turned.
    for (const Ref<DockPoint>& dock : World::Get().FindAll<DockPoint>(true)) {
        if (dock->LocationKey == line) return PutBeside(vessel, dock->GetTransform(), right, ahead);
    }
    auto& regions = services.Resolve<IRegionDataLookup>();
    const auto chart = services.Resolve<ICharacterProvider>().Current()->ChartSet->FindChart();
    for (const Shared<ChartCell>& cell : chart->GetAllCells()) {
        if (!cell->Entry) continue;
        for (ChartMarker mark : regions.GetSceneData(cell->Entry)->ChartMarkers) {
            if (mark.Target != line) continue;
            mark.Position += {right, ahead};
            return PutAtRest(vessel,
                             ChartGeometry::MarkerWorldPosition(*regions.GetRegionData(*chart), *cell, mark),
                             vessel.WorldAngle());
        }
    }
    throw GameError("nothing on the chart stands for \"" + line + "\"");
}

void MoveVessel(Transform& vessel, std::string line) {
    const auto last = static_cast<float>(TakeNumber(line));
    const auto middle = static_cast<float>(TakeNumber(line));
    if (const std::optional<int32_t> x = ParseInt(line)) {
        PutAtRest(vessel, {static_cast<float>(*x), middle}, last);
    } else if (const Ref<Transform> thing = FindShownOrHiddenThing(line)) {
        PutBeside(vessel, *thing, middle, last);
    } else {
        throw GameError("there is no thing \"" + line + "\"");
    }
}

}  // namespace

void AddRecordedSteps(Container& services) {
    using Line = const std::string&;
    InputScript::AddCondition("quality", [&services](Line line) { return HasLevel(services, line); });
    InputScript::AddCondition("flag", [&services](Line name) {
        return Named(flagsByName, name).IsSet(services.Resolve<IGameState>());
    });
    InputScript::AddCondition("region", [&services](Line key) { return IsInRegion(services, key); });
    InputScript::AddCondition("charted", [&services](Line line) { return IsCharted(services, line); });
    InputScript::AddCondition("achievement", [&services](Line name) {
        return dynamic_cast<LocalStoreClient&>(services.Resolve<IStoreClient>()).HasAchievement(name);
    });
    InputScript::AddCondition("thing", [](Line path) { return static_cast<bool>(FindThing(path)); });
    InputScript::AddCondition("heading", [&services](Line line) {
        return HasHeading(*services.Resolve<IVesselProvider>().VesselTransform(), line);
    });

    InputScript::AddStep("grant", [&services](Line line) { Grant(services, line); });
    InputScript::AddStep("fit", [&services](Line name) {
        services.Resolve<IEquipmentService>().EquipEntity(*QualityNamed(services, name));
    });
    InputScript::AddStep("story", [&services](std::string line) {
        const int32_t id = TakeNumber(line);
        // It comes as a meeting does.
        services.Resolve<IEventScreen>().Interrupt(id);
        const Shared<Storylet> open = services.Resolve<ICharacterProvider>().Current()->CurrentStorylet;
        if (!open || open->Id != id)
            throw GameError("the storylet " + std::to_string(id) + " doesn't open here and now");
    });
    InputScript::AddStep("captain", [&services](Line name) { NoteCaptain(services, name); });
    InputScript::AddStep("screen", [](Line name) { NoteScreen(name); });
    // Where the recording ends, nobody is left to answer.
    InputScript::AddStep(
        "quit", [](Line) { InputScript::IsAtLastStep() ? Application::Quit() : Application::Close(); });
    InputScript::AddLastingStep("walk", [](Line line) -> std::function<bool()> {
        if (!line.empty() && line != "new") throw DataError("nothing, or \"new\", was expected");
        return [walk = PageWalk(line.empty())]() mutable { return walk.Advance(); };
    });
    InputScript::AddStep("approach", [&services](Line line) { MoveToMark(services, line); });
    InputScript::AddStep("move", [&services](Line line) {
        MoveVessel(*services.Resolve<IVesselProvider>().VesselTransform(), line);
    });
}

}  // namespace vaylorn
