#include "world/vessel/QualityThresholdWatcher.h"

#include "engine/ui/events/PressRules.h"
#include "state/Gate.h"

namespace vaylorn {

namespace {

const Gate gate = {&IGameState::IsRegionLoading,     &IGameState::IsBannerShown,
                   &IGameState::IsUpgradeScreenOpen, &IGameState::IsPaused,
                   &IGameState::IsDiscardScreenOpen, &IGameState::IsVesselObjectAttached};
const Gate secondGate = {&IGameState::IsVesselDocked, &IGameState::IsPaused,
                         &IGameState::IsDiscardScreenOpen};

}  // namespace

void QualityThresholdWatcher::Update() {
    if (_asking.IsRunning() || !gate.IsOpen(*_state) || !IsUpgradeDue()) return;
    Open();
    if (_state->IsVesselDocked) _asking = StartRoutine(AskAgain());
}

bool QualityThresholdWatcher::IsUpgradeDue() const {
    const auto character = _characters->Current();
    if (!character) return false;
    const int32_t rank = character->GetEffectiveLevel(_known->Rank());
    const int32_t seen = _state->IsVesselDocked ? character->RankSeenInPort : character->RankSeenAtSea;
    return rank != seen && character->GetEffectiveLevel(_known->RanksTakenUp()) < rank;
}

void QualityThresholdWatcher::Open() {
    _screen->Open();
    _state->IsScreenOpen.SetAndNotify(true);
    PressRules::Get().NoteInterruption();
}

Routine QualityThresholdWatcher::AskAgain() {
    for (float elapsed = 0; elapsed < RecheckSeconds; elapsed += Time::Delta()) {
        if (secondGate.IsOpen(*_state)) {
            if (IsUpgradeDue()) Open();
            co_return;
        }
        co_yield NextFrame();
    }
}

}  // namespace vaylorn
