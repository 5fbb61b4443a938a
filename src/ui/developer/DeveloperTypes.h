#pragma once

namespace vaylorn {

class Container;

void RegisterDeveloperTypes();
void BindDeveloperServices(Container& services);

}  // namespace vaylorn
