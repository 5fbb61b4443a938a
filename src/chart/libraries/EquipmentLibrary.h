#pragma once

#include "chart/libraries/EquipmentItem.h"

namespace vaylorn {

/// All equipment that there is: prefabs with an `EquipmentItem`.
class EquipmentLibrary final : public Asset {
public:
    FIELDS(Asset, Items)

    std::vector<Ref<EquipmentItem>> Items;
};

class IEquipmentCatalog {
public:
    virtual ~IEquipmentCatalog() = default;

    /// In the order of the library.
    virtual const std::vector<Ref<EquipmentItem>>& All() = 0;
    /// By the id of its quality; empty when there is none.
    virtual Ref<EquipmentItem> Get(int32_t qualityId) = 0;
};

/// The items of the library, with their qualities. An item whose quality the content lacks is left out.
class EquipmentCatalog final : public IEquipmentCatalog {
public:
    EquipmentCatalog(const EquipmentLibrary& library, IQualityRepository& qualities);

    const std::vector<Ref<EquipmentItem>>& All() override { return _items; }
    Ref<EquipmentItem> Get(int32_t qualityId) override;

private:
    std::vector<Ref<EquipmentItem>> _items;
};

}  // namespace vaylorn
