#include "ai/minds/WrathProvocationManager.h"

#include "ai/agents/AgentController.h"
#include "ai/agents/AnimatorParameterDriver.h"
#include "ai/minds/ProvocationView.h"
#include "ai/navigation/AiLocationRegistry.h"
#include "chart/IGameConfiguration.h"
#include "engine/objects/World.h"
#include "narrative/above/ICharacterProvider.h"
#include "state/IGameState.h"
#include "world/TickSource.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

namespace {

constexpr std::string_view indicatorPrefab = "prefabs/agents/ProvocationView";
constexpr int32_t highestCount = 100;
/// Of a new indicator, whatever the count is.
constexpr float firstFill = 0.5f;
/// How fast the shown wrath follows, in parts of the difference a second.
constexpr float displaySpeed = 2;

bool HasTag(const AgentMovementBase& actor, const Ref<ActorTag>& tag) {
    return std::find(actor.Tags.begin(), actor.Tags.end(), tag) != actor.Tags.end();
}

}  // namespace

void WrathProvocationManager::Awake() {
    _agent = Get<AgentController>();
    const auto count = static_cast<size_t>(std::max(0, _configuration->WrathEvaluationInterval));
    _ticks->EveryNthTick(count).Subscribe(*this, [this] { EvaluatePresence(); });
}

void WrathProvocationManager::Update() {
    _shownWrath = Lerp(_shownWrath, _aimedWrath, Time::Delta() * displaySpeed);
    if (_agent->AnimatorDriver) _agent->AnimatorDriver->SetFloat(_shownWrath);
}

void WrathProvocationManager::AddProvocation(const Ref<GameObject>& actor, int32_t amount, int32_t cap) {
    int32_t& count = _provocations[actor];
    if (count >= cap && amount > 0) return;
    count = TruncateToInt(static_cast<double>(count) + amount);
    UpdateIndicator();
}

void WrathProvocationManager::Provoke(const Ref<AgentMovementBase>& provoker, ProvocationKind kind,
                                      int32_t multiplier) {
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    if (!provoker || provoker == _agent || !character) return;
    for (const Ref<Provocation>& provocation : _agent->Provocations) {
        if (provocation->Kind != kind) continue;
        const bool isOneOfUs = std::all_of(_agent->Tags.begin(), _agent->Tags.end(),
                                           [&](const Ref<ActorTag>& tag) { return HasTag(*provoker, tag); });
        if (provocation->IgnoreMatchingTags && isOneOfUs) continue;
        if (!provocation->AllConditionsMet(*_qualities, *character)) continue;
        AiMeasureContext context = ContextFor(*provoker);
        if (!provocation->AllThresholdsMet(context) || !TryUse(kind)) continue;
        const double amount = static_cast<double>(provocation->Amount) * multiplier;
        AddProvocation(provoker->Object(), TruncateToInt(amount), provocation->Cap);
    }
    UpdateWrath();
}

bool WrathProvocationManager::TryUse(ProvocationKind kind) {
    const float cooldown = _configuration->GetProvocationCooldown(static_cast<int32_t>(kind));
    if (cooldown <= 0) return true;
    const auto [end, isNew] = _cooldownEnds.try_emplace(kind, 0);
    if (!isNew && Time::Now() <= end->second) return false;
    end->second = Time::Now() + cooldown;
    return true;
}

void WrathProvocationManager::ProvokeByDamage(float amount, const Ref<AgentMovementBase>& provoker) {
    Provoke(provoker, ProvocationKind::Damage, TruncateToInt(amount));
}

void WrathProvocationManager::ProvokeByContact(const Ref<AgentMovementBase>& provoker) {
    Provoke(provoker, ProvocationKind::Contact);
    const Ref<WrathProvocationManager> other = provoker ? provoker->Get<WrathProvocationManager>() : nullptr;
    if (other) other->ProvokeByContactFrom(_agent);
}

