#pragma once

namespace vaylorn {

class Container;

void RegisterReportTypes();
void BindReportServices(Container& services);

}  // namespace vaylorn
