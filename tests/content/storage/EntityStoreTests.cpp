#include "content/entities/Branch.h"
#include "content/entities/QualityMilestone.h"
#include "content/entities/Storylet.h"
#include "content/storage/EntityStores.h"
#include "content/storage/JsonEntitySerializer.h"
#include "support/TemporaryFolder.h"

namespace vaylorn {
namespace {

class EntityStoreTest : public testing::Test {
protected:
    TemporaryFolder Folder;
    StorageFolders Folders{.Persistent = Folder.Path};
    FileStorage Files{Folders};
    JsonEntitySerializer Serializer{Files};
    BinaryEntityStore Binary{Files, Folders};
    SerializedEntityStore Serialized{Serializer, Folders};
};

TEST_F(EntityStoreTest, KeepsListsUnderTheirNames) {
    const auto quality = MakeShared<Quality>();
    quality->Name = "Coal";
    quality->Id = 12;
    for (const IEntityStore* store : std::initializer_list<const IEntityStore*>{&Binary, &Serialized}) {
        store->Save<Quality>("extra/Quality", {quality, nullptr});
        const auto read = store->Load<Quality>("extra/Quality");
        ASSERT_EQ(read.Count(), 2u);
        EXPECT_EQ(read[0], quality);
        EXPECT_EQ(read[0]->Name, "Coal");
        EXPECT_FALSE(read[1]);
        EXPECT_TRUE(Files.Exists("content/extra/Quality" + store->Extension()));
        EXPECT_THROW(store->Load<Quality>("../../Quality"), InvalidArgument);
    }
    ByteReader reader = Binary.OpenReader("extra/Quality");
    EXPECT_EQ(Binary.Load<Quality>(reader).Count(), 2u);
    EXPECT_THROW(Serialized.Load<Quality>(reader), InvalidArgument);
}

TEST_F(EntityStoreTest, FailsOnAMissingListAndLeavesAnEmptyFile) {
    try {
        Binary.Load<Storylet>("Storylet");
        FAIL() << "a missing list was read";
    } catch (const RecordError& error) {
        EXPECT_EQ(error.Reason, RecordError::Kind::EndOfStream);
        EXPECT_THAT(error.what(), testing::HasSubstr("content/Storylet.bytes: Storylet"));
    }
    EXPECT_EQ(Files.ReadAllBytes("content/Storylet.bytes"), "");
    EXPECT_FALSE(Serialized.Load<Storylet>("Storylet"));
}

TEST_F(EntityStoreTest, KeepsTheOldListWhenSavingFails) {
    const auto storylet = MakeShared<Storylet>();
    Binary.Save<Storylet>("Storylet", {storylet});
    storylet->StoryletLink = storylet;
    EXPECT_THROW(Binary.Save<Storylet>("Storylet", {storylet, storylet}), RecordError);
    storylet->StoryletLink = nullptr;
    EXPECT_EQ(Binary.Load<Storylet>("Storylet").Count(), 1u);
}

TEST_F(EntityStoreTest, SerializesDefaultsOnlyWhereTheConstructorDiffers) {
    const auto storylet = MakeShared<Storylet>();
    storylet->Flag3 = false;
    storylet->Flag1 = false;
    storylet->Stamp = DateTime();
    storylet->Branches = nullptr;
    storylet->Id = 3;
    EXPECT_EQ(
        Serializer.Serialize(storylet),
        R"({"Effects":[],"Requirements":[],"Text5":"None","Stamp":"0001-01-01T00:00:00.0000000","Flag3":false,"Id":3})");
    const auto read = Serializer.Deserialize<Shared<Storylet>>(Serializer.Serialize(storylet));
    EXPECT_FALSE(read->Flag3);
    EXPECT_EQ(read->Stamp, DateTime());
    EXPECT_FALSE(Serializer.Deserialize<Shared<Storylet>>(""));
}

TEST_F(EntityStoreTest, SerializesNoWayBackIntoAnOpenObject) {
    const auto storylet = MakeShared<Storylet>();
    const auto other = MakeShared<Storylet>();
    for (const auto& outcome : {storylet, other}) {
        const auto branch = MakeShared<Branch>();
        branch->OwnerStorylet = storylet;
        branch->Outcome2 = outcome;
        storylet->Branches.Add(branch);
    }
    const auto read = Serializer.Deserialize<Shared<Storylet>>(Serializer.Serialize(storylet));
    ASSERT_EQ(read->Branches.Count(), 2u);
    EXPECT_FALSE(read->Branches[0]->OwnerStorylet || read->Branches[0]->Outcome2);
    EXPECT_TRUE(read->Branches[1]->Outcome2);

    // An entry that leads back is no entry; it does not become an absent one.
    const auto entry = MakeShared<QualityNestedPossession>();
    entry->LinkedQuality = MakeShared<Quality>();
    entry->LinkedQuality->Possessions.Add(entry);
    EXPECT_TRUE(Serializer.Deserialize<Shared<QualityNestedPossession>>(Serializer.Serialize(entry))
                    ->LinkedQuality->Possessions.IsEmpty());
    entry->LinkedQuality = nullptr;
    for (const auto& branch : storylet->Branches) branch->OwnerStorylet = branch->Outcome2 = nullptr;
}

TEST_F(EntityStoreTest, RefusesTextsThatNestWithoutEnd) {
    std::string text;
    for (int i = 0; i < 100'000; ++i) text += R"({"StoryletLink":)";
    text += "{}" + std::string(100'000, '}');
    EXPECT_THROW(Serializer.Deserialize<Shared<Storylet>>(text), DataError);
}

}  // namespace
}  // namespace vaylorn
