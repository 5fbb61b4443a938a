#pragma once

namespace vaylorn {

void RegisterSurfaceTypes();

}  // namespace vaylorn
