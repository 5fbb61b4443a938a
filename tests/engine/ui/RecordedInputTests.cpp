#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "engine/platform/Application.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/graphics/Image.h"
#include "support/InterfaceTest.h"

namespace vaylorn {
namespace {

/// The interface on the game's own devices and key map, played by a recording.
TEST_F(InterfaceTest, PlaysRecordings) {
    std::filesystem::create_directories(AssetFolder / "data");
    std::filesystem::copy("assets/data/Input.json", AssetFolder / "data/Input.json");
    Application::SetUserFolder(AssetFolder / "user");
    Input::Start(false);
    RegisterInterfaceTypes();
    RectTransform& panel = MakeRect("panel", {400, 400});
    const auto make = [&](const std::string& name, float y) -> GameObject& {
        RectTransform& rect = MakeRect(name, {100, 30}, panel);
        rect.SetAnchoredPosition({0, y});
        rect.Object().Add<Image>();
        return rect.Object();
    };
    int clicks = 0;
    make("start", 50).Add<Button>().Clicked().AddListener([&] { ++clicks; });
    InputField& name = make("name", 0).Add<InputField>();
    WriteAsset("steps",
               "frames 40\nclick panel/start\ntap Return\nclick panel/name\ntype Ada\ntap Return\ntap "
               "Up\nframes 3\ntap "
               "Return\n");
    InputScript::Play(AssetFolder / "steps");
    for (int frame = 0; frame < 200 && InputScript::IsPlaying(); ++frame) RunFrames(1, 1.0f / 60);
    RunFrames(3);
    EXPECT_FALSE(InputScript::IsPlaying());
    EXPECT_EQ(name.Text(), "Ada");
    EXPECT_EQ(clicks, 3);
    Input::Stop();
}

}  // namespace
}  // namespace vaylorn
