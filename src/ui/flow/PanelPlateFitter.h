#pragma once

#include "engine/ui/RectTransform.h"
#include "state/IGameState.h"

namespace vaylorn {

/// Draws up the main panel's lower edge to where its screen ends, so that a short story hides little of the
/// sea.
class PanelPlateFitter final : public Component {
public:
    FIELDS(Component, Views, Plates, LeastHeightInPort, Rate)

    /// Holds the screens.
    Ref<RectTransform> Views;
    std::vector<Ref<RectTransform>> Plates;
    /// There the harbour's tabs hang on the panel's side.
    float LeastHeightInPort = 0;
    /// How quickly the edge follows.
    float Rate = 16;

    void LateUpdate() override;

private:
    Service<IGameState> _state{this};
    float _lift = 0;
    bool _wasEmpty = true;
};

}  // namespace vaylorn
