#pragma once

#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/RawImage.h"
#include "state/IGameState.h"
#include "ui/UiViewBase.h"
#include "world/above/IEventScreen.h"
#include "world/above/IInputDeviceManager.h"

namespace vaylorn {

class HeldQualityViewModel;

/// A place for something that the captain wears or follows; a click begins its story.
class ActionSlotView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _icon, _button)

    void Setup(const HeldQualityViewModel& item, bool isDisabled);
    void Clear();

private:
    Ref<Image> _icon;
    Ref<Button> _button;

    Service<IEventScreen> _stories{this};
};

/// The captain: a picture, the way to the next level, and up to five things that have stories.
class ActionCardView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _portrait, _name, _level, _progress, _motion, _primaryButton, _secondaryButton, _slots,
           _click)

    /// The card keeps the picture.
    void Setup(std::unique_ptr<Texture> portrait, const std::string& name);
    /// `kind` counts from 0. They stand in the order in which they came.
    void AddAction(size_t kind, const HeldQualityViewModel& item, bool isDisabled);
    void RemoveAction(size_t kind);
    void SetProgress(int32_t current, int32_t maximum);
    /// How many levels wait for the captain to make something of them.
    void SetLevelState(int32_t pending, int32_t level);
    Button& PrimaryButton() const { return *_primaryButton; }
    Button& SecondaryButton() const { return *_secondaryButton; }

    void Awake() override;
    void OnEnable() override { ShowPending(); }

private:
    void ShowPending() { _motion->SetBool("Pending", _pending > 0); }
    void RefreshTooltip();

    Ref<RawImage> _portrait;
    Ref<Label> _name;
    Ref<Label> _level;
    Ref<Image> _progress;
    Ref<Animator> _motion;
    Ref<Button> _primaryButton;
    Ref<Button> _secondaryButton;
    std::vector<Ref<ActionSlotView>> _slots;
    Ref<AudioClip> _click;

    Service<IGameState> _state{this};
    Service<IInputDeviceManager> _devices{this};
    std::unique_ptr<Texture> _texture;
    std::string _captain;
    int32_t _current = 0;
    int32_t _maximum = 0;
    /// 0 while the captain has none, in the prologue.
    int32_t _shownLevel = 0;
    int32_t _pending = 0;
};

}  // namespace vaylorn
