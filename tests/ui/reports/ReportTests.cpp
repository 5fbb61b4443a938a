#include "engine/base/Json.h"
#include "support/GameTest.h"
#include "support/WebServer.h"
#include "ui/CreateView.h"
#include "ui/menus/title/ExternalLinkButton.h"
#include "ui/reports/BugReportPresenter.h"

namespace vaylorn {
namespace {

class ReportTest : public GameTest {
protected:
    ReportTest() { StartGame(); }
};

TEST_F(ReportTest, ThatCannotBeWrittenKeepsItsTextForAnotherTry) {
    LogCapture logged;
    const std::filesystem::path reports = User.Path / "reports";
    std::ofstream(reports) << "in the way";
    std::ofstream(User.Path / "controls.json") << "{}";
    Services.Resolve<ICharacterProvider>().CreateCharacter("Ada", false, false, false);
    Play("tap F8\nframes 5\ntype " + std::string(61, 'a') +
         "\nclick Send report\nwait 30 object Failure\nframes 2\n");
    std::filesystem::remove(reports);
    Play("click Back to the form\nframes 2\nclick Send report\nwait 30 object Success\ntap Escape\n");
    EXPECT_FALSE(State().IsBugReportOpen);

    ASSERT_TRUE(std::filesystem::exists(reports)) << logged.Text();
    const std::filesystem::path folder = std::filesystem::directory_iterator(reports)->path();
    std::ifstream file(folder / "report.json");
    Report report;
    Json::Read(ReadToEnd(file), report);
    EXPECT_EQ(report.Summary, "[F] " + std::string(59, 'a') + "…");
    EXPECT_TRUE(std::filesystem::exists(folder / "present session.json"));
    EXPECT_TRUE(std::filesystem::exists(folder / "controls.json"));
}

TEST_F(ReportTest, ThatIsClosedEarlyStaysClosedAndOpensAgain) {
    auto& reports = Services.Resolve<BugReportPresenter>();
    for (const int frames : {0, 1}) {
        reports.Open(nullptr);
        ASSERT_TRUE(State().IsBugReportOpen);
        RunFrames(frames);
        reports.Close();
        RunFrames(3);
        EXPECT_FALSE(World::Get().FindObject("Writing"));
    }
    reports.Open(nullptr);
    RunFrames(3);
    EXPECT_TRUE(World::Get().FindObject("Writing"));
}

TEST_F(ReportTest, IsSentWithoutAPictureWhenNoneCanBeTaken) {
    const LogCapture logged;
    Screen::SetCapturing([]() -> std::unique_ptr<Texture> { throw GameError("no picture today"); });
    Play("tap F8\nframes 5\ntype Black.\nclick Send report\nwait 30 object Success\ntap Escape\n");
    Screen::SetCapturing(nullptr);
    EXPECT_THAT(logged.Text(), testing::HasSubstr("no picture today"));
    EXPECT_FALSE(State().IsBugReportOpen);
    EXPECT_TRUE(std::filesystem::exists(User.Path / "reports"));
}

using NewsBannerTest = ReportTest;

TEST_F(NewsBannerTest, EndsUpShownWithWhateverHasCome) {
    WebServer server;
    server.Serve("/picture", Texture(7, 3).EncodePng());
    server.Serve("/words", "no picture");
    const std::string page = "https://example.org/";
    struct Case {
        std::string Picture, Link, Destination;
        bool HasPicture, IsLogged;
    };
    for (const Case& one :
         {Case{"/picture", page, page, true, false}, Case{"/words", page, page, false, true},
          Case{"/endless", page, page, false, true}, Case{"/picture", "file:///bin/sh", "", true, true}}) {
        SCOPED_TRACE(one.Picture + " " + one.Link);
        LogCapture logged;
        server.Serve("/news",
                     R"({"Image": ")" + server.AddressOf(one.Picture) + R"(", "Link": ")" + one.Link + "\"}");
        auto& banner = CreateView<ExternalLinkButton>(Services.Resolve<IMainUiView>().MenuRoot());
        EXPECT_FALSE(banner.Get<RawImage>()->IsEnabled()) << "as shipped";
        banner.Address = server.AddressOf("/news");
        banner.SetEnabled(false);
        banner.SetEnabled(true);
        ASSERT_TRUE(WaitFor(
            [&] { return std::this_thread::sleep_for(std::chrono::milliseconds(5)), banner.IsLoaded(); }));
        EXPECT_EQ(banner.Destination(), one.Destination);
        EXPECT_EQ(banner.Get<RawImage>()->Texture()->Width() == 7, one.HasPicture);
        EXPECT_EQ(!logged.Lines.empty(), one.IsLogged) << logged.Text();
    }
}

}  // namespace
}  // namespace vaylorn
