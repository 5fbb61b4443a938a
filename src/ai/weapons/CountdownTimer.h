#pragma once

#include "ai/minds/AiMeasure.h"

namespace vaylorn {

/// Something special that an agent can do now and then.
class CountdownTimer : public Component {
public:
    FIELDS(Component, Measures, Cooldown)

    /// When the agent can do it.
    std::vector<AiMeasure> Measures;
    /// Seconds.
    float Cooldown = 0;
    /// A deployed ability sets it to `Cooldown`.
    float CooldownLeft = 0;

    void Awake() override { Prepare(); }
    void Update() override;
    bool CanActivate(AiMeasureContext& context) const;

    virtual void Prepare() = 0;
    virtual void Deploy(const Ref<Component>& owner) = 0;
    virtual void Deploy(const Ref<Component>& owner, const Transform& spawnPoint) = 0;
};

}  // namespace vaylorn
