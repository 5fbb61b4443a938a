#include "game/authoring/ContentReview.h"

#include "chart/libraries/FixedIdTables.h"
#include "game/authoring/AssetReview.h"
#include "game/authoring/BrokenFiles.h"
#include "support/SampleWorldTest.h"
#include "support/TemporaryFolder.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class ContentReviewTest : public testing::Test {
protected:
    ContentReviewTest() {
        WriteCategories({1000});
        Write("content/Quality.json",
              R"([{"Id": 7, "Name": "Nerve", "Category": 1000, "MaxLevel": 8,
                   "Text15": "{\"rank\": \"1:mate\"}"},
                  {"Id": 200007, "Name": "Luck", "Category": 1000},
                  {"Id": 8, "Name": "Twin", "Category": 1000}, {"Id": 9, "Name": "Twin", "Category": 1000},
                  {"Id": 131240, "Name": "Ship", "Flag3": true},
                  {"Id": 20, "Name": "Cutter", "QualityLink1": {"Id": 131240},
                   "Amounts": [{"Quality": {"Id": 131243}, "Amount": 9}]}])");
        std::vector<std::string> storylets;
        for (const int32_t id : FixedStorylets::All) {
            storylets.push_back(R"({"Id": )" + std::to_string(id) +
                                R"(, "Name": "A", "Text3": "", "Profile": {"Id": 4}})");
        }
        Write("content/fixed/Storylet.json", "[" + Join(storylets, ",") + "]");
    }
    void WriteCategories(const std::vector<int32_t>& categories) {
        std::vector<std::string> names;
        for (const int32_t category : categories)
            names.push_back('"' + std::to_string(category) + R"(": "")");
        Write("texts/Rules.json", R"({"Categories": {"Names": {)" + Join(names, ",") + "}}}");
    }
    void Write(const std::string& path, const std::string& text) {
        std::filesystem::create_directories((Folder.Path / path).parent_path());
        std::ofstream(Folder.Path / path) << text;
    }
    /// A storylet with one choice that has these fields and an outcome with those.
    void WriteStory(const std::string& choice, const std::string& outcome = R"("Text3": "The end.")",
                    const std::string& profile = "1") {
        Write("content/Storylet.json",
              R"([{"Id": 1, "Name": "Tea", "Text3": "Hot.", "Kind1": 10, "Profile": {"Id": )" + profile +
                  R"(}, "Requirements": [{"Quality": {"Id": 7}, "LowerBound": 2}],
            "Branches": [{"Id": 2, "Name": "Drink", )" +
                  choice + R"("Outcome2": {"Id": 3, )" + outcome + "}}]}]");
    }
    /// The only place of the only region has these things.
    void WriteWorld(const std::vector<std::string>& prefabs) {
        std::vector<std::string> things;
        for (const std::string& prefab : prefabs) things.push_back(R"({"prefab": ")" + prefab + "\"}");
        Write("scenes/Coast.json",
              R"({"objects": [{"name": "Coast", "children": [)" + Join(things, ",") + "]}]}");
        Write("data/places/Coast.json", R"({"SceneName": "Coast"})");
        Write("data/regions/R0.json",
              R"({"type": "RegionData", "Key": "R0", "CentreItem": "data/places/Coast"})");
    }
    std::vector<std::string> Faults() { return ReviewContent(Folder.Path); }

    TemporaryFolder Folder;
};

TEST_F(ContentReviewTest, NamesFileStoryletAndChoiceOfEachFault) {
    Write("data/places/Home.json", R"({"ChartMarkers": [{"Target": "Home"}]})");
    Write("data/places/Old.json", R"({"ChartMarkers": [{"Target": "Old"}]})");
    Write("data/regions/R0.json", R"({"type": "RegionData", "Key": "R0", "CentreItem": "data/places/Home"})");
    const auto effect = [](const std::string& fields) { return R"("Effects": [{)" + fields + "}]"; };
    const auto amount = [&](const std::string& expression) {
        return effect(R"("Quality": {"Id": 7}, "AmountExpression": ")" + expression + "\"");
    };
    const auto needs = [](const std::string& fields) {
        return R"("Requirements": [{"Quality": {"Id": 7}, )" + fields + "}], ";
    };
    const struct {
        std::string Choice, Outcome, Fault;
    } cases[] = {
        {"", R"("Text2": "Drift")", "pictures/scenes/Drift.png"},
        {"", R"("Text5": "Sink")", "no command word \"Sink\""},
        {"", R"("Text5": "ThroughGate,R9")", "no region \"R9\""},
        {"", R"("Text5": "TurnBack")", "TurnBack needs a ship at sea"},
        {"", R"("Text3": "Well, {skipper}.")", "{skipper}: there is no such token"},
        {"", R"("Text3": "{level: Verve}")", "no quality \"Verve\""},
        {"", R"("Text3": "{value: Nerve, title}")", "no such key"},
        {"", R"("Text3": "{way to: Old}")", "no place of any region has a mark"},
        {"", R"("Text3": "Yes, {sir.")", "\"{sir.\": a brace has no partner"},
        {"", R"("Text3": "Very <b>well.")", "isn't closed"},
        {"", R"("Text3": "<strong>Well.")", "no tag <strong>"},
        {"", amount("2 * (3"), "a bracket isn't closed"},
        {"", amount("2 * level"), "\"level\" is no function"},
        {"", amount("[level:10]"), "no quality 10"},
        {"", amount("[level:Nerve]"), "holds no number"},
        {"", amount("[rank:7] + 1"), "\"[rank:7]\" is no [level"},
        {"", amount("[level:7] x 2"), "\"x\" is no function"},
        {"", amount("1, 5"), "\",\" is left over"},
        {"", effect(R"("Amount": 1)"), "Effects: it needs Quality"},
        {"", effect(R"("Quality": {"Id": 7})"), "Effects: it needs Amount or SetTo"},
        {"", effect(R"("Quality": {"Id": 7}, "Amount": 1, "SetTo": 2)"), "only one of them acts"},
        {"", effect(R"("Quality": {"Id": 7}, "SetTo": 9)"), "SetTo: the quality's MaxLevel is 8"},
        {"", effect(R"("Quality": {"Id": 20}, "Amount": -1)"), "it takes the captain's ship away"},
        {R"("Requirements": [{"Quality": {"Id": 20}, "LowerBound": 1, "Flag2": true}], )", "",
         "it takes the captain's ship away"},
        {"", R"("Requirements": [{"Quality": {"Id": 7}, "LowerBound": 1}])",
         "Requirements does nothing in an outcome"},
        {"", R"("Text3": "{level: Twin}")", "several qualities have this name"},
        {R"("Outcome3": {"Id": 4, "Text3": "No."}, )", "", "Outcome3 and Chance1 need one another"},
        {R"("Outcome4": {"Id": 4, "Text3": "Yes."}, )", "", "Outcome4 never comes"},
        {needs(R"("LowerBound": 4, "UpperBound": 3)"), "", "no level is at least 4 and at most 3"},
        {R"("Requirements": [{"Quality": {"Id": 7}, "LowerBound": 4}, {"Quality": {"Id": 7}, "UpperBound": 3}], )",
         "", "Quality 7: no level is at least 4 and at most 3"},
        {R"("Text1": "Drift", )", "", "Text1: there is no pictures/scenes/Drift.png"},
        {needs(R"("OptionalNumber1": 100)"), "", "needs an Outcome1"},
        {needs(R"("Text1": "1 +")") + R"("Outcome1": {"Id": 4}, )", "", "Text1: \"1 +\" can't be read"},
        {needs(R"("UpperBound": 3, "Flag2": true)"), "", "needs a LowerBound"},
        {needs(R"("LowerBound": 0, "Flag2": true)"), "", "needs a LowerBound above 0"},
        {R"("Requirements": [{"Quality": {"Id": 200007}, "LowerBound": 1}], )", "",
         "needs the quality 200007, which nothing gives"},
    };
    for (const auto& [choice, outcome, fault] : cases) {
        WriteStory(choice, outcome.empty() ? R"("Text3": "")" : outcome);
        EXPECT_THAT(Faults(),
                    ElementsAre(testing::AllOf(testing::StartsWith("content/Storylet.json: Id 1, choice 2"),
                                               HasSubstr(fault))))
            << fault;
    }
    WriteStory(
        R"("Requirements": [{"Quality": {"Id": 200007}, "LowerBound": 1}], )",
        R"("Text3": "{sir}, {level: Nerve} {way to: Home} {value: 7, rank} <b>now</b>, 3 < 4", "Effects": [
                   {"Quality": {"Id": 200007}, "AmountExpression": "if([level:7] > 2, 10 / ([held:7] - 1), [die:[level:7]]) + 0"}])");
    EXPECT_THAT(Faults(), IsEmpty());
}

