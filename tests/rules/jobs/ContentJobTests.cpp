#include "content/entities/Branch.h"
#include "content/entities/Encounter.h"
#include "content/entities/Links.h"
#include "content/storage/EntityStores.h"
#include "narrative/StoryletIndex.h"
#include "rules/session/SessionStateModel.h"
#include "support/Content.h"
#include "support/LogCapture.h"
#include "support/TemporaryFolder.h"

namespace vaylorn {
namespace {

using testing::HasSubstr;

class ContentJobTest : public testing::Test {
protected:
    template <class T>
    void Save(const std::vector<Shared<T>>& entities) {
        Store.Save(std::string(TypeName<T>()), List<Shared<T>>(entities));
    }
    static Shared<Storylet> MakeStorylet(int32_t id) {
        const auto storylet = MakeShared<Storylet>();
        storylet->Id = id;
        return storylet;
    }

    LogCapture Logged;
    TemporaryFolder Folder;
    StorageFolders Folders{.Persistent = Folder.Path, .Storage = "storage", .Content = "content"};
    FileStorage Files{Folders};
    BinaryEntityStore Store{Files, Folders};
    LinkQueue Links;
    QualityIndex Qualities{Store, Links};
    ContentGroupIndex Groups{Store, Links, Qualities};
    StoryletDeckJob Decks{Store, Links};
    MarketLinker Markets{Store, Links, Qualities};
    StoryContextIndex Contexts{Store, Links, Groups, Decks, Markets};
    StoryletIndex Storylets{Store, Links, Qualities, Contexts, Groups, Decks};
};

TEST_F(ContentJobTest, LinksContentInCirclesAndLongChains) {
    constexpr int32_t count = 20'000;
    std::vector<Shared<Storylet>> storylets;
    for (int32_t id = 1; id <= count; ++id) {
        storylets.push_back(MakeStorylet(id));
        storylets.back()->StoryletLink = MakeShared<Storylet>(id % count + 1);
        storylets.back()->QualityLink = MakeShared<Quality>(7);
    }
    Save(storylets);
    Save<Quality>({MakeQuality(7, "Nerve"), MakeQuality(8, "Nerve")});

    const Shared<Storylet> first = Storylets.Get(1);
    Shared<Storylet> last = first;
    for (int32_t i = 0; i < count; ++i) last = last->StoryletLink;
    EXPECT_EQ(last.TryGet(), first.TryGet());
    EXPECT_EQ(first->QualityLink.TryGet(), Qualities.GetByKey("Nerve").TryGet());
    EXPECT_EQ(Qualities.GetByKey("Nerve")->Id, 7);
    EXPECT_FALSE(Storylets.Get(count + 1));
    last = nullptr;
    Storylets.Reset();
}

TEST_F(ContentJobTest, AMarketThatLeavesItsListsOutSellsNothing) {
    const auto bare = MakeShared<Market>(), withStall = MakeShared<Market>();
    bare->Id = 1;
    withStall->Id = 2;
    withStall->Stalls = {MakeShared<MarketStall>()};
    Save<Market>({bare, withStall});
    EXPECT_TRUE(Markets.Get(1)->Stalls.IsEmpty());
    EXPECT_TRUE(Markets.Get(2)->Stalls[0]->Offers.IsEmpty());
}

TEST_F(ContentJobTest, ALoadThatFailsEndsEveryWaitAndCanBeTriedAgain) {
    Files.WriteAllBytes("\x05", "content/Quality.bytes");
    Qualities.Start();
    EXPECT_THROW(Qualities.Get(7), ContentError);
    EXPECT_TRUE(Qualities.HasFailed());
    EXPECT_THAT(Logged.Text(), HasSubstr("the content list Quality can't be loaded"));
    Save<Quality>({MakeQuality(7, "Nerve"), MakeQuality(7, "Nerve")});
    Qualities.Reset();
    EXPECT_THROW(Qualities.GetAll(), ContentError);
    Save<Quality>({MakeQuality(7, "Nerve")});
    Qualities.Start();
    EXPECT_EQ(Qualities.GetAll().Count(), 1u);

    const Shared<Quality> nerve = Qualities.Get(7);
    ByteReader again(Files.ReadAllBytes("content/Quality.bytes"));
    Qualities.LoadFromReader(again);
    EXPECT_EQ(Qualities.Get(7).TryGet(), nerve.TryGet()) << "others have it already";
}

TEST_F(ContentJobTest, FindsWhatCanBePlayedNow) {
    const auto profile = [](int32_t kind, const char* text) {
        const auto made = MakeShared<ContentProfile>();
        made->Id = kind + 1;
        made->Number2 = kind;
        made->Text1 = text;
        return made;
    };
    const auto listed = profile(10, "listed"), drawn = profile(0, "drawn");
    std::vector<Shared<Storylet>> storylets;
    for (int32_t id = 1; id <= 5; ++id) {
        storylets.push_back(MakeStorylet(id));
        storylets.back()->Profile = id < 4 ? listed : drawn;
    }
    storylets[1]->SetRequirement(MakeQuality(7), 3, std::nullopt);
    storylets[2]->Context2 = MakeShared<StoryContext>();
    storylets[2]->Context2->Id = 5;
    storylets[3]->Kind1 = 10;
    Save(storylets);
    Save<Quality>({MakeQuality(7, "Nerve")});
    const auto harbour = MakeShared<StoryContext>();
    harbour->Id = 5;
    Save<StoryContext>({harbour});

    const auto ids = [](const List<Shared<Storylet>>& found) {
        std::vector<int32_t> list;
        for (const Shared<Storylet>& storylet : found) list.push_back(storylet->Id);
        return list;
    };
    using Ids = std::vector<int32_t>;
    SessionStateModel state;
    EXPECT_EQ(ids(Storylets.AvailableStorylets(state)), Ids({1}));
    EXPECT_EQ(ids(Storylets.AvailableKeyedStorylets(state)), Ids({4}));
    EXPECT_EQ(ids(Storylets.StoryletsOfProfile(state, 1)), Ids({4, 5}));
    state.ChangeQuality(Qualities.Get(7), 3);
    state.CurrentContext = Contexts.Get(5);
    EXPECT_EQ(ids(Storylets.AvailableStorylets(state)), Ids({1, 2, 3}));
}

TEST_F(ContentJobTest, AChoiceAsksForWhatItsEncounterWants) {
    const auto choice = MakeShared<Branch>();
    choice->Encounter = MakeShared<Encounter>();
    choice->Encounter->Kind2 = 1;
    SetRequirement(choice->Encounter->RequirementsB, MakeQuality(7), 3, std::nullopt);
    const Shared<Storylet> storylet = MakeStorylet(1);
    storylet->Branches.Add(choice);
    Save<Storylet>({storylet});
    Save<Quality>({MakeQuality(7, "Nerve")});

    const Shared<Branch> loaded = Storylets.Get(1)->Branches[0];
    EXPECT_EQ(loaded->EffectiveRequirements()[0]->Quality->Name, "Nerve");
    SessionStateModel state;
    EXPECT_FALSE(loaded->PassesStateGate(&state));
    state.ChangeQuality(Qualities.Get(7), 3);
    EXPECT_TRUE(loaded->PassesStateGate(&state));
}

}  // namespace
}  // namespace vaylorn
