#include "engine/render/Rendering.h"
#include "screens/ScreensTest.h"
#include "ui/CreateView.h"
#include "ui/screens/ITooltipBinder.h"
#include "ui/screens/LabelButtonItemView.h"

namespace vaylorn {
namespace {

class TestPanel final : public ShowHideBehaviour {
public:
    FIELDS(ShowHideBehaviour)
};

class Pictures : public ScreensTest, public testing::WithParamInterface<int> {
protected:
    void Snap(const std::string& name) {
        RunFrames();
        SaveScreenshot("/tmp/pics/" + name + "-" + std::to_string(GetParam()) + ".png");
    }
};
INSTANTIATE_TEST_SUITE_P(All, Pictures, testing::Values(0, 1, 2, 3));

TEST_P(Pictures, All) {
    const int mode = GetParam();
    if (mode == 2) Screen::SetResolution(3840, 2160, false);
    if (mode == 3) State().IsTextDisplayOptionOn.Set(true);
    UseGamepad(mode % 2 == 1);
    RunFrames(2);
    Flow().TitleLabel().SetText("Journal");
    Flow().PromptBar().Show(PromptKind::Choose, "Open");
    Flow().PromptBar().Show(PromptKind::Back, "Leave", PromptState::Disabled);
    Flow().PromptBar().RebuildLayout();
    auto make = [&](int slot) {
        GameObject& o = World::Get().Create(
            "View", slot ? Ref<Transform>(Flow().TabContainer()) : Ref<Transform>(Flow().MainPanel()));
        TestPanel& p = o.Add<TestPanel>();
        p.GetRectTransform().SetAnchors(Anchor::Fill);
        Flow().OpenPanel(p, slot);
        return Ref<GameObject>(o);
    };
    make(0);
    const Ref<GameObject> right = make(1);
    Flow().ShowHeaderPrompts();
    LabelButtonItemView& b = CreateView<LabelButtonItemView>(right->GetTransform());
    b.SetLabel("A control with a tooltip");
    LabelButtonItemView& c = CreateView<LabelButtonItemView>(right->GetTransform());
    c.SetLabel("Off");
    c.SetInteractable(false);
    c.GetRectTransform().SetAnchoredPosition({0, -100});
    Services.Resolve<ITooltipBinder>().Bind(
        b.Button().Object(), "Brass sextant",
        "Finds the way by the stars, where there are any.\n\n<colour=#9CC48AFF>+1 Bearing</colour>\nThe crew "
        "trusts it more than it trusts you.");
    RunSeconds(1);
    Snap("panels");
    if (mode % 2) {
        Services.Resolve<ITooltipBinder>().SetSelectionMode(true);
        UiSelection::Select(b.Button().Object());
    } else {
        const Vec3F p = b.Button().GetTransform().WorldPosition();
        Play("point " + std::to_string(int(p.X)) + " " + std::to_string(int(p.Y)) + "\nframes 40\n");
    }
    RunSeconds(0.5);
    Snap("tooltip");
    Services.Resolve<ITooltipBinder>().SetSelectionMode(false);
    Services.Resolve<ISavingIndicator>().BeginSaving();
    Dialogs().ShowQuestion(
        "Leave the harbour?",
        "The lamps along the quay are going out one by one, and the pilot will not wait for another tide.",
        "Cast off", "", {});
    RunSeconds(0.5);
    Snap("dialog");
    Dialogs().CloseCurrent();
    Flow().ClosePanel(0);
    Flow().ClosePanel(1);
    Notice().ShowPrompts("Dock at Lowmere", 17, "Harbour menu", 41);
    RunSeconds(1);
    Snap("notice");
}

}  // namespace
}  // namespace vaylorn
