#pragma once

#include "engine/objects/Prefab.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

namespace vaylorn {

/// Gives the surface beside it, as its main texture, what the camera sees without it: water, glass. Turning
/// the picture over is up to the surface's mesh. All surfaces that one camera sees share one picture, drawn
/// once a frame.
class PlanarReflectionRenderer final : public Component {
public:
    FIELDS(Component, Layer, TextureWidth, TextureHeight, CullingMask)

    /// The object goes there.
    int32_t Layer = Layers::IgnoreRaycast;
    int32_t TextureWidth = 1024;
    int32_t TextureHeight = 1024;
    /// The layers in the picture; below 0 for those of the camera but the object's own.
    int32_t CullingMask = -1;

    // For all surfaces; pictures that there are keep their size.
    static void SetTextureWidth(int32_t width);
    static void SetTextureHeight(int32_t height);

    /// The hidden one that draws the picture for a camera; empty when there is none.
    static Ref<Camera> FindReflectionCamera(const Ref<Camera>& camera);
    /// Ends all hidden cameras and their pictures; surfaces that are still seen make new ones.
    static void Cleanup();

    void OnEnable() override;
    void Start() override { Object().Layer = Layer; }
    void Update() override;
    void OnDisable() override;

private:
    struct Reflection;

    static std::vector<Reflection>& Reflections();
    Reflection& ReflectionFor(Camera& camera) const;
    void ShowReflection(Camera& camera) const;

    Ref<Renderer> _surface;
    Subscription _cameras;
};

}  // namespace vaylorn
