#include "chart/ChartDealer.h"
#include "chart/IGameConfiguration.h"
#include "chart/IRegionDataLookup.h"
#include "chart/libraries/EquipmentLibrary.h"
#include "content/storage/JsonEntitySerializer.h"
#include "engine/base/JsonVisitors.h"
#include "engine/platform/FileStorage.h"
#include "rules/session/Offers.h"
#include "rules/session/SessionStore.h"
#include "support/LogCapture.h"
#include "support/SampleWorldTest.h"
#include "support/TemporaryFolder.h"
#include "world/captain/SessionCharacter.h"

namespace vaylorn {
namespace {

using testing::HasSubstr;

struct StorageFault : GameError {
    using GameError::GameError;
};

/// A disk that fails at one of its next changes.
class FailingStorage final : public FileStorage {
public:
    using FileStorage::FileStorage;
    mutable int ChangesLeft = -1;
    mutable bool FailsToRead = false;

    void WriteAllBytes(const std::string& bytes, const std::string& path) const override {
        Pass();
        FileStorage::WriteAllBytes(bytes, path);
    }
    void Move(const std::string& from, const std::string& to) const override {
        Pass();
        FileStorage::Move(from, to);
    }
    std::string ReadAllBytes(const std::string& path) const override {
        if (std::exchange(FailsToRead, false))
            throw std::filesystem::filesystem_error("the disk stutters", std::error_code());
        return FileStorage::ReadAllBytes(path);
    }
    void Delete(const std::string& path) const override {
        Pass();
        FileStorage::Delete(path);
    }
    void SetLastWriteTime(const std::string& path, DateTime time) const override {
        Pass();
        FileStorage::SetLastWriteTime(path, time);
    }

private:
    void Pass() const {
        if (ChangesLeft == 0) throw StorageFault("the disk is full");
        if (ChangesLeft > 0) --ChangesLeft;
    }
};

struct CountingIndicator : ISavingIndicator {
    int Open = 0;
    void BeginSaving() override { ++Open; }
    void EndSaving() override { --Open; }
};

class SessionStoreTest : public SampleGameTest {
protected:
    SessionStoreTest() {
        Services.Resolve<ICharacterTemplateSource>().Get(8596)->ApplyTo(*Ida, Qualities);
        Ida->Name = "Ida Harrow";
        Ida->CurrentContext = Contexts.Get(107259);
        Ida->CurrentGroup = Ida->CurrentContext->Group;
        Ida->ChartSet = Services.Resolve<ChartDealer>().BuildChartData();
    }
    void WriteState(const std::string& key, const std::string& file, const std::string& text) const {
        Files.WriteAllBytes(text, "sessions/" + key + "/" + file + ".json");
    }
    int32_t MoneyOf(const std::string& key) {
        const auto loaded = Sessions.LoadSession(key);
        return loaded ? loaded->GetEffectiveLevelByKey(131137) : -1;
    }

