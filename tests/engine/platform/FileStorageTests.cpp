#include "engine/platform/FileStorage.h"

#include <sys/stat.h>

#include "engine/assets/Texture.h"
#include "engine/base/Errors.h"
#include "engine/platform/Files.h"
#include "support/TemporaryFolder.h"

namespace vaylorn {
namespace {

using std::filesystem::filesystem_error;
using testing::ElementsAre;
using testing::IsEmpty;

class FileStorageTest : public testing::Test {
protected:
    std::string Root() const { return (Folder.Path / "storage").string(); }

    TemporaryFolder Folder;
    FileStorage Files{{.Persistent = Folder.Path}};
};

TEST_F(FileStorageTest, WritesTextsWithTheirMarkAndReadsThemWithout) {
    Files.WriteAllText("Prick\u00F6", "logs/old/First.txt");
    EXPECT_EQ(Files.ReadAllBytes("logs\\old\\First.txt"), "\xEF\xBB\xBFPrick\u00F6");
    EXPECT_EQ(Files.ReadAllText("logs/old/First.txt"), "Prick\u00F6");
    Files.WriteAllBytes("a\xFF", "logs/old/First.txt");
    EXPECT_EQ(Files.ReadAllText(Root() + "/logs/old/First.txt"), "a\uFFFD");
    EXPECT_THROW(Files.ReadAllText("logs/Second.txt"), filesystem_error);
    EXPECT_THROW(Files.ReadAllText("logs"), DataError);
}

TEST_F(FileStorageTest, TakesNoPathThatLeadsOutOfItsFolders) {
    const std::string beside = (Folder.Path / "log.txt").string();
    for (const std::string& path :
         std::vector<std::string>{"../State.json", "a/../../State.json", "..\\State.json", "/etc/passwd",
                                  "..", "../storage-other/a", beside}) {
        EXPECT_THROW(Files.WriteAllBytes("x", path), InvalidArgument) << path;
        EXPECT_THROW(Files.Exists(path), InvalidArgument) << path;
    }
    EXPECT_EQ(Files.GetFullPath("a//../b/"), Root() + "/b");
    EXPECT_FALSE(Files.Exists(Root() + "/a"));
}

TEST_F(FileStorageTest, LinksAmongItsFilesLeadNowhereElse) {
    namespace fs = std::filesystem;
    const TemporaryFolder elsewhere;
    std::ofstream(elsewhere.Path / "Diary.txt") << "dear";
    Files.WriteAllBytes("1", "sessions/1/State.json");
    const fs::path sessions = fs::path(Root()) / "sessions";
    fs::create_directory_symlink(elsewhere.Path, sessions / "2");
    fs::create_directory_symlink("1", sessions / "3");
    fs::create_symlink("4", sessions / "4");
    fs::create_symlink(elsewhere.Path / "New.txt", sessions / "1/Dangling");
    fs::create_directory(sessions / "x\\..\\1");
    EXPECT_THAT(Files.GetFolders("sessions"),
                testing::UnorderedElementsAre(sessions / "1", sessions / "2", sessions / "3"));
    EXPECT_THROW(Files.ReadAllBytes("sessions/2/Diary.txt"), InvalidArgument);
    EXPECT_THROW(Files.WriteAllBytes("x", "sessions/2/Diary.txt"), InvalidArgument);
    EXPECT_THROW(Files.GetFiles("sessions/2"), InvalidArgument);
    fs::create_symlink(elsewhere.Path / "Diary.txt", sessions / "1/Linked.json");
    EXPECT_THROW(Files.ReadAllBytes("sessions/1/Linked.json"), DataError);
    EXPECT_THAT(Files.GetFiles("sessions/1"), ElementsAre(sessions / "1/State.json"));
    Files.WriteAllBytes("x", "sessions/1/Linked.json");
    EXPECT_EQ(Files.ReadAllBytes("sessions/1/Linked.json"), "x") << "the link gives way to a file";
    Files.OpenRead("sessions/1/Dangling");
    for (const std::string link : {"2", "3/", "4"}) {
        EXPECT_TRUE(Files.Exists("sessions/" + link));
        Files.DeleteFolder("sessions/" + link);
        EXPECT_FALSE(Files.Exists("sessions/" + link));
    }
    EXPECT_TRUE(Files.Exists("sessions/1/State.json"));
    EXPECT_EQ(ReadWholeFile(elsewhere.Path / "Diary.txt"), "dear");
    EXPECT_FALSE(fs::exists(elsewhere.Path / "New.txt"));

    fs::create_directory_symlink(Folder.Path, elsewhere.Path / "player");
    const FileStorage linked({.Persistent = elsewhere.Path / "player"});
    EXPECT_EQ(linked.ReadAllBytes("sessions/1/State.json"), "1")
        << "players may keep the whole folder elsewhere";
    fs::rename(sessions, elsewhere.Path / "sessions");
    fs::create_directory_symlink(elsewhere.Path / "sessions", sessions);
    fs::create_directory_symlink(elsewhere.Path, sessions / "2");
    const FileStorage withLinkedSessions({.Persistent = Folder.Path});
    EXPECT_EQ(withLinkedSessions.ReadAllBytes("sessions/1/State.json"), "1") << "or only the voyages";
    EXPECT_THROW(withLinkedSessions.ReadAllBytes("sessions/2/Diary.txt"), InvalidArgument);
    fs::create_directory_symlink(elsewhere.Path, fs::path(Root()) / "content");
    EXPECT_EQ(withLinkedSessions.ReadAllBytes("content/Diary.txt"), "dear") << "or what can be made again";
    EXPECT_THROW(FileStorage({.Persistent = Folder.Path, .Storage = "../storage"}), InvalidArgument);
}

TEST_F(FileStorageTest, TwoGamesNeverShareVoyages) {
    namespace fs = std::filesystem;
    const auto player = [&](const std::string& name) {
        return StorageFolders{.Persistent = Folder.Path / name};
    };
    for (const std::string name : {"a", "b/storage", "c", "d/storage", "e/storage", "f/storage"})
        fs::create_directories(Folder.Path / name);
    fs::create_directory_symlink(Folder.Path / "a/storage/sessions", Folder.Path / "b/storage/sessions");
    fs::create_directory_symlink(Folder.Path / "a/storage", Folder.Path / "c/storage");
    fs::create_directory_symlink("..", Folder.Path / "d/storage/sessions");
    EXPECT_TRUE(HoldStorage(player("a")));
    for (const std::string name : {"a", "b", "c"}) EXPECT_FALSE(HoldStorage(player(name))) << name;
    EXPECT_TRUE(HoldStorage(player("d"))) << "whose voyages lie at the top";

    const fs::path disk = Folder.Path / "disk";
    for (const std::string name : {"e", "f"})
        fs::create_directory_symlink(disk, Folder.Path / name / "storage/sessions");
    EXPECT_TRUE(HoldStorage(player("e"))) << "the disk isn't there yet";
    fs::create_directory(disk);
    FileStorage(player("e")).WriteAllBytes("1", "sessions/voyage-1/state.json");
    EXPECT_FALSE(HoldStorage(player("f")));
    EXPECT_THROW(FileStorage(player("f")).WriteAllBytes("2", "sessions/voyage-1/state.json"), GameError);
    HoldStorage({.Persistent = Folder.Path / "nobody"});
}

TEST_F(FileStorageTest, AFolderMayHaveABackslashInItsName) {
    const FileStorage files({.Persistent = Folder.Path / "a\\b"});
    files.EnsureFolderFor("sessions/1");
    files.EnsureFolderFor("pictures\\old/1.png");
    EXPECT_TRUE(files.Exists("sessions/1") && files.Exists("pictures/old") &&
                !files.Exists("pictures/old/1.png"));
    files.WriteAllBytes("1", "sessions\\1/State.json");
    for (const std::string& file : files.GetFiles("sessions/1")) {
        EXPECT_EQ(files.ReadAllBytes(file), "1");
        files.Delete(file);
    }
    EXPECT_THAT(files.GetFiles(files.GetFullPath("sessions/1")), IsEmpty());
    EXPECT_THROW(files.Exists((Folder.Path / "a\\b/log.txt").string()), InvalidArgument);
}

TEST_F(FileStorageTest, ReadsNothingThatIsTooLargeToBeAVoyage) {
    Files.WriteAllBytes("{}", "summary.json");
    std::filesystem::resize_file(Root() + "/summary.json", 3ull << 30);
    EXPECT_THROW(Files.ReadAllBytes("summary.json"), DataError);
}

TEST_F(FileStorageTest, WaitsForNoPipe) {
    Files.WriteAllBytes("1", "a.txt");
    ASSERT_EQ(mkfifo((Root() + "/pipe.txt").c_str(), 0600), 0);
    EXPECT_THAT(Files.GetFiles(""), ElementsAre(Root() + "/a.txt"));
    EXPECT_THROW(Files.ReadAllBytes("pipe.txt"), DataError);
    EXPECT_THROW(Files.OpenRead("pipe.txt"), DataError);
    Files.Delete("pipe.txt");
    EXPECT_FALSE(Files.Exists("pipe.txt"));
}

TEST_F(FileStorageTest, LeavesTheOldFileUntilTheNewOneIsWhole) {
    Files.WriteAllBytes("old", "State.json");
    {
        const auto writer = Files.OpenWrite("State.json");
        *writer << "new, but";
        writer->flush();
        EXPECT_EQ(Files.ReadAllBytes("State.json"), "old");
        EXPECT_THAT(Files.GetFiles(""), ElementsAre(Root() + "/State.json")) << "half a file is none";
    }
    EXPECT_EQ(Files.ReadAllBytes("State.json"), "old");

    const auto full = Files.OpenWrite("State.json");
    full->setstate(std::ios::badbit);
    EXPECT_THROW(full->Finish(), filesystem_error);
    EXPECT_EQ(Files.ReadAllBytes("State.json"), "old");

    Files.WriteAllBytes("new", "State.json");
    EXPECT_EQ(Files.ReadAllBytes("State.json"), "new");
}

TEST_F(FileStorageTest, KeepsPicturesUnderTheirNames) {
    Texture picture(3, 1);
    picture.SetPixel(2, 0, {1, 0, 0, 1});
    Files.SavePng("1", picture);
    Files.SavePng("1", picture);
    EXPECT_EQ(Files.LoadPng("1")->GetPixel(2, 0), (Colour{1, 0, 0, 1}));
    EXPECT_THAT(Files.GetFiles("pictures"), ElementsAre(Root() + "/pictures/1.png"));

    EXPECT_GT(Files.LoadPng("2")->Width(), 0);
    EXPECT_TRUE(Files.Exists("pictures/2.png"));
    Files.SavePng("1", nullptr);
    EXPECT_NE(Files.LoadPng("1")->Width(), 3);
    EXPECT_THROW(Files.SavePng("../../1", picture), InvalidArgument);
}

TEST_F(FileStorageTest, MovesCopiesAndDeletesWhatIsThere) {
    Files.WriteAllBytes("1", "a.txt");
    Files.WriteAllBytes("2", "b.txt");
    Files.Copy("a.txt", "b.txt", false);
    EXPECT_EQ(Files.ReadAllBytes("b.txt"), "2");
    Files.Copy("a.txt", "b.txt", true);
    EXPECT_EQ(Files.ReadAllBytes("b.txt"), "1");
    EXPECT_THROW(Files.Move("a.txt", "b.txt"), filesystem_error);
    Files.Move("a.txt", "c.txt");
    EXPECT_FALSE(Files.Exists("a.txt"));
    EXPECT_TRUE(Files.Exists("c.txt"));
    Files.Move("a.txt", "d.txt");
    Files.Copy("a.txt", "d.txt", true);
    Files.Delete("a.txt");
    EXPECT_FALSE(Files.Exists("d.txt"));
}

TEST_F(FileStorageTest, DeletesFoldersWithFilesButNotWithFolders) {
    Files.WriteAllBytes("1", "session/State.json");
    Files.WriteAllBytes("1", "session/old/State.json");
    EXPECT_THROW(Files.Delete("session/old"), filesystem_error);
    EXPECT_THROW(Files.DeleteFolder("session"), filesystem_error);
    Files.DeleteFolder("session/old");
    Files.DeleteFolder("session");
    EXPECT_FALSE(Files.Exists("session"));
    EXPECT_THROW(Files.DeleteFolder("session"), filesystem_error);
}

TEST_F(FileStorageTest, FindsWhatWasWrittenLast) {
    EXPECT_THAT(Files.GetFolders("sessions"), IsEmpty());
    EXPECT_EQ(Files.GetNewestFolderName("sessions"), std::nullopt);
    EXPECT_EQ(Files.GetNewestFileName("sessions"), std::nullopt);
    EXPECT_THROW(Files.GetNewestFileOrFail("sessions"), InvalidArgument);

    const DateTime time(1990, 7, 2, 13, 5, 9);
    for (const std::string key : {"1", "2", "3"}) {
        Files.WriteAllBytes("text " + key, "sessions/" + key + "/State.json");
        Files.SetLastWriteTime("sessions/" + key, time.AddHours(key == "2" ? 1 : 0));
    }
    EXPECT_EQ(Files.GetNewestFolderName("sessions"), "/2");
    EXPECT_EQ(Files.GetLastWriteTime("sessions/1"), time);
    EXPECT_EQ(Files.GetLastWriteTime("sessions/4"), DateTime());

    Files.WriteAllBytes("older", "sessions/1/Summary.json");
    Files.SetLastWriteTime("sessions/1/Summary.json", time);
    EXPECT_EQ(Files.GetNewestFile("sessions/1")->Path, Root() + "/sessions/1/State.json");
    EXPECT_EQ(Files.ReadNewestFileText("sessions/1"), "text 1");
    EXPECT_THAT(Files.FindFiles("sessions/1", "Summ"), ElementsAre(Root() + "/sessions/1/Summary.json"));
    EXPECT_EQ(Files.ReadAllFileTexts("sessions/1").size(), 2u);
}

}  // namespace
}  // namespace vaylorn
