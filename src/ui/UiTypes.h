#pragma once

namespace vaylorn {

/// Makes the common parts of all views known to files.
void RegisterUiTypes();

}  // namespace vaylorn
