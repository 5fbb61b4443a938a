#pragma once

#include "engine/ui/CanvasGroup.h"
#include "state/IGameState.h"

namespace vaylorn {

/// Covers the whole screen and shows it again, in real time. Of fades that overlap the darkest one is seen,
/// and the game counts as fading until the last one ends and the screen is clear.
class ScreenFader final : public Component {
public:
    FIELDS(Component, _group)

    void FadeOutAndIn(float seconds, std::function<void()> covered);
    /// The screen stays covered.
    void FadeOut(float seconds, std::function<void()> covered);
    void FadeIn(float seconds, std::function<void()> cleared);
    /// Between `FadeOut` and whatever clears the screen again.
    bool IsCovered() const { return _isCovered; }

    void OnDestroy() override;

private:
    class Fade;
    enum class Way { Out, In, OutAndIn };

    Routine Run(Way way, float seconds, std::function<void()> action);
    void Show();

    Ref<CanvasGroup> _group;
    Service<IGameState> _state{this};
    /// How dark each running fade wants the screen.
    std::map<int32_t, float> _fades;
    int32_t _lastFade = 0;
    /// Fades on their way to black, or from a black that nobody has seen behind yet, hold the pointer.
    int32_t _holds = 0;
    /// Fades on their way to black.
    int32_t _darkening = 0;
    bool _isCovered = false;
};

}  // namespace vaylorn
