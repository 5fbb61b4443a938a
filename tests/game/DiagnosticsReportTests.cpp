#include "game/diagnostics/DiagnosticsReport.h"

#include <thread>

#include "engine/platform/Application.h"
#include "engine/platform/Preferences.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

class DiagnosticsReportTest : public EngineTest {
protected:
    DiagnosticsReportTest() {
        Application::SetUserFolder(AssetFolder / "home/user");
        std::filesystem::create_directories(Application::UserFolder());
        Preferences::Forget();
        Log::SetPrinting(false);
        setenv("HOME", (AssetFolder / "home").c_str(), 1);
    }
    ~DiagnosticsReportTest() override {
        Preferences::Forget();
        DiagnosticsReport::StopCapture();
        Log::SetPrinting(true);
        setenv("HOME", _home.c_str(), 1);
    }
    std::string Current() const { return Assets::ReadFile("home/user/log.txt"); }
    static void LogLines(int count) {
        for (int i = 0; i < count; ++i) Log::Warning("line");
    }

private:
    const std::string _home = std::getenv("HOME") ? std::getenv("HOME") : "";
};

TEST_F(DiagnosticsReportTest, TellsOfTheMachineButNotOfThePlayer) {
    const int errors = Log::ErrorCount();
    DiagnosticsReport::Initialize();
    EXPECT_THAT(Current(), AllOf(HasSubstr("\nTime\n"), HasSubstr("\nResolutions: "),
                                 HasSubstr("\nProcessor: "), HasSubstr("\nDecimal sign: "),
                                 HasSubstr("\nQuality: 2, Full\n"), HasSubstr("\nPlayer's files: ~/user\n")));
    Log::Write({LogKind::Error, "no room for " + Application::UserFolder().string() + "/a", "here"});
    DiagnosticsReport::FlushLog();
    EXPECT_THAT(Current(), HasSubstr("#1 Error, frame 0, 0.00 s\nno room for ~/user/a\nhere\n"));
    EXPECT_THAT(Current(), Not(HasSubstr(AssetFolder.string() + "/home")));
    EXPECT_EQ(Log::ErrorCount(), errors + 1) << "a first run is no error";
}

TEST_F(DiagnosticsReportTest, WritesLinesInBatchesAndTheRestAtTheEnd) {
    DiagnosticsReport::Initialize();
    LogLines(19);
    EXPECT_THAT(Current(), Not(HasSubstr("#1 ")));
    std::thread([] { LogLines(1); }).join();
    EXPECT_THAT(Current(), Not(HasSubstr("#1 "))) << "only the main thread counts";
    LogLines(2);
    EXPECT_THAT(Current(), AllOf(HasSubstr("#20 Warning"), Not(HasSubstr("#21 "))));
    DiagnosticsReport::OnQuitting();
    LogLines(20);
    EXPECT_THAT(Current(), AllOf(HasSubstr("#21 Warning"), Not(HasSubstr("#22 "))));

    const std::string last = Current();
    DiagnosticsReport::Initialize();
    EXPECT_EQ(Assets::ReadFile("home/user/log-previous.txt"), last);
    LogLines(20);
    EXPECT_THAT(Current(), HasSubstr("#1 Warning"));

    std::filesystem::remove(DiagnosticsReport::CurrentLogPath());
    DiagnosticsReport::Initialize();
    EXPECT_FALSE(std::filesystem::exists(DiagnosticsReport::PreviousLogPath())) << "older than the last run";
}

TEST_F(DiagnosticsReportTest, AFullDiskStopsNobody) {
    DiagnosticsReport::Initialize();
    std::filesystem::remove_all(Application::UserFolder());
    LogLines(25);
    WriteAsset("home/user/log.txt/in the way", "");
    LogLines(50);
    const LogCapture log;
    DiagnosticsReport::FlushLog();
    EXPECT_THAT(log.Text(), HasSubstr("log.txt is no file"));
}

TEST_F(DiagnosticsReportTest, TellsHowThingsStandNow) {
    World::Get().CreateScene("Port");
    const LogCapture log;
    DiagnosticsReport::WriteScenesSection();
    Preferences::SetFloat("volume", 0.5f);
    DiagnosticsReport::WriteQualitySection();
    EXPECT_THAT(log.Text(),
                AllOf(HasSubstr("Scenes\nActive: Port\nLoaded: 1\n0: Port\n"), HasSubstr("volume: 0.5\n")));
}

}  // namespace
}  // namespace vaylorn
