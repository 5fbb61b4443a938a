#pragma once

#include "chart/libraries/SerializedRecords.h"

namespace vaylorn {

class SessionStateModel;

struct StartingQuality : Described {
    FIELDS(Described, QualityId, Value, ItemId)
    int32_t QualityId = 0;
    int32_t Value = 0;
    /// For a slot: the quality of the thing that lies in it. 0 for none.
    int32_t ItemId = 0;
};

/// What a new character starts with.
class SessionCharacter final : public Asset {
public:
    FIELDS(Asset, Qualities)

    std::vector<StartingQuality> Qualities;

    /// Sets them in their order. One that the content lacks is passed over, with a warning.
    void ApplyTo(SessionStateModel& character, IQualityRepository& qualities) const;
};

class ICharacterTemplateSource {
public:
    virtual ~ICharacterTemplateSource() = default;
    /// Empty when there is none.
    virtual Ref<SessionCharacter> Get(int32_t id) = 0;
};

/// Templates lie in data/templates, under their ids.
class CharacterTemplates final : public ICharacterTemplateSource {
public:
    Ref<SessionCharacter> Get(int32_t id) override;
};

}  // namespace vaylorn