TEST_F(ContentReviewTest, WhatOpensByItselfEndsWhatItAsksFor) {
    const struct {
        const char* Effect;
        bool Ends;
    } cases[] = {{R"("Amount": -1)", true},
                 {R"("Amount": 1)", false},
                 {R"("SetTo": 1)", true},
                 {R"("SetTo": 2)", false},
                 {R"("SetToExpression": "3")", true}};
    for (const auto& [effect, ends] : cases) {
        WriteStory("", R"("Effects": [{"Quality": {"Id": 7}, )" + std::string(effect) + "}]", "2");
        EXPECT_EQ(Faults().empty(), ends) << effect;
    }
}

TEST_F(ContentReviewTest, WhatComesByChanceHasAWeight) {
    for (const bool hasWeight : {false, true}) {
        Write("content/Storylet.json",
              R"([{"Id": 1, "Name": "Cask", "Text3": "", "Profile": {"Id": 3}, "Number4": )" +
                  std::to_string(hasWeight) + "}]");
        EXPECT_EQ(Faults().empty(), hasWeight);
    }
}

TEST_F(ContentReviewTest, EveryStoryHasAnEnd) {
    const struct {
        const char *First, *Second;
        size_t Faults;
    } cases[] = {{R"("StoryletLink": {"Id": 1})", "", 1},
                 {R"("StoryletLink": {"Id": 5})", R"("StoryletLink": {"Id": 1})", 2},
                 {R"("StoryletLink": {"Id": 5})", "", 0},
                 {R"("StoryletLink": {"Id": 5})", R"("StoryletLink": {"Id": 1}, "Flag4": true)", 0}};
    for (const auto& [first, second, faults] : cases) {
        WriteStory("", first);
        const std::string more = *second ? std::string(", ") + second : "";
        Write("content/tale/Storylet.json",
              R"([{"Id": 5, "Name": "Tea", "Text3": "", "Profile": {"Id": 4})" + more + "}]");
        EXPECT_THAT(Faults(), testing::AllOf(testing::SizeIs(faults),
                                             testing::Each(HasSubstr("nobody gets out of it"))))
            << first << second;
    }
}

TEST_F(ContentReviewTest, DataNameWhatThereIs) {
    Write("prefabs/Port.json", R"({"DockPoint": {"DisplayName": "Home"}})");
    Write("prefabs/parts/Hulk.json", "{}");
    Write("data/Good.json",
          R"({"QualityIds": [7, 8], "DeckId": 3, "PrefabName": "Hulk", "LocationName": "Home"})");
    Write("data/Lost.json",
          R"({"QualityIds": [7, 70], "DeckId": 5, "PrefabName": "Bulk", "LocationName": "Hume"})");
    EXPECT_THAT(Faults(), ElementsAre("data/Lost.json: QualityIds: there is no Quality 70",
                                      "data/Lost.json: DeckId: there is no Profile 5",
                                      "data/Lost.json: PrefabName: there is no prefabs/parts/Bulk.json",
                                      HasSubstr("LocationName: no place has the DisplayName \"Hume\"")));
}

TEST_F(ContentReviewTest, APriceEndsWhatOpensByItself) {
    const std::string price = R"("Requirements": [{"Quality": {"Id": 7}, "LowerBound": 2, "Flag2": true}], )";
    WriteStory(price, R"("Text3": "Paid.")", "2");
    EXPECT_THAT(Faults(), IsEmpty());
}

