#pragma once

#include "engine/base/Scratch.h"
#include "engine/objects/GameObject.h"
#include "engine/render/Instance.h"
#include "engine/render/Painter.h"

namespace vaylorn {

class Renderer;

/// Shows the part of the world around its object, on the screen or in a picture. Near and far don't matter:
/// the world is flat, and z only says what is in front.
class Camera : public Component {
public:
    FIELDS(Component, OrthographicSize, Viewport, Depth, Clears, Background, LayerMask, Target)

    /// Half of the height that it shows, in world units.
    float OrthographicSize = 360;
    /// Where on the screen or in the picture, in parts of its size from 0 to 1.
    RectF Viewport = {0, 0, 1, 1};
    /// Lower ones draw first; those that draw in a picture come before all that draw on the screen.
    int32_t Depth = 0;
    /// Fills the viewport with the background first.
    bool Clears = true;
    Colour Background = {0, 0, 0, 1};
    /// The layers of the objects that it shows, bit by bit.
    int32_t LayerMask = -1;
    /// The picture that it draws in; the screen when there is none.
    Ref<Texture> Target;

    /// The first active one whose object has the tag "MainCamera".
    static Ref<Camera> Main();
    /// All active ones.
    static Scratch<Ref<Camera>> InDrawOrder();

    /// The viewport in pixels of the screen or picture.
    RectF PixelArea() const;
    /// From a pixel of the screen or picture. Its z counts from the camera, in both directions.
    Vec3F ScreenToWorld(Vec3F point) const;
    Vec3F WorldToScreen(Vec3F point) const;
    bool Sees(const Renderer& renderer) const;

    /// Draws into its picture now, whose pixels can be read then.
    void Render();
    /// Draws with a painter of the screen or picture.
    void Draw(Painter& painter);

private:
    RectF PixelArea(Vec2F targetSize) const;
    Affine2F WorldToPixels(const RectF& pixels) const;

    Instance<Camera> _instance{*this};
};

/// A component beside a camera that gets what the camera has drawn before it is shown.
class CameraFilter {
public:
    virtual ~CameraFilter() = default;
    /// Asked before each frame. While none wants the picture, the camera saves the detour through it.
    virtual bool WantsPicture() const { return true; }
    virtual void OnCameraPicture(const Texture& picture) = 0;
};

}  // namespace vaylorn
