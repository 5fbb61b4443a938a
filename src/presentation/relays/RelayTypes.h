#pragma once

namespace vaylorn {

void RegisterRelayTypes();

}  // namespace vaylorn
