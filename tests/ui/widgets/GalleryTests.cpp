#include <cstdlib>

#include "content/storage/ResourceLoader.h"
#include "demos/widgets/ColoredLabelView.h"
#include "demos/widgets/IconButtonView.h"
#include "engine/render/Rendering.h"
#include "presentation/runtime/HierarchyCleanup.h"
#include "regions/VideoPanelView.h"
#include "ui/creation/ItemCardView.h"
#include "ui/creation/LabelledIconView.h"
#include "ui/creation/SlotKindIconSet.h"
#include "ui/creation/StringIdView.h"
#include "ui/developer/ReadoutPanelView.h"
#include "ui/menus/PromptedTextPanelView.h"
#include "ui/menus/title/ClipButtonItemView.h"
#include "ui/menus/title/StepListView.h"
#include "ui/menus/title/TwoLineTextItemView.h"
#include "ui/port/prospects/TextListPanelView.h"
#include "ui/port/shipyard/ListSummaryView.h"
#include "ui/port/shipyard/StatComparisonEntryView.h"
#include "ui/port/shipyard/TextLineView.h"
#include "ui/port/store/SmallFormatterView.h"
#include "ui/port/store/UiElementLifecycle.h"
#include "ui/ship/ExpandableEntryView.h"
#include "ui/ship/ItemIconCellView.h"
#include "ui/ship/ItemIconView.h"
#include "ui/ship/QualityDetailRows.h"
#include "ui/ship/QualityRowsView.h"
#include "ui/ship/ScrollTargetView.h"
#include "ui/ship/ScrollingPanelView.h"
#include "ui/ship/ToggleRowView.h"
#include "ui/ship/outfitting/NumberTextView.h"
#include "ui/ship/outfitting/SlotEntryView.h"
#include "ui/ship/outfitting/UiEntryView.h"
#include "ui/story/InfoEntryView.h"
#include "ui/story/SignedAmountView.h"
#include "ui/story/TimedTextEntry.h"
#include "ui/upgrades/ActionBarView.h"
#include "ui/upgrades/IconQualityView.h"
#include "ui/widgets/IconTextItemView.h"
#include "ui/widgets/MessagePopupView.h"
#include "ui/widgets/TextViews.h"
#include "ui/widgets/ToggleIconEntry.h"
#include "ui/widgets/WidgetsTest.h"

