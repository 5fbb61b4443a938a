#pragma once

#include "engine/physics/Collider.h"
#include "engine/ui/graphics/WorldText.h"

namespace vaylorn {

class AgentController;
class IGameConfiguration;
class IGameState;

/// Tells developers, upright beside an agent, how it is and what it has in mind. It lies below its agent, and
/// says nothing until the developer menu asks for labels.
class AgentDebugLabel final : public Component {
public:
    FIELDS(Component, Shapes, _text)

    /// The label stands beside the middle of the last one; without any it stays where it is.
    std::vector<Ref<Collider>> Shapes;

    /// Gives the agent a label beside its own shapes.
    static void AddTo(AgentController& agent);

    void OnEnable() override;
    void LateUpdate() override;

private:
    std::string BuildText() const;

    Ref<WorldText> _text;

    Service<IGameState> _state{this};
    Service<IGameConfiguration> _configuration{this};
    Ref<AgentController> _agent;
    Vec3F _position;
};

}  // namespace vaylorn
