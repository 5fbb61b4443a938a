#pragma once

namespace vaylorn {

void RegisterMoverTypes();

}  // namespace vaylorn
