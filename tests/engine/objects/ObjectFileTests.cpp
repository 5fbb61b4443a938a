#include "engine/objects/Prefab.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

enum class Tone { Soft, Loud };
ENUM_NAMES(Tone, Soft, Loud)

class Theme : public Asset {
public:
    FIELDS_HERE(Asset, Size, Next)
    float Size = 1;
    Ref<Theme> Next;
};

class Sign : public Component {
public:
    FIELDS_HERE(Component, Text, Tone, Theme, Partner, Template, Places)
    std::string Text;
    vaylorn::Tone Tone = Tone::Soft;
    Ref<vaylorn::Theme> Theme;
    Ref<Sign> Partner;
    Ref<GameObject> Template;
    std::vector<Vec2F> Places;
};

class ObjectFileTest : public EngineTest {
protected:
    ObjectFileTest() {
        RegisterObjectTypes();
        RegisterComponent<Sign>();
        Assets::Register<Theme>();
        WriteAsset("data/Dark.json", R"({"type": "Theme", "Size": 2, "Next": "data/Light"})");
        WriteAsset("data/Light.json", R"({"type": "Theme", "Next": "data/Dark"})");
        WriteAsset("prefabs/Button.json",
                   R"({"name": "Button", "Sign": {"Partner": "#Label", "Text": "press"},
            "children": [{"name": "Label", "Sign": {"Text": "plain", "Theme": "data/Dark"}}]})");
        WriteAsset("scenes.json", R"({"type": "SceneList", "Names": {"0": "First", "3": "Second"}})");
    }
    World& world = World::Get();
};

TEST_F(ObjectFileTest, BuildsAScenesObjectsWithTheirReferences) {
    WriteAsset("scenes/First.json", R"({"objects": [
        {"name": "Board", "Transform": {"Position": [3, 4]}, "Sign": {"Partner": "#Row/Back", "Tone": "Loud"}},
        {"name": "Row", "active": false, "children": [
            {"prefab": "Button", "name": "Back",
             "set": {"Label/Sign.Text": "Back", "Sign.Places": [[1, 2]], "Label/children": [{"name": "Mark"}]},
             "Sign": {"Template": "prefabs/Button"}, "children": [{"name": "Badge"}]}]}]})");
    std::vector<std::string> loaded;
    Subscription handler = world.SceneLoaded().Subscribe([&](const Ref<Scene>& scene) {
        loaded.push_back(scene->Name);
        handler.Dispose();
    });
    const auto operation = world.LoadScene(0);
    EXPECT_FALSE(operation->IsDone);
    RunFrames();
    ASSERT_TRUE(operation->Scene);
    EXPECT_THAT(loaded, ElementsAre("First"));

    const Ref<Sign> board = world.FindObject("Board")->Get<Sign>();
    EXPECT_EQ(board->Tone, Tone::Loud);
    EXPECT_EQ(board->GetTransform().Position, Vec3F(3, 4));
    const Ref<Sign> back = board->Partner;
    EXPECT_EQ(back->Object().Path(), "First/Row/Back");
    EXPECT_EQ(back->Text, "press");
    EXPECT_EQ(back->Partner->Text, "Back");
    EXPECT_EQ(&back->Partner->Object(), &back->GetTransform().Child(0).Object());
    EXPECT_EQ(back->Partner->Theme->Next->Next, back->Partner->Theme);
    EXPECT_EQ(back->Places.at(0), (Vec2F{1, 2}));
    EXPECT_EQ(back->GetTransform().Child(1).Object().Name, "Badge");
    EXPECT_EQ(back->Partner->GetTransform().Child(0).Object().Name, "Mark");

    GameObject& copy = world.Instantiate(*back->Template);
    EXPECT_EQ(copy.Get<Sign>()->Partner->Text, "plain");
    EXPECT_TRUE(copy.IsActive());
}

TEST_F(ObjectFileTest, ScenesComeAndGoInLaterFrames) {
    WriteAsset("scenes/First.json", R"({"objects": [{"name": "One"}]})");
    WriteAsset("scenes/Second.json", R"({"objects": [{"name": "Two"}]})");
    world.LoadScene("First");
    world.LoadScene("Second");
    RunFrames();
    world.SetActiveScene(*world.FindScene(3));
    const Ref<Scene> old = world.FindScene("Second");
    world.LoadScene("Second");
    world.UnloadScene(old);
    EXPECT_EQ(world.ActiveScene()->Name, "First");
    EXPECT_TRUE(world.FindObject("Two"));
    RunFrames();
    EXPECT_FALSE(old);
    EXPECT_EQ(world.Scenes().size(), 2u);
    EXPECT_TRUE(world.UnloadScene("Nowhere")->HasFailed);
}

TEST_F(ObjectFileTest, NamesTheFileAndPlaceOfAFault) {
    const struct {
        const char* Objects;
        const char* Error;
    } cases[] = {
        {R"([{"name": "A", "Lamp": {}}])", "scenes/First.json: A: there is no component \"Lamp\""},
        {R"([{"name": "A", "Sign": {"Txt": "x"}}])", "A (Sign): Sign has no field \"Txt\""},
        {R"([{"name": "A", "children": [{"name": "B", "Sign": {"Text": 5}}]}])",
         "A/B (Sign).Text: a text was expected"},
        {R"([{"name": "A", "Sign": {"Partner": "#B"}}])", "A (Sign).Partner: the file has no object \"#B\""},
        {R"([{"name": "A", "Sign": {"Theme": "data/None"}}])", "there is no asset \"data/None\""},
        {R"([{"name": "A", "Sign": {"Theme": "prefabs/Button"}}])", "\"prefabs/Button\" is no Theme"},
        {R"([{"prefab": "None"}])", "there is no asset \"prefabs/None\""},
        {R"([{"prefab": "Button", "set": {"Label/Lamp.Text": "x"}}])", "has no \"Label/Lamp.Text\""},
        {R"([{"name": 5}])", "type must be string"},
        {R"([{"name": "A", )", "broken JSON"},
    };
    for (const auto& [objects, error] : cases) {
        WriteAsset("scenes/First.json", std::string(R"({"objects": )") + objects + "}");
        const LogCapture log;
        const auto operation = world.LoadScene("First");
        RunFrames();
        EXPECT_TRUE(operation->IsDone && operation->HasFailed);
        EXPECT_THAT(log.Text(), HasSubstr(error));
        EXPECT_TRUE(world.Scenes().empty());
    }
    for (const char* const name : {"Missing", ""}) {
        const LogCapture log;
        const auto operation = world.LoadScene(name);
        RunFrames();
        EXPECT_TRUE(operation->HasFailed && log.Lines.size() == 1) << name;
    }
}

}  // namespace
}  // namespace vaylorn
