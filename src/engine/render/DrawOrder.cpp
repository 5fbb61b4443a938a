#include "engine/render/DrawOrder.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace vaylorn {

int32_t SortingLayers::IndexOf(const std::string& name) const {
    const auto found = std::find(Names.begin(), Names.end(), name.empty() ? Default : name);
    if (found != Names.end()) return static_cast<int32_t>(found - Names.begin());
    if (name.empty() || name == Default) return -1;
    if (_unknown.insert(name).second) Log::Warning("there is no sorting layer \"" + name + "\"");
    return IndexOf(Default);
}

DrawOrder::DrawOrder() : _layers(Assets::Find<SortingLayers>("sorting")) {
    for (const SortingGroup* const group : Instance<SortingGroup>::All()) {
        if (group->IsActiveAndEnabled()) _groups.emplace(&group->Object(), group);
    }
}

void DrawOrder::Add(Renderer& renderer) {
    Item item = ItemFor(renderer);
    item.Single = &renderer;
    ListOf(GroupOf(&renderer.GetTransform())).push_back(item);
}

template <class Sorted>
DrawOrder::Item DrawOrder::ItemFor(const Sorted& component) const {
    return {_layers ? _layers->IndexOf(component.SortingLayer) : 0, component.SortingOrder,
            component.GetTransform().WorldPosition().Z, nullptr, nullptr};
}

const SortingGroup* DrawOrder::GroupOf(const Transform* transform) const {
    for (; transform && !_groups.empty(); transform = transform->Parent().TryGet()) {
        const auto found = _groups.find(&transform->Object());
        if (found != _groups.end()) return found->second;
    }
    return nullptr;
}

std::vector<DrawOrder::Item>& DrawOrder::ListOf(const SortingGroup* group) {
    const auto [list, isNew] = _lists.try_emplace(group);
    if (isNew && group) {
        Item item = ItemFor(*group);
        item.Group = group;
        ListOf(GroupOf(group->GetTransform().Parent().TryGet())).push_back(item);
    }
    return list->second;
}

void DrawOrder::Draw(std::vector<Item>& items, Painter& painter) {
    std::stable_sort(items.begin(), items.end(), [](const Item& a, const Item& b) {
        return std::tie(a.Layer, a.Order, b.Z) < std::tie(b.Layer, b.Order, a.Z);
    });
    for (const Item& item : items) {
        if (item.Group) {
            Draw(_lists[item.Group], painter);
        } else {
            Guarded([&] { return item.Single->Describe(); }, [&] { item.Single->Draw(painter); });
        }
    }
}

}  // namespace vaylorn
