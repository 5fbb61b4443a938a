#include "ai/agents/AgentDebugLabel.h"

#include "ai/agents/AgentController.h"
#include "ai/minds/WrathProvocationManager.h"
#include "chart/IGameConfiguration.h"
#include "engine/base/Text.h"
#include "engine/objects/World.h"
#include "state/IGameState.h"

namespace vaylorn {

namespace {

constexpr Vec2F debugLabelOffset = {50, 0};

/// The name of its file, without the word that the line begins with.
std::string DebugNameOf(const Ref<Asset>& state, std::string_view kind) {
    if (!state) return "none";
    const std::string& path = state->Path();
    return ReplaceAll(path.substr(path.rfind('/') + 1), kind, "");
}

}  // namespace

void AgentDebugLabel::AddTo(AgentController& agent) {
    const Ref<AgentDebugLabel> prefab = Assets::Load<AgentDebugLabel>("prefabs/agents/DebugLabel");
    World::Get().Instantiate(prefab, agent.GetTransform()).Shapes = agent.Object().GetAll<Collider>();
}

void AgentDebugLabel::OnEnable() {
    _agent = GetInParents<AgentController>();
    _position = GetTransform().WorldPosition();
    _text->Text.clear();
    if (!_configuration->DebugMode) Object().SetActive(false);
}

void AgentDebugLabel::LateUpdate() {
    if (!_state->AreAgentLabelsShown || !_agent) return _text->Text.clear();
    for (const Ref<Collider>& shape : Shapes) {
        if (!shape) continue;
        _position = _agent->GetTransform().WorldPosition() + Vec3F(shape->Offset + debugLabelOffset);
    }
    _text->Text = BuildText();
    GetTransform().SetWorldPosition(_position);
    GetTransform().SetWorldAngle(0);
}

std::string AgentDebugLabel::BuildText() const {
    return "Health: " + std::to_string(_agent->GetPercent()) +
           "%\nWrath: " + ToText(_agent->GetConfiguredCompanion().GetPlayerProvocation(), 0) +
           "\nTactic: " + DebugNameOf(_agent->CurrentTactic, "Tactic") +
           "\nPassion: " + DebugNameOf(_agent->CurrentPassion, "Passion");
}

}  // namespace vaylorn
