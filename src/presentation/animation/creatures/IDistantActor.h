#pragma once

namespace vaylorn {

/// Somebody who rests while the player is far away.
class IDistantActor {
public:
    virtual ~IDistantActor() = default;
    virtual bool IsFarFromCamera() const = 0;
};

}  // namespace vaylorn
