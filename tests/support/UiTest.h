#pragma once

#include "chart/GameConfiguration.h"
#include "engine/platform/Application.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/events/UiSelection.h"
#include "engine/ui/graphics/Image.h"
#include "state/GameStateModel.h"
#include "state/SettingsDefaults.h"
#include "state/SettingsStores.h"
#include "support/InterfaceTest.h"
#include "support/SilentSounds.h"
#include "ui/ScreenPresenterBase.h"
#include "ui/UiTypes.h"
#include "ui/flow/InputDeviceManager.h"
#include "ui/flow/ScreenStack.h"
#include "world/above/IEventScreen.h"

namespace vaylorn {

/// A player whose actions a test names.
class FakeInput final : public IInputDeviceService {
public:
    Subject<InputActionEvent> Values;
    Subject<InputActionEvent> Presses;
    std::map<int32_t, float> Pushed;

    void Press(int32_t action) { Presses.Send({.Action = action, .Value = 1}); }
    void Push(int32_t axis, float value) {
        Pushed[axis] = value;
        Values.Send({.Action = axis, .Value = value});
    }

    Stream<InputActionEvent> InputEvents() const override { return Values.AsStream(); }
    Stream<InputActionEvent> HeldEvents() const override { return {}; }
    Stream<InputActionEvent> PressEvents() const override { return Presses.AsStream(); }
    Stream<InputActionEvent> ReleaseEvents() const override { return {}; }
    InputActionEvent GetAction(int32_t action) const override {
        const auto pushed = Pushed.find(action);
        return {.Action = action, .Value = pushed == Pushed.end() ? 0 : pushed->second};
    }
    std::string GetActionGlyph(int32_t) const override { return "F"; }
    void DisableInput() override {}
    void EnableInput() override {}
};

/// The panels of the main view, without anything around them.
class FakeMainView final : public IMainUiView {
public:
    static constexpr std::string_view Prefab =
        R"({"name": "Main", "RectTransform": {"Anchor": "Fill"}, "children": [
        {"name": "Left", "RectTransform": {"AnchorMin": [0, 0.1], "AnchorMax": [0.5, 0.9], "Size": [0, 0]}},
        {"name": "Right", "RectTransform": {"AnchorMin": [0.5, 0.1], "AnchorMax": [1, 0.9], "Size": [0, 0]}},
        {"name": "Title", "RectTransform": {"Anchor": "Top", "Size": [300, 40]}, "Label": {"FontSize": 24}},
        {"name": "Next", "RectTransform": {"Anchor": "TopRight", "Size": [40, 40]}, "Button": {}},
        {"name": "Previous", "RectTransform": {"Anchor": "TopLeft", "Size": [40, 40]}, "Button": {}},
        {"name": "Close", "RectTransform": {"Anchor": "BottomRight", "Size": [40, 40]}, "Button": {}},
        {"name": "Prompts", "RectTransform": {"Anchor": "Bottom", "Size": [600, 40]},
         "HorizontalLayout": {"Alignment": "Center", "Spacing": 20}, "CanvasGroup": {},
         "ButtonPromptBar": {"Template": "#Prompts/Prompt", "Icons": "data/PromptIcons", "Group": "#Prompts"},
         "children": [{"name": "Prompt", "RectTransform": {}, "HorizontalLayout": {"Spacing": 6}, "children": [
            {"name": "Icon", "RectTransform": {}, "LayoutElement": {"Preferred": [24, 24]}, "Image": {}},
            {"name": "Text", "RectTransform": {}, "Label": {"FontSize": 20, "Wraps": false}}]}]}]})";

    explicit FakeMainView(const Ref<RectTransform>& canvas)
        : Root(World::Get().Instantiate(Assets::Load<RectTransform>("prefabs/Main"), canvas)) {}

    Ref<RectTransform> Root;
    std::array<Ref<ShowHideBehaviour>, 2> Views;
    bool IsMainPanelOpen = false;

    RectTransform& MainPanel() override {
        IsMainPanelOpen = true;
        return *Child<RectTransform>("Left");
    }
    Transform& TabContainer() const override { return *Child<RectTransform>("Right"); }
    ButtonPromptBar& PromptBar() const override { return *Child<ButtonPromptBar>("Prompts"); }
    Button& StepButton(bool forwards) const override {
        return *Child<Button>(forwards ? "Next" : "Previous");
    }
    Button& CloseButton() const override { return *Child<Button>("Close"); }
    Label& TitleLabel() const override { return *Child<Label>("Title"); }
    void ShowHeaderPrompts() override {}
    void HideHeaderPrompts() override {}

    void SetMainPanelOpen(bool isOpen) override { IsMainPanelOpen = isOpen; }
    void SetRightPanelOpen(bool) override {}
    void OpenPanel(ShowHideBehaviour& view, int32_t slot) override {
        if (slot == RightSlot && Views[slot]) Views[slot]->Close();
        Views[slot] = view;
    }
    void ClosePanel(int32_t slot, bool) override {
        if (Views[slot]) Views[slot]->Close();
        Views[slot] = nullptr;
    }
    bool NoPanelOpen() const override { return !Views[0] && !Views[1]; }
    std::function<void()> GetBackAction(std::function<void()> fallback) const override {
        const Ref<ShowHideBehaviour>& view = Views[1] ? Views[1] : Views[0];
        return view ? view->HideAction() : fallback;
    }

    Transform& HudRoot() const override { return *Root; }
    Transform& HudElement() const override { return *Root; }
    Transform& QuickMenuRoot() const override { return *Root; }
    Transform& QuickMenuPanelRoot() const override { return *Root; }
    Transform& QuickMenuFront() const override { return *Root; }
    Transform& ChartRoot() const override { return *Root; }
    Transform& DetailRoot() const override { return *Root; }
    Transform& ScreenRoot() const override { return *Root; }
    Transform& HintsRoot() const override { return *Root; }
    Transform& NoticesRoot() const override { return *Root; }
    Transform& FrontEndRoot() const override { return *Root; }
    Transform& MenuRoot() const override { return *Root; }
    Transform& ListDetailRoot() const override { return *Root; }
    Transform& PopupRoot() const override { return *Root; }
    Transform& TooltipRoot() const override { return *Root; }
    Transform& ReportRoot() const override { return *Root; }
    void SetBackground(const Ref<Sprite>&) override {}
    void SetBackgrounds(const Ref<Sprite>&, const Ref<Sprite>&) override {}
    void FadeOutAndIn(float, std::function<void()> covered) override { covered(); }
    void FadeOut(float, std::function<void()> covered) override { covered(); }
    void FadeIn(float, std::function<void()> cleared) override { cleared(); }
    void ApplyAspectModes() override {}
    void AttachSidePanel(const Ref<CanvasGroup>&) override {}
    Ref<CanvasGroup> SidePanel() const override { return nullptr; }
    void SetPlatformClient(PlatformSdkManager&) override {}
    Ref<PlatformSdkManager> PlatformClient() const override { return nullptr; }

