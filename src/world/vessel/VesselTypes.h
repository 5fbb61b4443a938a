#pragma once

namespace vaylorn {

class Container;

/// Makes this folder's components and assets known to files.
void RegisterVesselTypes();
void BindVesselServices(Container& services);

}  // namespace vaylorn
