#include "engine/ui/layout/LayoutElement.h"
#include "regions/AnimatedBannerView.h"
#include "regions/VideoPanelView.h"
#include "ui/EntryViewBase.h"
#include "ui/port/shipyard/ListSummaryView.h"
#include "ui/port/shipyard/TextLineView.h"
#include "ui/port/store/SmallFormatterView.h"
#include "ui/upgrades/ActionBarView.h"
#include "ui/widgets/LabelButtonItemView.h"
#include "ui/widgets/MessagePopupView.h"
#include "ui/widgets/TextViews.h"
#include "ui/widgets/WidgetsTest.h"
#include "world/above/IInputDeviceManager.h"

namespace vaylorn {
namespace {

using PanelTest = WidgetsTest;

LabelButtonItemView& AddButton(Transform& parent, const std::string& label) {
    LabelButtonItemView& button = CreateView<LabelButtonItemView>(parent);
    button.SetLabel(label);
    return button;
}

TEST_F(PanelTest, FramesCloseByTheMouseUnlessAStoryHoldsThePlayer) {
    PanelFrameView& frame = Make<PanelFrameView>();
    int closes = 0;
    frame.CloseClicks().Subscribe(frame, [&] { ++closes; });
    EXPECT_FALSE(IsShown(frame, "Header/Texts/Title"));
    frame.SetTitle("The yard");
    EXPECT_EQ(TextAt(frame, "Header/Texts/Title"), "The yard");
    frame.SetTitle("");
    EXPECT_FALSE(IsShown(frame, "Header/Texts/Title"));

    State().IsInStorylet.Set(true);
    Click(frame.CloseButton());
    EXPECT_EQ(closes, 0);
    State().IsInStorylet.Set(false);
    Click(frame.CloseButton());
    EXPECT_EQ(closes, 1);
    UseGamepad();
    EXPECT_FALSE(frame.CloseButton().Object().IsActive());

    CreateView<PlainTextView>(frame.Content());
    frame.ClearContent();
    EXPECT_EQ(frame.Content().ChildCount(), 0u);
}

TEST_F(PanelTest, PopupsSayWhatIsSelectedAndAskToCloseWithoutTheGamepad) {
    MessagePopupView& popup = Make<MessagePopupView>();
    const Ref<GameObject> first = AddButton(popup.Content(), "Pass").Object(),
                          second = AddButton(popup.Content(), "Nerve").Object();
    int closes = 0;
    popup.Show("What it takes", "Two things.", [&] { ++closes; });
    EXPECT_EQ(closes, 0) << "with the mouse it may be shown, too";
    EXPECT_TRUE(State().IsDialogOpen && State().IsMessagePopupOpen);
    const auto prompts = popup.Object().GetInChildren<ButtonPromptBar>();
    EXPECT_FALSE(prompts->IsShown(PromptKind::Back)) << "it is the gamepad's button";
    popup.AddEntry(first, "A pass.");
    popup.AddEntry(second, "Nerve 12.");
    UseGamepad();
    EXPECT_TRUE(prompts->IsShown(PromptKind::Back));
    UiSelection::Select(second);
    RunFrames();
    EXPECT_EQ(TextAt(popup, "Panel/Text"), "Two things.");
    popup.SetDescribesSelection(true);
    RunFrames();
    EXPECT_EQ(TextAt(popup, "Panel/Text"), "Nerve 12.");
    UseGamepad(false);
    EXPECT_EQ(closes, 1);
    popup.Close();
    EXPECT_FALSE(State().IsDialogOpen || State().IsMessagePopupOpen);
}

TEST_F(PanelTest, BannersHoldTheGameBackUntilTheyAreClosed) {
    Time::SetScale(0);
    DualBannerView& banner = Make<DualBannerView>();
    std::string told;
    banner.Show([&] { told += "shown "; });
    EXPECT_TRUE(State().IsBannerShown);
    RunSeconds(0.3f);
    EXPECT_EQ(told, "");
    RunSeconds(0.4f);
    banner.Hide([&] { told += "slowly "; });
    banner.HideAlternate([&] { told += "gone "; });
    RunSeconds(2);
    EXPECT_EQ(told, "shown gone ") << "the latest way out counts";
    EXPECT_TRUE(State().IsBannerShown);
    banner.Close();
    EXPECT_FALSE(State().IsBannerShown);
}

TEST_F(PanelTest, ScenesEndAlsoWhileTheGameStandsStill) {
    Time::SetScale(0);
    VideoPanelView& voyage = Make<VideoPanelView>();
    voyage.Setup();
    EXPECT_NE(TextAt(voyage, "Caption"), "");
    bool hasEnded = false;
    voyage.Play([&] { hasEnded = true; });
    RunSeconds(7);
    EXPECT_FALSE(hasEnded);
    RunSeconds(1.2f);
    EXPECT_TRUE(hasEnded);
    voyage.Close();
    RunSeconds(20);
    const Ref<AudioSource> sound = World::Get().FindObject("VoyageSound")->Get<AudioSource>();
    EXPECT_FALSE(sound->IsPlaying());
    RunSeconds(3);
    EXPECT_TRUE(sound->IsPlaying()) << "it is heard wherever the player is by then";
    RunSeconds(sound->Clip->Length());
    EXPECT_FALSE(sound);
}

TEST_F(PanelTest, NamesAreNeededBeforeTheyCanBeGiven) {
    TextLineView& naming = Make<TextLineView>();
    naming.Setup("What is she called?", "");
    LabelButtonItemView& confirm = AddButton(naming.ButtonParent(), "So be it");
    naming.SetConfirmControl(confirm);
    EXPECT_FALSE(confirm.Button().IsInteractable());
    naming.Field().SetText("Wagtail");
    EXPECT_TRUE(confirm.Button().IsInteractable());
    naming.Field().SetText("");
    EXPECT_FALSE(confirm.Button().IsInteractable());
}

class OfferEntry final : public EntryViewBase {
public:
    FIELDS_HERE(EntryViewBase)
};

TEST_F(PanelTest, OffersGlideAlongWithTheSelection) {
    ListSummaryView& offers = Make<ListSummaryView>();
    std::vector<Ref<INavigableEntry>> entries;
    for (int i = 0; i < 9; ++i) {
        GameObject& button = AddButton(offers.Frame->Content(), "Offer").Object();
        button.GetOrAdd<LayoutElement>().SetMinimum({-1, 300});
        OfferEntry& entry = button.Add<OfferEntry>();
        entry.Button = button.Get<Button>();
        entries.emplace_back(entry);
    }
    offers.SetItems(entries);
    UseGamepad();
    const struct {
        size_t Selected;
        float Position;
    } steps[] = {{8, 0}, {0, 1}, {4, 0.5f}};
    for (const auto& [selected, position] : steps) {
        UiSelection::Select(entries[selected]->Owner()->Object());
        RunSeconds(0.5f);
        EXPECT_NEAR(offers.Frame->Scroll().VerticalPosition(), position, 0.01f);
    }
    for (size_t i = 1; i < entries.size(); ++i) World::Get().Destroy(entries[i]->Owner()->Object());
    UiSelection::Select(entries[0]->Owner()->Object());
    RunSeconds(0.5f);
    EXPECT_EQ(offers.Frame->Scroll().VerticalPosition(), 1) << "one entry is all there is";
}

TEST_F(PanelTest, ActionBarsOfferTheSameOnEveryDevice) {
    IInputDeviceManager& devices = Services.Resolve<IInputDeviceManager>();
    ActionBarView& bar = World::Get().Instantiate(Assets::Load<ActionBarView>("prefabs/ui/ActionBar"),
                                                  Ref<Transform>(Flow().ScreenRoot()));
    State().IsUpgradeScreenOpen.Set(true);
    std::string done;
    const auto say = [&done](const char* text) { return [&done, text] { done += text; }; };
    devices.OneShotAction = say("another's ");
    bar.SetBackAction(say("back "));
    bar.Setup(true, say("confirm "), say("second "), false, "Leave", "Take it");
    RunFrames();
    bar.SecondaryButton().Click();
    bar.BackButton().Click();
    Play("tap F\n");
    EXPECT_EQ(done, "second back confirm ");
    devices.InvokeOneShotAction();
    EXPECT_EQ(done, "second back confirm another's ") << "the gamepad's button is not touched with the mouse";

    done = "";
    UseGamepad();
    devices.InvokeOneShotAction();
    devices.InvokeOneShotAction();
    EXPECT_EQ(done, "second second ");
    bar.SetSecondaryAction({});
    EXPECT_FALSE(devices.OneShotAction);
    EXPECT_FALSE(bar.SecondaryButton().IsInteractable());
    bar.SetVisible(false);
    Play("tap F\n");
    EXPECT_EQ(done, "second second confirm ") << "a hidden bar still knows its screen's main action";
}

}  // namespace
}  // namespace vaylorn
