#include "content/records/ContentPack.h"

#include "content/entities/ContentGroup.h"
#include "content/entities/ContentRoot.h"
#include "content/entities/Quality.h"
#include "content/entities/Storylet.h"
#include "content/records/ContentLists.h"
#include "content/records/Records.h"
#include "support/TemporaryFolder.h"

namespace vaylorn {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class ContentPackTest : public testing::Test {
protected:
    ContentPackTest() {
        std::filesystem::create_directories(From);
        ForEachContentList([&]<class T>() { Write(std::string(TypeName<T>()), "[]"); });
    }
    void Write(const std::string& list, const std::string& json) {
        std::ofstream(From / (list + ".json")) << json;
    }

    TemporaryFolder Folder;
    std::filesystem::path From = Folder.Path / "lists", To = Folder.Path / "packed";
};

TEST_F(ContentPackTest, PacksAllLists) {
    Write("Quality",
          R"([{"Id": 131, "Name": "Coal", "QualityLink1": {"Id": 7}}, {"Id": 7, "Flag5": false}])");
    EXPECT_THAT(PackContent(From, To), IsEmpty());
    std::ifstream file(To / "Quality.bytes", std::ios::binary);
    ByteReader reader(std::string(std::istreambuf_iterator<char>(file), {}));
    const auto qualities = ReadRecords<Quality>(reader);
    ASSERT_EQ(qualities.Count(), 2u);
    EXPECT_EQ(qualities[0]->Name, "Coal");
    EXPECT_EQ(qualities[0]->QualityLink1, qualities[1]);
    EXPECT_FALSE(qualities[1]->Flag5);
    EXPECT_EQ(std::filesystem::file_size(To / "Venture.bytes"), 4u);
}

TEST_F(ContentPackTest, TellsEveryFaultWithListIdAndFieldAndWritesNothing) {
    Write("Quality",
          R"([{"Id": 1, "Amounts": [{"Amount": "many"}]}, {"Id": 2, "Colour": 3}, {"Id": 3}, {"Id": 3},
                         {"Name": "Coal"}])");
    Write("Market", "[{]");
    std::filesystem::rename(From / "Venture.json", From / "Ventures.json");
    EXPECT_THAT(
        PackContent(From, To),
        ElementsAre(HasSubstr("Ventures.json: "), HasSubstr("Quality.json: Id 1, Amounts, Amount: "),
                    AllOf(HasSubstr("Quality.json: Id 2: "), HasSubstr("Colour")),
                    HasSubstr("Quality.json: Id 3: another entry"), HasSubstr("Quality.json: Id null: "),
                    HasSubstr("Market.json:1: "), HasSubstr("Venture.json: ")));
    EXPECT_FALSE(std::filesystem::exists(To));
}

TEST_F(ContentPackTest, TellsOfReferencesAndChoicesThatLeadNowhere) {
    Write("Quality", R"([{"Id": 1, "QualityLink1": {"Id": 9}}])");
    Write("Storylet", R"([
        {"Id": 4, "Branches": [{"Id": 5, "Outcome2": {"Name": "End"}}]},
        {"Id": 6, "Branches": [{"Id": 7}]},
        {"Id": 8, "StoryletLink": {"Id": 4}, "Branches": [
            {"Id": 9, "Outcome2": {"Id": 10, "Text3": "The end.", "StoryletLink": {"Id": 10}}}]},
        {"Id": 11, "Branches": [{"Id": 12, "Outcome2": {"Id": 4}}]},
        {"Id": 13, "Branches": [{"Id": 14, "Outcome2": {"Id": 15, "StoryletLink": {"Id": 4}}}]}])");
    EXPECT_THAT(
        PackContent(From, To),
        ElementsAre("lists/Quality.json: Id 1, QualityLink1: a reference to a Quality leads nowhere: 9",
                    "lists/Storylet.json: Id 4, choice 5, Outcome2: an outcome needs its Id",
                    "lists/Storylet.json: Id 6, choice 7: a choice needs an Outcome2",
                    HasSubstr("Id 8, choice 9, outcome 10, StoryletLink: a reference to a Storylet leads"),
                    HasSubstr("Id 11, choice 12, outcome 4: an outcome is written in place, and")));
}

TEST_F(ContentPackTest, AStoryletNeedsNoMoreThanTheIdOfItsProfile) {
    Write("Storylet", R"([{"Id": 4, "Profile": {"Id": 3}}])");
    EXPECT_THAT(PackContent(From, To), IsEmpty());
    std::ifstream file(To / "Storylet.bytes", std::ios::binary);
    ByteReader reader(std::string(std::istreambuf_iterator<char>(file), {}));
    const auto storylets = ReadRecords<Storylet>(reader);
    EXPECT_EQ(storylets[0]->Profile->Text1, "sailing");
    EXPECT_EQ(storylets[0]->Root->Id, 1);
    Write("Storylet", R"([{"Id": 4, "Profile": {"Id": 5}}])");
    EXPECT_THAT(PackContent(From, To), ElementsAre(HasSubstr("Storylet.json: Id 4: there is no Profile 5")));
}

TEST_F(ContentPackTest, ThemesAddToTheLists) {
    std::filesystem::create_directories(From / "tale/end");
    Write("tale/end/Quality", R"([{"Id": 5}])");
    Write("Quality", R"([{"Id": 1, "QualityLink1": {"Id": 2}, "QualityLink2": {"Id": 5}}])");
    Write("tale/Quality", R"([{"Id": 2}, {"Id": 1}])");
    EXPECT_THAT(PackContent(From, To),
                ElementsAre(AllOf(HasSubstr("tale/Quality.json"),
                                  HasSubstr("another entry has this Id, in lists/Quality.json"))));
    Write("tale/Quality", R"([{"Id": 2}])");
    EXPECT_THAT(PackContent(From, To), testing::IsEmpty());
}

}  // namespace
}  // namespace vaylorn
