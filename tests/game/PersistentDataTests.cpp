#include "engine/assets/Texture.h"
#include "engine/input/DeviceState.h"
#include "engine/platform/FileStorage.h"
#include "game/files/PersistentDataManager.h"
#include "state/SettingsStores.h"
#include "support/InputTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class PersistentDataTest : public InputTest {
protected:
    PersistentDataTest() { Files().Clear(); }
    ~PersistentDataTest() override { Files().Clear(); }

    static DataFileStore& Files() { return PersistentDataManager::Store(); }
    static PersistentDataManager& Start() {
        return World::Get().Create("Files").Add<PersistentDataManager>();
    }
    /// As a new run of the program finds the player's folder.
    static PersistentDataManager& StartAgain() {
        World::Get().Clear();
        Files().Clear();
        return Start();
    }
    std::string Saved(const std::string& file) const { return Assets::ReadFile("user/" + file); }
};

TEST_F(PersistentDataTest, KeepsFilesFromRunToRun) {
    PersistentDataManager* files = &Start();
    files->WriteAllText("Prickö", "logs/First.txt");
    const auto writer = files->OpenWrite("half");
    *writer << "never finished";
    files->Save();
    const std::string saved = Saved("files.dat");
    files = &StartAgain();
    EXPECT_EQ(files->ReadAllText("logs/first.txt"), "Prickö");
    EXPECT_FALSE(files->Exists("half"));

    std::filesystem::remove(AssetFolder / "user/files.dat");
    files->Save();
    EXPECT_FALSE(Assets::Exists("user/files.dat")) << "nothing had changed";
    files->Delete("logs/first.txt");
    Application::Quitting().Send();
    EXPECT_EQ(Saved("files.dat"), std::string(4, '\0'));
}

TEST_F(PersistentDataTest, ADamagedFileIsSetAsideAndTheRestIsSaved) {
    PersistentDataManager* files = &Start();
    files->WriteAllBytes("one", "first");
    files->WriteAllBytes("two", "second");
    files->Save();
    const std::string damaged = Saved("files.dat").substr(0, 40);
    WriteAsset("user/files.dat", damaged);

    const LogCapture log;
    files = &StartAgain();
    EXPECT_THAT(log.Text(), HasSubstr("files.dat.damaged"));
    EXPECT_EQ(files->ReadAllBytes("first"), "one");
    files->Save();
    EXPECT_EQ(Saved("files.dat.damaged"), damaged);
    EXPECT_EQ(StartAgain().GetFiles(""), std::vector<std::string>{"first"});
}

TEST_F(PersistentDataTest, WhatCouldNotBeSavedIsSavedNextTime) {
    PersistentDataManager& files = Start();
    files.WriteAllBytes("one", "first");
    std::filesystem::remove_all(AssetFolder / "user");
    WriteAsset("user", "a file where the folder should be");
    EXPECT_THROW(files.Save(), GameError);
    std::filesystem::remove(AssetFolder / "user");
    files.Save();
    EXPECT_THAT(Saved("files.dat"), HasSubstr("one"));
}

TEST_F(PersistentDataTest, ShippedFilesStandBehindThePlayers) {
    WriteAsset("files/tales/First.txt", "shipped");
    WriteAsset("files/tales/second.txt", "shipped");
    const PersistentDataManager& files = Start();
    files.WriteAllBytes("own", "tales/second.txt");
    files.Copy("tales/First.txt", "tales/second.txt", false);
    EXPECT_EQ(files.ReadAllBytes("tales\\second.txt"), "own");
    EXPECT_EQ(files.ReadAllBytes("tales/First.txt"), "shipped");
    EXPECT_THAT(files.GetFiles("tales"), ElementsAre("tales/second.txt", "tales/First.txt"));
    EXPECT_THAT(files.GetFolders(""), ElementsAre("tales"));
    EXPECT_THROW(files.ReadAllBytes("tales/third.txt"), DataError);
    EXPECT_THROW(files.ReadAllBytes("../../secret"), DataError);
}

