#pragma once

#include "chart/libraries/SerializedRecords.h"
#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Something that is to be put somewhere.
struct SpawnRecord : Described {
    FIELDS(Described, Position, Payload)
    Vec3F Position;
    Ref<GameObject> Payload;
};

struct SpawnRecordWithIndex : SpawnRecord {
    FIELDS(SpawnRecord, Index)
    int32_t Index = 0;
};

/// The places of a scene at which things may be put, by what goes there.
struct SpawnPointSet : Described {
    FIELDS(Described, Agents, Props, Hazards, Scenery)
    std::vector<SpawnRecord> Agents, Props, Hazards, Scenery;

    void Reset() { *this = {}; }
};

/// What a scene holds only for a character who meets the requirements.
struct SceneDataAccessor : Described {
    FIELDS(Described, IsEnabled, Requirements, Spawns, Target, Label)
    bool IsEnabled = true;
    std::vector<SerializedQualityRequirement> Requirements;
    std::vector<SpawnRecord> Spawns;
    Ref<GameObject> Target;
    std::string Label = "Unnamed";

    bool HasTarget() const { return static_cast<bool>(Target); }
};

}  // namespace vaylorn