bool WrathProvocationManager::IsQuarrelInPack(const Ref<AgentMovementBase>& attacker) const {
    return attacker && _agent->Target != &attacker->Object() &&
           std::any_of(attacker->Tags.begin(), attacker->Tags.end(),
                       [&](const Ref<ActorTag>& tag) { return tag->IsPack && HasTag(*_agent, tag); });
}

void WrathProvocationManager::OnKilled(const Ref<AgentMovementBase>& killer) {
    if (!killer || IsQuarrelInPack(killer)) return;
    for (const Ref<AgentController>& ally : _allies) {
        if (!ally || ally == killer || DistanceTo(*ally) >= _configuration->WrathChainRadius) continue;
        ally->GetConfiguredCompanion().AddProvocation(killer->Object(), _configuration->WrathChainAmount,
                                                      highestCount);
    }
}

float WrathProvocationManager::GetPlayerProvocation() const {
    return static_cast<float>(CountOf(PlayerVessel()));
}

void WrathProvocationManager::EvaluatePresence() {
    if (_state->IsSceneTransitionActive) return _agent->Despawn();
    const Ref<GameObject> player = PlayerVessel();
    if (!player || ForgetsPlayer(player)) return;
    Scratch<Ref<AgentMovementBase>> actors = _locations->GetAgents(_agent->NavigationGraph);
    actors.push_back(player->Get<AgentMovementBase>());
    for (const Ref<Provocation>& provocation : _agent->Provocations) {
        if (provocation->Kind != ProvocationKind::Presence) continue;
        for (const Ref<AgentMovementBase>& actor : actors) {
            if (actor && actor != _agent) Judge(*provocation, *actor);
        }
    }
    for (const Ref<AgentMovementBase>& actor : actors) {
        int32_t* const count = actor ? _provocations.Find(actor->Object()) : nullptr;
        if (count) *count = std::clamp(*count, 0, highestCount);
    }
    UpdateWrath();
}

void WrathProvocationManager::Judge(const Provocation& provocation, AgentMovementBase& actor) {
    if (provocation.Amount < 0 && CountOf(actor.Object()) < 1) return;
    if (!(DistanceTo(actor) < provocation.Range) || !ShareTag(actor.Tags, provocation.TargetTags)) return;
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    if (!character || !provocation.AllConditionsMet(*_qualities, *character)) return;
    AiMeasureContext context = ContextFor(actor);
    if (!provocation.AllThresholdsMet(context)) return;
    AddProvocation(actor.Object(), provocation.Amount, provocation.Cap);
}

bool WrathProvocationManager::ForgetsPlayer(const Ref<GameObject>& player) {
    if (DistanceTo(player->GetTransform()) > _configuration->WrathForgetDistance) {
        if (int32_t* const count = _provocations.Find(player)) *count = 0;
        UpdateIndicator();
        return true;
    }
    if (_agent->Target == player && IsIgnored(player)) {
        _provocations.Set(player, 0);
        UpdateIndicator();
        _agent->SetTarget(nullptr);
    }
    return false;
}

void WrathProvocationManager::UpdateWrath() {
    std::erase_if(_allies, [&](const Ref<AgentController>& ally) {
        return !ally || !ally->Target || DistanceTo(*ally) > _configuration->WrathAllyRange;
    });
    const Ref<GameObject> player = PlayerVessel();
    if (!player) return;
    const float playerCount = IsIgnored(player) ? 0 : GetPlayerProvocation();
    _aimedWrath = std::min(playerCount / _configuration->WrathThreshold, 1.0f);
    ChooseTarget();
    if (!_agent->Target) JoinAllies();
    if (_agent->Target) RecruitPack();
}

