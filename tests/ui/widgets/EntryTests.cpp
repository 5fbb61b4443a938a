#include "chart/libraries/EquipmentLibrary.h"
#include "content/results/QualityChange.h"
#include "ui/creation/SlotKindIconSet.h"
#include "ui/port/store/SmallFormatterView.h"
#include "ui/port/store/UiElementLifecycle.h"
#include "ui/port/store/UiListPool.h"
#include "ui/ship/QualityDetailRows.h"
#include "ui/ship/ToggleRowView.h"
#include "ui/ship/outfitting/UiEntryView.h"
#include "ui/story/IconLabelView.h"
#include "ui/story/SignedAmountView.h"
#include "ui/story/TimedTextEntry.h"
#include "ui/widgets/LabelButtonItemView.h"
#include "ui/widgets/ToggleIconEntry.h"
#include "ui/widgets/WidgetsTest.h"

namespace vaylorn {
namespace {

class EntryTest : public WidgetsTest {
protected:
    void DragTo(const Component& thing, const Component& target) {
        RunFrames(2);
        Play("point " + PlaceOf(thing) + "frames 2\ndown Left Mouse Button\nframes 2\npoint " +
             PlaceOf(target) + "frames 3\nup Left Mouse Button\nframes 2\n");
    }
};

TEST_F(EntryTest, TellOnceThatTheyWereSelected) {
    IconLabelView& entry = Make<IconLabelView>();
    entry.Setup({.Id = 7, .Name = "Wait", .IsLocked = true});
    EXPECT_TRUE(entry.IsLocked());
    UiSelection::Select(entry.Button->Object());
    int selections = 0;
    entry.Selects().Subscribe(entry, [&] { ++selections; });
    RunFrames(3);
    EXPECT_EQ(selections, 0) << "that was before";
    UiSelection::Select(nullptr);
    UiSelection::Select(entry.Button->Object());
    RunFrames(3);
    EXPECT_EQ(selections, 1);
}

TEST_F(EntryTest, SectionsOpenAndLeadTheSelectionIn) {
    ToggleRowView& plain = Make<ToggleRowView>();
    LinkedToggleRowView& linked = Make<LinkedToggleRowView>();
    for (ToggleRowView* const section : {&plain, static_cast<ToggleRowView*>(&linked)}) {
        section->Setup("Letters", true);
        EXPECT_TRUE(IsShown(*section, "Details"));
        EXPECT_FALSE(IsShown(*section, "Entries"));
        section->SetNavigation(section->Button, section->Button);
        EXPECT_TRUE(section->Button->Navigation().Right);
        section->Toggle();
        EXPECT_FALSE(section->IsOn() || IsShown(*section, "Details"));
        EXPECT_TRUE(IsShown(*section, "Entries"));
    }
    EXPECT_TRUE(plain.Button->Navigation().Right);
    EXPECT_FALSE(linked.Button->Navigation().Right);
}

TEST_F(EntryTest, ChoicesAppearOneAfterAnother) {
    Time::SetScale(0);
    TimedTextEntry& page = Make<TimedTextEntry>();
    page.SetText("", true);
    const std::string nothing = TextAt(page, "Text");
    page.SetText("The quay.", true);
    EXPECT_EQ(TextAt(page, "Text"), "The quay.\n\n" + nothing);

    std::vector<Ref<IconLabelView>> entries;
    for (int i = 0; i < 3; ++i) entries.emplace_back(CreateView<IconLabelView>(page.EntryParent()));
    page.Reveal(entries);
    World::Get().Destroy(entries[1]->Object());
    RunSeconds(1);
    const auto alpha = [&](size_t i) { return entries[i]->Get<CanvasGroup>()->Alpha(); };
    EXPECT_EQ(alpha(0), 1);
    EXPECT_EQ(alpha(2), 0);
    RunSeconds(1);
    EXPECT_EQ(alpha(2), 1);
}

TEST_F(EntryTest, QualitiesShowTheirLevelInNumbersOrWords) {
    HeldQualityViewModel wounds = Holding(Nerve, 2);
    const struct {
        std::string Label;
        bool IsSplit;
        std::string Title, Details;
    } cases[] = {{"Wounds : a scratch : old", true, "Wounds", "a scratch."},
                 {" Wounds ", true, "Wounds", ""},
                 {"Wounds: a scratch", false, "Wounds: a scratch", wounds.Description}};
    for (const auto& [label, isSplit, title, details] : cases) {
        wounds.LevelName = label;
        QualityLabelRowView& row = Make<QualityLabelRowView>();
        row.Setup(wounds, isSplit);
        EXPECT_EQ(TextAt(row, "Texts/Title"), title);
        EXPECT_EQ(TextAt(row, "Texts/Details"), details);
        EXPECT_EQ(TextAt(row, "Level"), "2");
    }
    QualityLevelRowView& row = Make<QualityLevelRowView>();
    wounds.QualityCategory = 35000;
    row.Setup(wounds);
    EXPECT_EQ(TextAt(row, "Level"), "") << "a story has no number";
}

TEST_F(EntryTest, ChangesHaveTheirSign) {
    const auto held = [this](int32_t level) {
        const Shared<CharacterQuality> quality = MakeShared<CharacterQuality>();
        quality->Quality = QualityOf(Nerve);
        quality->Amount = level;
        return quality;
    };
    for (const auto& [before, after, text] : {std::tuple(3, 5, "+2"), {5, 3, "-2"}, {4, 4, "0"}}) {
        const QualityChangeEntry change(held(before), held(after),
                                        QualityEffect(QualityOf(Nerve), after - before));
        QualityChangeItemView& view = Make<QualityChangeItemView>();
        view.Setup(QualityViewModel(*QualityOf(Nerve), change, Texts()));
        EXPECT_EQ(TextAt(view, "Amount"), text);
    }
}

TEST_F(EntryTest, CargoLooksLikeCargo) {
    const auto frameOf = [](const ItemPicture& picture) {
        return picture.GetTransform().FindChild("Rim")->Object().Get<Image>()->Sprite();
    };
    const Ref<Sprite> usual = Assets::Load<Sprite>("data/sprites/Frame"),
                      cargo = Assets::Load<Sprite>("data/sprites/CargoFrame");
    const struct {
        int32_t Kind, Category;
        Ref<Sprite> Frame;
        bool IsSigned;
    } cases[] = {
        {2, 18000, cargo, true}, {2, 200, cargo, false}, {1, 200, usual, false}, {2, 100, usual, false}};
    ItemPicture& picture = *Make<ToggleIconEntry>().Get<ItemPicture>();
    for (const auto& [kind, category, frame, isSigned] : cases) {
        picture.Show("Tea", kind, category);
        EXPECT_EQ(frameOf(picture), frame);
        EXPECT_EQ(IsShown(picture, "Lock"), isSigned);
    }
    picture.SetCount(3);
    EXPECT_EQ(TextAt(picture, "Badge/Count"), "3");
    picture.SetCount(0);
    EXPECT_FALSE(IsShown(picture, "Badge"));
}

TEST_F(EntryTest, ShipsHaveTwoMountsAndAPlaceForEverythingElse) {
    SlotKindIconSet& ship = Make<SlotKindIconSet>();
    EXPECT_NE(ship.GetPlace(70007, 1), ship.GetPlace(70007, 2));
    EXPECT_EQ(ship.GetPlace(70008, 2), ship.GetPlace(70007, 2));
    EXPECT_TRUE(ship.GetPlace(70004, 1));
    for (const auto& [kind, number] : {std::pair(70007, 3), {70007, 0}, {70004, 2}, {1, 1}})
        EXPECT_FALSE(ship.GetPlace(kind, number));
    // A large ship has several slots of a kind, and each is seen.
    const auto add = [&ship]() -> Transform& {
        const Ref<ItemPicture> picture = Assets::Load<ItemPicture>("prefabs/ui/ItemPicture");
        return World::Get().Instantiate(picture, ship.GetPlace(70005, 1)).GetTransform();
    };
    const Transform &first = add(), &second = add();
    RunFrames();
    EXPECT_GE(second.WorldPosition().X - first.WorldPosition().X, 80 * ship.GetTransform().WorldScale().X);
}

TEST_F(EntryTest, PoolsDealIntoRows) {
    UiListPool& pool = Make<SmallFormatterView>().LeftPool();
    pool.Reset();
    std::vector<Ref<GameObject>> items;
    for (int i = 0; i < 5; ++i) items.emplace_back(pool.Next());
    EXPECT_EQ(items[3]->GetTransform().Parent(), items[0]->GetTransform().Parent());
    EXPECT_NE(items[4]->GetTransform().Parent(), items[0]->GetTransform().Parent());
    EXPECT_EQ(items[4]->Name, "Item 4");
    const size_t rows = pool.GetTransform().ChildCount();
    pool.EnsureCount(4);
    pool.EnsureCount(1);
    EXPECT_EQ(pool.GetTransform().ChildCount(), rows + 2);
    pool.Reset();
    EXPECT_FALSE(items[0]);
    EXPECT_EQ(pool.Next().Name, "Item 0");
}

class TransferTest : public EntryTest {
protected:
    TransferTest() {
        Screen.Setup("The hold", "", {});
        Screen.RightPool().EnsureCount(1);
        Stack().Open(ScreenId::Transfer, {}, {});
    }
    IScreenStack& Stack() { return Services.Resolve<IScreenStack>(); }
    UiElementLifecycle& Add(const HeldQualityViewModel& entry, bool isSelected = false) {
        UiListPool& pool = isSelected ? Screen.RightPool() : Screen.LeftPool();
        UiElementLifecycle& thing = pool.Next<UiElementLifecycle>();
        thing.Setup(entry, "", isSelected, [this] { ++Moves; });
        return thing;
    }

