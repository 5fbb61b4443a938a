#pragma once

#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/ui/graphics/WorldText.h"
#include "state/IGameState.h"

namespace vaylorn {

/// Lets a text in the world grow while the player wants large text.
class ColliderTextSizeScaler final : public Component {
public:
    FIELDS(Component, LargeTextFactor, Collider)

    float LargeTextFactor = 1.5f;
    /// Optional. Always as large as the text.
    Ref<BoxCollider> Collider;

    void Awake() override { _size = Get<WorldText>()->Format.FontSize; }
    void OnEnable() override;
    void OnDisable() override { _changes.Dispose(); }

private:
    void Apply(bool isLarge) const;

    Service<IGameState> _state{this};
    float _size = 0;
    Subscription _changes;
};

/// Keeps the width that the camera shows, whatever the form of the screen.
class AspectFieldOfView final : public Component {
public:
    FIELDS(Component, _size)

    void Update() override;

private:
    /// Half of the width.
    float _size = 640;
};

}  // namespace vaylorn