void WrathProvocationManager::ChooseTarget() {
    Ref<GameObject> worst;
    int32_t worstCount = 0;
    for (const auto& [actor, count] : _provocations) {
        if (!actor || IsIgnored(actor) || count <= worstCount) continue;
        worst = actor;
        worstCount = count;
    }
    const Ref<GameObject> target = _agent->Target;
    if (!target) {
        if (static_cast<float>(worstCount) >= _configuration->WrathThreshold) _agent->SetTarget(worst);
    } else if (IsIgnored(target) || worstCount == 0) {
        _agent->SetTarget(nullptr);
    } else if (CountOf(target) < worstCount) {
        _agent->SetTarget(worst);
    }
}

void WrathProvocationManager::JoinAllies() {
    if (_allies.empty()) return;
    const Ref<GameObject> target = _allies.front()->Target;
    if (target == &Object() || IsIgnored(target)) return;
    Visited visited;
    if (!HasGrudge(target, visited)) return;
    _aimedWrath = 1;
    _agent->SetTarget(target);
}

bool WrathProvocationManager::HasGrudge(const Ref<GameObject>& target, Visited& visited) const {
    visited.push_back(this);
    if (CountOf(target) > 0) return true;
    return std::any_of(_allies.begin(), _allies.end(), [&](const Ref<AgentController>& ally) {
        if (!ally) return false;
        const WrathProvocationManager& wrath = ally->GetConfiguredCompanion();
        const bool isNew = std::find(visited.begin(), visited.end(), &wrath) == visited.end();
        return isNew && wrath.HasGrudge(target, visited);
    });
}

void WrathProvocationManager::RecruitPack() {
    for (const Ref<ActorTag>& tag : _agent->Tags) {
        if (!tag->IsPack) continue;
        for (const Ref<AgentMovementBase>& actor : _locations->GetAgents(_agent->NavigationGraph)) {
            const Ref<AgentController> mate = actor ? actor.As<AgentController>() : nullptr;
            if (!mate || mate == _agent || !HasTag(*mate, tag)) continue;
            if (DistanceTo(*mate) >= _configuration->WrathRecruitRadius) continue;
            std::vector<Ref<AgentController>>& allies = mate->GetConfiguredCompanion()._allies;
            if (std::find(allies.begin(), allies.end(), _agent) == allies.end()) allies.push_back(_agent);
        }
    }
}

void WrathProvocationManager::UpdateIndicator() {
    const Ref<GameObject> player = PlayerVessel();
    if (!player) return;
    const float count = GetPlayerProvocation();
    if (_indicator) {
        _indicator->SetFillValue(count / _configuration->WrathThreshold);
    } else if (count > 0) {
        _indicator = World::Get().Instantiate(Assets::Load<ProvocationView>(indicatorPrefab));
        _indicator->Follow(player->GetTransform(), GetTransform());
        _indicator->SetFillValue(firstFill);
    }
}

Ref<GameObject> WrathProvocationManager::PlayerVessel() const {
    const Ref<Transform> vessel = _vessels->VesselTransform();
    return vessel ? Ref<GameObject>(vessel->Object()) : nullptr;
}

bool WrathProvocationManager::IsIgnored(const Ref<GameObject>& actor) const {
    return _state->IsVesselDocked && actor == PlayerVessel();
}

int32_t WrathProvocationManager::CountOf(const Ref<GameObject>& actor) const {
    const int32_t* const count = actor ? _provocations.Find(actor) : nullptr;
    return count ? *count : 0;
}

float WrathProvocationManager::DistanceTo(const Component& other) const {
    return Distance(GetTransform().WorldPosition().XY(), other.GetTransform().WorldPosition().XY());
}

AiMeasureContext WrathProvocationManager::ContextFor(const AgentMovementBase& provoker) const {
    AiMeasureContext context(Object(), provoker.Object());
    context.HealthPercent = _agent->GetPercent();
    context.HomePosition = _agent->HomePosition;
    context.SightExclusionPoint = GetTransform().WorldPosition();
    context.PlayerNoticed = _state->AreShipObjectsOff ? 0.0f : 1.0f;
    return context;
}

}  // namespace vaylorn
