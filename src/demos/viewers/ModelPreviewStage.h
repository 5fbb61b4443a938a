#pragma once

#include "demos/widgets/ColorWheelPicker.h"

namespace vaylorn {

/// The lights of a model, which a colour wheel may set.
class ModelLights final : public Component {
public:
    FIELDS(Component, Lights)

    std::vector<Ref<Light>> Lights;
};

/// Shows one of three models by itself. A drag with the middle button turns it; the first kind also tips
/// over, the others rise and sink.
class ModelPreviewStage final : public Component {
public:
    FIELDS(Component, RotationSpeed, LiftSpeed, Models, ColourWheel)
    CALLS(Component, ShowKind0, ShowKind1, ShowKind2, ToggleAutoRotate)

    // For each ten pixels of a drag.
    float RotationSpeed = 15;
    float LiftSpeed = 0.3f;
    /// By kind.
    std::array<Ref<GameObject>, 3> Models;
    /// May be missing.
    Ref<ColorWheelPicker> ColourWheel;

    void SetKind(int32_t kind);
    void ShowKind0() { SetKind(0); }
    void ShowKind1() { SetKind(1); }
    void ShowKind2() { SetKind(2); }
    /// Whether the model goes round the stage by itself from now on.
    bool ToggleAutoRotate() { return _isAutoRotating = !_isAutoRotating; }
    Ref<GameObject> Shown() const { return _instance; }

    void Start() override { ShowKind0(); }
    void Update() override;

private:
    void Drag(Vec2F way) const;
    void GoRound() const;

    int32_t _kind = 0;
    Ref<GameObject> _instance;
    PointerHoverHelper::Claim _drag;
    bool _isAutoRotating = false;
};

/// The names that the labels among its grandchildren show.
class NamedEntryList final : public Component {
public:
    FIELDS(Component, Names)

    std::vector<std::string> Names;
};

/// Writes one name from the list of its grandparent into the label beside it.
class ListEntryNameLabel final : public Component {
public:
    FIELDS(Component, Index)

    int32_t Index = 0;

    void Start() override;
};

}  // namespace vaylorn