    SmallFormatterView& Screen = Make<SmallFormatterView>();
    int Moves = 0;
};

TEST_F(TransferTest, ThingsMoveByAClickOrOntoTheOtherSide) {
    UiElementLifecycle& tea = Add(Holding(Tea, 3));
    UiElementLifecycle& taken = Add(Holding(Tea, 1), true);
    Click(tea);
    EXPECT_EQ(Moves, 1);
    DragTo(tea, Screen.RightPool());
    EXPECT_EQ(Moves, 2);
    DragTo(tea, Screen.LeftPool());
    DragTo(taken, Screen.RightPool());
    EXPECT_EQ(Moves, 2) << "they are there already";
    DragTo(taken, Screen.LeftPool());
    EXPECT_EQ(Moves, 3);
}

TEST_F(TransferTest, FixedCargoStays) {
    UiElementLifecycle& fixed = Add(FixedCargo(2));
    EXPECT_EQ(TextAt(fixed, "Badge/Count"), "(2)");
    Click(fixed);
    DragTo(fixed, Screen.RightPool());
    EXPECT_EQ(Moves, 0);
}

TEST_F(TransferTest, ADragEndsWithTheFocus) {
    UiElementLifecycle& tea = Add(Holding(Tea, 3));
    RunFrames(2);
    const Transform& canvas = tea.GetRectTransform().Root();
    const size_t before = canvas.ChildCount();
    Play("point " + PlaceOf(tea) + "frames 12\ndown Left Mouse Button\nframes 2\npoint " +
         PlaceOf(Screen.RightPool()) + "frames 3\n");
    EXPECT_EQ(canvas.ChildCount(), before + 1);
    Stack().Suspend(ScreenId::Transfer);
    RunFrames(2);
    EXPECT_EQ(canvas.ChildCount(), before);
    Play("up Left Mouse Button\n");
    EXPECT_EQ(Moves, 0);
}

TEST_F(EntryTest, OnlyEquipmentCanBePlaced) {
    UiEntryView& gun = Make<UiEntryView>();
    gun.Setup(Holding(Gun, 1), "", true);
    Services.Resolve<IScreenStack>().Open(ScreenId::Outfitting, {}, {});
    std::string told;
    gun.Picks().Subscribe(gun, [&] { told += "picked "; });
    gun.DragStarts().Subscribe(gun, [&] { told += "dragged "; });
    gun.Drops().Subscribe(gun, [&](const std::vector<Ref<GameObject>>& targets) {
        told += targets.empty() ? "nowhere " : targets.front()->Name + " ";
    });
    LabelButtonItemView& slot = Make<LabelButtonItemView>();
    slot.Object().Name = "Slot";
    slot.GetRectTransform().SetAnchoredPosition({300, 0});
    gun.Button->Click();
    DragTo(gun, slot);
    EXPECT_EQ(told, "");
    gun.Item = Services.Resolve<IEquipmentCatalog>().Get(Gun);
    gun.Button->Click();
    DragTo(gun, slot);
    EXPECT_EQ(told, "picked dragged Slot ");
}

}  // namespace
}  // namespace vaylorn
