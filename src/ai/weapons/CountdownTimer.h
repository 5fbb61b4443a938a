#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Something special that an agent can do now and then.
class CountdownTimer : public Component {
public:
    FIELDS(Component, Cooldown)

    /// Seconds.
    float Cooldown = 0;
    /// A deployed ability sets it to `Cooldown`.
    float CooldownLeft = 0;

    void Update() override;

    virtual void Prepare() = 0;
    virtual void Deploy(const Ref<Component>& owner) = 0;
    virtual void Deploy(const Ref<Component>& owner, const Transform& spawnPoint) = 0;
};

}  // namespace vaylorn