TEST_F(ContentReviewTest, ThingsStandWhereTheGameLooksForThem) {
    WriteCategories({100, 106, 200, 500, 5500, 34000, 40000, 70008});
    Write("data/Equipment.json", R"({"Items": ["prefabs/Gun", "prefabs/Copy"]})");
    Write("prefabs/Copy.json", R"({"prefab": "Gun", "set": {"AgentWeapon.QualityId": 1}})");
    Write("prefabs/Gun.json", R"({"AgentWeapon": {"QualityId": 1, "Requirements": [{"QualityId": 3}]}})");
    Write("content/Quality.json", R"([{"Id": 1, "Name": "Gun", "Category": 200, "Number7": 2},
        {"Id": 2, "Name": "Cannon", "Category": 70008, "Number7": 2}, {"Id": 3, "Name": "Tea", "Category": 100},
        {"Id": 4, "Name": "Mate", "Category": 106, "Number7": 2},
        {"Id": 5, "Name": "Cook", "Category": 106, "Number7": 2, "QualityLink1": {"Id": 3}},
        {"Id": 6, "Name": "Errand", "Category": 40000, "QualityLink3": {"Id": 3}},
        {"Id": 10, "Name": "Slot", "Number7": 2, "Flag3": true},
        {"Id": 11, "Name": "Ship", "Number7": 2, "QualityLink1": {"Id": 10}},
        {"Id": 12, "Name": "Crown", "Number7": 2, "Category": 5500}, {"Id": 13, "Name": "Wax", "Number7": 2},
        {"Id": 14, "Name": "Ring", "Category": 500}, {"Id": 15, "Name": "Cups", "Category": 34000, "Number7": 2}])");
    EXPECT_THAT(
        Faults(),
        ElementsAre(HasSubstr("prefabs/Copy.json: QualityId: 1 is that of prefabs/Gun.json"),
                    HasSubstr("Id 1: a prefab in data/Equipment.json has this QualityId"),
                    HasSubstr("Id 2: it is equipment, but no prefab"),
                    HasSubstr("Id 3: things of the Category 100 are counted"),
                    HasSubstr("Id 4: an officer needs QualityLink1"),
                    HasSubstr("Id 5: QualityLink1: 3 is no slot"),
                    HasSubstr("Id 6: a step in the journal needs QualityLink3"),
                    HasSubstr("Id 13: it needs a Category"), HasSubstr("Id 14: it needs QualityLink1")));
}

TEST_F(ContentReviewTest, NobodyGetsRichInOnePort) {
    Write("content/StoryContext.json", R"([{"Id": 107, "Name": "Home", "Market": {"Id": 5}}])");
    const auto offer = [](int32_t good, int32_t payment, int32_t toBuy, int32_t whenSold) {
        return R"({"Quality": {"Id": )" + std::to_string(good) + R"(}, "SecondQuality": {"Id": )" +
               std::to_string(payment) + R"(}, "Number1": )" + std::to_string(toBuy) + R"(, "Number2": )" +
               std::to_string(whenSold) + "}";
    };
    const std::string nextStall = R"(]}, {"Title": "A", "Offers": [)";
    const std::string peace = R"(], "Requirements": [{"Quality": {"Id": 7}, "UpperBound": 0}]}, )";
    const std::string war =
        R"({"Title": "A", "Requirements": [{"Quality": {"Id": 7}, "LowerBound": 1}], "Offers": [)";
    const struct {
        std::string Offers;
        const char* Fault;
    } cases[] = {
        {offer(9, 8, 0, 0), "Quality 9: it can be neither bought nor sold"},
        {offer(9, 8, 20, 0) + "," + offer(9, 8, 21, 10), "Quality 9: the stall has two prices"},
        {offer(9, 8, 20, 0) + nextStall + offer(9, 8, 0, 21), "who trades 8 for 9 for 8 has more"},
        {offer(9, 8, 20, 0) + "," + offer(9, 7, 0, 3) + "," + offer(7, 8, 0, 7), "7 for 8 for 9 for 7 has"},
        {offer(9, 8, 20, 0) + "," + offer(9, 8, 0, 20), nullptr},
        {offer(9, 8, 20, 0) + "," + offer(9, 7, 30, 5) + "," + offer(7, 8, 2, 0), nullptr},
        {offer(9, 8, 20, 10) + peace + war + offer(9, 8, 60, 40), nullptr},
    };
    for (const auto& [offers, fault] : cases) {
        Write("content/Market.json",
              R"([{"Id": 5, "Stalls": [{"Title": "A", "Offers": [)" + offers + "]}]}]");
        if (fault) {
            EXPECT_THAT(Faults(), ElementsAre(HasSubstr(fault)));
        } else {
            EXPECT_THAT(Faults(), IsEmpty()) << offers;
        }
    }
}

