#pragma once

#include "ai/agents/AgentController.h"
#include "presentation/ObjectTags.h"

namespace vaylorn {

/// On a trigger below an agent: tells the agent whom it rams.
class TagFilter final : public Component {
public:
    FIELDS(Component)

    void OnTriggerEnter(Collider& other) override {
        const Ref<AgentController> agent = GetInParents<AgentController>();
        const std::string& tag = other.Object().Tag;
        if (agent && agent->InRamTactic && (tag == tags::Agent || tag == tags::Player))
            agent->OnContact(other);
    }
};

}  // namespace vaylorn
