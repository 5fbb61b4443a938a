#include <csignal>

#include "engine/assets/Texture.h"
#include "engine/platform/Application.h"
#include "engine/platform/Files.h"
#include "engine/platform/GraphicsSettings.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/ReportClient.h"
#include "engine/platform/Screen.h"
#include "engine/platform/StoreClient.h"
#include "engine/platform/SystemEndings.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

class PlatformTest : public EngineTest {
protected:
    PlatformTest() {
        Application::SetUserFolder(AssetFolder / "user");
        Preferences::Forget();
    }
    ~PlatformTest() override {
        Preferences::Forget();
        GraphicsSettings::Reset();
        Screen::SetCapturing({});
    }
    std::string Read(const std::string& file) const {
        std::ifstream stream(AssetFolder / "user" / file);
        return {std::istreambuf_iterator<char>(stream), {}};
    }
};

TEST_F(PlatformTest, PreferencesHoldOneValueForAKey) {
    Preferences::SetInt("level", 3);
    Preferences::SetFloat("volume", 0.1f);
    Preferences::SetText("name", "Ada \n\"Ð\"");
    EXPECT_EQ(Preferences::GetFloat("level", 7), 7);
    EXPECT_EQ(Preferences::GetText("level"), "");
    Preferences::SetText("level", "high");
    EXPECT_EQ(Preferences::GetInt("level", -1), -1);

    Preferences::Forget();
    EXPECT_FALSE(Preferences::Has("name")) << "setting must not save";
    Preferences::SetFloat("volume", 0.1f);
    Preferences::SetText("name", "Ada \n\"Ð\"");
    Preferences::SetInt("old", 1);
    Preferences::Delete("old");
    Preferences::Save();
    Preferences::Forget();
    EXPECT_EQ(Preferences::GetFloat("volume"), 0.1f);
    EXPECT_EQ(Preferences::GetText("name"), "Ada \n\"Ð\"");
    EXPECT_FALSE(Preferences::Has("old"));
    Preferences::DeleteAll();
    Preferences::Save();
    Preferences::Forget();
    EXPECT_FALSE(Preferences::Has("volume"));
}

TEST_F(PlatformTest, DamagedPreferencesAreSetAside) {
    for (const char* content : {"", "{\"Numbers\": {\"a\": 1}", "{\"Numbers\": {\"a\": \"one\"}}", "[]"}) {
        WriteAsset("user/preferences.json", content);
        Preferences::Forget();
        const LogCapture log;
        EXPECT_EQ(Preferences::GetInt("a", 5), 5);
        EXPECT_THAT(log.Text(), HasSubstr("preferences.json.damaged"));
        EXPECT_EQ(Read("preferences.json.damaged"), content);
    }
}

TEST_F(PlatformTest, AFileThatCannotBeWrittenIsAnErrorAndNothingIsLost) {
    WriteAsset("user", "a file where the folder should be");
    const LogCapture log;
    Preferences::SetInt("a", 5);
    Preferences::Save();
    EXPECT_THAT(log.Text(), HasSubstr("preferences.json can't be written"));
    EXPECT_EQ(Preferences::GetInt("a"), 5);
    fs::remove_all(AssetFolder / "user");
    Preferences::Save();
    EXPECT_THAT(Read("preferences.json"), HasSubstr("\"a\": 5"));
    EXPECT_FALSE(fs::exists(AssetFolder / "user/preferences.json.new"));
}

TEST_F(PlatformTest, LinksAmongThePlayersFilesLeadNowhere) {
    WriteAsset("diary.txt", "dear");
    fs::create_directories(AssetFolder / "user");
    for (const char* link : {"preferences.json", "log.txt"})
        fs::create_symlink(AssetFolder / "diary.txt", AssetFolder / "user" / link);
    fs::create_directory_symlink(AssetFolder, AssetFolder / "user/notes");
    Preferences::SetInt("a", 5);
    Preferences::Save();
    EXPECT_THAT(Read("preferences.json"), HasSubstr("\"a\": 5"));
    EXPECT_THROW(AppendToFile(UserPath("log.txt"), "dear me"), DataError);
    EXPECT_EQ(Read("../diary.txt"), "dear");
    for (const char* name : {"notes/diary.txt", "../diary.txt", "/etc/passwd", "reports/..\\../diary.txt"})
        EXPECT_THROW(UserPath(name), InvalidArgument) << name;
}