TEST_F(ContentReviewTest, AMarketShowsAllThatItSells) {
    Write("content/Quality.json",
          R"([{"Id": 7, "Name": "Nerve", "Category": 1000}, {"Id": 131240, "Name": "Ship", "Flag3": true},
              {"Id": 8, "Name": "Cutter", "QualityLink1": {"Id": 131240},
               "Amounts": [{"Quality": {"Id": 131243}, "Amount": 9}]}])");
    const auto slots = [this](const std::string& fields) {
        Write("data/Ships.json", R"({"Entries": [{"QualityId": 8)" + fields + "}]}");
    };
    slots(R"(, "Slots": {"70004": 1})");
    Write("content/StoryContext.json", R"([{"Id": 107, "Name": "Home", "Market": {"Id": 5}}])");
    const auto stall = [](const std::string& offers) {
        return R"({"Id": 3, "Title": "A", "Offers": [)" + offers + "]}";
    };
    const std::string payment = R"(, "SecondQuality": {"Id": 9}, )";
    const std::string tea = R"({"Quality": {"Id": 7})" + payment + R"("Number1": 5})";
    const std::string ship = R"({"Quality": {"Id": 8})" + payment;
    const std::string cutter = ship + R"("Number1": 5})";
    const struct {
        std::string Stalls;
        const char* Fault;
    } cases[] = {
        {"", "Id 5: it needs Stalls"},
        {stall(""), "Stalls: it needs Offers"},
        {stall(tea + "," + cutter), "Stalls, Id 3: it sells a ship, so nobody sees its other goods"},
        {stall(cutter) + "," + stall(cutter), "Stalls, Id 3: nobody sees it; a port has one"},
        {stall(ship + R"("Number1": 5, "Number2": 4})"), "Quality 8: Number2 does nothing for a ship"},
        {stall(R"({"Quality": {"Id": 7}, "SecondQuality": {"Id": 8}, "Number1": 1})"),
         "Quality 7: a ship is no money"},
        {stall(cutter) + "," + stall(tea), nullptr}};
    for (const auto& [stalls, fault] : cases) {
        Write("content/Market.json", R"([{"Id": 5, "Stalls": [)" + stalls + "]}]");
        if (fault) {
            EXPECT_THAT(Faults(), testing::Contains(HasSubstr(fault)));
        } else {
            EXPECT_THAT(Faults(), IsEmpty());
        }
    }
    for (const auto& [fields, fault] :
         {std::pair(R"(, "Slots": {"70004": 1, "7005": 1})", "there is no slot 7005"),
          {R"(, "Slots": {"70004": 40})", "70004 is 40, and must be 0 to 3"},
          {R"(, "Slots": {"70007": 2, "70008": 1})", "a ship fires two guns"},
          {"", "it needs Slots"}}) {
        slots(fields);
        EXPECT_THAT(Faults(), ElementsAre(testing::AllOf(HasSubstr("the quality 8"), HasSubstr(fault))));
    }
    Write("data/Ships.json", R"({"Entries": [{"QualityId": 7, "Slots": {"70004": 1}}]})");
    EXPECT_THAT(Faults(), ElementsAre(HasSubstr("the quality 8 is a ship, and needs an entry"),
                                      HasSubstr("the quality 7 is no ship")));
}

TEST_F(ContentReviewTest, EquipmentLiesInASlotWhereItWorks) {
    WriteCategories({70007, 70009, 70010});
    Write("data/Equipment.json",
          R"({"Items": ["prefabs/Gun", "prefabs/Copy", "prefabs/Furnace", "prefabs/Gull"]})");
    Write("data/scouts/Gull.json", R"({"type": "Scout", "QualityId": 4})");
    Write("data/Scouts.json", R"({"Scouts": ["data/scouts/Gull"]})");
    Write("prefabs/Gun.json", R"({"AgentWeapon": {"QualityId": 1}})");
    Write("prefabs/Copy.json", R"({"prefab": "Gun", "set": {"AgentWeapon.QualityId": 2}})");
    Write("prefabs/Furnace.json", R"({"BoostProfile": {"QualityId": 3}})");
    Write("prefabs/Gull.json", R"({"EquipmentItem": {"QualityId": 4}})");
    const auto categories = [this](const std::array<int32_t, 4>& slots) {
        std::vector<std::string> things;
        for (size_t i = 0; i < slots.size(); ++i)
            things.push_back(R"({"Name": "A", "Number7": 2, "Id": )" + std::to_string(i + 1) +
                             R"(, "Category": )" + std::to_string(slots[i]) + "}");
        Write("content/Quality.json", "[" + Join(things, ",") + "]");
        return Faults();
    };
    EXPECT_THAT(categories({70007, 70007, 70010, 70009}), IsEmpty());
    EXPECT_THAT(
        categories({70007, 70009, 70007, 70010}),
        ElementsAre(HasSubstr("Id 2: its AgentWeapon does nothing in this slot; it needs the Category "
                              "70007 or 70008"),
                    HasSubstr("Id 3: its BoostProfile does nothing"), HasSubstr("Id 4: its Scout does")));
    Write("data/Scouts.json", R"({"Scouts": []})");
    EXPECT_THAT(categories({70007, 70007, 70010, 70009}),
                ElementsAre(HasSubstr("Id 4: a scout needs a file")));
}

TEST_F(ContentReviewTest, APromotionHasAPictureAndWaysToItsFacet) {
    Write("pictures/scenes/Tea.png", "");
    Write("content/Quality.json", R"([{"Id": 5, "Name": "Calm", "Category": 1000, "Text6": "Facets"},
                                      {"Id": 7, "Name": "Nerve", "Category": 1000}])");
    const std::string picture = R"("Text1": "Tea", )";
    const std::string once = R"("Requirements": [{"Quality": {"Id": 5}, "UpperBound": 0}], )";
    const auto way = [](const std::string& id, const std::string& effect) {
        return R"({"Id": )" + id + R"(, "Name": "Sip", "Outcome2": {"Effects": [{"Quality": )" + effect +
               "}]}}";
    };
    const std::string sip = way("4", R"({"Id": 5}, "SetTo": 1)"), gulp = way("5", R"({"Id": 5}, "SetTo": 2)");
    const struct {
        std::string Fields, Ways;
        const char* Fault;
    } cases[] = {
        {picture + once, sip + "," + gulp, nullptr},
        {once, sip, "choice 2: a promotion needs Text1"},
        {picture, sip, "choice 2: it needs the requirement that its facet 5"},
        {picture + once, "", "choice 2: a promotion needs ways"},
        {picture + once, sip + "," + way("5", R"({"Id": 5}, "Amount": 1)"), "choice 5: it needs an effect"},
        {picture + once, sip + "," + way("5", R"({"Id": 7}, "SetTo": 1)"), "choice 5: it needs an effect"},
        {picture + once, sip + "," + way("5", R"({"Id": 5}, "SetTo": 1)"), "choice 5: its SetTo is"}};
    for (const auto& [fields, ways, fault] : cases) {
        std::string fixed = R"({"Id": 271312, "Name": "A", "Text3": "", "Profile": {"Id": 4}, "Branches":
            [{"Id": 2, "Name": "Tea", )" +
                            fields + R"("Outcome2": {"Id": 3, "Branches": [)" + ways + "]}}]}";
        for (const int32_t id : FixedStorylets::All) {
            if (id != FixedStorylets::Promotion)
                fixed += R"(, {"Id": )" + std::to_string(id) +
                         R"(, "Name": "A", "Text3": "", "Profile": {"Id": 4}})";
        }
        Write("content/fixed/Storylet.json", "[" + fixed + "]");
        if (fault) {
            EXPECT_THAT(Faults(), ElementsAre(HasSubstr(fault)));
        } else {
            EXPECT_THAT(Faults(), IsEmpty());
        }
    }
}

