#include "game/authoring/ContentReview.h"

#include "support/TemporaryFolder.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class ContentReviewTest : public testing::Test {
protected:
    void Write(const std::string& path, const std::string& text) {
        std::filesystem::create_directories((Folder.Path / path).parent_path());
        std::ofstream(Folder.Path / path) << text;
    }
    /// A storylet with one choice that has these fields and an outcome with those.
    void WriteStory(const std::string& choice, const std::string& outcome = R"("Text3": "The end.")") {
        Write("content/Storylet.json", R"([{"Id": 1, "Profile": {"Id": 1}, "Branches": [{"Id": 2, )" +
                                           choice + R"("Outcome2": {"Id": 3, )" + outcome + "}}]}]");
    }
    std::vector<std::string> Faults() { return ReviewContent(Folder.Path); }

    TemporaryFolder Folder;
};

TEST_F(ContentReviewTest, NamesFileStoryletAndChoiceOfEachFault) {
    Write("content/Quality.json", R"([{"Id": 7, "Name": "Nerve"}, {"Id": 200007, "Name": "Luck"}])");
    Write("data/places/Home.json", R"({"ChartMarkers": [{"Target": "Home"}]})");
    const struct {
        std::string Choice, Outcome, Fault;
    } cases[] = {
        {"", R"("Text2": "Drift")", "pictures/scenes/Drift.png"},
        {"", R"("Text5": "Sink")", "no command word \"Sink\""},
        {"", R"("Text5": "ThroughGate,R9")", "no region \"R9\""},
        {"", R"("Text3": "Well, {skipper}.")", "{skipper}: there is no such token"},
        {"", R"("Text3": "{level: Verve}")", "no quality \"Verve\""},
        {"", R"("Text3": "{way to: Hume}")", "no mark on the charts"},
        {"", R"("Effects": [{"Quality": {"Id": 7}, "AmountExpression": "2 * (3"}])", "a bracket is missing"},
        {"", R"("Effects": [{"Quality": {"Id": 7}, "AmountExpression": "2 * level"}])", "has no value"},
        {"", R"("Effects": [{"Quality": {"Id": 7}, "AmountExpression": "[level:8]"}])", "names no quality"},
        {R"("Requirements": [{"Quality": {"Id": 7}, "LowerBound": 4, "UpperBound": 3}], )", R"("Text3": "")",
         "no level is at least 4 and at most 3"},
        {R"("Requirements": [{"Quality": {"Id": 200007}, "LowerBound": 1}], )", R"("Text3": "")",
         "needs the quality 200007, which nothing gives"},
    };
    for (const auto& [choice, outcome, fault] : cases) {
        WriteStory(choice, outcome);
        EXPECT_THAT(Faults(),
                    ElementsAre(testing::AllOf(testing::StartsWith("content/Storylet.json: Id 1, choice 2"),
                                               HasSubstr(fault))))
            << fault;
    }
    WriteStory(R"("Requirements": [{"Quality": {"Id": 200007}, "LowerBound": 1}], )",
               R"("Text3": "{sir}, {level: Nerve} {way to: Home}", "Effects": [
                   {"Quality": {"Id": 200007}, "AmountExpression": "if([level:7] > 2, 10 / ([held:7] - 1), [die:6]) + 0"}])");
    EXPECT_THAT(Faults(), IsEmpty());
}

TEST_F(ContentReviewTest, NoIdIsUsedTwiceInAnyList) {
    WriteStory("");
    Write("content/tale/Storylet.json",
          R"([{"Id": 1, "Profile": {"Id": 1}}, {"Id": 3}, {"Id": 4, "Profile": {"Id": 1},
        "Branches": [{"Id": 2, "Outcome2": {"Id": 5}}]}])");
    EXPECT_THAT(
        Faults(),
        ElementsAre("content/Storylet.json: Id 1, choice 2, outcome 3: this Id is that of "
                    "content/tale/Storylet.json: Id 3",
                    "content/tale/Storylet.json: Id 3: a storylet needs a Profile, which says how it comes",
                    "content/tale/Storylet.json: Id 4, choice 2: this Id is that of content/Storylet.json: "
                    "Id 1, choice 2"));
}

TEST_F(ContentReviewTest, TheWorldOpensOnlyStoriesThatThereAre) {
    WriteStory("");
    Write("texts/VesselKinds.json", R"({"Labels": {"1": "Mail packet"}})");
    Write("scenes/Home.json", R"({"objects": [
        {"name": "Chest", "Discovery": {"EventId": 1}}, {"name": "Wreck", "Discovery": {"EventId": 9}},
        {"name": "Smack", "set": {"Hull/AgentController.NameKind": 2, "Hull/AgentController.RewardStorylet": 3}}]})");
    EXPECT_THAT(Faults(),
                ElementsAre("scenes/Home.json: Wreck: EventId: there is no storylet 9",
                            "scenes/Home.json: Smack: NameKind: texts/VesselKinds.json has no line 2",
                            "scenes/Home.json: Smack: RewardStorylet: there is no storylet 3"));
}

}  // namespace
}  // namespace vaylorn
