#pragma once

namespace vaylorn {

class Container;

/// Makes the components and texts of the chart screen known to files.
void RegisterChartScreenTypes();

void BindChartScreenServices(Container& services);

}  // namespace vaylorn
