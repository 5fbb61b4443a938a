#pragma once

#include <functional>

#include "engine/audio/AudioClip.h"
#include "engine/objects/Component.h"

namespace vaylorn {

class WorldTextPopup;

/// Short texts at the vessel, while it sails.
class IMessageService {
public:
    virtual ~IMessageService() = default;
    /// At each start of the world.
    virtual void Initialise() = 0;
    /// One after another, each with its date unless they have it. Without a sound the usual one is heard.
    /// They go early once `holds` says no. Gives the popup of a text that is shown at once.
    virtual Ref<WorldTextPopup> Show(const std::vector<std::string>& lines, bool alreadyDated = false,
                                     const Ref<AudioClip>& sound = nullptr,
                                     const std::function<bool()>& holds = {}) = 0;
    virtual void Release() = 0;
};

}  // namespace vaylorn
