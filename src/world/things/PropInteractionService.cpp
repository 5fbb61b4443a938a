#include "world/things/PropInteractionService.h"

#include "ai/minds/WrathProvocationManager.h"
#include "engine/physics/Physics.h"
#include "presentation/audio/SoundSettings.h"
#include "presentation/input/IInputDeviceService.h"
#include "state/Gate.h"
#include "world/things/ThingTexts.h"
#include "world/things/sequences/IUsePlayer.h"

namespace vaylorn {

namespace {

/// Nothing solid may be nearer to an agent that appears.
constexpr float roomForAgent = 10;

const Gate& InteractionGate() {
    static const Gate gate = {&IGameState::IsUpgradeScreenOpen, &IGameState::IsChartOpen,
                              &IGameState::IsSceneInputLocked,  &IGameState::IsDiscardScreenOpen,
                              &IGameState::IsDialogOpen,        &IGameState::IsStoryFadingOut,
                              &IGameState::IsScreenOpen};
    return gate;
}

const std::string& LabelOf(const Discovery& prop) {
    if (!prop.Label.empty()) return prop.Label;
    return ThingTexts::Get().Kinds.at(static_cast<size_t>(prop.InteractionType));
}

}  // namespace

struct PropInteractionService::Find {
    explicit Find(const Discovery& prop, Shared<CharacterEquipmentModel> finder)
        : Entries(prop.RewardEntries),
          Position(prop.GetTransform().WorldPosition()),
          Finder(std::move(finder)) {}

