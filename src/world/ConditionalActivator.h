#pragma once

#include "chart/libraries/SerializedRecords.h"
#include "engine/objects/GameObject.h"
#include "world/ICharacterProvider.h"

namespace vaylorn {

/// Objects that depend on who comes by.
struct ActivationGroup : Described {
    FIELDS(Described, Requirements, Activate, Deactivate)
    std::vector<SerializedQualityRequirement> Requirements;
    std::vector<Ref<GameObject>> Activate;
    std::vector<Ref<GameObject>> Deactivate;
};

/// Switches objects of a scene on and off by the qualities of the current character, group after group.
class ConditionalActivator final : public Component {
public:
    FIELDS(Component, StopAtFirst, Groups)

    /// After the first group whose requirements are met, no other one is looked at.
    bool StopAtFirst = false;
    std::vector<ActivationGroup> Groups;

    void Construct(ICharacterProvider& characters) { _characters = &characters; }
    void Start() override { Apply(); }
    void Apply();

private:
    ICharacterProvider* _characters = nullptr;
};

}  // namespace vaylorn
