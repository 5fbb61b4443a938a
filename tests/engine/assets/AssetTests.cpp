#include "engine/assets/Assets.h"

#include "support/EngineTest.h"

namespace vaylorn {
namespace {

using testing::HasSubstr;

class Recipe : public Asset {
public:
    FIELDS_HERE(Asset, Portions, Base)
    int32_t Portions = 1;
    Ref<Recipe> Base;
};

class Note : public Asset {
public:
    std::string Text;
};

class AssetTest : public EngineTest {
protected:
    AssetTest() {
        Assets::Register<Recipe>();
        Assets::RegisterFiles<Note>(".txt", [](const std::filesystem::path& file) {
            auto note = std::make_unique<Note>();
            note->Text = file.filename();
            return note;
        });
    }
};

TEST_F(AssetTest, LoadsEachFileOnceByItsPath) {
    WriteAsset("food/Soup.json", R"({"type": "Recipe", "Portions": 4, "Base": "food/Soup"})");
    WriteAsset("food/Menu.txt", "");
    const Ref<Recipe> soup = Assets::Find<Recipe>("food/Soup");
    EXPECT_EQ(soup->Portions, 4);
    EXPECT_EQ(soup->Base, soup);
    EXPECT_EQ(soup->Path(), "food/Soup");
    EXPECT_EQ(Assets::Load<Note>("food/Menu")->Text, "Menu.txt");
    EXPECT_FALSE(Assets::Find<Note>("food/Soup"));
    EXPECT_FALSE(Assets::Find("food/Nothing"));
    EXPECT_EQ(Assets::Files(), (std::vector<std::string>{"food/Menu.txt", "food/Soup.json"}));
    Assets::Clear();
    EXPECT_FALSE(soup);
}

TEST_F(AssetTest, TellsWhatIsWrongWithAFile) {
    WriteAsset("A.json", R"({"type": "Dish"})");
    WriteAsset("B.json", R"({"type": "Recipe", "Portion": 4})");
    WriteAsset("C.json", R"({"type": "Recipe", "Base": "D"})");
    const LogCapture log;
    for (const char* path : {"A", "B", "C"}) EXPECT_FALSE(Assets::Find(path));
    EXPECT_THAT(log.Text(), HasSubstr("A.json: there is no kind of asset named \"Dish\""));
    EXPECT_THAT(log.Text(), HasSubstr("B.json: Recipe has no field \"Portion\""));
    EXPECT_THAT(log.Text(), HasSubstr("C.json: Base: there is no asset \"D\""));
    EXPECT_THROW(Assets::Load("D"), DataError);
    EXPECT_THROW(Assets::ReadFile("../secret"), DataError);
}

}  // namespace
}  // namespace vaylorn
