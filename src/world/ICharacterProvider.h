#pragma once

#include "rules/session/CharacterEquipmentModel.h"

namespace vaylorn {

/// Knows who is being played.
class ICharacterProvider {
public:
    virtual ~ICharacterProvider() = default;
    /// Absent while nobody is. Ask again at each use: another session brings another character.
    virtual Shared<CharacterEquipmentModel> Current() const = 0;
};

/// Tells of changes to the current character.
class IQualityChangeSource {
public:
    virtual ~IQualityChangeSource() = default;
    virtual Stream<Shared<CharacterQuality>> QualityChanges() const = 0;
};

}  // namespace vaylorn
