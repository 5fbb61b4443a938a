#include "ai/agents/AgentController.h"
#include "ai/agents/AgentDistanceCuller.h"
#include "ai/agents/AnimatorParameterDriver.h"
#include "ai/minds/PassionSelector.h"
#include "ai/navigation/AiLocationRegistry.h"
#include "ai/weapons/AgentWeapon.h"
#include "ai/weapons/CountdownTimer.h"
#include "chart/IGameConfiguration.h"
#include "presentation/audio/GameSoundEvents.h"

namespace vaylorn {

namespace {

/// An agent looks for its way anew when it has come so far.
constexpr float replanDistance = 240;
/// Before an agent that found nowhere to go wants something else.
constexpr float secondsAtLoss = 2;

}  // namespace

void AgentController::Fight() {
    // However the fight ends, the way that led on before it isn't that from there.
    _currentNode = nullptr;
    AiMeasureContext context = SituationWithWeapons(Target);
    CurrentTactic = SelectTactic(context);
    if (!CurrentTactic) return;
    // Each one that begins looks around anew, or a boat may stay where its guns don't reach.
    if (_tacticTimer == 0) _candidates = nullptr;
    if (CurrentTactic->UseAbilities) {
        for (const Ref<CountdownTimer>& ability : Abilities) {
            if (ability->CanActivate(context)) ability->Deploy(*this);
        }
    }
    UseWeapons(context);
    Navigate(context);
    const Vec2F way = (Target->GetTransform().WorldPosition() - GetTransform().WorldPosition()).XY();
    Heading = CurrentTactic->FaceTarget ? way.Angle() : FaceDestination;
    _lastContext = context;
}

Ref<Tactic> AgentController::SelectTactic(AiMeasureContext& context) {
    _tacticTimer += Time::Delta();
    if (!CurrentTactic) return ChooseTactic(context);
    const Ref<Tactic> next = CurrentTactic->Next;
    if (next && next->ContactAttack) _isAboutToRam = true;
    if (CurrentTactic->Requirement.Test(context)) {
        if (!next) return ChooseTactic(context);
        CurrentTactic = next;
        _tacticTimer = 0;
        if (next->ContactAttack) InRamTactic = true;
    }
    return IsTacticOver() ? ChooseTactic(context) : CurrentTactic;
}

bool AgentController::IsTacticOver() const {
    return CurrentTactic && CurrentTactic->Limit != -1 && _tacticTimer > CurrentTactic->Limit;
}

Ref<Tactic> AgentController::ChooseTactic(AiMeasureContext& context) {
    Ref<Tactic> chosen = IsTacticOver() ? CurrentTactic->FollowUp : nullptr;
    if (!chosen) chosen = _tacticSelector->Pick(Tactics, context);
    _tacticTimer = 0;
    _isAboutToRam = false;
    InRamTactic = false;
    // A new attack may hit again.
    if (chosen && chosen->Next && chosen->Next->ContactAttack) _hasRammed = false;
    return chosen;
}

void AgentController::Navigate(const AiMeasureContext& context) {
    const Vec3F target = Target->GetTransform().WorldPosition();
    if (CurrentTactic->ContactAttack) {
        _isOnFinalApproach = false;
        Destination = target;
        return PrepareToRam(target.XY());
    }
    if (CurrentTactic->Measures.empty() || !NavigationGraph) return;
    if (NavigationGraph->Nodes.IsEmpty()) {
        return Log::WarnOnce(NavigationGraph->Object().Path() + " has no waypoints for agents that fight");
    }
    const bool hasMoved = RefreshCandidates(target);
    if (hasMoved || !_bestNode) _bestNode = ChooseNode(context);
    const Vec2F place = GetTransform().WorldPosition().XY();
    if (_bestNode->Owner != NavigationGraph) {
        const Ref<AiNavigationGraph> here = _locations->FindLocationAt(place);
        if (here) SetRoute(_locations->GetArrivalRoute(here->FindNodeInZone(place), _bestNode));
    } else if (hasMoved) {
        SetRoute(AiRoutePlanner::FindPath(NavigationGraph->Nodes, NavigationGraph->FindNearestNode(place),
                                          _bestNode));
    }
}

bool AgentController::RefreshCandidates(Vec3F target) {
    const Vec3F place = GetTransform().WorldPosition();
    if (_candidates && Distance(place, _candidatesOwnPlace) < replanDistance &&
        Distance(target, _candidatesTargetPlace) < replanDistance) {
        return false;
    }
    const int32_t radius = Configuration().WaypointSearchRadius;
    _candidates = NavigationGraph->CollectNodesBetween(place, target, radius);
    const Ref<AiNavigationGraph> other = _locations->FindLocationAt(target.XY());
    if (other && other != NavigationGraph) {
        for (const Ref<AiNavNode>& node : other->CollectNodesBetween(place, target, radius))
            _candidates.Add(node);
    }
    _candidatesOwnPlace = place;
    _candidatesTargetPlace = target;
    return true;
}

Ref<AiNavNode> AgentController::ChooseNode(const AiMeasureContext& situation) const {
    // Its own object would put the agent's place over that of the waypoint.
    AiMeasureContext context(nullptr, situation.Target);
    context.NearestOtherFinder = this;
    context.Judge = situation.OwnObject;
    context.HomePosition = HomePosition;
    Ref<AiNavNode> chosen = *NavigationGraph->Nodes[0];
    float best = 0;
    for (const Ref<AiNavNode>& node : _candidates) {
        context.OwnPosition = node->GetCachedWorldPosition();
        const float score = CurrentTactic->GetMeasureScore(context);
        if (!(score > best)) continue;
        best = score;
        chosen = node;
    }
    return chosen;
}

void AgentController::SetRoute(const AiRoute& route) {
    if (!route || route.IsEmpty()) return;
    // The first waypoint is where the agent is.
    _isOnFinalApproach = route.Count() == 1;
    Destination = route[_isOnFinalApproach ? 0 : 1]->GetCachedWorldPosition();
}

void AgentController::FollowPassion() {
    if (!CurrentPassion) {
        AiMeasureContext context = Situation(nullptr);
        CurrentPassion = _passionSelector->ChoosePassion(Passions, context);
        return ChooseDestination();
    }
    if (IsGoalReached()) return CompletePassion();
    const Vec3F place = GetTransform().WorldPosition();
    if (!_currentNode || Distance(place, _currentNodeSoughtAt) > replanDistance) {
        _currentNodeSoughtAt = place;
        const Ref<AiNavNode> node = NavigationGraph->FindNodeInZone(place.XY());
        if (node != _currentNode) {
            _currentNode = node;
            ChooseDestination();
        }
    }
    const bool isAtLoss = !GoalNode && CurrentPassion->Locus != PassionLocus::Hold;
    _timeAtLoss = isAtLoss ? _timeAtLoss + Time::Delta() : 0;
    if (_timeAtLoss > secondsAtLoss) CurrentPassion = nullptr;
}

bool AgentController::IsGoalReached() const {
    if (!GoalNode) return false;
    AiMeasureContext context = Situation(nullptr);
    context.TargetPoint = GoalNode->GetCachedWorldPosition();
    return CurrentPassion->Completion.Test(context);
}

void AgentController::CompletePassion() {
    if (CurrentPassion->DespawnOnCompletion) return Despawn();
    CurrentPassion = CurrentPassion->NextPassion;
    GoalNode = nullptr;
    ChooseDestination();
}

void AgentController::ChooseDestination() {
    if (!CurrentPassion) return;
    if (CurrentPassion->Locus == PassionLocus::Hold) return StayHere();
    const Vec2F place = GetTransform().WorldPosition().XY();
    if (!GoalNode) {
        AiMeasureContext context = Situation(nullptr);
        context.NavigationGraph = NavigationGraph;
        context.Judge = Object();
        GoalNode = _passionSelector->ChooseLocus(*CurrentPassion, context);
    }
    if (!GoalNode) return StayHere();
    // The next look around is due when the agent has come on from here.
    _currentNodeSoughtAt = GetTransform().WorldPosition();
    _currentNode = NavigationGraph->FindNodeInZone(place);
    const AiRoute route = _locations->GetExitRoute(_currentNode, GoalNode);
    const Ref<AiNavNode> waypoint = route && route.Count() > 2 ? route[2] : GoalNode;
    _isOnFinalApproach = false;
    Destination = waypoint->GetCachedWorldPosition();
    Heading = FaceDestination;
}

void AgentController::StayHere() {
    _isOnFinalApproach = true;
    Destination = GetTransform().WorldPosition();
    Heading = KeepHeading;
}

}  // namespace vaylorn
