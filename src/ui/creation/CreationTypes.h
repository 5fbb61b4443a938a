#pragma once

namespace vaylorn {

class Container;

/// The making of a captain, and what follows the loss of one.
void RegisterCreationTypes();
void BindCreationServices(Container& services);

}  // namespace vaylorn
