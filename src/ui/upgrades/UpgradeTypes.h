#pragma once

namespace vaylorn {

class Container;

void RegisterUpgradeTypes();
void BindUpgradeServices(Container& services);

}  // namespace vaylorn
