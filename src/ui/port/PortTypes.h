#pragma once

namespace vaylorn {

class Container;

void RegisterPortTypes();
/// The menu of a location, and the screens that it opens.
void BindPortServices(Container& services);

}  // namespace vaylorn
