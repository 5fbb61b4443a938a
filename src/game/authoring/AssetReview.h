#pragma once

#include <string>
#include <vector>

namespace vaylorn {

/// Reads every file of the assets folder but the content lists as the game does, and gives what it would log:
/// fields, pictures, sounds and objects that don't exist. Then it looks at what the scenes place for the
/// player to find. The types of the game must be registered.
std::vector<std::string> ReviewAssets();

}  // namespace vaylorn
