#include "presentation/animation/ShipParallax.h"

namespace vaylorn {

void ShipParallax::Update() {
    _currentValue = Lerp(_currentValue, TargetValue, FollowSpeed * Time::Delta());
    const float offset = Lerp(MinOffset, MaxOffset, (_currentValue + 1) / 2);
    for (const Ref<Transform>& layer : Layers) {
        if (layer) layer->Position.X = offset;
    }
}

}  // namespace vaylorn
