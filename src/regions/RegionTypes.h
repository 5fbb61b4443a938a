#pragma once

namespace vaylorn {

class Container;

/// Makes this folder's components and assets known to files.
void RegisterRegionTypes();
void BindRegionServices(Container& services);

}  // namespace vaylorn
