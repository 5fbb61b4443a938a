#include "chart/libraries/EquipmentLibrary.h"

namespace vaylorn {

const std::vector<Ref<EquipmentItem>>& EquipmentCatalog::All() {
    if (!_hasItems) FindItems();
    return _items;
}

void EquipmentCatalog::FindItems() {
    _items.clear();
    for (const Ref<EquipmentItem>& item : _library.Items) {
        item->Quality = _qualities.Get(item->QualityId);
        if (item->Quality) {
            _items.push_back(item);
        } else {
            Log::Warning(item->Describe() + " has no quality: " + std::to_string(item->QualityId));
        }
    }
    _hasItems = true;
}

Ref<EquipmentItem> EquipmentCatalog::Get(int32_t qualityId) {
    const std::vector<Ref<EquipmentItem>>& items = All();
    const auto found = std::find_if(items.begin(), items.end(),
                                    [&](const auto& item) { return item->QualityId == qualityId; });
    return found == items.end() ? nullptr : *found;
}

}  // namespace vaylorn
