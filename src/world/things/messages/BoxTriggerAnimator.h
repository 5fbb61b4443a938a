#pragma once

#include "chart/IGameConfiguration.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/ui/graphics/WorldText.h"
#include "state/IGameState.h"
#include "world/RandomNamePicker.h"

namespace vaylorn {

/// A name that appears beside something when the vessel comes near, once. It stays upright whatever it is on.
class BoxTriggerAnimator final : public Component {
public:
    /// After what carries it has moved.
    static constexpr int UpdateOrder = 100;
    FIELDS(Component, Animator, Box, Label, UseConfiguredText)

    /// Plays "Appear"; the flag "Resting" ends it.
    Ref<vaylorn::Animator> Animator;
    /// As large as the text.
    Ref<BoxCollider> Box;
    Ref<WorldText> Label;
    /// The one of the configuration in place of a name that nobody else has.
    bool UseConfiguredText = false;

    void Start() override;
    void LateUpdate() override { GetTransform().SetWorldAngle(0); }
    void OnDestroy() override;
    void OnTriggerEnter(Collider& other) override;

private:
    Routine Appear();

    Service<IRandomNamePicker> _names{this};
    Service<IRandomSource> _random{this};
    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _state{this};
    std::string _text;
    /// Which names the text is one of; 0 for none.
    int32_t _nameKind = 0;
    bool _wasTriggered = false;
};

}  // namespace vaylorn
