#pragma once

// For the sources of this folder only.

#include "engine/base/Scratch.h"
#include "engine/render/Renderer.h"

namespace vaylorn {

/// Puts renderers in the order in which they cover one another. A sorting group takes part as one of them,
/// and what belongs to it is sorted among itself.
class DrawOrder {
public:
    DrawOrder();

    void Add(Renderer& renderer);
    void Draw(Painter& painter) { Draw(_items, painter); }

private:
    struct Item {
        int32_t Layer;
        int32_t Order;
        float Z;
        /// What is equal in all else is drawn as it was added.
        size_t Number;
        Renderer* Single = nullptr;
        std::vector<Item>* Members = nullptr;
    };
    struct Group {
        const GameObject* Object;
        const SortingGroup* Sorting;
        Scratch<Item> Members;
    };

    template <class Sorted>
    Item& AddItem(const Sorted& component, std::vector<Item>& list) const;
    /// That of the object's innermost group, which takes its own place with its first member.
    std::vector<Item>& ListFor(const Transform* transform);
    void Draw(std::vector<Item>& items, Painter& painter);

    Ref<SortingLayers> _layers;
    /// Sorted by their objects.
    Scratch<Group> _groups;
    /// What is outside of all groups.
    Scratch<Item> _items;
};

}  // namespace vaylorn
