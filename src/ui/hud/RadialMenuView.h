#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "rules/KnownQualities.h"
#include "ui/ButtonPromptBar.h"
#include "ui/UiViewBase.h"
#include "ui/hud/HudScreens.h"
#include "ui/hud/hints/DialogPanelView.h"
#include "world/captain/GameEventHub.h"

namespace vaylorn {

/// What an entry of the quick menu opens, or closes when it is open.
enum class RadialEntryKind { Outfitting, Character, Journal, Promotions, Hold };
ENUM_NAMES(RadialEntryKind, Outfitting, Character, Journal, Promotions, Hold)

struct RadialMenuEntry : Described {
    FIELDS(Described, Kind, Label, Icon)

    RadialEntryKind Kind = RadialEntryKind::Journal;
    std::string Label;
    Ref<Sprite> Icon;
};

/// One entry of the quick menu. Its plate moves outwards while it is pointed at.
class RadialMenuEntryView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _plate, _content, _icon, _label, _badge, _attention, UnselectedRadius, SelectedRadius,
           NormalTint, SelectedTint, DisabledTint, DisabledAlpha)

    float UnselectedRadius = 54;
    float SelectedRadius = 80;
    Colour NormalTint;
    Colour SelectedTint;
    Colour DisabledTint = {0.75f, 0.75f, 0.75f, 1};
    float DisabledAlpha = 0.25f;

    /// `angle` is its place on the ring, clockwise from the top.
    void Setup(const RadialMenuEntry& entry, float angle);
    RadialEntryKind Kind() const { return _kind; }
    bool IsUsable() const { return _isUsable; }
    void SetUsable(bool isUsable);
    void SetBadge(bool isShown) { _badge->SetActive(isShown); }
    void SetAttention(bool isOn) { _attention->SetBool("Pending", isOn); }
    /// `step` is the part of the way outwards that it goes in this frame, or back inwards.
    void Highlight(bool isSelected, float step);

private:
    Ref<Image> _plate;
    Ref<CanvasGroup> _content;
    Ref<Image> _icon;
    Ref<Label> _label;
    Ref<GameObject> _badge;
    Ref<Animator> _attention;

    RadialEntryKind _kind = RadialEntryKind::Journal;
    bool _isUsable = true;
    float _progress = 0;
};

/// The gamepad's quick menu: a ring of entries that the right stick points at, and beside it the hints that
/// were shown. The game stands still while it is open. It takes its input itself, because all other input is
/// off then.
class RadialMenuView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _root, _ring, _selector, _prompts, _sidePanel, SelectorTravel, HighlightTime,
           FadeInTime, TimeRestoreTime, DeadZone, TriggerThreshold, Entries)

    /// How far the selector follows the stick.
    float SelectorTravel = 40;
    // In seconds of real time.
    float HighlightTime = 0.1f;
    float FadeInTime = 0.1f;
    float TimeRestoreTime = 0.1f;

    float DeadZone = 0.25f;
    /// From here on a trigger chooses.
    float TriggerThreshold = 0.7f;
    /// Clockwise; the first one is just to the right of the top.
    std::vector<RadialMenuEntry> Entries;

    void Start() override;
    void Update() override;
    void Unbind() override;

private:
    bool IsOpen() const { return _root->IsActive(); }
    bool CanUseMenu() const;
    void BuildEntries();
    void Open();
    /// Time comes back at once, or gently.
    void CloseMenu(bool isGentle);
    void RestoreTime();
    void BringToFront(bool isInFront);

    void UpdateStick();
    void UpdateHighlights();
    bool TryCommit();
    void Run(RadialEntryKind kind);
    void HandleClosing();

    bool CanOpen(RadialEntryKind kind) const;
    void RefreshEntries();
    void SetSidePanelVisible(bool isVisible);
    /// Moves the ring into the middle of what the hints leave free.
    void MakeRoom();
    void ShowPrompts();
    bool HasHints() const;

    /// Everything that only shows while the menu is open.
    Ref<GameObject> _root;
    Ref<CanvasGroup> _ring;
    Ref<RectTransform> _selector;
    Ref<ButtonPromptBar> _prompts;
    Ref<DialogPanelView> _sidePanel;

    Service<HudScreens> _screens{this};
    Service<IQualityChangeSource> _changes{this};
    Service<ICharacterProvider> _characters{this};
    Service<IGameState> _state{this};
    Service<IInputDeviceService> _input{this};
    Service<IInputDeviceManager> _devices{this};
    Service<IScreenStack> _stack{this};
    Service<IMainUiView> _mainView{this};
    Service<IKnownQualities> _known{this};

    std::vector<Ref<RadialMenuEntryView>> _entries;
    std::optional<size_t> _selected;
    bool _isStickAtRest = true;
    /// How far the trigger that chooses was pulled in the last frame.
    float _pull = 0;
    /// The pace that the menu gave the game last, while it brings it back.
    std::optional<float> _restoredScale;
    // How it was when the menu opened.
    bool _wasFrozen = false;
    bool _wasScreenOpen = false;
    Ref<GameObject> _previousSelection;
    std::array<size_t, 2> _layerPlaces{};
};

}  // namespace vaylorn