/// What callers can see must not depend on where the files are.
TEST_F(PersistentDataTest, AnswersAsLooseFilesDo) {
    const FileStorage loose({.Persistent = AssetFolder / "loose"});
    const auto answersOf = [&](const IFileStorage& files) {
        std::vector<std::string> answers;
        const std::string root = &files == &loose ? loose.GetFullPath("") + "/" : "";
        const auto note = [&](const std::vector<std::string>& paths) {
            std::vector<std::string> sorted = paths;
            std::sort(sorted.begin(), sorted.end());
            answers.push_back(ReplaceAll(Join(sorted, " "), root, ""));
        };
        const DateTime time(1990, 7, 2, 13, 5, 9);
        for (const std::string key : {"1", "2", "3"}) {
            files.WriteAllText("text " + key, "sessions/" + key + "/state.json");
            files.SetLastWriteTime("sessions/" + key + "/state.json", time.AddHours(key == "2" ? 1 : 0));
            files.SetLastWriteTime("sessions/" + key, time.AddHours(key == "2" ? 1 : 0));
        }
        note(files.GetFolders("sessions"));
        note({files.GetNewestFolderName("sessions").value_or("")});
        files.Move("sessions/3/state.json", "sessions/1/summary");
        files.Copy("sessions/2/state.json", "sessions/1/summary", false);
        files.Copy("sessions/9/state.json", "sessions/1/copy", true);
        note(files.GetFiles("sessions/1"));
        note(files.FindFiles("sessions/1", "sta"));
        note({files.ReadAllText("sessions/1/summary")});
        note({files.GetNewestFileName("sessions/2").value_or("")});
        note({files.ReadNewestFileText("sessions/2").value_or("")});
        note({files.GetNewestFileOrFail("sessions/2").LastWriteTime.ToText()});
        note({ReadToEnd(*files.OpenRead("sessions/new")), files.Exists("sessions/new") ? "made" : "missing"});
        files.DeleteFolder("sessions/2");
        note({files.Exists("sessions/2") ? "there" : "gone", files.GetLastWriteTime("sessions/2").ToText()});
        return answers;
    };
    EXPECT_EQ(answersOf(Start()), answersOf(loose));
}

TEST_F(PersistentDataTest, KeepsPictures) {
    const PersistentDataManager& files = Start();
    Texture picture(3, 1);
    picture.SetPixel(0, 0, {1, 0, 0, 1});
    files.SaveTexture("/session1", picture);
    EXPECT_EQ(files.LoadTexture("session1")->GetPixel(0, 0), Colour(1, 0, 0, 1));
    EXPECT_EQ(files.LoadTexture("session2")->Width(), 2);
    RegisterTextures();
    files.SaveTexture("session2", nullptr);
    EXPECT_GT(files.LoadTexture("session2")->Width(), 2);
}

TEST_F(PersistentDataTest, TheFirstOneStays) {
    const PersistentDataManager& first = Start();
    const LogCapture log;
    Start();
    EXPECT_THAT(log.Text(), HasSubstr("keeps the player's files already"));
    EXPECT_EQ(PersistentDataManager::Instance, &first);
}

TEST_F(PersistentDataTest, FollowsThePlayersGamepad) {
    PersistentDataManager& files = Start();
    int changes = 0;
    files.AssignFirstJoystick([&] { ++changes; });
    EXPECT_EQ(files.ActiveControllerId(), -1);
    const Controller gamepad = {.Id = 3};
    DeviceState::Get().Pads.push_back({.Info = gamepad});
    files.AssignFirstJoystick([&] { ++changes; });
    files.ClearControllerId({.Id = 4});
    EXPECT_EQ(files.ActiveControllerId(), 3);
    files.ClearControllerId(gamepad);
    EXPECT_EQ(files.ActiveControllerId(), -1);
    EXPECT_EQ(changes, 1);
}

}  // namespace
}  // namespace vaylorn