TEST_F(ContentReviewTest, ThingsAndMarketsHaveWhatTheGameAsksFor) {
    Write("prefabs/Port.json",
          R"({"DockPoint": {"ContextId": 107, "GroupIds": [107], "LocationTags": "Home,Cellar"}})");
    WriteWorld({"Port"});
    Write("content/ContentGroup.json", R"([{"Id": 107, "Name": "Home"}])");
    Write("content/StoryContext.json", R"([{"Id": 107, "Name": "Home", "Market": {"Id": 5}}])");
    Write("content/Quality.json",
          R"([{"Id": 7, "Name": "Nerve", "Text11": "1;low~2:high", "Category": 77, "Text15": "{\"rank\": 1}"},
            {"Id": 9, "Name": " ", "Category": 1000}])");
    Write("content/Market.json",
          R"([{"Id": 5, "Stalls": [{"Title": "A", "Offers": [{"Quality": {"Id": 7}, "Number1": -2}]}]},
                                     {"Id": 6}])");
    Write("content/Venture.json",
          R"([{"Id": 8, "Name": "A", "Title": "Attic", "Context": {"Id": 107}, "Quality": {"Id": 7},
                                       "Number": 1, "Text3": "ten"}])");
    EXPECT_THAT(
        Faults(),
        ElementsAre(HasSubstr("Market.json: Id 5, Stalls, Offers: it needs SecondQuality"),
                    HasSubstr("Market.json: Id 5, Stalls, Offers: Number1 is -2, and must be at least 0"),
                    HasSubstr("Market.json: Id 6: no port has this Market"),
                    HasSubstr("Market.json: Id 6: it needs Stalls"),
                    HasSubstr("Quality.json: Id 7: there is no Category 77"),
                    HasSubstr("Quality.json: Id 7, Text11: \"1;low\" is no level"),
                    HasSubstr("Quality.json: Id 7, Text15: \"rank\" has no texts"),
                    HasSubstr("Quality.json: Id 9: it needs Name"),
                    HasSubstr("Venture.json: Id 8, Title: no port in a region has \"Attic\""),
                    HasSubstr("Venture.json: Id 8, Text3: \"ten\" is no price")));
    for (const std::string price : {"", "-5"}) {
        Write("content/Venture.json",
              R"([{"Id": 8, "Name": "A", "Title": "Home", "Context": {"Id": 107}, "Quality": {"Id": 7},
                                       "Number": 1, "Text3": ")" +
                  price + "\"}]");
        EXPECT_THAT(Faults(), testing::Contains(HasSubstr("Text3: \"" + price + "\" is no price")));
    }
}

TEST_F(ContentReviewTest, APortOffersWhatIsMeantForIt) {
    // The second one builds on the first.
    Write("prefabs/Home.json", R"({"children": [{"name": "Dock", "DockPoint":
        {"IsHomePort": true, "ContextId": 107, "GroupIds": [107], "LocationTags": "Home,Home Contraband"}}]})");
    Write("prefabs/Quay.json", R"({"prefab": "Home", "set": {"Dock/DockPoint.IsHomePort": false,
        "Dock/DockPoint.ContextId": 108, "Dock/DockPoint.GroupIds": [109, 110],
        "Dock/DockPoint.LocationTags": "Quay,Quay Contraband, Shed"}})");
    WriteWorld({"Home", "Quay"});
    Write("content/ContentGroup.json",
          R"([{"Id": 107, "Name": "Home"}, {"Id": 109, "Name": "Quay"}, {"Id": 110, "Name": "Shed"}])");
    Write("content/StoryContext.json", R"([{"Id": 107, "Name": "Home"}, {"Id": 108, "Name": "Quay"}])");
    const auto prospect = [&](const std::string& tag, const std::string& name = "Tea") {
        Write("content/Venture.json", R"([{"Id": 8, "Name": ")" + name + R"(", "Title": ")" + tag +
                                          R"(", "Context": {"Id": 107}, "Quality": {"Id": 7}, "Number": 1,
                                          "Text3": "1"}])");
        return Faults();
    };
    for (const char* const tag : {"Home", "home", "Quay Contraband"}) EXPECT_THAT(prospect(tag), IsEmpty());
    EXPECT_THAT(prospect("Quay"),
                ElementsAre(HasSubstr("only prospects with \"Contraband\" in their Title")));
    EXPECT_THAT(prospect("Home Contraband"),
                ElementsAre(HasSubstr("the home port offers no prospects with")));
    EXPECT_THAT(prospect("Home", "Contraband"), ElementsAre(HasSubstr("the home port offers no prospects")));
    EXPECT_THAT(prospect("Shed"), ElementsAre(HasSubstr("no port in a region has \"Shed\" among")))
        << "it is \" Shed\"";
    prospect("Home");

    const auto bargain = [&](const std::string& tag) {
        Write("content/QualityMilestone.json",
              R"([{"Id": 8, "Name": "Tea", "Text1": ")" + tag +
                  R"(", "Quality": {"Id": 7}, "Number1": 1, "Text3": "1"}])");
        return Faults();
    };
    EXPECT_THAT(bargain("Quay"), IsEmpty());
    EXPECT_THAT(bargain("Home"), ElementsAre(HasSubstr("the home port offers no bargains")));
    bargain("Quay");

    const auto storylet = [&](const std::string& port, const std::string& part) {
        Write("content/Storylet.json", R"([{"Id": 1, "Name": "A", "Text3": "", "Profile": {"Id": 1}, )" +
                                           port + R"("Group1": {"Id": )" + part + "}}]");
        return Faults();
    };
    const std::string quay = R"("Context2": {"Id": 108}, )";
    EXPECT_THAT(storylet(quay, "110"), IsEmpty());
    EXPECT_THAT(storylet("", "110"), IsEmpty());
    EXPECT_THAT(storylet(quay, "107"), ElementsAre(HasSubstr("the port 108 has no part of town 107")));
    EXPECT_THAT(storylet("", "111"), ElementsAre(HasSubstr("no port in a region has the part of town 111")));

    const std::string home =
        R"({"Id": 1, "Name": "A", "Text3": "", "Profile": {"Id": 1}, "Branches": [{"Id": 2,
        "Name": "Go", "Outcome2": {"Id": 3, "Group2": {"Id": 107}}}], )";
    for (const std::string place : {R"("Context2": {"Id": 108})", R"("Group1": {"Id": 110})"}) {
        Write("content/Storylet.json", "[" + home + place + "}]");
        EXPECT_THAT(Faults(),
                    ElementsAre(HasSubstr("choice 2, outcome 3: Group2: the port 108 has no part")));
    }

    // Nobody gets to a dock whose place no region has.
    Write("content/Storylet.json", "[]");
    WriteWorld({"Home"});
    EXPECT_THAT(bargain("Quay"), ElementsAre(HasSubstr("no port in a region has \"Quay\"")));
    Write("content/QualityMilestone.json", "[]");
    EXPECT_THAT(storylet(quay, "0"), ElementsAre(HasSubstr("no port in a region has the ContextId 108")));
}

