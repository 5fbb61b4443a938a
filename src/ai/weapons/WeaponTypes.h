#pragma once

namespace vaylorn {

/// Makes weapons, their shots and other dangers known to scene and prefab files.
void RegisterWeaponTypes();

}  // namespace vaylorn
