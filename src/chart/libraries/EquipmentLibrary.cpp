#include "chart/libraries/EquipmentLibrary.h"

namespace vaylorn {

EquipmentCatalog::EquipmentCatalog(const EquipmentLibrary& library, IQualityRepository& qualities) {
    for (const Ref<EquipmentItem>& item : library.Items) {
        item->Quality = qualities.Get(item->QualityId);
        if (item->Quality) {
            _items.push_back(item);
        } else {
            Log::Warning(item->Describe() + " has no quality: " + std::to_string(item->QualityId));
        }
    }
}

Ref<EquipmentItem> EquipmentCatalog::Get(int32_t qualityId) {
    const auto found = std::find_if(_items.begin(), _items.end(),
                                    [&](const auto& item) { return item->QualityId == qualityId; });
    return found == _items.end() ? nullptr : *found;
}

}  // namespace vaylorn
