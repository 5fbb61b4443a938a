#include "ui/port/store/UiListPool.h"

#include "engine/objects/World.h"

namespace vaylorn {

void UiListPool::Awake() {
    _item->SetActive(false);
    _row->SetActive(false);
}

GameObject& UiListPool::Next() {
    const size_t row = static_cast<size_t>(_count / _itemsPerRow);
    if (row >= _rows.size()) AddRow();
    GameObject& item = World::Get().Instantiate(*_item, _rows[row]->GetTransform());
    item.Name = "Item " + std::to_string(_count++);
    item.SetActive(true);
    return item;
}

void UiListPool::EnsureCount(size_t rows) {
    while (_rows.size() < rows) AddRow();
}

void UiListPool::AddRow() {
    GameObject& row = World::Get().Instantiate(*_row, _row->GetTransform().Parent());
    row.GetTransform().SetSiblingIndex(_rows.size() + 1);
    row.GetTransform().Child(0).Object().SetActive(false);
    _rows.emplace_back(row);
    row.SetActive(true);
}

void UiListPool::Reset() {
    _count = 0;
    for (const Ref<GameObject>& row : std::exchange(_rows, {})) World::Get().Destroy(row);
}

}  // namespace vaylorn
