#pragma once

#include "engine/wiring/Container.h"

namespace vaylorn {

/// Says which class serves for what. Nothing is made before somebody asks for it.
void BindGameServices(Container& services);

}  // namespace vaylorn
