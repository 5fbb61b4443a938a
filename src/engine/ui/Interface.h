#pragma once

namespace vaylorn {

/// Makes the interface's components and the fonts known to files, and starts its work in each frame. Comes
/// after the start of the devices, from which it takes its input.
void RegisterInterfaceTypes();

}  // namespace vaylorn