TEST_F(PlatformTest, SettingsThatAreKeptElsewhereByALinkStayThere) {
    const fs::path link = AssetFolder / "user/preferences.json";
    WriteAsset("kept/mine.json", R"({"Numbers": {"a": 7}})");
    fs::create_directories(AssetFolder / "user");
    fs::create_symlink("../kept/mine.json", link);
    EXPECT_EQ(Preferences::GetInt("a"), 7);
    Preferences::SetInt("a", 8);
    Preferences::Save();
    EXPECT_TRUE(fs::is_symlink(link));
    EXPECT_THAT(Assets::ReadFile("kept/mine.json"), HasSubstr("\"a\": 8"));

    // A link to anybody's own file gives way.
    for (const char* foreign : {"{}", R"({"Numbers": {"a": 7}, "Account": "Ada"})"}) {
        WriteAsset("kept/mine.json", foreign);
        Preferences::Forget();
        Preferences::SetInt("a", 9);
        Preferences::Save();
        EXPECT_EQ(Assets::ReadFile("kept/mine.json"), foreign);
        EXPECT_THAT(Read("preferences.json"), HasSubstr("\"a\": 9"));
        fs::remove(link);
        fs::create_symlink("../kept/mine.json", link);
    }

    // As on a disk that isn't there.
    fs::remove_all(AssetFolder / "kept");
    Preferences::Forget();
    const LogCapture log;
    Preferences::SetInt("a", 10);
    Preferences::Save();
    EXPECT_TRUE(fs::is_symlink(link));
    EXPECT_THAT(log.Text(), HasSubstr("stays as it is"));
}

TEST_F(PlatformTest, ClosingTheTerminalLeavesTheProgramTimeToSave) {
    const auto run = [] {
        QuitWithTerminal();
        std::raise(SIGPIPE);
        std::raise(SIGHUP);
        std::_Exit(7);
    };
    EXPECT_EXIT(run(), testing::ExitedWithCode(7), "");
}

TEST_F(PlatformTest, AFolderIsHeldByOneGameAtATime) {
    fs::create_directories(AssetFolder / "user");
    fs::create_directories(AssetFolder / "other");
    EXPECT_TRUE(HoldFolder(AssetFolder / "user"));
    EXPECT_FALSE(HoldFolder(AssetFolder / "user"));
    EXPECT_TRUE(HoldFolder(AssetFolder / "other"));
    EXPECT_TRUE(HoldFolder(AssetFolder / "nowhere")) << "where there are no locks, either";
}

TEST_F(PlatformTest, AQualityLevelSetsWhatCanBeChangedAfterwards) {
    int changes = 0;
    const Subscription counting = GraphicsSettings::Changed().Subscribe([&] { ++changes; });
    GraphicsSettings::SetLevel(0);
    EXPECT_TRUE(!GraphicsSettings::HasVerticalSync() && GraphicsSettings::TextureLimit() == 1);
    GraphicsSettings::SetTextureLimit(0);
    GraphicsSettings::SetTextureLimit(-2);
    EXPECT_EQ(GraphicsSettings::TextureLimit(), 0);
    EXPECT_EQ(changes, 2);
    GraphicsSettings::SetLevel(99);
    EXPECT_EQ(GraphicsSettings::Level() + 1, static_cast<int32_t>(GraphicsSettings::LevelNames().size()));
}

TEST_F(PlatformTest, TheDesktopIsWhereThePersonHasIt) {
    const std::string home = std::getenv("HOME") ? std::getenv("HOME") : "";
    setenv("HOME", AssetFolder.c_str(), 1);
    EXPECT_EQ(Application::DesktopFolder(), Application::UserFolder());
    fs::create_directories(AssetFolder / "Desktop");
    EXPECT_EQ(Application::DesktopFolder(), AssetFolder / "Desktop");
    fs::create_directories(AssetFolder / "Schreibtisch");
    WriteAsset(".config/user-dirs.dirs", "# mine\nXDG_DESKTOP_DIR=\"$HOME/Schreibtisch\"\n");
    EXPECT_EQ(Application::DesktopFolder(), AssetFolder / "Schreibtisch");
    setenv("HOME", home.c_str(), 1);
}

