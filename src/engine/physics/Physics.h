#pragma once

#include <initializer_list>
#include <limits>

#include "engine/base/Scratch.h"
#include "engine/objects/Prefab.h"
#include "engine/physics/Collider.h"

namespace vaylorn {

/// Where a ray or a moving circle first touches a collider; tests false for nothing.
struct CastHit {
    Ref<vaylorn::Collider> Collider;
    Vec2F Point;
    /// How far the ray or circle had come: 0 for a collider that it starts in.
    float Distance = 0;

    explicit operator bool() const { return bool(Collider); }
};

/// Asks which colliders are somewhere. They come in the order in which they were switched on, and what a ray
/// or a moving circle meets comes nearest first. Layers are bits.
class Physics {
public:
    static constexpr uint32_t AllLayers = 0xFFFFFFFF;
    static constexpr uint32_t UsualLayers = AllLayers & ~(1u << Layers::IgnoreRaycast);
    /// The bits of layers by their names; a name that no layer has adds none.
    static uint32_t LayersNamed(std::initializer_list<std::string_view> names);

    // These see the colliders as they are at this moment.

    using Colliders = Scratch<Ref<Collider>>;
    static Colliders OverlapPoint(Vec2F point, uint32_t layers = UsualLayers);
    static Colliders OverlapCircle(Vec2F centre, float radius, uint32_t layers = UsualLayers);
    static Colliders OverlapBox(Vec2F centre, Vec2F size, float angle = 0, uint32_t layers = UsualLayers);

    // Every agent casts in every frame. So casts see what has moved since the frame's first query where it
    // was then, which spares each of them a look at every collider there is.

    static constexpr float Endless = std::numeric_limits<float>::infinity();
    static CastHit Raycast(Vec2F from, Vec2F direction, float distance = Endless,
                           uint32_t layers = UsualLayers);
    static Scratch<CastHit> RaycastAll(Vec2F from, Vec2F direction, float distance = Endless,
                                       uint32_t layers = UsualLayers);
    /// The first hit that counts.
    static CastHit CircleCast(Vec2F from, float radius, Vec2F direction, float distance = Endless,
                              uint32_t layers = UsualLayers,
                              const std::function<bool(const CastHit&)>& counts = {});
    static Scratch<CastHit> CircleCastAll(Vec2F from, float radius, Vec2F direction, float distance = Endless,
                                          uint32_t layers = UsualLayers);

    /// Queries find triggers too, as they usually do, or leave them out while one of these lives.
    class TriggerScope {
    public:
        explicit TriggerScope(bool areFound);
        ~TriggerScope();
        TriggerScope(const TriggerScope&) = delete;
        TriggerScope& operator=(const TriggerScope&) = delete;

    private:
        bool _before;
    };
};

/// Makes the folder's components and assets known to files.
void RegisterPhysicsTypes();

}  // namespace vaylorn
