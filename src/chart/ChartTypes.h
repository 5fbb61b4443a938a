#pragma once

namespace vaylorn {

/// Makes this folder's data assets and components known to files.
void RegisterChartTypes();

}  // namespace vaylorn