namespace vaylorn {
namespace {

/// Draws the views with sample data. With the variable GALLERY set to a folder, the pictures stay there.
class GalleryTest : public WidgetsTest {
protected:
    /// A page of the gallery: what `fill` puts into the main and into the side panel, for both kinds of
    /// players.
    void Draw(const std::string& page, const std::function<void(Transform& main, Transform& side)>& fill) {
        const struct {
            const char* Name;
            int32_t Width, Height;
            bool HasGamepad, HasLargeText;
        } players[] = {{"mouse", 1280, 720, false, false},
                       {"gamepad", Kept() ? 3840 : 1280, Kept() ? 2160 : 720, true, true}};
        for (const auto& player : players) {
            SCOPED_TRACE(page + ", " + player.Name);
            const LogCapture log;
            Screen::SetResolution(player.Width, player.Height, false);
            UseGamepad(player.HasGamepad);
            State().IsTextLarge.Set(player.HasLargeText);
            Flow().SetMainPanelOpen(true);
            Flow().SetRightPanelOpen(true);
            fill(Flow().MainPanel(), Flow().TabContainer());
            RunSeconds(1.5f);
            if (const char* const folder = Kept()) {
                SaveScreenshot(std::filesystem::path(folder) / (page + "-" + player.Name + ".png"));
            } else {
                CaptureScreen();
            }
            ExpectTextsToFit();
            EXPECT_EQ(log.Text(), "");
            for (Transform* const place : {&Flow().TabContainer(), &Flow().PopupRoot(), &Flow().ScreenRoot()})
                HierarchyCleanup::DestroyChildren(*place);
            HierarchyCleanup::DestroyChildren(Flow().MainPanel());
            RunFrames();
        }
    }

private:
    static const char* Kept() { return std::getenv("GALLERY"); }
    void ExpectTextsToFit() {
        for (const Ref<Label>& label : Frame().GetAllInChildren<Label>()) {
            const RectF text = label->TextBounds(), room = label->Rect().Rect();
            EXPECT_LE(text.Width, room.Width + 1) << label->Describe() << ": " << label->Text();
            EXPECT_LE(text.Height, room.Height + 1) << label->Describe() << ": " << label->Text();
        }
    }
};

TEST_F(GalleryTest, RowsAndSections) {
    Draw("rows", [this](Transform& main, Transform& side) {
        PanelFrameView& frame = *CreateView<TextListPanelView>(main).Frame;
        frame.Get<TextListPanelView>()->SetTexts("The Tariff Office", "Nobody here has seen the sea.");
        frame.SetNote("120 crowns");
        TimedTextEntry& choices = CreateView<TimedTextEntry>(frame.Content());
        choices.SetText("The clerk looks up. He has been expecting somebody else, and says so.", false);
        std::vector<Ref<IconLabelView>> entries;
        for (const char* const name : {"Ask about the harbour pass", "Wait", "Leave by the window"}) {
            entries.emplace_back(CreateView<IconLabelView>(choices.EntryParent()));
            entries.back()->Setup({.Name = name,
                                   .Description = "It may take a while, and it may cost you.",
                                   .Icon = "",
                                   .IsLocked = entries.size() == 3});
        }
        choices.Reveal(entries);
        UiSelection::Select(entries[0]->Button->Object());
        CreateView<QualityLevelRowView>(frame.Content()).Setup(Holding(Tea, 3));
        CreateView<QualityLabelRowView>(frame.Content()).Setup(Holding(Nerve, 42), false);
        LabelButtonItemView& leave = CreateView<LabelButtonItemView>(frame.Footer());
        leave.SetLabel("Leave");
        frame.Prompts().Show(PromptKind::Choose, "Choose");
        frame.Prompts().RebuildLayout();

        ScrollingPanelView& panel = CreateView<ScrollingPanelView>(side);
        panel.ShowAction("Back to the fittings");
        ScrollTargetView& list = CreateView<ScrollTargetView>(panel.ContentParent());
        for (const bool isOpen : {true, false}) {
            ToggleRowView& section = CreateView<ToggleRowView>(list.Content());
            section.Setup(isOpen ? "Letters" : "Tokens", isOpen);
            for (const int32_t id : {137034, 137042, Crowns}) {
                CreateView<ItemIconCellView>(section.EntryParent()).Setup(Holding(id, 2), true);
                CreateView<QualityLabelRowView>(section.DetailParent()).Setup(Holding(id, 2), false);
            }
        }
        ExpandableEntryView& story = CreateView<ExpandableEntryView>(list.Content());
        story.Setup(Holding(Nerve, 3), true, nullptr);
        CreateView<MarkedTextView>(story.ItemParent()).Setup("You found the lamp.", true);
        CreateView<MarkedTextView>(story.ItemParent()).Setup("It is still warm.", false);
    });
}

TEST_F(GalleryTest, Things) {
    Draw("things", [this](Transform& main, Transform& side) {
        SmallFormatterView& transfer = CreateView<SmallFormatterView>(main);
        transfer.Setup("The hold", "What you leave here waits for you.", {});
        transfer.SetGauge(7, 12);
        for (const int32_t count : {1, 12, 3, 1, 5}) {
            transfer.LeftPool().Next<UiElementLifecycle>().Setup(Holding(Tea, count), "", false, {});
        }
        transfer.LeftPool().Next<UiElementLifecycle>().Setup(FixedCargo(2), "", false, {});
        transfer.LeftPool().EnsureCount(3);
        transfer.RightPool().Next<UiElementLifecycle>().Setup(Holding(200011, 2), "", true, {});
        transfer.RightPool().EnsureCount(3);

        QualityRowsView& sheet =
            CreateView<QualityRowsView>(CreateView<ScrollingPanelView>(side).ContentParent());
        const HeldQualityViewModel nerve = Holding(Nerve, 42);
        sheet.Setup("Captain Osier Vane", ResourceLoader::Load("Gunner", SpriteKind::Icon),
                    {nerve, nerve, nerve, nerve});
        CountLabelView& category = CreateView<CountLabelView>(sheet.SectionParent());
        category.SetText("Cargo", 3);
        for (const int32_t id : {Tea, Gun, Crowns}) {
            CreateView<UiEntryView>(category.EntryParent()).Setup(Holding(id, 4), "", id == Gun);
        }
        CreateView<CountLabelView>(sheet.SectionParent()).SetText("Nothing of this", 0);
        CreateView<ItemCardView>(sheet.SectionParent()).SetItem(Holding(Gun, 1));
        CreateView<StaticItemCardView>(sheet.SectionParent()).SetItem(FixedCargo(1));
    });
}

TEST_F(GalleryTest, Offers) {
    Draw("offers", [this](Transform& main, Transform& side) {
        ListSummaryView& offers = CreateView<ListSummaryView>(main);
        offers.SetHeader("The yard", "Three owners before you.", 240);
        for (const int32_t price : {120, 900}) {
            StatComparisonEntryView& ship = CreateView<StatComparisonEntryView>(offers.Frame->Content());
            ship.Setup({.Name = "The Old Obligation",
                        .Description = "Slow, roomy, and known to every customs officer.",
                        .Picture = ResourceLoader::Load("Obligation", SpriteKind::Icon),
                        .Price = price,
                        .TradeIn = 200,
                        .IsAffordable = price < 200});
            ship.AddStat(70007, "Light mounts: 2", "+1");
            ship.AddStat(70005, "Plating: 1", "-1");
        }
        Transform& list =
            CreateView<ScrollTargetView>(CreateView<ScrollingPanelView>(side).ContentParent()).Content();
        InfoEntryView& quality = CreateView<InfoEntryView>(list);
        quality.Setup(*QualityOf(Nerve));
        CreateView<SignedAmountView>(quality.FacetContainer())
            .Setup("", "", -3, ResourceLoader::Load("Dread", SpriteKind::Icon));
        CreateView<SignedAmountView>(quality.FacetContainer())
            .Setup("", "", 12, ResourceLoader::Load("Experience", SpriteKind::Icon));
        QualityEffect gain(QualityOf(Crowns), 12);
        CreateView<IconQualityView>(list).Setup(QualityEffectViewModel(gain, *Captain(), Texts()));
        CreateView<IconCaptionView>(list).Setup(ResourceLoader::Load("Gull", SpriteKind::Icon),
                                                "A gull, for now");
        Transform& cells = CreateView<CountLabelView>(list).EntryParent();
        CreateView<ColoredLabelView>(cells).Setup(Holding(Gun, 1), true);
        CreateView<ColoredLabelView>(cells).Setup(Holding(Crowns, 1), false);
        HeldQualityViewModel letter = Holding(137034, 2);
        letter.OwnershipMode = 2;
        CreateView<ItemIconView>(cells).Setup(letter);
        letter.OwnershipMode = 1;
        CreateView<ItemIconView>(cells).Setup(letter);
        CreateView<SlotEntryView>(cells);
    });
}

TEST_F(GalleryTest, Dialogs) {
    Draw("popup", [this](Transform&, Transform&) {
        MessagePopupView& popup = CreateView<MessagePopupView>(Flow().PopupRoot());
        popup.Show("What it takes", "Nerve 12, and a harbour pass.", {});
        for (const int32_t id : {Nerve, Gun}) {
            QualityRequirement needed;
            needed.Quality = QualityOf(id);
            needed.LowerBound = 12;
            CreateView<ToggleIconEntry>(popup.Content())
                .SetItem(RequirementLineViewModel(needed, *Captain(), Texts()));
        }
    });
    Draw("naming", [this](Transform&, Transform&) {
        TextLineView& naming = CreateView<TextLineView>(Flow().PopupRoot());
        naming.Setup("What is she called?", "");
        LabelButtonItemView& confirm = CreateView<LabelButtonItemView>(naming.ButtonParent());
        confirm.SetLabel("So be it");
        naming.SetConfirmControl(confirm);
        naming.Field().SetText("The Wagtail");
    });
    Draw("discard", [this](Transform&, Transform&) {
        NumberTextView& discard = CreateView<NumberTextView>(Flow().PopupRoot());
        discard.Setup(12, false);
        discard.SetValue(14);
        for (int i = 0; i < 7; ++i) CreateView<ItemIconCellView>(discard.KeptParent()).Setup(Holding(Tea, 1));
    });
}

TEST_F(GalleryTest, TheFirstLook) {
    Draw("intro", [this](Transform&, Transform&) {
        StringIdView& intro = CreateView<StringIdView>(Flow().ScreenRoot());
        intro.Title->SetText("Captain Osier Vane");
        intro.ContinueLabel->SetText("To the quay");
        intro.EditButton->GetInChildren<Label>()->SetText("Another name");
        SlotKindIconSet& ship = CreateView<SlotKindIconSet>(*intro.ShipParent);
        ship.SetIcon(ResourceLoader::Load("Obligation", SpriteKind::Icon));
        for (const int32_t kind : {70004, 70005, 70006, 70007, 70009}) {
            CreateView<ItemIconCellView>(*ship.GetPlace(kind, 1)).Setup(Holding(Gun, 1));
        }
        for (const bool isHeading : {true, false}) {
            CanvasGroup& line =
                intro.AddCaption(isHeading ? "Your ship" : "She has had three owners.", isHeading);
            line.Object().SetActive(true);
            line.SetAlpha(1);
        }
    });
    Draw("voyage",
         [this](Transform&, Transform&) { CreateView<VideoPanelView>(Flow().ScreenRoot()).Setup(); });
}

TEST_F(GalleryTest, Menus) {
    Draw("question", [this](Transform&, Transform&) {
        Dialogs().ShowQuestion("Leave?", "The tide turns in an hour, and it will not wait for you.",
                               "Cast off", "", {});
    });
    Dialogs().CloseCurrent();
    Draw("pause", [this](Transform&, Transform&) {
        PromptedTextPanelView& menu = CreateView<PromptedTextPanelView>(Flow().PopupRoot());
        menu.Setup("Paused", true);
        for (const char* const label : {"Back to the game", "Options", "Leave"}) menu.AddButton(label, {});
    });
    Draw("voyages", [this](Transform&, Transform&) {
        StepListView& list = CreateView<StepListView>(Flow().PopupRoot());
        list.Setup("Voyages", {});
        for (int i = 0; i < 3; ++i) {
            TwoLineTextItemView& voyage = CreateView<TwoLineTextItemView>(list.Content());
            voyage.Setup("Osier Vane", "The Far Quay, in the third year");
            CreateView<ClipButtonItemView>(voyage.ButtonParent()).SetLabel("Sail on");
        }
    });
}

TEST_F(GalleryTest, Forms) {
    Draw("forms", [](Transform& main, Transform& side) {
        PanelFrameView& frame = CreateView<PanelFrameView>(main);
        frame.SetTitle("Forms");
        TextEntryView& name = CreateView<TextEntryView>(frame.Content());
        name.Setup({"Rename"});
        name.SetText("Osier Vane");
        NumberCommandView& command = CreateView<NumberCommandView>(frame.Content());
        command.Setup({"Give", "Take"});
        command.ShowAndClear("Done.");
        ReadoutPanelView& cell = CreateView<ReadoutPanelView>(frame.Content());
        cell.Setup({"Show", "Visit", "Forget"});
        cell.ShowEntry(3, 12, NumberedName{"The Far Quay", 9563});
        cell.ShowCounts(4, 60);
        cell.ShowList({{"First Light", 1}, {"Second Light", 2}});
        ActionBarView& bar = World::Get().Instantiate(Assets::Load<ActionBarView>("prefabs/ui/ActionBar"),
                                                      Ref(frame.Footer()));
        bar.Setup(
            true, {}, [] {}, false, "Leave", "Take it");

        Transform& list =
            CreateView<ScrollTargetView>(CreateView<ScrollingPanelView>(side).ContentParent()).Content();
        IconButtonView& repair = CreateView<IconButtonView>(list);
        repair.SetLabel("Repair");
        repair.SetIcon(ResourceLoader::Load("Plating", SpriteKind::Icon));
        LabelledIconView& choice = CreateView<LabelledIconView>(list);
        choice.Setup("A gunner", false, "icons/Gunner");
        CreateView<IconTextItemView>(list).Setup(ResourceLoader::Load("Tea", SpriteKind::Icon), "Sealed tea");
    });
}

}  // namespace
}  // namespace vaylorn
