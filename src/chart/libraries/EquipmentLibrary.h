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
    /// Asks for qualities only when it is asked for items: the title has to stand without any content.
    EquipmentCatalog(const EquipmentLibrary& library, IQualityRepository& qualities)
        : _library(library), _qualities(qualities) {}

    const std::vector<Ref<EquipmentItem>>& All() override;
    Ref<EquipmentItem> Get(int32_t qualityId) override;

private:
    void FindItems();

    const EquipmentLibrary& _library;
    IQualityRepository& _qualities;
    std::vector<Ref<EquipmentItem>> _items;
    bool _hasItems = false;
};

}  // namespace vaylorn