TEST_F(ContentReviewTest, APortThatBuildsOnTheHomePortSaysThatItIsNone) {
    Write("prefabs/Home.json", R"({"name": "Dock", "DockPoint": {"IsHomePort": true, "ContextId": 107}})");
    Write("content/StoryContext.json", R"([{"Id": 107, "Name": "Home"}, {"Id": 108, "Name": "Quay"}])");
    Write("content/QualityMilestone.json", R"([{"Id": 8, "Name": "Tea", "Text1": "Quay", "Quality": {"Id": 7},
                                                "Number1": 1, "Text3": "1"}])");
    const auto quay = [this](const std::string& isHome) {
        Write("prefabs/Quay.json", R"({"prefab": "Home", "set": {"DockPoint.ContextId": 108, )" + isHome +
                                       R"("DockPoint.LocationTags": "Quay"}})");
        return Faults();
    };
    WriteWorld({"Home", "Quay"});
    EXPECT_THAT(quay(""), ElementsAre(HasSubstr("prefabs/Quay.json: IsHomePort")));
    EXPECT_THAT(quay(R"("DockPoint.IsHomePort": false, )"), IsEmpty());
}

TEST_F(ContentReviewTest, WhatTheCodeOpensIsThere) {
    Write("content/fixed/Storylet.json", "[]");
    EXPECT_THAT(Faults(), testing::SizeIs(FixedStorylets::All.size()));
}

TEST_F(ContentReviewTest, NoIdIsUsedTwiceInAnyList) {
    WriteStory("");
    Write("content/tale/Storylet.json",
          R"([{"Id": 1, "Name": "A", "Text3": "", "Profile": {"Id": 1}}, {"Id": 3, "Name": "B", "Text3": ""},
        {"Id": 4, "Name": "C", "Text3": "",
        "Profile": {"Id": 1}, "Branches": [{"Id": 2, "Name": "D", "Outcome2": {"Id": 5}}]}])");
    EXPECT_THAT(
        Faults(),
        ElementsAre("content/Storylet.json: Id 1, choice 2, outcome 3: this Id is that of "
                    "content/tale/Storylet.json: Id 3",
                    "content/tale/Storylet.json: Id 3: it needs Profile, which says how it comes",
                    "content/tale/Storylet.json: Id 4, choice 2: this Id is that of content/Storylet.json: "
                    "Id 1, choice 2"));
}

TEST_F(ContentReviewTest, TextsHaveOnlyPlacesThatTheirReadersFill) {
    Write("texts/Hud.json", R"({"Good": ["{0} of {1}", "{}", "<b>{20}</b>", "no {1}"],
        "Far": "{0} / {9}", "Open": "{0} {", "Named": "{captain}"})");
    EXPECT_THAT(Faults(), ElementsAre("texts/Hud.json, Far: {9}: no line has so many parts",
                                      "texts/Hud.json, Open: a brace has no partner",
                                      "texts/Hud.json, Named: {captain} is no place such as {0}"));
}

TEST_F(ContentReviewTest, TheWorldOpensOnlyStoriesThatThereAre) {
    WriteStory("");
    Write("texts/VesselKinds.json", R"({"Labels": {"1": "Mail packet"}})");
    Write("scenes/Home.json", R"({"objects": [
        {"name": "Chest", "Discovery": {"EventId": 1}}, {"name": "Wreck", "Discovery": {"EventId": 9}},
        {"name": "Smack", "set": {"Hull/AgentController.NameKind": 2, "Hull/AgentController.RewardStorylet": 3}}]})");
    EXPECT_THAT(Faults(),
                ElementsAre("scenes/Home.json: Wreck: EventId: there is no Storylet 9",
                            "scenes/Home.json: Smack: NameKind: texts/VesselKinds.json has no line 2",
                            "scenes/Home.json: Smack: RewardStorylet: there is no Storylet 3"));
}

TEST_F(ContentReviewTest, AFileThatIsNoJsonIsNamedWithItsLine) {
    Write("data/Home.json", "{\"A\": 1\n \"B\": 2}");
    Write("data/Twice.json", "{\"A\": {\"A\": 1},\n // again\n \"A\": 2}");
    Write("data/Dash.json", R"({"A": "Tea - and "more"})");
    Write("data/.Open.json", "{");
    Write("data/.editor/Settings.json", "{");
    std::filesystem::create_symlink("somebody@here", Folder.Path / "data/.#Home.json");
    EXPECT_THAT(
        FindBrokenFiles(Folder.Path),
        ElementsAre(HasSubstr("data/Dash.json:1: broken JSON: invalid literal"),
                    HasSubstr("data/Home.json:2: broken JSON: unexpected string literal; expected ',' or"),
                    HasSubstr("data/Twice.json:3: \"A\" stands there twice")));
}

