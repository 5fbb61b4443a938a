#pragma once

#include "engine/render/SpriteRenderer.h"

namespace vaylorn {

/// A row of pictures without end: what leaves it on one side comes in on the other.
class ScrollingTileStrip final : public Component {
public:
    FIELDS(Component, Tiles, Anchor)
    CALLS(Component, Relayout)

    /// From left to right.
    std::vector<Ref<SpriteRenderer>> Tiles;
    /// The part of the row that lies left of the object.
    float Anchor = 0;

    /// The row, moved that far to the right in the parent's units.
    void Layout(float offset);
    void Relayout() { Layout(0); }
    /// In the strip's own units.
    float CurrentOffset() const { return _offset; }

    void Start() override { Relayout(); }

private:
    float _offset = 0;
};

/// Moves the strip beside it by a part of the way that the camera goes.
class CameraRelativeBackground final : public Component {
public:
    FIELDS(Component, CameraTransform, HorizontalFactor, VerticalFactor)

    /// Left out, the main camera's.
    Ref<Transform> CameraTransform;
    float HorizontalFactor = 0;
    float VerticalFactor = 0;

    void Awake() override { _strip = Get<ScrollingTileStrip>(); }
    void Start() override;
    void Update() override;

private:
    Ref<ScrollingTileStrip> _strip;
};

}  // namespace vaylorn
