#pragma once

#include "engine/ui/graphics/Label.h"
#include "state/IGameState.h"

namespace vaylorn {

/// Lets the text beside it grow while the player wants large text.
class TextSizeScaler final : public Component {
public:
    FIELDS(Component, LargeTextFactor, ExtraFactor)

    float LargeTextFactor = 1.5f;
    /// For the usual size too.
    float ExtraFactor = 1;

    void Awake() override;

private:
    void Apply(bool isLarge) const;

    Service<IGameState> _gameState{this};
    Ref<Label> _text;
    float _size = 0;
    bool _hasAutoSize = false;
};

}  // namespace vaylorn
