#pragma once

namespace vaylorn {

/// Makes the views and controls that only demonstrations use known to files.
void RegisterWidgetTypes();

}  // namespace vaylorn
