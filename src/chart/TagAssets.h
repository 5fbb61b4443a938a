#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// What an actor is, for those who may take offence at it.
class ActorTag final : public Asset {
public:
    FIELDS(Asset, IsPack)

    /// Those who carry it stand by one another.
    bool IsPack = false;
};

/// What a part of a chart scene is good for.
class ZoneTag final : public Asset {
public:
    FIELDS(Asset)
};

/// Whether the lists have a tag in common.
template <class Tag>
bool ShareTag(const std::vector<Ref<Tag>>& a, const std::vector<Ref<Tag>>& b) {
    return std::find_first_of(a.begin(), a.end(), b.begin(), b.end()) != a.end();
}

}  // namespace vaylorn
