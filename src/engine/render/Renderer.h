#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/objects/GameObject.h"
#include "engine/render/Instance.h"
#include "engine/render/Material.h"

namespace vaylorn {

/// The names of the sorting layers from the farthest to the nearest: assets/sorting.json. What names none is
/// on "Default", which is the farthest one when the list leaves it out.
class SortingLayers final : public Asset {
public:
    FIELDS(Asset, Names)

    static constexpr const char* Default = "Default";

    std::vector<std::string> Names;

    int32_t IndexOf(const std::string& name) const;

private:
    mutable std::set<std::string> _unknown;
};

/// Base of everything that stands in the world and is seen. Cameras draw what overlaps their view: by sorting
/// layer, then by order, then the farther (by z) first; what is equal in all that, as it was made.
class Renderer : public Component {
public:
    FIELDS(Component, Materials, SortingLayer, SortingOrder)

    /// Drawn with each in turn; with a plain one when there is none.
    std::vector<Ref<Material>> Materials;
    /// Values for this renderer alone, which go before those of its materials.
    SurfaceValues Overrides;
    std::string SortingLayer;
    int32_t SortingOrder = 0;

    /// A copy of the material for this renderer alone, made when it is first asked for.
    Material& OwnMaterial(size_t index = 0);

    /// What it covers in the world.
    virtual RectF Bounds() const = 0;
    /// Positions for the painter are those of the world.
    virtual void Draw(Painter& painter) = 0;
    /// Whether a camera shows it, or would if there were a screen.
    bool IsSeen() const;

protected:
    /// Triangles in the world, with the materials and the light that falls there.
    void Paint(Painter& painter, const Texture* texture, std::span<const Vertex> vertices,
               std::span<const int32_t> indices) const;

private:
    std::vector<std::unique_ptr<Material>> _ownMaterials;
    Instance<Renderer> _instance{*this};
};

/// The renderers on the object and below are drawn together, in the place of one with this layer and order.
class SortingGroup : public Component {
public:
    FIELDS(Component, SortingLayer, SortingOrder)

    std::string SortingLayer;
    int32_t SortingOrder = 0;

private:
    Instance<SortingGroup> _instance{*this};
};

}  // namespace vaylorn
