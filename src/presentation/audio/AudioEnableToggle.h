#pragma once

#include "engine/physics/Collider.h"
#include "presentation/GameUtilities.h"
#include "presentation/ObjectTags.h"
#include "presentation/above/IMusicDirector.h"

namespace vaylorn {

/// Asks for its music when the player's vessel comes into its area.
class AudioEnableToggle final : public Component {
public:
    FIELDS(Component, Target)

    Ref<AudioClip> Target;

    void OnTriggerEnter(Collider& other) override {
        if (Target && GameUtilities::HasTag(other.Object(), tags::Player))
            _music->RequestTrack(Target, false);
    }

private:
    Service<IMusicDirector> _music{this};
};

}  // namespace vaylorn
