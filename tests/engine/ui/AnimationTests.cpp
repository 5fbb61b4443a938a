#include "engine/animation/Timeline.h"
#include "engine/base/Json.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

TEST_F(EngineTest, AnimationsMoveFadeAndPaintTheInterface) {
    GameObject& panel = World::Get().Create("Panel");
    const CanvasGroup& group = panel.Add<CanvasGroup>();
    GameObject& icon = World::Get().Create("Icon", panel.GetTransform());
    const Image& image = icon.Add<Image>();
    Timeline& timeline = panel.Add<Timeline>();
    Json::Read(R"({"Length": 1, "Curves": {"CanvasGroup.Alpha": [[0, 0], [1, 0.5]],
                   "Icon/RectTransform.AnchoredPosition.X": [[0, 0], [1, 40]], "Icon/RectTransform.Size.Y": [[0, 7]],
                   "Icon/Image.Colour.R": [[0, 0], [1, 0.25]]}})",
               timeline.Clip);
    const LogCapture log;
    timeline.Play();
    RunFrames(10);
    EXPECT_EQ(log.Text(), "");
    EXPECT_FLOAT_EQ(group.Alpha(), 0.5f);
    EXPECT_FLOAT_EQ(image.Colour().R, 0.25f);
    EXPECT_FLOAT_EQ(icon.GetTransform().WorldPosition().X, 40);
    EXPECT_FLOAT_EQ(image.Rect().Height(), 7);
}

}  // namespace
}  // namespace vaylorn
