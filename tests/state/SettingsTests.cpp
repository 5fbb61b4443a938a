#include "engine/platform/FileStorage.h"
#include "engine/platform/Preferences.h"
#include "state/GameStateModel.h"
#include "state/SettingsDefaults.h"
#include "state/SettingsStores.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

class SettingsTest : public EngineTest {
protected:
    SettingsTest() { store.SetFileStorage(storage); }
    FileStorage storage{{.Persistent = AssetFolder}};
    KeyValueFileStore store;
};

TEST_F(SettingsTest, WritesMissingDefaultsOnly) {
    store.SetFloat("VolumeLevelB", 0.8f);
    SettingsDefaults settings(store);
    EXPECT_FLOAT_EQ(settings.MusicVolumeLevel(), 0.8f);
    EXPECT_EQ(settings.VerticalSync(), 1);
    EXPECT_TRUE(settings.IsParallaxOn());
    settings.ResetAudioDefaults();
    EXPECT_FLOAT_EQ(settings.MusicVolumeLevel(), 0.5f);
    settings.Commit();
    KeyValueFileStore again;
    again.SetFileStorage(storage);
    EXPECT_EQ(again.GetInt("IntOptionB", 7), 1);
}

TEST_F(SettingsTest, KeepsEveryTypeOfAKeyAndWhatADamagedFileStillHolds) {
    store.SetString("κλειδί", std::string(200, 'x'));
    store.SetInt("κλειδί", -3);
    store.SetFloat("κλειδί", 0.25f);
    store.Save();
    store.MarkUnloaded();
    EXPECT_EQ(store.GetString("κλειδί", "").size(), 200u);
    EXPECT_EQ(store.GetInt("κλειδί", 0), -3);
    EXPECT_EQ(store.GetFloat("κλειδί", 0), 0.25f);

    const std::string bytes = storage.ReadAllBytes("settings.dat");
    storage.WriteAllBytes(bytes.substr(0, bytes.size() - 2), "settings.dat");
    const LogCapture log;
    KeyValueFileStore damaged;
    damaged.SetFileStorage(storage);
    EXPECT_EQ(damaged.GetInt("κλειδί", 0), -3);
    EXPECT_EQ(damaged.GetFloat("κλειδί", 9), 9);
    damaged.Save();
    EXPECT_EQ(storage.ReadAllBytes("settings-damaged.dat").size(), bytes.size() - 2);
    EXPECT_EQ(log.Lines.size(), 1u);
}

TEST_F(SettingsTest, KnowsTheVersionsWhoseKeyMapsAreOutOfDate) {
    for (const auto& [text, isOld] :
         {std::pair("1.1.8", true), std::pair("1.1.9", false), std::pair("1.2.0", false),
          std::pair("0.9.3", false), std::pair("1.1", false), std::pair("1.0.5.7", true)}) {
        EXPECT_EQ(SettingsDefaults::IsOldVersionText(text), isOld) << text;
    }
    SettingsDefaults settings(store);
    std::vector<bool> kept;
    const auto note = [&](bool isKept) { kept.push_back(isKept); };
    for (const char* version : {"1.0.2", "x.y.z", "2.0.0"}) {
        store.SetString("LastRunVersion", version);
        settings.CheckStoredVersion("1.2.0", note);
    }
    EXPECT_EQ(kept, (std::vector<bool>{false, true, true}));
    EXPECT_EQ(store.GetString("LastRunVersion", ""), "1.2.0");
}

class GameStateTest : public SettingsTest {
protected:
    SettingsDefaults settings{store};
    GameStateModel state{settings};
};

TEST_F(GameStateTest, PausesWhileAScreenIsOpen) {
    EXPECT_EQ(Time::Scale(), 1);
    std::vector<float> scales;
    const Subscription later = state.IsScreenOpen.Subscribe([&] { scales.push_back(Time::Scale()); });
    state.IsDeveloperMenuOpen = true;
    state.IsDeveloperMenuOpen = false;
    EXPECT_TRUE(state.IsPaused);
    state.IsScreenOpen.Set(false);
    EXPECT_EQ(scales, (std::vector<float>{1, 0, 1}));
}

TEST_F(GameStateTest, ResetClearsScreensButNoPause) {
    state.IsDialogOpen = true;
    state.IsArrivalPending = true;
    state.IsOverlayPanelOpen = true;
    EXPECT_TRUE(state.IsOverlayPanelShown);
    EXPECT_TRUE(state.IsAnythingBlocking());
    state.Pause();
    state.Reset();
    EXPECT_FALSE(state.IsAnythingBlocking() || state.IsArrivalPending || state.IsOverlayPanelShown);
    EXPECT_TRUE(state.IsPaused);
}

TEST_F(GameStateTest, ReinitialiseEndsAllSubscriptions) {
    int ends = 0;
    int changes = 0;
    const Subscription old = state.IsChartOpen.Subscribe([&] { ++changes; }, [&] { ++ends; });
    state.IsUsingGamepad.Set(true);
    state.Pause();
    state.Reinitialise();
    state.IsChartOpen.Set(true);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(changes, 1);
    EXPECT_TRUE(state.IsUsingGamepad);
    EXPECT_FALSE(state.IsPaused);
    state.IsScreenOpen.Set(true);
    EXPECT_TRUE(state.IsPaused);
}

}  // namespace
}  // namespace vaylorn