class AssetReviewTest : public SampleWorldTest {
protected:
    AssetReviewTest() {
        std::filesystem::create_directory(Folder.Path / "scenes");
        Assets::Clear();
        Assets::SetFolder(Folder.Path);
    }

    TemporaryFolder Folder;
};

TEST_F(AssetReviewTest, WhatTheShipCanFindHasAllThatItNeeds) {
    std::ofstream(Folder.Path / "scenes/Home.json") << R"({"objects": [
        {"name": "Good", "CircleCollider": {"IsTrigger": true, "Radius": 50}, "Discovery": {"EventId": 5, "LocationKey": "A"}},
        {"name": "Wall", "CircleCollider": {}, "Discovery": {"EventId": 5, "LocationKey": "A"}},
        {"name": "Dot", "CircleCollider": {"IsTrigger": true}, "Discovery": {"EventId": 5}},
        {"name": "Idle", "CircleCollider": {"IsTrigger": true, "Radius": 50}, "Discovery": {}},
        {"name": "Port", "CircleCollider": {"IsTrigger": true, "Radius": 50}, "DockPoint": {"ContextId": 5, "EntityId": 6}}]})";
    std::ofstream(Folder.Path / "scenes/Sea.json")
        << R"({"objects": [{"name": "Sea", "Discovery": {"Evnt": 5}}]})";
    EXPECT_THAT(ReviewAssets(), ElementsAre(HasSubstr("Home.json: Wall (Discovery): it needs a collider"),
                                            HasSubstr("Wall (Discovery): the LocationKey \"A\" is that of"),
                                            HasSubstr("Dot (Discovery): it needs a collider"),
                                            HasSubstr("Idle (Discovery): it needs an EventId"),
                                            HasSubstr("Port (DockPoint): it needs a LocationKey"),
                                            HasSubstr("Port (DockPoint): its EntityId and ContentId must be"),
                                            HasSubstr("Port (DockPoint): a port needs GroupIds"),
                                            HasSubstr("Sea (Discovery): Discovery has no field \"Evnt\"")));
}

TEST_F(AssetReviewTest, PlacesLieWhereTheyAreDealtTo) {
    for (const char* const folder : {"data", "data/places", "data/regions"})
        std::filesystem::create_directory(Folder.Path / folder);
    const auto write = [&](const std::string& path, const std::string& text) {
        std::ofstream(Folder.Path / (path + ".json")) << text;
    };
    write("data/places/Rock", R"({"type": "SceneData", "Key": "Rock", "SceneName": "Rock"})");
    write("data/places/Wreck", R"({"type": "SceneData", "Key": "Wreck", "SceneName": "Rock"})");
    write("data/regions/R0", R"({"type": "RegionData", "Key": "R0",
        "FirstRingItems": ["data/places/Rock", "data/places/Wreck", "data/places/Rock"]})");
    const auto scene = [](const std::string& place, const std::string& position) {
        return R"({"objects": [{"name": "Root", "SceneMarker": {"SceneData": "data/places/)" + place +
               R"("}, "children": [{"name": "Chest", "CircleCollider": {"IsTrigger": true, "Radius": 50},
               "Discovery": {"EventId": 5}, "Transform": {"Position": )" +
               position + "}}]}]}";
    };
    write("scenes/Rock", scene("Rock", "[0, 9000]"));
    write("scenes/Wreck", scene("Wreck", "[0, 0]"));
    EXPECT_THAT(
        ReviewAssets(),
        ElementsAre(HasSubstr("regions/R0.json: data/places/Rock stands in data/regions/R0.json already"),
                    HasSubstr("Wreck.json: Root/Chest (Discovery): it lies outside the sector")));

    write("data/regions/R0", R"({"type": "RegionData", "Key": "R0"})");
    Assets::Clear();
    EXPECT_THAT(ReviewAssets(),
                ElementsAre(HasSubstr("places/Wreck.json: its SceneName leads to scenes/Rock.json")));
}

TEST_F(AssetReviewTest, TheChartShowsWhatTheSceneHas) {
    for (const char* const folder : {"data", "data/places", "data/regions"})
        std::filesystem::create_directory(Folder.Path / folder);
    std::ofstream(Folder.Path / "data/regions/R0.json")
        << R"({"type": "RegionData", "Key": "R0", "FirstRingItems": ["data/places/Rock"]})";
    std::ofstream(Folder.Path / "scenes/Rock.json") << R"({"objects": [{"name": "Root",
        "SceneMarker": {"SceneData": "data/places/Rock"}, "children": [{"name": "Chest",
        "CircleCollider": {"IsTrigger": true, "Radius": 50}, "Transform": {"Position": [0, 9000]},
        "Discovery": {"EventId": 5, "DisplayName": "A chest", "LocationKey": "Chest"}}]}]})";
    const std::string chest =
        R"({"Name": "A chest", "Kind": "Discovery", "Target": "Chest", "Position": [0, )";
    const struct {
        std::string Marks;
        bool IsRight;
    } cases[] = {{"", false},
                 {chest + "9001]}", true},
                 {chest + "9400]}", false},
                 {chest + R"(9000]}, {"Target": "Buoy"})", false},
                 {chest + R"(9000]}, {"Target": "Rock", "StateCode": 8})", true}};
    for (const auto& [marks, isRight] : cases) {
        std::ofstream(Folder.Path / "data/places/Rock.json")
            << R"({"type": "SceneData", "Key": "Rock", "SceneName": "Rock", "ChartMarkers": [)" << marks
            << "]}";
        Assets::Clear();
        if (isRight) {
            EXPECT_THAT(ReviewAssets(), IsEmpty()) << marks;
        } else {
            EXPECT_THAT(ReviewAssets(), ElementsAre(HasSubstr("places/Rock.json: the chart doesn't show")));
        }
    }
}