private:
    template <class T>
    Ref<T> Child(const char* name) const {
        return Root->FindChild(name)->Get<T>();
    }
};

/// What the bases need of services that they don't use themselves.
class NoServices final : public IDialogService,
                         public ITooltipBinder,
                         public IEntryTextProvider,
                         public SilentSounds,
                         public IEventScreen,
                         public ISecondaryMenu,
                         public ITutorialTriggers {
public:
    int EventScreenOpened = 0;
    int SecondaryMenuToggled = 0;
    int TutorialsTold = 0;

    void Open() override { ++EventScreenOpened; }
    void ToggleAndActivate() override { ++SecondaryMenuToggled; }
    void SetScreenStack(const IScreenStack&) override { ++TutorialsTold; }

    void OpenStorylet(int32_t) override {}
    void Interrupt(int32_t) override {}
    void ResumeCurrentStorylet() override {}
    void ResetIfOpenedInPort() override {}
    void SetZoneKind(int32_t) override {}
    void AddFinds(int32_t) override {}
    void NoteFirstApproach() override {}
    void Evaluate() override {}
    void Reset() override {}
    Tutorials GetPendingTutorials() const override { return {}; }
    Tutorials GetShownTutorials() const override { return {}; }
    void TakeDown() override {}
    Shared<Tutorial> GetHintThatIsUp() const override { return nullptr; }
    void PutAway() override {}
    Stream<Shared<Tutorial>> Fired() const override { return {}; }
    Stream<Unit> ShownCleared() const override { return {}; }
    Stream<Unit> ShownChanged() const override { return {}; }
    bool IsOpen() const override { return false; }
    Ref<IPopupView> ShowMessage(const std::string&, const std::string&, std::function<void()>) override {
        return nullptr;
    }
    Ref<IPopupView> ShowQuestion(const std::string&, const std::string&, const std::string&,
                                 const std::string&, std::function<void()>, bool,
                                 std::function<void()>) override {
        return nullptr;
    }
    Ref<IPopupView> ShowChoice(const std::string&, const std::string&, const Choice&,
                               const Choice&) override {
        return nullptr;
    }
    void Close(const Ref<IPopupView>&) override {}
    void CloseCurrent() override {}
    std::string DescribeQuality(const Quality&) override { return ""; }
    std::string Describe(const HeldQualityViewModel&) override { return ""; }
    std::string SignMarker(int32_t) const override { return ""; }
    void Initialize() override {}
    Ref<DelayedPointerEvents> BindTooltip(const Ref<GameObject>&, const std::string&,
                                          const std::string&) override {
        return nullptr;
    }
    void BindDelayed(const Ref<GameObject>&, const std::string&, const std::string&, float) override {}
    void BindEntry(const Ref<GameObject>&, const std::string&, const std::string&, int32_t) override {}
    void BindSelected(const Ref<GameObject>&, const std::string&, const std::string&, int32_t) override {}
    void BindText(const Ref<GameObject>&, const std::string&, std::function<std::string()>) override {}
    void BindDetailed(const Ref<GameObject>&, const std::string&, const std::string&,
                      const Ref<Sprite>&) override {}
    void DismissTooltip() override {}
    bool IsTooltipShown() const override { return false; }
    bool HasSelectedTooltip() const override { return false; }
    void SetSelectionMode(bool) override {}
    void ToggleTooltip() override {}
};

