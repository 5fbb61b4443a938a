#pragma once

namespace vaylorn {

class Container;

/// Makes agents, what they think and where they go known to files.
void RegisterAgentTypes();
void BindAgentServices(Container& services);

}  // namespace vaylorn
