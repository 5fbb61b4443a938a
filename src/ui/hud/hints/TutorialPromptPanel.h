#pragma once

#include "engine/ui/CanvasGroup.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "ui/ButtonPromptBar.h"
#include "world/captain/GameEventHub.h"

namespace vaylorn {

/// Hangs below the vessel and tells a player with a gamepad how to open the quick menu, and then the chart.
/// Each is told until it was done once. Starts by itself, and goes when there is nothing left to tell.
class TutorialPromptPanel final : public Component {
public:
    FIELDS(Component, PromptBar, Group, FadeDelay, FadeInTime, DropBelowParent)

    Ref<ButtonPromptBar> PromptBar;
    Ref<CanvasGroup> Group;
    // In seconds of real time.
    float FadeDelay = 1;
    float FadeInTime = 0.1f;
    /// In units of the world.
    float DropBelowParent = 200;

    void Start() override;
    void LateUpdate() override;

private:
    enum class Step {
        /// The prologue explains everything else first.
        Waiting,
        QuickMenu,
        Chart,
        Done
    };

    Step CurrentStep() const;
    /// Ends the panel after the last step.
    void Evaluate();
    bool IsWanted() const;
    void ShowOrHide();
    void OnGateQuality(const CharacterQuality& entry);
    void OnQuickMenu(bool isOpen);
    void OnChart(bool isOpen);
    void FillPrompts();
    void Show();
    void SetVisible(bool isVisible) { Group->SetAlpha(isVisible ? 1 : 0); }
    Routine FadeIn();

    Service<IGameState> _state{this};
    Service<ICharacterProvider> _characters{this};
    Service<IQualityChangeSource> _changes{this};
    Service<IKnownQualities> _known{this};
    Step _step = Step::Waiting;
    RoutineHandle _fade;
};

}  // namespace vaylorn
