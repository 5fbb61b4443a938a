#pragma once

#include "chart/libraries/SerializedRecords.h"

namespace vaylorn {

/// Something that a character can become known for. The player is told when it is first open to the
/// character.
struct DeedEntry : Described {
    FIELDS(Described, QualityId, UsesAltList, TracksRequiredQualities, Requirements)
    int32_t QualityId = 0;
    Shared<vaylorn::Quality> Quality;
    /// The character remembers it in the second of its two lists.
    bool UsesAltList = false;
    /// Looked at whenever a required quality changes. Others wait for a moment that the code chooses, such as
    /// the character's death.
    bool TracksRequiredQualities = false;
    std::vector<SerializedQualityRequirement> Requirements;

    bool IsOwnedBy(const IQualityState& character) const;
    /// The character doesn't have it yet, and meets its requirements.
    bool MatchesUnowned(const IQualityState& character) const;
};

class DeedLibrary final : public QualityLibrary<DeedEntry> {
public:
    FIELDS(Asset, Entries)
};

}  // namespace vaylorn
