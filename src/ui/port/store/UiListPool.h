#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Deals items into rows of one length, which it adds as they are needed. The patterns of the row and of the
/// item are objects of the scene, and never shown themselves. What lies in the pattern of the row is the
/// empty place of an item.
class UiListPool final : public Component {
public:
    FIELDS(Component, _row, _item, _itemsPerRow)

    /// The next item, awake.
    GameObject& Next();
    template <class View>
    View& Next() {
        return *Next().Get<View>();
    }
    /// Makes rows until there are that many.
    void EnsureCount(size_t rows);
    void Reset();

    void Awake() override;

private:
    void AddRow();

    Ref<GameObject> _row;
    Ref<GameObject> _item;
    int32_t _itemsPerRow = 1;

    int32_t _count = 0;
    std::vector<Ref<GameObject>> _rows;
};

}  // namespace vaylorn
