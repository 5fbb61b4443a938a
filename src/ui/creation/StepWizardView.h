#pragma once

#include "presentation/input/IInputDeviceService.h"
#include "state/IGameState.h"
#include "ui/UiUtility.h"
#include "ui/creation/OptionCardView.h"
#include "ui/widgets/CompanionView.h"
#include "ui/widgets/LabelButtonItemView.h"
#include "world/above/IInputDeviceManager.h"

namespace vaylorn {

class StepWizardView;

enum class CreationStep { Past = 1, FollowUp, Possession, Name, Summary };

/// The three buttons below every page.
struct StepButtons {
    Ref<Selectable> Previous, Middle, Next;

    Selectables LeftToRight() const { return {Previous, Middle, Next}; }
};

/// One page of the wizard.
class StepPageView : public UiViewBase {
public:
    FIELDS(UiViewBase)

    /// Each time it is shown: writes the header, links its controls with the buttons, and selects one.
    virtual void Focus(StepWizardView& screen, const StepButtons& buttons) = 0;
};

/// Leads to one page. The selection passes it by: the gamepad has its shoulder buttons.
class StepTabView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _button, _label, _mark)

    void SetLabel(std::string_view text) { _label->SetText(text); }
    void SetHighlighted(bool isOn) { _mark->SetActive(isOn); }
    ControlEvent<>& Clicks() const { return _button->Clicked(); }

    void Awake() override { SoundClicks(_button); }

private:
    Ref<Button> _button;
    Ref<Label> _label;
    Ref<GameObject> _mark;
};

/// One part of a portrait, and what it can be. An empty sprite leaves the part out.
struct AvatarLayer : Described {
    FIELDS(Described, Picture, Sprites)
    Ref<Image> Picture;
    std::vector<Ref<Sprite>> Sprites;
};

/// The picture of the choices whose name contains one of the keywords.
struct OptionPicture : Described {
    FIELDS(Described, Keywords, Picture)
    std::vector<std::string> Keywords;
    std::string Picture;
};

/// The screen on which a captain is made, page by page. It covers everything, and keeps the selection to
/// itself whatever starts beneath it.
class StepWizardView final : public UiViewBase {
public:
    FIELDS(UiViewBase, TitleText, PageParent, ButtonParent, Portrait, Layers, _tabParent, _startPanel,
           _stepPanel, _pictures)

    Ref<Label> TitleText;
    Ref<Transform> PageParent;
    Ref<Transform> ButtonParent;
    /// Shows from the page of the name on.
    Ref<RectTransform> Portrait;
    std::vector<AvatarLayer> Layers;
    /// They mirror the choices of the first three pages.
    Ref<OptionCardView> DetailCard, SecondDetailCard, ThirdDetailCard;

    void SetButtons(LabelButtonItemView& previous, LabelButtonItemView& next, Selectable& third,
                    CompanionView& prompts);
    /// In the order of the steps.
    StepTabView& AddPage(StepPageView& page, CreationStep step);
    /// `lastStep` decides whether the button that finishes can be used.
    void Begin(std::function<void()> finish, std::function<void(LabelButtonItemView&)> lastStep);
    /// Nothing can be changed any more; the page stays to be seen.
    void CloseTabs();

    CreationStep Step() const { return _step; }
    void GoTo(CreationStep step);
    /// From the last page it finishes.
    void StepForward();
    void StepBack() { StepBy(-1); }

    /// For the pages; also with the mouse, so that the keyboard can go on from there.
    void Select(const Selectable& control);
    void ShowTitle(const std::string& text);
    void ShowStartPanel(bool isOn);
    Ref<Sprite> GetOptionSprite(std::string_view name) const;

    void LateUpdate() override;

private:
    void StepBy(int32_t way);
    void SelectTab(CreationStep step);
    void ShowPage(CreationStep step);

    Ref<Transform> _tabParent;
    /// Beside the summary, and beside all other pages.
    Ref<GameObject> _startPanel;
    Ref<GameObject> _stepPanel;
    /// The first one that fits counts.
    std::vector<OptionPicture> _pictures;

    Service<IInputDeviceService> _input{this};
    Service<IInputDeviceManager> _devices{this};
    Service<IGameState> _state{this};
    std::map<CreationStep, Ref<StepPageView>> _pages;
    std::vector<Ref<StepTabView>> _tabs;
    CreationStep _step = CreationStep::Past;
    Ref<LabelButtonItemView> _previous;
    Ref<LabelButtonItemView> _next;
    Ref<Selectable> _third;
    Ref<CompanionView> _prompts;
    std::function<void()> _finish;
    std::function<void(LabelButtonItemView&)> _lastStep;
    Ref<GameObject> _selected;
    bool _isOpen = false;
};

}  // namespace vaylorn
