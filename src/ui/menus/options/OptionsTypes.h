#pragma once

namespace vaylorn {

class Container;

/// Makes the texts and views of the options and the pause menu known to files.
void RegisterOptionsTypes();

void BindOptionsServices(Container& services);

}  // namespace vaylorn
