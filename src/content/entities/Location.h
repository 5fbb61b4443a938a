#pragma once

#include "content/entities/EntityLists.h"

namespace vaylorn {

class Location;
class TimedLocationRecord;

class LocationEffect : public QualityEffect {
public:
    ENTITY_DECLARED

    /// The location whose `Effects` hold this one.
    Shared<vaylorn::Location> Location;
};

class LocationRequirement : public QualityRequirement {
public:
    ENTITY(QualityRequirement)
};

/// A place of the narrative where time is spent. Where the character is, is a `StoryContext`.
class Location : public IdentifiedEntity, public EffectOwner<Location>, public RequirementOwner<Location> {
public:
    ENTITY_DECLARED

    Location();

    std::optional<std::string> Title, Text2, Text3, Text4, Text5, Text6;
    /// How long a stay lasts.
    int32_t DurationHours = 0;
    bool Flag = false;
    int32_t Number = 0;
    Shared<ContentRoot> Root;
    /// The place around this one.
    Shared<Location> Parent;
    List<Shared<LocationEffect>> Effects;
    List<Shared<LocationRequirement>> Requirements;

    /// A stay that begins now.
    Shared<TimedLocationRecord> CreateTimedRecord(Shared<Described> subject) const;
};

}  // namespace vaylorn
