#pragma once

#include "chart/IGameConfiguration.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/ui/graphics/WorldText.h"

namespace vaylorn {

/// The label beside an agent that the vessel comes close to: its name, and a second line for some.
class DockingAnimatorDriver final : public Component {
public:
    FIELDS(Component, Animator, TitleLabel, SubtitleLabel, Target, ShapeA, ShapeB, ShapeC, HideSource)

    // What its animator knows: a switch, and states.
    static constexpr const char* Resting = "Resting";
    static constexpr const char* OneLineState = "OneLine";
    static constexpr const char* TwoLinesState = "TwoLines";
    static constexpr const char* UnavailableState = "Unavailable";

    Ref<vaylorn::Animator> Animator;
    Ref<WorldText> TitleLabel;
    Ref<WorldText> SubtitleLabel;
    /// The agent.
    Ref<Transform> Target;
    // Any of them may be missing; the label stands beside the last one.
    Ref<Collider> ShapeA;
    Ref<Collider> ShapeB;
    Ref<Collider> ShapeC;
    /// While its first switch is on, the title is hidden.
    Ref<Component> HideSource;

    /// The agent is far from the camera: the label stays where it is.
    bool OutOfRange = false;

    /// An empty subtitle leaves the old one.
    void SetLabels(const std::string& title, const std::string& subtitle);
    /// Shows the label for some time, in the way of agents that let the vessel dock, or not.
    void ShowBriefly(bool isAvailable);
    void Reset();

    void Awake() override;
    void OnEnable() override;
    void LateUpdate() override;

private:
    Routine Display();
    void ApplyPosition();

    Service<IGameConfiguration> _configuration{this};
    Vec3F _position;
    RoutineHandle _display;
};

}  // namespace vaylorn
