#pragma once

namespace vaylorn {

/// Makes the small views that screens are put together from known to files.
void RegisterWidgetTypes();

}  // namespace vaylorn