    std::vector<PropRewardEntry> Entries;
    Vec3F Position;
    Shared<CharacterEquipmentModel> Finder;
};

void PropInteractionService::AddProp(int32_t eventId, const Ref<Discovery>& prop) {
    const bool isKnown = std::ranges::find(_pending, prop, &Pending::Prop) != _pending.end();
    if (_state.IsVesselObjectAttached || isKnown) return;
    _pending.push_back({prop, eventId});
    const std::vector<HeldQualityViewModel> unmet = FindUnmet(*prop);
    _prompt->SetUnmet(!unmet.empty());
    if (prop->AutoUse || _state.IsOverdriveMode) return;
    _prompt->Show(prop->Repeatable ? ThingTexts::Get().Approach : LabelOf(*prop), ActionId::Interact, unmet);
}

std::vector<HeldQualityViewModel> PropInteractionService::FindUnmet(const Discovery& prop) const {
    std::vector<HeldQualityViewModel> unmet;
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    for (const SerializedQualityRequirement& record : prop.Requirements) {
        if (record.ToRuntime()->IsSatisfied(character.TryGet())) continue;
        QualityAmount needed;
        needed.Quality = _qualities.Get(record.QualityId);
        const bool isTooMuch =
            record.MaxLevel != -1 && character->GetEffectiveLevel(needed.Quality) > record.MaxLevel;
        needed.Amount = isTooMuch ? record.MaxLevel : record.MinLevel;
        auto& view = unmet.emplace_back(HeldQualityViewModel::FromAmount(needed, character.TryGet(), _texts));
        view.NameWithLevel = view.LevelName = needed.Quality->Name.value_or("");
    }
    return unmet;
}

void PropInteractionService::RemoveProp(const Ref<Discovery>& prop, int32_t eventId) {
    const auto found = std::ranges::find(_pending, Pending{prop, eventId});
    if (found != _pending.end()) _pending.erase(found);
    if (_pending.empty()) return _prompt->Hide();
    if (prop->AutoUse || _state.IsOverdriveMode) return;
    _prompt->ShowPrompt(LabelOf(*_pending.back().Prop), ActionId::Interact);
}

void PropInteractionService::Reset() {
    _pending.clear();
    _prompt->Initialize();
}

void PropInteractionService::Clear() {
    _pending.clear();
    _prompt->Hide();
}

void PropInteractionService::HidePrompt() { _prompt->Hide(); }

void PropInteractionService::RefreshPrompt() {
    if (_pending.empty()) return;
    const Pending newest = _pending.back();
    RemoveProp(newest.Prop, newest.EventId);
    AddProp(newest.EventId, newest.Prop);
}

void PropInteractionService::Interact(bool force) {
    if (!InteractionGate().IsOpen(_state) || (!force && _state.IsOverdriveMode) || _pending.empty()) return;
    const Pending newest = _pending.back();
    _current = newest.Prop;
    _chart->RemoveWorldObjectMarker(_current);
    if (AreMet(_current->Requirements, *_characters.Current())) return Use(newest);
    if (!_current->AutoUse) _sounds->PlayCue(_sounds->CueTable().Discoveries.Refusal);
}

void PropInteractionService::Use(const Pending& used) {
    Discovery& prop = *used.Prop;
    prop.PlayInteractionCue();
    prop.MarkUsed();
    if (!prop.Repeatable && !prop.StaysActive) RemoveProp(used.Prop, used.EventId);
    // It can still be read until the frame ends.
    if (prop.InteractionType == InteractionKind::Loot) prop.DestroyProp();
    for (const QualityRoll& roll : prop.QualityRolls) {
        const int32_t level = _random.Range(roll.Minimum, roll.Maximum + 1);
        _characters.Current()->SetQualityValue(_qualities.Get(roll.QualityId), level);
    }
    if (prop.Repeatable) return DockOrLeave(prop);

    const Ref<IUsePlayer> player = prop.Get<IUsePlayer>();
    if (!player) return Resolve(prop, used.EventId);
    const auto resolve = [this](const Ref<Discovery>& shown, int32_t eventId) {
        if (shown) Resolve(*shown, eventId);
    };
    player->Play(resolve, used.Prop, used.EventId);
}

void PropInteractionService::DockOrLeave(Discovery& prop) {
    const auto prompt = [this](const std::string& text) { _prompt->ShowPrompt(text, ActionId::Interact); };
    const VesselAttachState state = _vessels->GetVesselAttachState();
    if (state == VesselAttachState::Free) {
        prop.BeginInteraction([prompt] { prompt(ThingTexts::Get().Leave); });
    } else if (state == VesselAttachState::Attached) {
        prop.CloseInteraction();
        prompt(ThingTexts::Get().Approach);
    }
}

void PropInteractionService::TriggerProp(const Ref<Discovery>& prop) {
    const auto found = std::ranges::find(_pending, prop, &Pending::Prop);
    if (found != _pending.end()) {
        _current = prop;
        Resolve(*prop, found->EventId);
    }
    if (_current) return;
    _current = prop;
    AddProp(prop->EventId, prop);
    if (!_pending.empty()) Resolve(*_pending.back().Prop, _pending.back().EventId);
}

void PropInteractionService::Resolve(const Discovery& prop, int32_t eventId) {
    const auto find = std::make_shared<Find>(prop, _characters.Current());
    const Shared<ChartCellRef> onChart = prop.OnChart();
    if (onChart) onChart->IsEmptied = prop.EventId == -1 || !find->Entries.empty();
    if (prop.EventId == -1) return Give(*find);
    _events->OpenStorylet(eventId);
    if (!find->Entries.empty()) {
        RunRoutine(GiveLater(find), this, "what was found");
    } else if (onChart) {
        RunRoutine(AwaitChoice(onChart), this, "a choice at what was found");
    }
}

Routine PropInteractionService::AwaitChoice(Shared<ChartCellRef> onChart) {
    co_yield Until{[&state = _state] { return state.IsInStorylet || !state.IsScreenOpen; }};
    onChart->IsEmptied = _state.IsInStorylet;
}

Routine PropInteractionService::GiveLater(std::shared_ptr<Find> find) {
    // The storylet's screen opens meanwhile.
    co_yield NextFrame();
    co_yield NextFrame();
    co_yield Until{[&state = _state] { return !state.IsScreenOpen; }};
    if (_characters.Current() == find->Finder) Give(*find);
}

void PropInteractionService::Give(const Find& find) {
    const PropRewardEntry* const entry = Pick(find.Entries);
    if (!entry) return;
    int32_t index = 0;
    for (const QualityGrant& grant : entry->Grants) Grant(grant, index++);
    for (const Ref<GameObject>& prefab : entry->Spawns) Spawn(prefab, *entry, find);
    _messages->Show({entry->FollowUpMessage});
}

const PropRewardEntry* PropInteractionService::Pick(const std::vector<PropRewardEntry>& entries) const {
    const int32_t hull = _known.Hull()->Id;
    const bool isHullWhole = MissingHull() == 0;
    std::vector<std::pair<int32_t, const PropRewardEntry*>> candidates;
    for (const PropRewardEntry& entry : entries) {
        const bool mendsHull =
            std::ranges::find(entry.Grants, hull, &QualityGrant::QualityId) != entry.Grants.end();
        if ((isHullWhole && mendsHull) || !AreMet(entry.Requirements, *_characters.Current())) continue;
        candidates.emplace_back(entry.Weight, &entry);
    }
    return _random.PickWeighted(candidates).value_or(nullptr);
}

int32_t PropInteractionService::MissingHull() const {
    const CharacterEquipmentModel& character = *_characters.Current();
    return ClampToInt(int64_t{character.GetEffectiveLevel(_known.MostHull())} -
                      character.GetEffectiveLevel(_known.Hull()));
}

void PropInteractionService::Grant(const QualityGrant& grant, int32_t index) {
    const Shared<Quality> quality = _qualities.Get(grant.QualityId);
    const bool isHull = quality == _known.Hull();
    const int32_t amount = isHull ? std::min(grant.Amount, MissingHull()) : grant.Amount;
    _vessels->Vessel()->ShowFeedback(quality, amount, index);
    _characters.Current()->ChangeQuality(quality, amount);
}

void PropInteractionService::Spawn(const Ref<GameObject>& prefab, const PropRewardEntry& entry,
                                   const Find& find) {
    for (int32_t attempt = 0; attempt < _configuration.SpawnAttempts; ++attempt) {
        const Vec2F point = find.Position.XY() + _random.InCircle(entry.SpawnRadius);
        const Physics::TriggerScope solidOnly(false);
        if (!Physics::OverlapCircle(point, roomForAgent).empty()) continue;
        const Ref<GameObject> agent = _agents->SpawnObject(prefab, point);
        const Ref<Transform> vessel = _vessels->VesselTransform();
        agent->Get<WrathProvocationManager>()->AddProvocation(vessel->Object(), entry.Provocation,
                                                              entry.Provocation);
        return;
    }
}

}  // namespace vaylorn
