#pragma once

#include <string>

namespace vaylorn {

class Container;

// Recorded games note something before they leave, and again under the same name when they have come back,
// which may be in another run of the program. If it isn't the same, the second call throws, and says what has
// changed.

/// What the captain has, and all else that is stored of the voyage.
void NoteCaptain(Container& services, const std::string& name);
/// What can be read and seen.
void NoteScreen(const std::string& name);

}  // namespace vaylorn
