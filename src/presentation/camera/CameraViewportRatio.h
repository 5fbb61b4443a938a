#pragma once

#include "engine/render/Camera.h"

namespace vaylorn {

/// Where a viewport stays when it shrinks.
enum class ViewportAnchor { Middle, Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight };
ENUM_NAMES(ViewportAnchor, Middle, Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight)

/// A camera whose viewport is kept in shape.
class CameraRatioEntry final : public Described {
public:
    FIELDS(Described, Camera, Anchor)

    CameraRatioEntry() = default;
    CameraRatioEntry(Ref<vaylorn::Camera> camera, Vec2F anchorPoint);

    Ref<vaylorn::Camera> Camera;
    ViewportAnchor Anchor = ViewportAnchor::Middle;
    /// The part of the free room that goes to the left and below, from 0 to 1. Another anchor than the known
    /// ones leaves it as it was set.
    Vec2F AnchorPoint = {0.5f, 0.5f};
    /// The viewport before it shrank.
    RectF RecordedRect;

    void RecordRect();
    void ApplyAnchor(ViewportAnchor anchor);
    /// Gives the camera the largest viewport inside the recorded one whose width is `shape` times its height.
    void FitToRatio(float shape);
};

/// Keeps the cameras at one ratio of width and height whatever the window's shape, with bars where that
/// leaves room.
class CameraViewportRatio final : public Component {
public:
    FIELDS(Component, Ratio, FitOnStart, FitEveryFrame, CreateBackgroundCamera, FindCamerasOnStart,
           BackgroundColour, Entries)

    Vec2F Ratio = {16, 9};
    bool FitOnStart = true;
    bool FitEveryFrame = true;
    bool CreateBackgroundCamera = true;
    /// All cameras there are then, instead of the configured ones.
    bool FindCamerasOnStart = true;
    Colour BackgroundColour = {0, 0, 0, 1};
    std::vector<CameraRatioEntry> Entries;
    /// Paints the bars.
    Ref<Camera> BackgroundCamera;

    /// Null when the camera has none.
    CameraRatioEntry* FindEntry(const Ref<Camera>& camera);
    void RemoveMissingCameras();
    std::vector<CameraRatioEntry> CollectSceneCameras() const;
    void ApplyAll();
    void SetAnchorPoint(const Ref<Camera>& camera, Vec2F point);

    void Start() override;
    void Update() override;

private:
    void MakeBackgroundCamera();
};

}  // namespace vaylorn
