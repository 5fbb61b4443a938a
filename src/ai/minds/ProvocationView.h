#pragma once

#include "engine/render/SpriteRenderer.h"

namespace vaylorn {

/// An arrow at the player's vessel that points to an agent, the redder the more the agent has against it.
class ProvocationView final : public Component {
public:
    FIELDS(Component, Arrow)

    Ref<SpriteRenderer> Arrow;

    /// Ends with either of them.
    void Follow(const Ref<Transform>& vessel, const Ref<Transform>& agent);
    /// 1 when the agent attacks; nothing is shown at 0.
    void SetFillValue(float value);
    void LateUpdate() override;

private:
    Ref<Transform> _vessel;
    Ref<Transform> _agent;
};

}  // namespace vaylorn
