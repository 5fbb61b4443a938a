#include "world/captain/TempoKeeper.h"

namespace vaylorn {

namespace {

constexpr float mostDread = 100;
constexpr int32_t fastest = 5;

}  // namespace

TempoKeeper::TempoKeeper(IGameState& state, IGameConfiguration& configuration, ICharacterProvider& characters,
                         IQualityChangeSource& changes, IKnownQualities& known)
    : _state(state), _configuration(configuration), _characters(characters), _known(known) {
    _subscriptions.Add(changes.QualityChanges().Subscribe([this](const Shared<CharacterQuality>& entry) {
        if (entry->Quality == _known.Terror()) KeepUp();
    }));
    _subscriptions.Add(state.IsVesselDocked.Subscribe([this] { KeepUp(); }));
}

int32_t TempoKeeper::TempoOfDread(const CharacterEquipmentModel& captain) const {
    const float lowest = _configuration.TerrorMusicThreshold;
    const auto dread = static_cast<float>(captain.GetEffectiveLevel(_known.Terror()));
    if (_state.IsVesselDocked || dread < lowest || lowest >= mostDread) return 0;
    return std::min(1 + static_cast<int32_t>((dread - lowest) / (mostDread - lowest) * fastest), fastest);
}

void TempoKeeper::KeepUp() {
    const Shared<CharacterEquipmentModel> captain = _characters.Current();
    if (!captain) return;
    const int32_t before = std::exchange(_tempo, TempoOfDread(*captain));
    const int32_t played = captain->GetEffectiveLevel(_known.MusicLevel());
    if (_tempo < before || (_tempo > before && _tempo > played)) {
        captain->SetQualityValue(_known.MusicLevel(), _tempo);
    }
}

}  // namespace vaylorn