    IQualityRepository& Qualities = Services.Resolve<IQualityRepository>();
    IStoryletRepository& Storylets = Services.Resolve<IStoryletRepository>();
    IStoryContextRepository& Contexts = Services.Resolve<IStoryContextRepository>();
    const Shared<Quality> Money = Qualities.Get(131137);
    FailingStorage Files{Services.Resolve<StorageFolders>()};
    JsonEntitySerializer Serializer{Files};
    std::unique_ptr<SessionLinker> Linker = Services.Make<SessionLinker>();
    CountingIndicator Shown;
    SessionStore Sessions{Files,
                          Serializer,
                          *Linker,
                          Services.Resolve<IRegionDataLookup>(),
                          Services.Resolve<IGameConfiguration>(),
                          Shown};
    const Shared<CharacterEquipmentModel> Ida = MakeShared<CharacterEquipmentModel>();
};

TEST_F(SessionStoreTest, ACharacterComesBackWithAllThatBelongsToIt) {
    const auto gull = MakeShared<EquipmentSlot>(70009, 1);
    gull->Item = Services.Resolve<IEquipmentCatalog>().Get(133598);
    Ida->EquipmentSlots.Add(gull);
    Ida->QualityValues.Set(Qualities.Get(140391), 30);
    Ida->BeginStorylet(Storylets.Get(300600), true);
    const auto prospect = MakeShared<ProspectOffer>();
    prospect->Location = Ida->CurrentContext;
    prospect->Template = Services.Resolve<IVentureRepository>().Get(1);
    Ida->ContextRecords.Add(prospect);
    Ida->SetQualityValue(Money, 5);
    // What is worn can wear something, too.
    Ida->GetEntry(Qualities.Get(200001))->EquippedEntry = Ida->GetEntry(Money);

    Sessions.SaveSession(*Ida, "voyage-1");
    EXPECT_EQ(Ida->CurrentStorylet.TryGet(), Storylets.Get(300600).TryGet());
    EXPECT_EQ(prospect->Template->Name, "(turn) Lamp oil for Far Quay");

    const auto loaded = Sessions.LoadSession("voyage-1");
    ASSERT_TRUE(loaded);
    EXPECT_EQ(Sessions.SnapshotSession(*loaded), Sessions.SnapshotSession(*Ida));
    EXPECT_EQ(loaded->CurrentStorylet.TryGet(), Storylets.Get(300600).TryGet());
    EXPECT_EQ(loaded->EquipmentSlots[0]->Item, gull->Item);
    EXPECT_EQ(*loaded->QualityValues.Find(Qualities.Get(140391)), 30);
    EXPECT_EQ(loaded->GetEntry(Qualities.Get(131240))->EquippedEntry,
              loaded->GetEntry(Qualities.Get(200001)));
    EXPECT_EQ(loaded->GetEntry(Qualities.Get(200001))->EquippedEntry, loaded->GetEntry(Money));
    EXPECT_EQ(loaded->ChartSet->GetCell().Chart.TryGet(), loaded->ChartSet->FindChart().TryGet());

    const SessionSummary summary = Sessions.GetSessions().at(0);
    EXPECT_EQ(summary.CharacterName + ", " + summary.Place, "Ida Harrow, Tern Landing");
    EXPECT_EQ(summary.Key, "voyage-1");
    Sessions.DeleteSession(*loaded);
    EXPECT_EQ(Sessions.CountSessions(), 1) << "it has no key of its own yet";
    loaded->SessionKey = "voyage-1";
    Sessions.DeleteSession(*loaded);
    EXPECT_EQ(Sessions.CountSessions(), 0);
}

TEST_F(SessionStoreTest, WhatWearsItselfInAForeignVoyageComesOff) {
    const Shared<Quality> slot = Qualities.Get(131240);
    Ida->GetEntry(slot)->EquippedEntry = NewForQuality<CharacterQuality>(slot);
    WriteState("voyage-1", "state", Sessions.SnapshotSession(*Ida));
    const auto loaded = Sessions.LoadSession("voyage-1");
    ASSERT_TRUE(loaded);
    EXPECT_FALSE(loaded->GetEntry(slot)->EquippedEntry);
    Sessions.SaveSession(*loaded, "voyage-1");
}

TEST_F(SessionStoreTest, WhatIsWornAndIsNoQualityIsToldInTheLog) {
    const Shared<Quality> slot = Qualities.Get(131240);
    Ida->GetEntry(slot)->EquippedEntry = MakeShared<CharacterQuality>();
    WriteState("voyage-1", "state", Sessions.SnapshotSession(*Ida));
    const LogCapture logged;
    const auto loaded = Sessions.LoadSession("voyage-1");
    ASSERT_TRUE(loaded);
    EXPECT_FALSE(loaded->GetEntry(slot)->EquippedEntry);
    EXPECT_THAT(logged.Text(), HasSubstr("what is worn as " + slot->Name.value_or("")));
}

TEST_F(SessionStoreTest, WhereverASaveStopsAWholeSessionIsLeft) {
    Ida->SetQualityValue(Money, 100);
    Sessions.SaveSession(*Ida, "voyage-1");
    int failures = 0;
    for (bool isSaved = false; !isSaved; ++failures) {
        Ida->SetQualityValue(Money, 200 + failures);
        const int32_t before = MoneyOf("voyage-1");
        Files.ChangesLeft = failures;
        try {
            Sessions.SaveSession(*Ida, "voyage-1");
            isSaved = true;
        } catch (const StorageFault&) {
        }
        Files.ChangesLeft = -1;
        EXPECT_EQ(Shown.Open, 0);
        EXPECT_EQ(Ida->CurrentContext->Name, "Tern Landing") << "the game goes on";
        EXPECT_THAT(MoneyOf("voyage-1"), testing::AnyOf(before, 200 + failures));
        EXPECT_EQ(Sessions.GetSessions().size(), 1u);
    }
    EXPECT_GE(failures, 5);
    EXPECT_EQ(MoneyOf("voyage-1"), 200 + failures - 1);
}

TEST_F(SessionStoreTest, DamagedFilesHideNoOtherSession) {
    Ida->SetQualityValue(Money, 100);
    Sessions.SaveSession(*Ida, "voyage-1");
    Sessions.SaveSession(*Ida, "voyage-2");
    Ida->SetQualityValue(Money, 200);
    Sessions.SaveSession(*Ida, "voyage-2");
    Files.WriteAllBytes("not ours", "sessions/holiday/photo.txt");
    WriteState("voyage-1", "summary", "{");
    WriteState("voyage-2", "state", "{\"Name\": ");
    const LogCapture log;
    EXPECT_EQ(Sessions.GetSessions().size(), 2u);
    EXPECT_THAT(log.Text(), testing::HasSubstr("made anew: 1"));
    EXPECT_EQ(Sessions.LatestKey(), "voyage-2");
    EXPECT_EQ(MoneyOf("voyage-2"), 100) << "the state before the damaged one";
    EXPECT_EQ(Sessions.NextFreeKey(), "voyage-4");
    EXPECT_FALSE(Sessions.LoadSession("voyage-9"));
    EXPECT_FALSE(Sessions.GetSummary("holiday"));

    // The good state is not lost to the damaged one when the game goes on.
    Files.ChangesLeft = 0;
    EXPECT_THROW(Sessions.SaveSession(*Ida, "voyage-2"), StorageFault);
    Files.ChangesLeft = -1;
    EXPECT_EQ(MoneyOf("voyage-2"), 100);
}

TEST_F(SessionStoreTest, AFolderFromElsewhereHarmsNoOtherSession) {
    Sessions.SaveSession(*Ida, "voyage-1");
    const std::filesystem::path folder = Files.GetFullPath("sessions");
    const TemporaryFolder elsewhere;
    std::filesystem::create_directory_symlink(elsewhere.Path, folder / "voyage-2");
    std::filesystem::copy(folder / "voyage-1", folder / "x\\..\\voyage-1");
    const LogCapture log;
    EXPECT_EQ(Sessions.GetSessions().size(), 1u);
    EXPECT_NE(Sessions.NextFreeKey(), "voyage-2");
    for (const std::string key : {"x\\..\\voyage-1", "../sessions/voyage-1", ".."}) {
        CharacterEquipmentModel blank;
        blank.SessionKey = key;
        EXPECT_THROW(Sessions.DeleteSession(blank), InvalidArgument) << key;
    }
    WriteState("voyage-1", "summary",
               R"({"CharacterName": "<size=900>Ida\n\n\n", "SavedAt": "1990-07-02T13:05:09"})");
    EXPECT_EQ(Sessions.GetSessions().at(0).CharacterName, "‹size=900>Ida   ");
}

TEST_F(SessionStoreTest, ADamagedStateGivesWayToTheOneBefore) {
    Ida->SetQualityValue(Money, 100);
    const std::string whole = Sessions.SnapshotSession(*Ida);
    const std::pair<const char*, const char*> damages[] = {
        {"", "{}"},
        {"", "[1]"},
        {"/ChartSet", "{}"},
        {"/ChartSet/Charts", "[]"},
        {"/ChartSet/Charts", "[{}]"},
        {"/ChartSet/Charts/1", "null"},
        {"/ChartSet/Charts/0/Key", "\"Atlantis\""},
        {"/ChartSet/Charts/0/Cells/0", "[]"},
        {"/ChartSet/Charts/0/Cells/1/0/Address/Ring", "99"},
        {"/Qualities/0", "null"},
        {"/Qualities/0/Quality", "null"},
        {"/CharacterRecord/Qualities", "[{}]"},
    };
    const LogCapture log;
    for (const auto& [place, value] : damages) {
        JsonNode state = JsonNode::parse(whole);
        state[JsonNode::json_pointer(place)] = JsonNode::parse(value);
        WriteState("voyage-1", "state-before", whole);
        WriteState("voyage-1", "state", state.dump());
        EXPECT_EQ(MoneyOf("voyage-1"), 100) << place << " as " << value;
        EXPECT_TRUE(Sessions.HasFallenBack("voyage-1")) << place << " as " << value;
    }
    Sessions.SaveSession(*Ida, "voyage-1");
    EXPECT_FALSE(Sessions.HasFallenBack("voyage-1"));
}

TEST_F(SessionStoreTest, WhatCannotBeReadGivesWayToTheSaveBeforeAndNeitherIsLost) {
    const LogCapture log;
    for (const bool isFolder : {false, true}) {
        const std::string key = isFolder ? "voyage-2" : "voyage-1", folder = "sessions/" + key + "/";
        for (const int32_t money : {100, 200}) {
            Ida->SetQualityValue(Money, money);
            Sessions.SaveSession(*Ida, key);
        }
        const std::string before = Files.ReadAllBytes(folder + "state-before.json");
        const std::string last = Files.ReadAllBytes(folder + "state.json");
        if (isFolder) {
            Files.Delete(folder + "state.json");
            std::filesystem::create_directory(Files.GetFullPath(folder + "state.json"));
        }
        Files.FailsToRead = !isFolder;
        EXPECT_EQ(MoneyOf(key), 100);
        EXPECT_TRUE(Sessions.HasFallenBack(key));
        EXPECT_TRUE(Files.Exists(folder + "state.json")) << "it may be read at the next start";
        Ida->SetQualityValue(Money, 300);
        Sessions.SaveSession(*Ida, key);
        EXPECT_EQ(Files.ReadAllBytes(folder + "state-before.json"), before);
        EXPECT_EQ(Files.Exists(folder + "state-damaged.json"), isFolder);
        EXPECT_EQ(MoneyOf(key), 300);
        EXPECT_FALSE(Sessions.HasFallenBack(key));
        if (isFolder) continue;
        EXPECT_EQ(Files.ReadAllBytes("sessions/voyage-2/state.json"), last) << "a voyage of its own";
        EXPECT_EQ(Sessions.GetSessions().size(), 2u);
        CharacterEquipmentModel blank;
        blank.SessionKey = "voyage-2";
        Sessions.DeleteSession(blank);
    }
    Files.FailsToRead = true;
    EXPECT_EQ(MoneyOf("voyage-1"), 100);
    EXPECT_EQ(MoneyOf("voyage-1"), 300) << "whoever tries again may have it all";
    Ida->SetQualityValue(Money, 400);
    Sessions.SaveSession(*Ida, "voyage-1");
    EXPECT_EQ(MoneyOf("voyage-1"), 400);
    EXPECT_EQ(Files.GetFiles("sessions/voyage-1").size(), 3u) << "nothing was set aside";
}

TEST_F(SessionStoreTest, AStateThatIsWholeOnlyAfterTheNextSaveIsFoundAmongTheVoyages) {
    for (const int32_t money : {100, 200}) {
        Ida->SetQualityValue(Money, money);
        Sessions.SaveSession(*Ida, "voyage-1");
    }
    const std::string last = Files.ReadAllBytes("sessions/voyage-1/state.json");
    WriteState("voyage-1", "state", "{");
    const LogCapture log;
    EXPECT_EQ(MoneyOf("voyage-1"), 100);
    Ida->SetQualityValue(Money, 300);
    Sessions.SaveSession(*Ida, "voyage-1");
    EXPECT_EQ(Sessions.GetSessions().size(), 1u);
    WriteState("voyage-1", "state-damaged", last);
    EXPECT_EQ(Sessions.GetSessions().size(), 2u);
    EXPECT_EQ(MoneyOf("voyage-1"), 300);
    EXPECT_EQ(MoneyOf("voyage-2"), 200);
}

TEST_F(SessionStoreTest, APortraitThatCannotBeStoredComesWithTheNextSave) {
    const LogCapture log;
    Files.ChangesLeft = 0;
    Sessions.SaveSessionImage("voyage-1", std::make_unique<Texture>(3, 4));
    EXPECT_EQ(Sessions.LoadSessionImage("voyage-1")->Width(), 3);
    Files.ChangesLeft = -1;
    Sessions.SaveSession(*Ida, "voyage-1");
    EXPECT_EQ(Files.LoadPng("voyage-1")->Width(), 3);
}

TEST_F(SessionStoreTest, AReadableStateOutlastsSavesThatFail) {
    const LogCapture log;
    for (int step = 0; step < 4; ++step) {
        const std::string key = "voyage-" + std::to_string(10 * (step + 1));
        for (const int32_t money : {100, 200 + step}) {
            Ida->SetQualityValue(Money, money);
            Sessions.SaveSession(*Ida, key);
        }
        const std::string last = Files.ReadAllBytes("sessions/" + key + "/state.json");
        Files.FailsToRead = true;
        ASSERT_EQ(MoneyOf(key), 100);
        Files.ChangesLeft = step;
        EXPECT_THROW(Sessions.SaveSession(*Ida, key), StorageFault) << step;
        Files.ChangesLeft = -1;
        for (int tries = 0; tries < 3; ++tries) Sessions.SaveSession(*Ida, key);
        const std::vector<SessionSummary> sessions = Sessions.GetSessions();
        EXPECT_TRUE(std::ranges::any_of(sessions, [&](const SessionSummary& session) {
            return session.Key != key &&
                   Files.ReadAllBytes("sessions/" + session.Key + "/state.json") == last;
        })) << step;
    }
}

TEST_F(SessionStoreTest, WhatCannotBeDeletedStopsNoSave) {
    const LogCapture log;
    const std::string folder = "sessions/voyage-1/";
    for (const std::string name : {"state-before", "arrival", "summary"})
        Files.WriteAllBytes("mine", folder + name + ".json/notes.txt");
    for (const int32_t money : {100, 200, 300}) {
        Ida->SetQualityValue(Money, money);
        Sessions.SaveSession(*Ida, "voyage-1");
    }
    EXPECT_EQ(MoneyOf("voyage-1"), 300);
    EXPECT_EQ(Sessions.GetSessions().size(), 1u);
    WriteState("voyage-1", "state", "{");
    EXPECT_EQ(MoneyOf("voyage-1"), 200) << "the save before is kept beside";
    EXPECT_TRUE(Sessions.HasFallenBack("voyage-1"));
    for (const std::string name : {"state-before", "arrival", "summary"})
        EXPECT_TRUE(Files.Exists(folder + name + ".json/notes.txt")) << name;
}

TEST_F(SessionStoreTest, TheLatestVoyageIsTheFirstInTheList) {
    for (const std::string key : {"voyage-1", "voyage-2"}) Sessions.SaveSession(*Ida, key);
    const auto copyAt = [&](const std::string& key, DateTime time) {
        for (const std::string& file : Files.GetFiles("sessions/" + key)) Files.SetLastWriteTime(file, time);
    };
    // As after a copy, whatever order the files came in.
    for (const int hours : {-9000, 9000}) {
        copyAt("voyage-1", DateTime::Now().AddHours(hours));
        EXPECT_EQ(Sessions.LatestKey(), Sessions.GetSessions().at(0).Key);
    }
}

TEST_F(SessionStoreTest, ADamagedStateNeverTakesThePlaceOfTheGoodOneBefore) {
    const LogCapture log;
    // The first save after a fall-back is stopped at each of its steps, and the voyage taken up again.
    for (int step = 0; step < 6; ++step) {
        const std::string key = "voyage-" + std::to_string(step + 1), folder = "sessions/" + key + "/";
        Ida->SetQualityValue(Money, 100);
        Sessions.SaveSession(*Ida, key);
        Sessions.SaveSession(*Ida, key);
        WriteState(key, "state", "{\"Name\": ");
        EXPECT_EQ(MoneyOf(key), 100);
        Ida->SetQualityValue(Money, 200);
        Files.ChangesLeft = step;
        Guarded("a save", [&] { Sessions.SaveSession(*Ida, key); });
        Files.ChangesLeft = -1;

        SessionStore next{Files,
                          Serializer,
                          *Linker,
                          Services.Resolve<IRegionDataLookup>(),
                          Services.Resolve<IGameConfiguration>(),
                          Shown};
        const auto loaded = next.LoadSession(key);
        ASSERT_TRUE(loaded) << step;
        const int32_t last = loaded->GetEffectiveLevelByKey(131137);
        Ida->SetQualityValue(Money, 300);
        next.SaveSession(*Ida, key);
        EXPECT_EQ(MoneyOf(key), 300) << step;
        Files.Delete(folder + "state.json");
        EXPECT_EQ(MoneyOf(key), last) << step << ": the save before the last";
        EXPECT_TRUE(Files.Exists(folder + "state-damaged.json")) << step;
    }
}

TEST_F(SessionStoreTest, WhatOthersKeepBesideAVoyageStays) {
    Files.WriteAllBytes("a holiday", "pictures/voyage-1.png");
    const std::string key = Sessions.NextFreeKey(), folder = "sessions/" + key;
    EXPECT_EQ(key, "voyage-2") << "its picture would take the place of that one";
    for (int i = 0; i < 2; ++i) Sessions.SaveSession(*Ida, key);
    Files.WriteAllBytes("mine", folder + "/notes.json");
    Files.WriteAllBytes("mine", folder + "/maps/state.json");
    CharacterEquipmentModel blank;
    blank.SessionKey = key;
    Sessions.DeleteSession(blank);
    EXPECT_EQ(Sessions.CountSessions(), 0);
    EXPECT_THAT(Files.GetFiles(folder), testing::ElementsAre(HasSubstr("notes.json")));
    EXPECT_TRUE(Files.Exists(folder + "/maps/state.json"));
    EXPECT_TRUE(Files.Exists("pictures/voyage-1.png"));

    Sessions.SaveSession(*Ida, "voyage-5");
    blank.SessionKey = "voyage-5";
    Sessions.DeleteSession(blank);
    EXPECT_FALSE(Files.Exists("sessions/voyage-5")) << "nothing else was in it";
}

TEST_F(SessionStoreTest, FoldersOfOthersAreNoVoyages) {
    Sessions.SaveSession(*Ida, "voyage-1");
    const std::string whole = Files.ReadAllBytes("sessions/voyage-1/state.json");
    const std::pair<std::string, std::string> others[] = {
        {"sessions/terrarium/state.json", "{\"Lizards\": 3}"},
        {"sessions/terrarium/state-damaged.json", "an old one"},
        {"sessions/voyage-7/state.json", "{\"Lizards\": 4}"},
        {"sessions/voyage-1 of a friend/state.json", whole}};
    for (const auto& [file, text] : others) Files.WriteAllBytes(text, file);
    WriteState("voyage-8", "state", whole);
    const LogCapture log;
    EXPECT_EQ(Sessions.CountSessions(), 2) << "one was stopped before it had a summary";
    EXPECT_EQ(Sessions.GetSessions().size(), 2u);
    EXPECT_EQ(Sessions.LatestKey(), "voyage-8");
    for (const char* file : {"state", "state-before"}) WriteState("voyage-9", file, "");
    EXPECT_EQ(Sessions.CountSessions(), 3) << "the player is told of one that can't be read";
    for (const auto& [file, text] : others) EXPECT_EQ(Files.ReadAllBytes(file), text);
}

TEST_F(SessionStoreTest, AChartThatWasMissingTakesThePlaceOfItsRegion) {
    JsonNode state = JsonNode::parse(Sessions.SnapshotSession(*Ida));
    state["ChartSet"]["Charts"].erase(1);
    WriteState("voyage-1", "state", state.dump());
    const auto loaded = Sessions.LoadSession("voyage-1");
    std::vector<std::string> keys;
    for (const Shared<RegionChart>& chart : loaded->ChartSet->Charts) keys.push_back(chart->Key);
    EXPECT_THAT(keys, testing::ElementsAre("R0", "R1", "R2", "R3"));
}

TEST_F(SessionStoreTest, APlaceThatIsGoneGivesItsCellToAnother) {
    RegionChart& chart = *Ida->ChartSet->FindChart();
    Services.Resolve<ChartDealer>().ReassignUnvisitedCells(chart);
    ChartCell& visited = chart.CellAt({1, 2});
    const std::string place = std::exchange(visited.Entry->ItemKey, "Atlantis");
    visited.Visited = true;
    Sessions.SaveSession(*Ida, "voyage-1");
    const auto loaded = Sessions.LoadSession("voyage-1");
    const ChartCell& cell = loaded->ChartSet->FindChart()->CellAt({1, 2});
    EXPECT_EQ(cell.Entry->ItemKey, place) << "no other cell has it";
    EXPECT_TRUE(cell.Visited);
}

TEST_F(SessionStoreTest, WhoeverTriesASceneIsNoVoyage) {
    Sessions.SaveSession(*Ida, "voyage-1");
    Sessions.SaveSession(*Ida, ISessionService::TrialKey);
    EXPECT_EQ(Sessions.LatestKey(), "voyage-1");
    EXPECT_EQ(Sessions.GetSessions().size(), 1u);
}

TEST_F(SessionStoreTest, ContentThatIsGoneMakesNoSessionUnsavable) {
    WriteState("voyage-1", "state", R"({"Name": "Ida", "Future": [1], "HandledDeeds": null,
        "Qualities": [{"Quality": {"Id": 999999}, "Amount": 3}, {"Quality": {"Id": 131137}, "Amount": 7}],
        "CurrentContext": {"Id": 5}, "CurrentStorylet": {"Id": 300612},
        "ContextRecords": [{"Location": {"Id": 5}, "Template": {"Id": 5}}],
        "ChartSet": {"Charts": [{"Key": "R0", "Cells": []}], "CurrentRegionKey": "R0"}})");
    const LogCapture log;
    const auto loaded = Sessions.LoadSession("voyage-1");
    ASSERT_TRUE(loaded);
    EXPECT_THAT(log.Text(), HasSubstr("no quality 999999"));
    EXPECT_TRUE(loaded->HandledDeeds) << "a list that the game counts on";
    EXPECT_EQ(loaded->GetEffectiveLevelByKey(131137), 7);
    EXPECT_EQ(loaded->CurrentContext->Id, 106858);
    EXPECT_EQ(loaded->CurrentGroup->Id, 109048);
    EXPECT_EQ(loaded->CurrentStorylet->Id, 300612) << "the page that was open";
    EXPECT_TRUE(loaded->ContextRecords.IsEmpty());
    EXPECT_FALSE(loaded->ChartSet->GetCell().Address.Ring);
    EXPECT_THAT(Sessions.SnapshotSession(*loaded), HasSubstr("999999"));
    Sessions.SaveSession(*loaded, "voyage-1");
}

TEST_F(SessionStoreTest, ReadsSessionsOfOlderVersions) {
    const auto at = [](const char* region) {
        return std::string(R"({"ChartSet": {"CurrentRegionKey": ")") + region + "\"}}";
    };
    WriteState("voyage-1", "arrival", at("R0"));
    EXPECT_EQ(Sessions.LoadSession("voyage-1")->ChartSet->SecondRegionKey, ChartRingData::DefaultRegionKey);
    WriteState("voyage-1", "departure", at("R3"));
    const auto loaded = Sessions.LoadSession("voyage-1");
    EXPECT_EQ(loaded->ChartSet->CurrentRegionKey, "R0");
    EXPECT_EQ(loaded->ChartSet->SecondRegionKey, "R3");
    EXPECT_FALSE(Sessions.HasFallenBack("voyage-1"));
    Sessions.SaveSession(*loaded, "voyage-1");
    EXPECT_EQ(Files.GetFiles("sessions/voyage-1").size(), 2u);

    WriteState("voyage-2", "departure", at("R3"));
    WriteState("voyage-2", "arrival", "{");
    const LogCapture log;
    EXPECT_EQ(Sessions.LoadSession("voyage-2")->ChartSet->CurrentRegionKey, "R3");
    EXPECT_TRUE(Sessions.HasFallenBack("voyage-2"));
}

}  // namespace
}  // namespace vaylorn
