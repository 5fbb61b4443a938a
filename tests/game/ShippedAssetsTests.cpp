#include "engine/objects/ObjectFile.h"
#include "support/LogCapture.h"
#include "support/SampleWorldTest.h"

namespace vaylorn {
namespace {

/// Builds the scene's objects without waking them.
void CheckScene(const std::string& file) {
    const JsonNode document = ParseJson(Assets::ReadFile(file), file);
    AssetReader reader(document, file);
    Scene scene;
    std::vector<std::unique_ptr<GameObject>> roots;
    ObjectFile(reader, &scene).Build(document.at("objects"), roots);
}

void Check(const std::string& file) {
    if (file.starts_with("scenes/") || file.starts_with("demos/scenes/")) return CheckScene(file);
    Assets::Load(file.substr(0, file.rfind('.')));
}

TEST_F(SampleWorldTest, EveryShippedFileCanBeLoaded) {
    for (const std::string& file : Assets::Files()) {
        // The content lists have a form and tests of their own.
        if (!file.ends_with(".json") || file.starts_with("content/")) continue;
        SCOPED_TRACE(file);
        const LogCapture log;
        try {
            Check(file);
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
        }
        EXPECT_EQ(log.Text(), "") << "something that it refers to is missing";
    }
}

}  // namespace
}  // namespace vaylorn
