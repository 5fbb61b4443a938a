#pragma once

#include "engine/objects/World.h"

namespace vaylorn {

/// Shows or hides one object from wherever the game is. The first one lives until the game ends.
class PersistentToggle final : public Component {
public:
    FIELDS(Component, Target, InitiallyVisible)

    Ref<GameObject> Target;
    bool InitiallyVisible = true;
    bool Visible = false;

    void SetVisible(bool visible) {
        if (Target) Target->SetActive(visible);
        Visible = visible;
    }

    void Awake() override {
        static Ref<PersistentToggle> instance;
        if (instance && instance != this) return World::Get().Destroy(*this);
        instance = *this;
        World::Get().KeepAcrossScenes(Object());
        // Woken even when it is to be hidden.
        if (Target) Target->SetActive(true);
        SetVisible(InitiallyVisible);
    }
};

}  // namespace vaylorn
