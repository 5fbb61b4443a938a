#include "world/things/Discovery.h"

#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/reactive/RxHelpers.h"
#include "engine/ui/events/PressRules.h"
#include "presentation/audio/SoundPlayer.h"
#include "presentation/audio/SoundSettings.h"
#include "presentation/runtime/MaintenanceRegistry.h"
#include "world/captain/Autosave.h"
#include "world/things/ChartRecords.h"
#include "world/things/VesselContact.h"

namespace vaylorn {

namespace {

constexpr size_t ticksPerDay = 60;
constexpr double watchPeriod = 0.2;
constexpr double firstLook = 5;
constexpr double lookPeriod = 0.25;

}  // namespace

DEFINE_FIELDS(Discovery, InteractableBase, EventId, InteractionType, AutoUse, AudioOverride, DespawnTicks,
              TurnsAtRandom, Repeatable, StaysActive, Used, Animator, Sound, Content, Label, Requirements,
              QualityRolls, RewardEntries, Caption, IsDiscoverable, IsExcluded)

void Discovery::Start() {
    if (const auto known = OnChart(); known && known->IsEmptied) {
        if (GoesWithUse()) return DestroyProp();
        Used = true;
    }
    if (!_isSetUp) BeginLife();
    if (!GetInChildren<Collider>(true))
        Log::Error(Describe() + " has no collider, so nobody can come near it");
}

Shared<ChartCellRef> Discovery::OnChart() const {
    const bool isRemembered = !StaysActive && !Repeatable && (!_isSpawned || !LocationKey.empty());
    return isRemembered ? ChartEntryOf(*this) : nullptr;
}

void Discovery::Setup(int32_t eventId) {
    if (eventId != -1) EventId = eventId;
    _isSpawned = true;
    BeginLife();
}

void Discovery::BeginLife() {
    _isSetUp = true;
    _isRemoved = false;
    _wasHidden = false;
    _age = 0;
    _children.clear();
    for (const Ref<Transform>& child : GetTransform().Children()) {
        if (child->Object().IsActiveSelf()) _children.emplace_back(child->Object());
    }

    _subscriptions.Dispose();
    StopRoutines();
    _subscriptions.Add(Repeat(firstLook, lookPeriod, [this] { UpdateVisibility(); }));
    if (InteractionType == InteractionKind::Loot) {
        _subscriptions.Add(_ticks->EveryNthTick(ticksPerDay).Subscribe([this] { ++_age; }));
        StartRoutine(DespawnWatch());
    }
    _subscriptions.Add(RxHelpers::WhereSelect(
        _state->IsSceneTransitionActive, [this] { Despawn(); }, true));
}

bool Discovery::IsVesselNear() const {
    const Ref<Transform> vessel = _vessels->VesselTransform();
    if (!vessel) return false;
    const Vec2F way = vessel->WorldPosition().XY() - GetTransform().WorldPosition().XY();
    return way.Length() < static_cast<float>(_configuration->AgentDespawnDistance);
}

void Discovery::UpdateVisibility() {
    const bool isNear = IsVesselNear();
    // Hidden once; whoever has been here finds it again from afar.
    if (!isNear && std::exchange(_wasHidden, true)) return;
    for (const Ref<GameObject>& child : _children) {
        if (child) child->SetActive(isNear);
    }
}

Routine Discovery::DespawnWatch() {
    // What lies in a scene waits for the vessel to come before it can leave.
    bool hasBeenNear = false;
    while (DespawnTicks == -1 || _age < DespawnTicks) {
        const bool isNear = IsVesselNear();
        if (hasBeenNear && !isNear) break;
        hasBeenNear |= isNear;
        co_yield Seconds{watchPeriod};
    }
    DestroyProp();
}

void Discovery::OnTriggerEnter(Collider& other) {
    if (!IsVessel(other)) return;
    SetDiscovered(true);
    _isVesselInside = true;
    // A vessel that a gate still holds can use it once it is free.
    _vesselFreed = RxHelpers::WhereSelect(
        _state->IsVesselObjectAttached, [this] { OfferUse(); }, false);
}

void Discovery::OfferUse() {
    if (!_isVesselInside || (Used && !StaysActive)) return;
    _props->AddProp(EventId, *this);
    if (!AutoUse) return;
    _props->Interact(true);
    if (_state->IsScreenOpen) PressRules::Get().NoteInterruption();
}

void Discovery::OnTriggerExit(Collider& other) {
    if (IsVessel(other)) ForgetVessel();
}

void Discovery::OnDisable() { ForgetVessel(); }

void Discovery::ForgetVessel() {
    _vesselFreed.Dispose();
    if (std::exchange(_isVesselInside, false)) _props->RemoveProp(*this, EventId);
}

void Discovery::BeginInteraction(std::function<void()> whenOpen) {
    if (!Repeatable) return;
    IPlayerVessel& vessel = *_vessels->Vessel();
    vessel.RunWhenScreenOpen(std::move(whenOpen));
    vessel.DockAtObject(Animator, Sound, *Content,
                        [self = Ref<Discovery>(*this)](const Ref<DockPoint>&, bool) {
                            if (self) self->ArriveHere();
                        });
}

void Discovery::ArriveHere() {
    _props->TriggerProp(*this);
    ChartRingData& charts = *_characters->Current()->ChartSet;
    charts.CurrentSceneName = LocationKey;
    charts.CurrentPlaceName = DisplayName;
    Autosave(*_characters, *_dialogs);
}

void Discovery::CloseInteraction() {
    if (!Repeatable) return;
    Autosave(*_characters, *_dialogs);
    _vessels->Vessel()->Detach(nullptr);
    if (Animator) Animator->SetBool("Docked", false);
    if (Sound) Sound->PlayIfIntervalElapsed();
}

void Discovery::EndInteraction() {
    _state->IsVesselDocked.Set(false);
    _vessels->Vessel()->Detach(nullptr);
    if (Content) MaintenanceRegistry::Register(Content->GetTransform().Root().Object().Get<IMaintained>());
}

void Discovery::PlayInteractionCue() {
    if (const SoundCue* const cue = InteractionCue()) _sounds->PlayCue(*cue);
}

const SoundCue* Discovery::InteractionCue() const {
    const DiscoverySounds& sounds = _sounds->CueTable().Discoveries;
    switch (AudioOverride) {
        case AudioOverrideKind::None:
            return nullptr;
        case AudioOverrideKind::First:
            return &sounds.FirstOverride;
        case AudioOverrideKind::Second:
            return &sounds.SecondOverride;
        case AudioOverrideKind::Usual:
            return &sounds.Discovery;
        case AudioOverrideKind::Default:
            break;
    }
    switch (InteractionType) {
        case InteractionKind::Loot:
            return &sounds.Loot;
        case InteractionKind::BreakOpen:
            return &sounds.BreakOpen;
        case InteractionKind::Search:
            return &sounds.Search;
        case InteractionKind::Usual:
            break;
    }
    return &sounds.Discovery;
}

void Discovery::Despawn() {
    if (!_isRemoved) DestroyProp();
}

void Discovery::DestroyProp() {
    Remove();
    World::Get().Destroy(Object());
}

void Discovery::Remove() {
    _chart->RemoveWorldObjectMarker(*this);
    _isRemoved = true;
    _subscriptions.Dispose();
    StopRoutines();
}

}  // namespace vaylorn
