#pragma once

#include <string>
#include <vector>

namespace vaylorn {

/// Makes the interface's components and the fonts known to files, and starts its work in each frame. Comes
/// after the start of the devices, from which it takes its input.
void RegisterInterfaceTypes();

/// All texts and pictures that are shown, by their words and files, from the top down and from the left; also
/// what is scrolled out of view.
std::vector<std::string> ReadScreen();

}  // namespace vaylorn