TEST_F(PlatformTest, TheLocalStoreKeepsItsFigures) {
    std::vector<std::string> warnings;
    LocalStoreClient store;
    store.SetWarningHook([&](int32_t, const std::string& text) { warnings.push_back(text); });
    EXPECT_TRUE(store.TestRecords());
    EXPECT_FALSE(store.SetStatistic("docks", 1));
    store.RunCallbacks();
    EXPECT_THAT(warnings, ElementsAre(HasSubstr("docks")));

    EXPECT_TRUE(store.Start() && store.RequestStatistics());
    EXPECT_EQ(store.GetStatistic("docks"), 0);
    store.SetStatistic("docks", 7);
    store.SetAchievement("First flight");
    store.SetAchievement("First flight");
    store.IndicateProgress("Levels", 3, 20);
    store.IndicateProgress("Harbours", 7, 7);
    EXPECT_TRUE(store.StoreStatistics());
    store.SetStatistic("docks", 8);
    store.Shutdown();
    EXPECT_FALSE(store.GetStatistic("docks"));

    LocalStoreClient next;
    next.Start();
    EXPECT_EQ(next.GetStatistic("docks"), 8);
    EXPECT_THAT(Read("achievements.json"),
                testing::MatchesRegex("[^]]*\\[\\s*\"First flight\",\\s*\"Harbours\"\\s*\\]\\s*\\}"));
}

TEST_F(PlatformTest, AReportBecomesAFolder) {
    Screen::SetCapturing([] {
        auto picture = std::make_unique<Texture>(8, 4);
        for (int32_t x = 0; x < 8; x += 2) picture->SetPixel(x, 0, {1, 1, 1, 1});
        return picture;
    });
    LocalReportClient client;
    Texture preview;
    Shared<Report> report;
    client.TakeScreenshot(100, 100, {});
    client.TakeScreenshot(4, 4, [&](const std::string& png) {
        EXPECT_TRUE(preview.DecodePng(png));
        client.CreateReport([&](const Shared<Report>& created) { report = created; });
    });
    EXPECT_EQ(preview.Width(), 2) << "answers come with the next update";
    client.Update();
    EXPECT_EQ(preview.Size(), Vec2F(4, 2));
    EXPECT_NEAR(preview.GetPixel(1, 0).R, 0.25f, 0.01f);
    client.Update();
    ASSERT_TRUE(report);
    EXPECT_EQ(report->Screenshots.size(), 2u);
    EXPECT_FALSE(report->DeviceMetadata.empty());

    report->Created = DateTime(2026, 3, 4, 5, 6, 7);
    report->Summary = "It sank";
    report->Attachments = {{"session", "../../session.dat", "text/plain", "abc"},
                           {"log", "log.txt", "text/plain", "one"},
                           {"log", "old/log.txt", "text/plain", "two"}};
    std::vector<float> progress;
    std::optional<bool> isSent;
    client.Send(
        report, [&](float part) { progress.push_back(part); }, [&](bool sent) { isSent = sent; });
    for (int i = 0; i < 6; ++i) {
        EXPECT_FALSE(isSent);
        client.Update();
    }
    EXPECT_EQ(isSent, true);
    EXPECT_EQ(progress.size(), 6u);
    EXPECT_EQ(progress.back(), 1);
    const std::string folder = "user/reports/2026-03-04 05-06-07/";
    EXPECT_THAT(
        Assets::Files("user"),
        UnorderedElementsAre(folder + "report.json", folder + "screenshot 1.png", folder + "screenshot 2.png",
                             folder + "session.dat", folder + "log.txt", folder + "attachment 5 log.txt"));
    EXPECT_THAT(Assets::ReadFile(folder + "report.json"), HasSubstr("\"Summary\": \"It sank\""));

    // The same moment again, and this time the disk says no.
    client.Send(report, {}, [&](bool sent) { isSent = sent; });
    fs::remove_all(AssetFolder / "user/reports");
    WriteAsset("user/reports", "");
    const LogCapture log;
    client.Update();
    EXPECT_EQ(isSent, false);
    EXPECT_THAT(log.Text(), HasSubstr("05-06-07 2/report.json can't be written"));
}

}  // namespace
}  // namespace vaylorn