TEST_F(AssetReviewTest, EachHintIsShownAndNamesKeysThatThereAre) {
    std::filesystem::create_directory(Folder.Path / "data");
    std::ofstream(Folder.Path / "data/Tutorials.json") << R"({"type": "TutorialLibrary", "Tutorials": [
        {"TutorialId": 4, "Heading": "Lamps", "Body": "[lamps], [fire second]"},
        {"TutorialId": 4, "Heading": "Horn", "Body": "[hron]"}, {"Heading": "Stove", "Body": "[down"}]})";
    EXPECT_THAT(ReviewAssets(), ElementsAre(HasSubstr("\"Horn\" has the TutorialId of \"Lamps\""),
                                            HasSubstr("\"Horn\", Body: [hron] is no action"),
                                            HasSubstr("\"Stove\" needs a TutorialId above 0"),
                                            HasSubstr("\"Stove\", Body: [down is no action")));
}

TEST_F(AssetReviewTest, NoTextIsLeftBlank) {
    std::filesystem::create_directory(Folder.Path / "texts");
    std::ofstream(Folder.Path / "texts/Voyage.json")
        << R"({"type": "VoyageTexts", "SailOn": "", "TurnBack": "Back",
        "StepDown": "Go", "SaveProblemTitle": "No", "SaveProblem": "{0}"})";
    EXPECT_THAT(ReviewAssets(), ElementsAre("texts/Voyage.json: it needs EntryProblem"));
}

TEST_F(AssetReviewTest, EveryRegionHasAWayOut) {
    for (const char* const folder : {"data", "data/places", "data/regions"})
        std::filesystem::create_directory(Folder.Path / folder);
    for (const std::string name : {"R0", "R1"}) {
        std::ofstream(Folder.Path / ("data/places/" + name + ".json"))
            << R"({"type": "SceneData", "Key": ")" + name + R"(", "SceneName": ")" + name + "\"}";
        std::ofstream(Folder.Path / ("data/regions/" + name + ".json"))
            << R"({"type": "RegionData", "Key": ")" + name + R"(", "CentreItem": "data/places/)" + name +
                   "\"}";
        std::ofstream(Folder.Path / ("scenes/" + name + ".json"))
            << R"({"objects": [{"name": "Root", "SceneMarker": {"SceneData": "data/places/)" + name +
                   R"("}, "children": [{"name": "Posts", "CircleCollider": {"IsTrigger": true, "Radius": 50},
                   "Discovery": {"EventId": 5, "StateCode": )" +
                   (name == "R0" ? "2" : "7") + "}}]}]}";
    }
    EXPECT_THAT(ReviewAssets(), ElementsAre(HasSubstr("regions/R1.json: none of its places has a gate")));
}

TEST_F(AssetReviewTest, AWeaponMayDoOtherThanDamage) {
    std::filesystem::create_directory(Folder.Path / "prefabs");
    std::ofstream(Folder.Path / "prefabs/Shell.json") << R"({"name": "Shell", "ProjectileMotion": {}})";
    std::ofstream(Folder.Path / "prefabs/Bomb.json")
        << R"({"name": "Bomb", "ProjectileMotion": {"ExplosionRadius": 50, "ExplosionDamage": 5}})";
    std::ofstream(Folder.Path / "scenes/Sea.json")
        << R"({"objects": [{"name": "Den", "RouteSpawner": {"AgentGroups": [{"Entries": ["prefabs/Boat"]}]}}]})";
    const struct {
        const char *Shot, *Fields;
        bool IsSound;
    } cases[] = {{"Shell", R"("ProjectileSpeed": 9)", false},
                 {"Shell", R"("ProjectileSpeed": 9, "Knockback": 5)", true},
                 {"Shell", R"("ProjectileSpeed": 9, "HitEffects": [{"Chance": 50}])", true},
                 {"Shell", R"("ProjectileSpeed": 9, "Knockback": 5, "ProjectileCount": 5000)", false},
                 {"Bomb", R"("ProjectileSpeed": 9)", true},
                 {"Bomb", R"("Kind": "Projectile")", false},
                 {"Bomb", R"("Kind": "ProximityMine")", true}};
    for (const auto& [shot, fields, isSound] : cases) {
        std::ofstream(Folder.Path / "prefabs/Boat.json")
            << R"({"name": "Boat", "AgentController": {"MaxHealth": 5, "PrimaryWeapon": "#"},
                   "AgentWeapon": {"ProjectilePrefab": "prefabs/)"
            << shot << R"(", "Muzzle": "#.AgentWeapon", "Cooldown": 1, "Range": 9, )" << fields << "}}";
        Assets::Clear();
        const std::vector<std::string> faults = ReviewAssets();
        EXPECT_EQ(
            std::ranges::none_of(
                faults, [](const auto& fault) { return fault.find("a weapon needs") != std::string::npos; }),
            isSound)
            << fields << Join(faults, "; ");
    }
}

TEST_F(AssetReviewTest, GunsFireAndBoatsFight) {
    std::filesystem::create_directory(Folder.Path / "prefabs");
    std::ofstream(Folder.Path / "prefabs/Gun.json") << R"({"name": "Gun", "AgentWeapon": {"Damage": 1}})";
    std::ofstream(Folder.Path / "prefabs/Boat.json")
        << R"({"name": "Boat", "AgentController": {"MaxHealth": 0, "PrimaryWeapon": "prefabs/Gun"}})";
    std::ofstream(Folder.Path / "prefabs/Hull.json") << R"({"name": "Hull", "AgentController": {}})";
    std::ofstream(Folder.Path / "scenes/Sea.json")
        << R"({"objects": [{"name": "Den", "RouteSpawner": {"AgentGroups": [{"Entries": ["prefabs/Gun", "prefabs/Boat"]}]}}]})";
    EXPECT_THAT(
        ReviewAssets(),
        ElementsAre(HasSubstr("Sea.json: Den (RouteSpawner): Gun is no boat"),
                    HasSubstr("prefabs/Boat.json: a boat needs Tactics"), HasSubstr("a boat needs MaxHealth"),
                    HasSubstr("prefabs/Gun.json: a weapon needs a P"),
                    HasSubstr("a weapon needs a ProjectileSpeed"), HasSubstr("a weapon needs a Cooldown"),
                    HasSubstr("a weapon needs a Range")));
}

}  // namespace
}  // namespace vaylorn
