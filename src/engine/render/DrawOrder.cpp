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
        if (group->IsActiveAndEnabled()) _groups.push_back({&group->Object(), group, {}});
    }
    std::ranges::sort(_groups, {}, &Group::Object);
}

void DrawOrder::Add(Renderer& renderer) {
    AddItem(renderer, ListFor(&renderer.GetTransform())).Single = &renderer;
}

template <class Sorted>
DrawOrder::Item& DrawOrder::AddItem(const Sorted& component, std::vector<Item>& list) const {
    list.push_back({_layers ? _layers->IndexOf(component.SortingLayer) : 0, component.SortingOrder,
                    component.GetTransform().WorldPosition().Z, list.size()});
    return list.back();
}

std::vector<DrawOrder::Item>& DrawOrder::ListFor(const Transform* transform) {
    for (; transform && !_groups.empty(); transform = transform->Parent().TryGet()) {
        const auto group = std::ranges::lower_bound(_groups, &transform->Object(), {}, &Group::Object);
        if (group == _groups.end() || group->Object != &transform->Object()) continue;
        if (group->Members.empty()) {
            AddItem(*group->Sorting, ListFor(transform->Parent().TryGet())).Members = &group->Members;
        }
        return group->Members;
    }
    return _items;
}

void DrawOrder::Draw(std::vector<Item>& items, Painter& painter) {
    std::ranges::sort(items, [](const Item& a, const Item& b) {
        return std::tie(a.Layer, a.Order, b.Z, a.Number) < std::tie(b.Layer, b.Order, a.Z, b.Number);
    });
    for (const Item& item : items) {
        if (item.Members) {
            Draw(*item.Members, painter);
        } else {
            Guarded([&] { return item.Single->Describe(); }, [&] { item.Single->Draw(painter); });
        }
    }
}

}  // namespace vaylorn
