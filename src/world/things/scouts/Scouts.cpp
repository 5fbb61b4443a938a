#include "world/things/scouts/Scouts.h"

namespace vaylorn {

Ref<Scout> ScoutLibrary::Find(int32_t qualityId) const {
    const auto found = std::find_if(Scouts.begin(), Scouts.end(),
                                    [&](const Ref<Scout>& scout) { return scout->QualityId == qualityId; });
    return found == Scouts.end() ? nullptr : *found;
}

}  // namespace vaylorn
