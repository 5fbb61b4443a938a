#pragma once

namespace vaylorn {

class Container;

/// Makes the components and texts of what the player sees while sailing known to files.
void RegisterHudTypes();

void BindHudServices(Container& services);

}  // namespace vaylorn
