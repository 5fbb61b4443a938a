#pragma once

#include <string>

namespace vaylorn {

/// What this version of the game makes of sessions that others stored.
class SaveVersions {
public:
    /// False for those that can't be played any more, and for texts that are no version. Each part counts on
    /// its own: 1.1.5 is too old, 1.0.9 is not.
    static bool IsCompatible(const std::string& version);
    /// Of a trial version that came before the first whole game: it can be played, but its charts are dealt
    /// anew.
    static bool IsTrial(const std::string& version);
};

}  // namespace vaylorn
