#include <fstream>
#include <set>
#include <sstream>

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

/// The names of all members, at any depth; those that begin with a capital are components or fields.
void CollectKeys(const JsonNode& node, std::set<std::string>& keys) {
    if (!node.is_structured()) return;
    for (const auto& [key, value] : node.items()) {
        keys.insert(key.substr(0, key.find(':')));
        CollectKeys(value, keys);
    }
}

std::string SourcesBelow(const std::filesystem::path& folder) {
    std::ostringstream text;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.is_regular_file()) text << std::ifstream(file.path()).rdbuf();
    }
    return text.str();
}

/// As `Add<Name>()` and its like do, or by being the base of another class.
bool IsUsedByCode(const std::string& name, const std::string& code) {
    for (const std::string& use :
         {"Add<" + name + ">", "Instance<" + name + ">(", "public " + name + " ", "public " + name + ","}) {
        if (code.find(use) != std::string::npos) return true;
    }
    return false;
}

TEST_F(SampleWorldTest, EveryComponentOfTheGameStandsInAShippedFileOrIsAddedByCode) {
    std::set<std::string> placed;
    for (const std::string& file : Assets::Files()) {
        if (!file.ends_with(".json") || file.starts_with("content/")) continue;
        const JsonNode document = ParseJson(Assets::ReadFile(file), file);
        // Data assets have a type; scenes and prefabs have none.
        if (!document.contains("type")) CollectKeys(document, placed);
    }
    const std::string engine = SourcesBelow("src/engine");
    const std::string code = SourcesBelow("src");
    std::set<std::string> homeless;
    for (const std::string_view known : ComponentNames()) {
        const std::string name(known);
        // The engine may offer more than this game needs, and other tests register classes of their own.
        const std::string definition = "class " + name + " ";
        if (placed.contains(name) || engine.find(definition) != std::string::npos) continue;
        if (code.find(definition) != std::string::npos && !IsUsedByCode(name, code)) homeless.insert(name);
    }
    EXPECT_EQ(Join(std::vector(homeless.begin(), homeless.end()), " "), "") << "these stand nowhere";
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
