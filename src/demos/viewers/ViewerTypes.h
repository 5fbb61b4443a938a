#pragma once

namespace vaylorn {

void RegisterViewerTypes();

}  // namespace vaylorn
