#pragma once

#include "content/entities/IdentifiedEntity.h"

// What screens show of the content: each view model copies, once, all that a screen needs, with its texts
// composed. To show a later state, build a new one. Members are plain because some screens write them.

namespace vaylorn {

class QualityChangeText;
class SessionStateModel;

class EntityViewModel {
public:
    EntityViewModel() = default;
    explicit EntityViewModel(const IdentifiedEntity* entity)
        : Id(entity ? entity->Id : 0), IsMissing(!entity) {}

    int32_t Id = 0;
    /// Built for nothing.
    bool IsMissing = false;
};

}  // namespace vaylorn
