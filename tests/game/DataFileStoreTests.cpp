#include "game/files/DataFileStore.h"

#include "engine/base/Errors.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using namespace std::string_literals;

/// A clock that goes on by one tick each time it is read.
class DataFileStoreTest : public testing::Test {
protected:
    DataFileStoreTest() {
        DateTime::SetClock([this] { return DateTime(++_ticks); });
    }
    ~DataFileStoreTest() override { DateTime::SetClock({}); }

    DataFileStore store;

private:
    int64_t _ticks = 0;
};

TEST_F(DataFileStoreTest, KnowsAFileInEverySpelling) {
    store.Put("old", "Saves\\Game1.DAT");
    store.Put("new", "saves//game1.dat");
    EXPECT_THAT(store.Keys(), ElementsAre("saves/game1.dat"));
    EXPECT_EQ(*store.Get("SAVES/game1.dat"), "new");
    EXPECT_EQ(store.GetTimes("saves/game1.dat")->Created, DateTime(1));
    EXPECT_EQ(store.GetTimes("saves/game1.dat")->Modified, DateTime(3));
    EXPECT_FALSE(store.Get("saves"));
    EXPECT_FALSE(store.GetTimes("saves"));
}

TEST_F(DataFileStoreTest, FoldersAreBeginningsOfPaths) {
    for (const char* path : {"a", "a/b", "a/c/d", "ab"}) store.Put("", path);
    EXPECT_TRUE(store.Exists("a/c"));
    EXPECT_FALSE(store.Exists("a/d"));
    EXPECT_FALSE(store.DeleteFolder("ab") || store.DeleteFolder(""));
    EXPECT_TRUE(store.IsDirty());
    EXPECT_TRUE(store.Delete("a"));
    EXPECT_THAT(store.Keys(), ElementsAre("ab"));
    store.Clear();
    EXPECT_FALSE(store.DeleteFile("ab"));
    EXPECT_FALSE(store.IsDirty());
}

TEST_F(DataFileStoreTest, FindsWhatWasWrittenLast) {
    for (const char* path : {"a/d", "b", "a/b/c"}) store.Put("", path);
    EXPECT_EQ(store.FindNewest("a"), "a/b/c");
    EXPECT_EQ(store.FindNewestInFolder("a"), "a/d");
    EXPECT_EQ(store.FindNewestInFolder(), "b");
    EXPECT_EQ(store.FindNewest("c"), std::nullopt);
    store.SetModified("a/d", store.GetTimes("a/b/c")->Modified);
    EXPECT_EQ(store.FindNewest(), "a/d") << "of two, the one that came first";
    store.Put("", "/e");
    EXPECT_EQ(store.FindNewestInFolder(), "/e");
}

TEST_F(DataFileStoreTest, MovingNeverLosesAFile) {
    store.Put("1", "a");
    store.Put("2", "b");
    store.Serialize();
    store.Move("c", "d");
    EXPECT_THROW(store.Move("a", "b"), DuplicateKey);
    EXPECT_FALSE(store.IsDirty());
    store.Move("a", "c");
    EXPECT_EQ(*store.Get("c"), "1");
    EXPECT_EQ(store.GetTimes("c")->Created, DateTime(1));
    EXPECT_TRUE(store.IsDirty());
}

const std::string oneFile =
    "\1\0\0\0"
    "\1a"
    "\1\0\0\0\0\0\0\0"
    "\2\0\0\0\0\0\0\0"
    "\3\0\0\0"
    "\7\10\11"s;

TEST_F(DataFileStoreTest, BecomesARunOfBytes) {
    EXPECT_EQ(store.Serialize(), "\0\0\0\0"s);
    store.Put("\7\10\11", "a");
    EXPECT_EQ(store.Serialize(), oneFile);
    EXPECT_FALSE(store.IsDirty());

    std::string withCapital = oneFile;
    withCapital[5] = 'A';
    store.LoadFromBytes(withCapital);
    EXPECT_THAT(store.Keys(), ElementsAre("A"));
    EXPECT_EQ(store.Serialize(), withCapital);
}

TEST_F(DataFileStoreTest, KeepsWhatDamagedBytesStillHold) {
    const auto changed = [](size_t place, char value) {
        std::string bytes = oneFile + oneFile.substr(4);
        bytes[0] = 2;
        bytes[29 + 1] = 'b';
        bytes[place] = value;
        return bytes;
    };
    const std::string whole = changed(0, 2);
    store.LoadFromBytes(whole);
    ASSERT_EQ(store.Count(), 2u);
    const struct {
        const char* Damage;
        std::string Bytes;
        size_t Files;
    } cases[] = {
        {"ends in a time", whole.substr(0, 40), 1},
        {"ends in the content", whole.substr(0, 52), 2},
        {"a time out of range", changed(38, '\xFF'), 1},
        {"a negative length", changed(50, '\xFF'), 1},
        {"a key twice", changed(30, 'a'), 1},
        {"no count", "\1\0"s, 0},
    };
    for (const auto& [damage, bytes, files] : cases) {
        EXPECT_THROW(store.LoadFromBytes(bytes), GameError) << damage;
        EXPECT_EQ(store.Count(), files) << damage;
    }
}

}  // namespace
}  // namespace vaylorn
