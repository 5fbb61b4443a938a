#pragma once

#include "chart/libraries/GamepadIconLibrary.h"
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "presentation/input/IInputDeviceService.h"
#include "state/IGameState.h"
#include "ui/UiViewBase.h"
#include "world/above/INoticePopup.h"

namespace vaylorn {

/// An action of the player's and the button or key that does it, on the device in use.
class PromptItemView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _glyph, _text, _icons)

    void Setup(const ActionPrompt& prompt);

private:
    void Refresh();

    Ref<Image> _glyph;
    Ref<Label> _text;
    Ref<GamepadIconLibrary> _icons;

    Service<IGameState> _state{this};
    Service<IInputDeviceService> _input{this};
    ActionPrompt _prompt;
};

/// Up to two prompts, and what it takes to follow them.
class PromptPairView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _motion, _first, _second, _entries, _unmet)

    void ShowPrompts(const std::vector<ActionPrompt>& prompts);
    void SetShown(bool isShown);
    /// What it takes is missing.
    void SetUnmet(bool isUnmet) { _unmet->SetActive(isUnmet); }
    Transform& EntryRoot() const { return _entries->GetTransform(); }
    void SetEntriesShown(bool areShown) { _entries->SetActive(areShown); }

private:
    Ref<Animator> _motion;
    Ref<PromptItemView> _first;
    Ref<PromptItemView> _second;
    Ref<GameObject> _entries;
    Ref<GameObject> _unmet;
};

}  // namespace vaylorn
