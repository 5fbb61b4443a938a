#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// What the player hears is heard from its object; of several, from the one that was enabled last.
class AudioListener : public Component {
public:
    FIELDS(Component)

    static Ref<AudioListener> Current();

    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace vaylorn
