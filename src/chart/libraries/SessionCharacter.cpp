#include "chart/libraries/SessionCharacter.h"

#include "content/entities/Quality.h"

namespace vaylorn {

void SessionCharacter::ApplyTo(IQualityState& character, const QualityFinder& findQuality) const {
    const auto set = [&](int32_t id, int32_t value, bool isWorn) {
        const Shared<Quality> quality = findQuality(id);
        if (!quality) return Log::Warning(Path() + ": there is no quality " + std::to_string(id));
        QualityEffect effect(quality, 0);
        effect.SetTo = value;
        effect.EffectFlag = isWorn;
        character.ApplyEffect(effect);
    };
    for (const StartingQuality& start : Qualities) {
        set(start.QualityId, start.Value, false);
        if (start.ItemId != 0) set(start.ItemId, 1, true);
    }
}

Ref<SessionCharacter> CharacterTemplates::Get(int32_t id) {
    return Assets::Find<SessionCharacter>("data/templates/" + std::to_string(id));
}

}  // namespace vaylorn
