#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Something that gets its place only after the scene has begun.
class IPlacedLater {
public:
    virtual ~IPlacedLater() = default;
    virtual bool IsPlaced() const = 0;
    virtual Transform& GetTransform() const = 0;
};

/// A layer that moves with the camera as if it were farther away.
class IDepthLayer {
public:
    virtual ~IDepthLayer() = default;
    /// Takes the place where it is as the one to move from.
    virtual void Refresh() = 0;

    static void RefreshAllBelow(const GameObject& root) {
        // Some are switched on only when the player comes near.
        for (const Ref<IDepthLayer>& layer : root.GetAllInChildren<IDepthLayer>(true)) layer->Refresh();
    }
};

/// Takes the place of something else, once, as soon as that has one; then the layers around it start from
/// there. Unless it is told otherwise, it follows what it stands below.
class TransformFollower final : public Component {
public:
    FIELDS(Component, _target, _root)

    void Follow(Ref<IPlacedLater> target, Ref<GameObject> root) {
        _target = std::move(target);
        _root = std::move(root);
    }

    void Start() override {
        if (!_target) _target = GetInParents<IPlacedLater>();
    }
    void Update() override {
        if (!_target || !_root || !_target->IsPlaced()) return;
        GetTransform().SetWorldPosition(_target->GetTransform().WorldPosition());
        GetTransform().SetWorldAngle(_target->GetTransform().WorldAngle());
        IDepthLayer::RefreshAllBelow(*_root);
        SetEnabled(false);
    }

private:
    Ref<IPlacedLater> _target;
    Ref<GameObject> _root;
};

}  // namespace vaylorn