/// An interface with the game's own screens stack and selection, a main view and a player whose actions a
/// test names.
class UiTest : public InterfaceTest {
protected:
    UiTest() {
        RegisterUiTypes();
        WriteAsset("prefabs/Main.json", FakeMainView::Prefab);
        WriteAsset("data/PromptIcons.json", R"({"type": "PromptIcons"})");
        Application::SetUserFolder(AssetFolder / "user");
        Preferences::Forget();
        Services.Bind<PlayerPrefsStore>().As<ISettingsStore>();
        Services.Bind<SettingsDefaults>().As<IGameSettings>();
        Services.Bind<GameStateModel>().As<IGameState>();
        Services.BindInstance(Configuration).As<IGameConfiguration>();
        Services.BindInstance(Input).As<IInputDeviceService>();
        Services.BindInstance(Others)
            .As<IDialogService, ITooltipBinder, IEntryTextProvider, ISoundCueService, IEventScreen,
                ISecondaryMenu, ITutorialTriggers>();
        Services.Bind<InputDeviceManager>().As<IInputDeviceManager>();
        Services.Bind<ScreenStack>().As<IScreenStack>();
        World::Get().SetServices(&Services);
        Main.emplace(CanvasRect());
        Services.BindInstance(*Main).As<IMainUiView>();
        Stack().Start();
    }

    IGameState& State() { return Services.Resolve<IGameState>(); }
    IScreenStack& Stack() { return Services.Resolve<IScreenStack>(); }
    IInputDeviceManager& Devices() { return Services.Resolve<IInputDeviceManager>(); }
    void UseGamepad(bool isOn = true) { State().IsUsingGamepad.Set(isOn); }

    Container Services;
    GameConfiguration Configuration;
    FakeInput Input;
    NoServices Others;
    std::optional<FakeMainView> Main;
};

}  // namespace vaylorn
