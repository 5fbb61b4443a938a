#include "ui/ship/outfitting/HoldWatcher.h"

#include "content/CategoryCodes.h"
#include "state/Gate.h"

namespace vaylorn {

namespace {

bool CountsInHold(const Quality& quality) {
    const int32_t category = quality.Category;
    return category == Categories::Cargo || category == Categories::FixedCargo ||
           CategoryCodes::IsSlotKind(category) || quality.Id == IKnownQualities::HoldLoadId;
}

const Gate& QuietSeaGate() {
    static const Gate gate = Gate{&IGameState::IsVesselDocked, &IGameState::IsScreenOpen,
                                  &IGameState::IsInStorylet, &IGameState::IsExchangePending}
                                 .With(Gate::OfScreens());
    return gate;
}

}  // namespace

void HoldWatcher::Awake() {
    const auto count = [this] {
        if (_characters->Current()) _characters->RecomputeCargoLoad();
    };
    _changes->QualityChanges()
        .Where([](const Shared<CharacterQuality>& entry) { return CountsInHold(*entry->Quality); })
        .Subscribe(*this, count);
    _changes->SlotChanges().Subscribe(*this, count);
}

void HoldWatcher::Update() {
    if (QuietSeaGate().IsOpen(*_state) && _discard->IsNeeded()) _discard->Open();
}

}  // namespace vaylorn
