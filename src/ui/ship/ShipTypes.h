#pragma once

namespace vaylorn {

class Container;

void RegisterShipTypes();

/// The ship's screens, and the tabs that they are. They need the frame of the interface when they are asked
/// for.
void BindShipServices(Container& services);

}  // namespace vaylorn
