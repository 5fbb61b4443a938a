#pragma once

namespace vaylorn {

/// Makes this folder's components known to scene and prefab files.
void RegisterRuntimeTypes();

}  // namespace vaylorn
