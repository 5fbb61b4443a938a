#include "chart/IGameConfiguration.h"
#include "content/storage/Repositories.h"
#include "engine/platform/Files.h"
#include "narrative/above/ICharacterProvider.h"
#include "support/GameTest.h"
#include "support/WebServer.h"

namespace vaylorn {
namespace {

using WorldStartTest = GameTest;

TEST_F(WorldStartTest, ThatFailsLeadsBackToTheTitleFromWhichItCanBeTriedAgain) {
    const TemporaryFolder assets;
    std::filesystem::copy("assets", assets.Path, std::filesystem::copy_options::recursive);
    std::filesystem::remove(assets.Path / "prefabs/Vessel.json");
    Assets::SetFolder(assets.Path);
    StartGame();
    auto& characters = Services.Resolve<ICharacterProvider>();
    characters.StartNewCharacter("Ida Harrow", true, "voyage-1", false);
    characters.SaveCurrent();
    EnterScene(SceneNames::Title);
    Play("frames 5\nwait 60 object Quit\nframes 70\n");

    const LogCapture log;
    Play("click Continue\nwait 600 text could not be taken up\nframes 90\ntap Return\nframes 20\n");
    EXPECT_THAT(log.Text(), testing::HasSubstr("prefabs/Vessel"));
    Assets::SetFolder("assets");
    Play("click Continue\nwait 900 object GaugeView\nwait 200 no flag IsPaused\n");
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("steps:")));
}

/// A developer's game, which fetches the lists that the writers have published.
class DownloadAtStartTest : public GameTest {
protected:
    DownloadAtStartTest() {
        Services.Resolve<IContentService>();
        auto& configuration = Services.Resolve<IGameConfiguration>();
        configuration.DebugMode = true;
        configuration.DataDownloadPrefix = Server.AddressOf("/");
        for (const auto& file : std::filesystem::recursive_directory_iterator("assets/content")) {
            if (!file.is_regular_file()) continue;
            // The themes of a list are published as one.
            const std::string text = ReadWholeFile(file.path());
            std::string& records = Lists[file.path().filename()];
            const std::string more(Trim(text.substr(1, text.rfind(']') - 1)));
            records += (records.empty() || more.empty() ? "" : ",") + more;
        }
        Lists["Quality.json"] = ReplaceAll(Lists["Quality.json"], "Sealed Tea", "Loose Tea");
    }
    std::string TeaAfterTheStart() {
        for (const auto& [name, records] : Lists) Server.Serve("/" + name, "[" + records + "]");
        StartGame();
        return Services.Resolve<IQualityRepository>().Get(200010)->Name.value_or("");
    }

    WebServer Server;
    std::map<std::string, std::string> Lists;
    const LogCapture Logged;
};

TEST_F(DownloadAtStartTest, BringsTheNewLists) {
    EXPECT_EQ(TeaAfterTheStart(), "Loose Tea");
    EXPECT_THAT(Logged.Text(), testing::Not(testing::HasSubstr("fetching the content")));
}

TEST_F(DownloadAtStartTest, ThatLeadsNowhereLeavesTheShippedLists) {
    Lists["Storylet.json"] = "";
    EXPECT_EQ(TeaAfterTheStart(), "Sealed Tea");
    EXPECT_THAT(Logged.Text(), testing::HasSubstr("the downloaded lists have faults"));
    EXPECT_THAT(Logged.Text(), testing::Not(testing::HasSubstr("steps:")));
}

}  // namespace
}  // namespace vaylorn
