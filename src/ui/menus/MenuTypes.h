#pragma once

namespace vaylorn {

class Container;

/// Makes the components and texts of the title and of the menus known to files.
void RegisterMenuTypes();

void BindMenuServices(Container& services);

}  // namespace vaylorn
