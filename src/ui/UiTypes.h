#pragma once

namespace vaylorn {

/// Makes what the screens share known to files.
void RegisterUiTypes();

}  // namespace vaylorn
