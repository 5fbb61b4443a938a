#pragma once

#include "chart/IGameConfiguration.h"
#include "engine/render/Camera.h"
#include "engine/ui/graphics/RawImage.h"
#include "state/IGameState.h"

namespace vaylorn {

class ChartMarkerView;

/// The eye over the chart: a camera whose picture the chart screen shows. It stays inside one region, and
/// finds the mark that the player points at. All of it runs on real time, for the game stands still.
class ChartView final : public Component {
public:
    FIELDS(Component, _chartImage, _crosshair, _zoomLerpSpeed, _zoomStep, _scrollZoomStep, _dragSpeed,
           _padPanSpeed, _dragZoomOffset, _padPanZoomBias, _dragThreshold)

    /// From as far away as it can be, over the focus or else the centre.
    void FrameRegion(Vec2F centre, float radius, std::optional<Vec2F> focus,
                     std::vector<Ref<ChartMarkerView>> markers);

    /// Units of the chart to a pixel of a picture that is 720 pixels high.
    float Zoom() const { return _zoom; }
    float ZoomFraction() const { return ZoomFraction(_zoom); }
    void ZoomIn() { StepZoom(-_zoomStep); }
    void ZoomOut() { StepZoom(_zoomStep); }
    void SaveZoom() { _savedZoom = _zoom; }
    /// Back to the saved zoom. Keys that are held now don't move the view until they were let go.
    void ResetZoom();
    /// At once so far away that the point is in view, if it isn't.
    void ZoomOutTo(Vec2F point);
    /// For the moment only: it moves back to where the player wanted it.
    void SetZoom(float zoom);

    /// In pixels of the screen: the mouse, or the middle for those who steer with a gamepad or with keys.
    Vec2F Pointer() const;
    Vec3F WorldToScreenPoint(Vec3F point) const;
    void ReleaseRenderTarget() { _picture = nullptr; }

    void Update() override;
    void OnDisable() override { Hover(nullptr); }

private:
    /// Again when the window has got another size.
    void FitPicture();
    /// In pixels of the screen.
    RectF PictureArea() const;
    bool PointsWithMiddle() const;
    float ZoomFraction(float zoom) const;
    /// It is over the chart's screen, and nothing lies in between.
    bool HasMouse() const;
    void StepZoom(float step);
    void PadPan();
    Vec2F KeyPan();
    void MouseDrag();
    void MoveTo(Vec2F position);
    Ref<ChartMarkerView> FindPointedMarker() const;
    void Hover(const Ref<ChartMarkerView>& marker);

    Ref<RawImage> _chartImage;
    /// In the middle, while that is what points.
    Ref<GameObject> _crosshair;
    float _zoomLerpSpeed = 3;
    float _zoomStep = 1;
    float _scrollZoomStep = 0.5f;
    float _dragSpeed = 1.25f;
    /// Units of the chart in a second, at a zoom of 1.
    float _padPanSpeed = 1200;
    float _dragZoomOffset = 0.5f;
    float _padPanZoomBias = 0.5f;
    /// In pixels.
    float _dragThreshold = 5;

    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _state{this};
    Ref<Camera> _camera;
    std::unique_ptr<Texture> _picture;
    Vec2F _screenSize;
    float _zoom = 1;
    float _targetZoom = 1;
    float _savedZoom = 1;
    /// Until another region is shown: what the chart had to show may have taken it out beyond the usual.
    float _farthestZoom = 1;
    struct Drag {
        Vec2F StartPointer;
        Vec2F StartPosition;
        bool IsMoving = false;
    };
    std::optional<Drag> _drag;
    bool _isKeyPanArmed = false;
    /// Since the chart was opened.
    bool _wasSteered = false;
    Vec2F _keyPanVelocity;
    std::vector<Ref<ChartMarkerView>> _markers;
    Ref<ChartMarkerView> _hovered;
    Vec2F _panCentre;
    float _panRadius = 0;
};

}  // namespace vaylorn
