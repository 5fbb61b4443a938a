#include "ui/widgets/items/SlotKindIconSet.h"

namespace vaylorn {

namespace {

constexpr int32_t lightMount = 70007, heavyMount = 70008;

}  // namespace

Ref<Transform> SlotKindIconSet::GetPlace(int32_t kind, int32_t number) const {
    if (kind == lightMount || kind == heavyMount) {
        const size_t index = static_cast<size_t>(number) - 1;
        return index < _mounts.size() ? _mounts[index] : nullptr;
    }
    const auto place = _places.find(kind);
    return number == 1 && place != _places.end() ? place->second : nullptr;
}

}  // namespace vaylorn
