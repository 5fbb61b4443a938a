#pragma once

// For the sources of this folder only.

#include <unordered_map>
#include <vector>

#include "engine/render/Renderer.h"

namespace vaylorn {

/// Puts renderers in the order in which they cover one another. A sorting group takes part as one of them,
/// and what belongs to it is sorted among itself.
class DrawOrder {
public:
    DrawOrder();

    void Add(Renderer& renderer);
    void Draw(Painter& painter) { Draw(_lists[nullptr], painter); }

private:
    struct Item {
        int32_t Layer;
        int32_t Order;
        float Z;
        Renderer* Single;
        const SortingGroup* Group;
    };

    template <class Sorted>
    Item ItemFor(const Sorted& component) const;
    /// The innermost group of the object; null outside of all.
    const SortingGroup* GroupOf(const Transform* transform) const;
    std::vector<Item>& ListOf(const SortingGroup* group);
    void Draw(std::vector<Item>& items, Painter& painter);

    Ref<SortingLayers> _layers;
    std::unordered_map<const GameObject*, const SortingGroup*> _groups;
    std::unordered_map<const SortingGroup*, std::vector<Item>> _lists;
};

}  // namespace vaylorn
