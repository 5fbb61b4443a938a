#pragma once

namespace vaylorn {

void RegisterSceneryTypes();

}  // namespace vaylorn
