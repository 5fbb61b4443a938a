#pragma once

namespace vaylorn {

/// Makes the interface's components and the fonts known to files, and starts its work in each frame.
void RegisterInterfaceTypes();

}  // namespace vaylorn
