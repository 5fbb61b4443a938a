#pragma once

#include "engine/input/Gamepads.h"
#include "engine/wiring/Service.h"
#include "presentation/input/IInputDeviceService.h"
#include "state/IGameSettings.h"
#include "state/IGameState.h"
#include "world/above/IInputDeviceManager.h"
#include "world/above/IMainUiView.h"
#include "world/above/IScreenStack.h"

namespace vaylorn {

class InputDeviceManager final : public Tracked, public IInputDeviceManager, public Wired {
public:
    InputDeviceManager(IGameState& gameState, IGameSettings& settings, IInputDeviceService& input);

    void ActivateGamepadMode(bool cursorOnly) override;
    void ActivateMouseMode() override;
    void DeactivateGamepadMode(bool keepFlag) override;
    void ResetControllerMaps(bool joystickOnly) override;

    bool HasSelection() const override { return _gameState.IsUsingGamepad || IsSteeredByKeys; }
    void SelectAndRemember(const Ref<GameObject>& object) override;
    void Select(const Ref<GameObject>& object) override;
    bool RestoreSelection() override;
    void Reselect() override;
    void RefreshSelection() override;
    void ClearSelection() override { Select(nullptr); }
    void ForgetSelection() override;
    void FollowSelection() override;
    void SelectFirstDefault() override { SelectDefault(FirstDefault); }
    void SelectSecondDefault() override { SelectDefault(SecondDefault); }
    void SelectThirdDefault() override { SelectDefault(ThirdDefault); }

    Vec2F GetMoveVector() const override;

    void LinkHorizontal(const Ref<Selectable>& left, const Ref<Selectable>& right) override;
    void LinkVertical(const Ref<Selectable>& upper, const Ref<Selectable>& lower) override;
    void LinkVerticalWithFallbacks(const Ref<Selectable>& upper, const Ref<Selectable>& upperFallback,
                                   const Ref<Selectable>& lower,
                                   const Ref<Selectable>& lowerFallback) override;

    void HandleBack() override;
    void InvokeOneShotAction() override;
    void InvokeRepeatAction() override;
    void ClearBackAction() override;

private:
    /// Makes single steps of an axis that is held.
    class Stepper {
    public:
        /// Whether this is a step, to the side where `value` points.
        bool Takes(float value);

    private:
        std::optional<Direction> _direction;
        double _next = 0;
    };

    void Remember(const Ref<GameObject>& object);
    void SelectDefault(const Ref<GameObject>& object);
    void OnInputAction(const InputActionEvent& event);
    void OnStep(Direction direction);
    void OnDisconnected(const Controller& controller);
    static std::string Describe(const Controller& controller, std::string_view what);
    void TellOf(const Controller& controller, std::string_view what) const;

    IGameState& _gameState;
    IGameSettings& _settings;
    Service<IScreenStack> _screens{this};
    Service<IMainUiView> _mainView{this};
    Ref<GameObject> _remembered;
    Stepper _tabs;
};

}  // namespace vaylorn
