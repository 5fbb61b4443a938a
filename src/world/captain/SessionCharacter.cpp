#include "world/captain/SessionCharacter.h"

#include "engine/base/Log.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

void SessionCharacter::ApplyTo(SessionStateModel& character, IQualityRepository& qualities) const {
    const auto set = [&](int32_t id, int32_t value) {
        Shared<Quality> quality = qualities.Get(id);
        if (quality) {
            character.SetQualityValue(quality, value);
        } else {
            Log::Warning(Path() + ": there is no quality " + std::to_string(id));
        }
        return quality;
    };
    for (const StartingQuality& start : Qualities) {
        set(start.QualityId, start.Value);
        if (start.ItemId == 0) continue;
        if (const Shared<Quality> item = set(start.ItemId, 1)) character.Equip(item, true);
    }
}

Ref<SessionCharacter> CharacterTemplates::Get(int32_t id) {
    return Assets::Find<SessionCharacter>("data/templates/" + std::to_string(id));
}

}  // namespace vaylorn
