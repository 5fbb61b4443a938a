#include "ui/creation/SlotKindIconSet.h"

#include "content/CategoryCodes.h"

namespace vaylorn {

Ref<Transform> SlotKindIconSet::GetPlace(int32_t kind, int32_t number) const {
    if (kind == Categories::LightWeapon || kind == Categories::HeavyWeapon) {
        const size_t index = static_cast<size_t>(number) - 1;
        return index < _mounts.size() ? _mounts[index] : nullptr;
    }
    const auto place = _places.find(kind);
    return number == 1 && place != _places.end() ? place->second : nullptr;
}

}  // namespace vaylorn
