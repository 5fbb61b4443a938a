#include "chart/GameConfiguration.h"
#include "content/storage/EntityStores.h"
#include "engine/platform/WebClient.h"
#include "game/BuildVersionInfo.h"
#include "rules/jobs/LinkerJobs.h"
#include "support/Content.h"
#include "support/EngineTest.h"
#include "support/TemporaryFolder.h"
#include "support/WebServer.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class ContentServiceTest : public EngineTest {
protected:
    ContentServiceTest() {
        Configuration.DataFolderName = "content";
        Configuration.DebugMode = true;
        Pack("Coal");
    }
    void Pack(const std::string& name) {
        ByteWriter writer;
        WriteRecords(writer, List<Shared<Quality>>({MakeQuality(7, name)}));
        std::ofstream(Packed.Path / "Quality.bytes", std::ios::binary) << writer.Bytes();
    }
    std::unique_ptr<BuildVersionInfo> Begin() {
        Qualities.Reset();
        return std::make_unique<BuildVersionInfo>(std::vector<IDataStore*>{&Qualities}, Configuration,
                                                  Folders, Files, Web, Packed.Path);
    }

    LogCapture Logged;
    WebClient Web;
    TemporaryFolder Packed, User;
    GameConfiguration Configuration;
    StorageFolders Folders{.Persistent = User.Path, .Storage = "storage", .Content = "content"};
    FileStorage Files{Folders};
    BinaryEntityStore Store{Files, Folders};
    LinkQueue Links;
    QualityIndex Qualities{Store, Links};
};

TEST_F(ContentServiceTest, LoadsInTheBackgroundAndTellsOnceAllIsThere) {
    const auto content = Begin();
    EXPECT_FALSE(Configuration.DebugMode);
    EXPECT_THAT(content->GetStoreNames(), ElementsAre("Quality"));
    int done = 0;
    content->StartAll([&] { ++done; });
    EXPECT_EQ(Qualities.Get(7)->Name, "Coal");
    EXPECT_EQ(done, 0) << "whoever waits is told on the main thread's next frame";
    RunFrames(2);
    EXPECT_EQ(done, 1);
    content->StartAll([&] { ++done; });
    EXPECT_EQ(done, 2);
}

TEST_F(ContentServiceTest, FollowsTheContentThatCameWithTheGame) {
    Begin();
    Pack("Peat");
    EXPECT_TRUE(Begin()->GetOutdatedNames().empty());
    EXPECT_EQ(Qualities.Get(7)->Name, "Peat");
    std::filesystem::remove(Packed.Path / "Quality.bytes");
    Files.WriteAllBytes("\x05", "content/Quality.bytes");
    const auto content = Begin();
    EXPECT_THAT(Logged.Text(), HasSubstr("the content list Quality"));
    EXPECT_THAT(content->GetOutdatedNames(), ElementsAre("Quality"));
    content->StartAll();
    EXPECT_THROW(Qualities.Get(7), ContentError);
    EXPECT_THAT(content->GetFailedNames(), ElementsAre("Quality"));
    content->ForgetFailed();
    EXPECT_TRUE(content->GetFailedNames().empty());
}

TEST_F(ContentServiceTest, KeepsTheNewestVersionThatRan) {
    struct Case {
        std::string Stored;
        bool Differs;
        std::string Kept;
    };
    const std::string running = BuildVersionInfo::GetVersionString();
    const auto content = Begin();
    for (const Case& one : {Case{running, false, running}, Case{"0.0.-1", true, running},
                            Case{"99.0.0", true, "99.0.0"}, Case{"latest", true, running}}) {
        Files.WriteAllText(one.Stored, "content/version.txt");
        EXPECT_EQ(content->CheckVersionFile(), one.Differs) << one.Stored;
        EXPECT_EQ(Files.ReadAllText("content/version.txt"), one.Kept);
    }
}

TEST_F(ContentServiceTest, LeavesAFolderOfSomebodyElseAlone) {
    const std::filesystem::path& storage = User.Path;
    const auto folder = [&] { return BuildVersionInfo::FindFolder(storage, "content"); };
    const auto write = [&](const std::string& file) {
        std::filesystem::create_directories((storage / file).parent_path());
        std::ofstream(storage / file) << "mine";
    };
    EXPECT_EQ(folder(), "content") << "it will be made";
    write("content/version.txt");
    write("content/Market.json");
    EXPECT_EQ(folder(), "content-2");
    write("content/Quality.bytes");
    EXPECT_EQ(folder(), "content");
    write("content/Notes.txt");
    write("content-2");
    EXPECT_EQ(folder(), "content-3");
    std::filesystem::create_symlink("nowhere", storage / "content-3");
    EXPECT_EQ(folder(), "content-4");
    std::filesystem::create_directory(storage / "nowhere");
    EXPECT_EQ(folder(), "content-3");
}

TEST_F(ContentServiceTest, ReplacesADownloadedListOnlyByAWholeOne) {
    WebServer server;
    Configuration.DataDownloadPrefix = server.AddressOf("/");
    const auto content = Begin();
    const std::string list = R"([{"Id": 7, "Name": "Peat"}])";
    ForEachContentList(
        [&]<class T>() { Files.WriteAllBytes("[]", "content/" + std::string(TypeName<T>()) + ".json"); });
    server.Serve("/Quality.json", list);
    content->ReprovisionAllAndReindex();
    EXPECT_EQ(Qualities.Get(7)->Name, "Peat");

    server.Serve("/Quality.json", list.substr(0, 12));
    EXPECT_THROW(content->ReprovisionAll(), DataError);
    server.Serve("/Quality.json", "[]", "500 Broken");
    EXPECT_THROW(content->ReprovisionAll(), ContentError);
    EXPECT_EQ(Files.ReadAllBytes("content/Quality.json"), list);
}

}  // namespace
}  // namespace vaylorn
