#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

/// Which button a prompt shows, after what it is mostly for; the texts say what it does on each screen.
enum class PromptKind {
    Move = 0,
    RadialChoice = 1,
    Options = 2,
    TutorialStep = 3,
    PreviousTab = 9,
    NextTab = 10,
    SwapPanels = 11,
    RadialSelect = 12,
    SecondAction = 13,
    Back = 14,
    OtherSection = 15,
    Choose = 16,
    NextTutorialStep = 17,
    PortMenu = 18
};
ENUM_NAMES(PromptKind, Move, RadialChoice, Options, TutorialStep, PreviousTab, NextTab, SwapPanels,
           RadialSelect, SecondAction, Back, OtherSection, Choose, NextTutorialStep, PortMenu)

enum class PromptState { Enabled, Disabled, Hidden };

constexpr PromptState StateOf(bool isReady) { return isReady ? PromptState::Enabled : PromptState::Disabled; }

/// What the buttons look like: that of the prompt's action, as the player has it, or else a picture that
/// stays.
class PromptIcons final : public Asset {
public:
    FIELDS(Asset, Actions, Icons)

    std::map<PromptKind, int32_t> Actions;
    std::map<PromptKind, Ref<Sprite>> Icons;
};

/// A row of buttons to press, each with what it does. A screen hides all prompts, shows its own in their
/// order and then rebuilds the layout. Operations on a prompt that is not shown, or that change nothing,
/// answer false.
class ButtonPromptBar final : public Component {
public:
    FIELDS(Component, _template, _enabledColour, _disabledColour, _icons, _group)
    using NeededTransform = RectTransform;

    /// False when it is shown already; then its text and state stay.
    bool Show(PromptKind kind, std::string_view text, PromptState state = PromptState::Enabled);
    /// The state follows the condition, which is asked in each frame.
    bool Show(PromptKind kind, std::string_view text, std::function<bool()> isReady);
    bool Hide(PromptKind kind);
    bool HideAll();
    bool SetState(PromptKind kind, PromptState state);
    /// Hidden also when it is not shown.
    PromptState GetState(PromptKind kind) const;
    /// Also when its state is hidden.
    bool IsShown(PromptKind kind) const { return _shown.contains(kind); }
    bool SetText(PromptKind kind, std::string_view text);
    std::string GetText(PromptKind kind) const;
    /// The text keeps its colour.
    bool SetIconColor(PromptKind kind, Colour colour);
    Ref<Sprite> GetIcon(PromptKind kind) const;
    /// When it returns, all prompts are in their places.
    void RebuildLayout();
    void SetAlpha(float alpha) { _group->SetAlpha(alpha); }
    Colour EnabledColor() const { return _enabledColour; }
    Colour DisabledColor() const { return _disabledColour; }

    void Awake() override;
    void Update() override;

private:
    struct Entry {
        Ref<RectTransform> Rect;
        Ref<Image> Icon;
        Ref<Label> Text;
        PromptState State = PromptState::Hidden;
        std::function<bool()> IsReady = {};
    };

    void Initialize();
    static Entry EntryOf(RectTransform& rect);
    Entry TakeFree();
    void Apply(Entry& entry, PromptState state) const;
    void Release(PromptKind kind);

    /// The first prompt; the others are its copies.
    Ref<RectTransform> _template;
    Colour _enabledColour = {1, 1, 1, 1};
    Colour _disabledColour = {0.5f, 0.5f, 0.5f, 1};
    Ref<PromptIcons> _icons;
    Ref<CanvasGroup> _group;

    std::map<PromptKind, Entry> _shown;
    std::vector<Entry> _free;
    bool _isReady = false;
};

}  // namespace vaylorn
