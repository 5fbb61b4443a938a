#pragma once

#include "content/entities/IdentifiedEntity.h"

namespace vaylorn {

class ContentRoot;
class Quality;

/// The surroundings of a place: the open sky, a port, an inn.
class ContentGroup : public NamedEntity {
public:
    ENTITY_DECLARED

    /// Description.
    std::optional<std::string> Text1;
    /// Image name: the background, and the sign beside `Text3`.
    std::optional<std::string> Text2;
    /// Told on arrival, unless it is empty.
    std::optional<std::string> Text3;
    Shared<ContentRoot> Root;
    /// The group is open to characters who hold this quality.
    Shared<Quality> QualityLink;
    bool Flag1 = false, Flag2 = false, Flag3 = false, Flag4 = false;
    /// Can be entered only while the character's extended period runs.
    bool Flag5 = false;
    int32_t Number1 = 0, Number2 = 0;
};

/// Where and how the storylets of one profile are offered.
class ContentProfile : public IdentifiedEntity {
public:
    ENTITY_DECLARED

    /// Of `Number2`.
    static constexpr int32_t FreeOfCost = 0, Usual = 1, ListedInPorts = 10;

    Shared<ContentRoot> Root;
    std::optional<std::string> Text1, Text2, Text3;
    int32_t Number1 = 0;
    /// How its storylets are offered.
    int32_t Number2 = 0;
    int32_t Number3 = 0, Number4 = 0;
};

/// A deck that storylets are drawn from.
class StoryletDeck : public IdentifiedEntity {
public:
    ENTITY_DECLARED

    std::optional<std::string> Text1, Text2, Text3;
    /// Size of a hand where the story context sets none.
    int32_t Number1 = 0;
    int32_t Number2 = 0;
    Shared<ContentRoot> Root;
};

}  // namespace vaylorn
