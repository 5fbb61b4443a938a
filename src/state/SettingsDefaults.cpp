#include "state/SettingsDefaults.h"

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/platform/GraphicsSettings.h"

namespace vaylorn {

namespace {

constexpr const char* firstVersion = "1.2.0";

}  // namespace

SettingsDefaults::SettingsDefaults(ISettingsStore& store) : _store(store) {
    WriteDefaults();
    ShowAsStored();
}

void SettingsDefaults::ShowAsStored() {
    GraphicsSettings::SetTextureLimit(IsTextureQualityReduced() ? 1 : 0);
    GraphicsSettings::SetVerticalSync(_verticalSync == 1);
    if (Screen::IsSizeGiven()) return;
    const int32_t width = _store.GetInt("ScreenWidth");
    const int32_t height = _store.GetInt("ScreenHeight");
    // Another display may stand there now.
    const bool isPossible = std::ranges::any_of(Resolutions(), [&](const Resolution& resolution) {
        return resolution.Width == width && resolution.Height == height;
    });
    if (isPossible) Screen::SetResolution(width, height, Screen::IsFullScreen());
}

// Each stored setting lies under a key that must stay: players have files with it. A switch is a number, on
// exactly at 1.

#define STORED(Type, Name, Setter, Key, Get, Set)                       \
    Type SettingsDefaults::Name() const { return _store.Get(Key, {}); } \
    void SettingsDefaults::Setter(Type value) { _store.Set(Key, value); }
#define STORED_SWITCH(Name, Setter, Key)                                       \
    bool SettingsDefaults::Name() const { return _store.GetInt(Key, 0) == 1; } \
    void SettingsDefaults::Setter(bool isOn) { _store.SetInt(Key, isOn ? 1 : 0); }

STORED(float, MasterVolumeLevel, SetMasterVolumeLevel, "VolumeLevelA", GetFloat, SetFloat)
STORED(float, MusicVolumeLevel, SetMusicVolumeLevel, "VolumeLevelB", GetFloat, SetFloat)
STORED(float, EffectsVolumeLevel, SetEffectsVolumeLevel, "VolumeLevelC", GetFloat, SetFloat)
STORED(float, AmbienceVolumeLevel, SetAmbienceVolumeLevel, "VolumeLevelD", GetFloat, SetFloat)
STORED(int32_t, IntOptionA, SetIntOptionA, "IntOptionA", GetInt, SetInt)
STORED(int32_t, MusicSwitch, SetMusicSwitch, "IntOptionB", GetInt, SetInt)
STORED(int32_t, IntOptionC, SetIntOptionC, "IntOptionC", GetInt, SetInt)
STORED_SWITCH(IsParallaxOn, SetParallax, "IsSwitchOptionOn")
STORED_SWITCH(IsTextLarge, SetTextLarge, "IsTextDisplayOptionOn")
STORED_SWITCH(AreHintsHidden, SetHintsHidden, "AreHintsHidden")

#undef STORED
#undef STORED_SWITCH

bool SettingsDefaults::IsTextureQualityReduced() const {
    return _store.GetInt("IsTextureQualityReduced") == 1;
}
void SettingsDefaults::SetTextureQualityReduced(bool isReduced) {
    _store.SetInt("IsTextureQualityReduced", isReduced ? 1 : 0);
    GraphicsSettings::SetTextureLimit(isReduced ? 1 : 0);
}

std::string SettingsDefaults::PreferredControllerId() const {
    return _store.GetString("PreferredControllerId");
}
void SettingsDefaults::SetPreferredControllerId(const std::string& identifier) {
    _store.SetString("PreferredControllerId", identifier);
}

std::vector<std::string> SettingsDefaults::QualityNames() const { return GraphicsSettings::LevelNames(); }
int32_t SettingsDefaults::QualityLevel() const { return GraphicsSettings::Level(); }
void SettingsDefaults::SetQualityLevel(int32_t level) { GraphicsSettings::SetLevel(level); }

void SettingsDefaults::SetVerticalSync(int32_t value) {
    _verticalSync = value;
    _store.SetInt("DisplayOption", value);
    GraphicsSettings::SetVerticalSync(value == 1);
}

void SettingsDefaults::SetCurrentResolution(int32_t width, int32_t height) {
    Screen::SetResolution(width, height, Screen::IsFullScreen());
    _store.SetInt("ScreenWidth", width);
    _store.SetInt("ScreenHeight", height);
}

void SettingsDefaults::SetFullScreen(bool isFullScreen) {
    Log::Info(std::string("full screen: ") + (isFullScreen ? "on" : "off"));
    Screen::SetFullScreen(isFullScreen);
}

bool SettingsDefaults::IsCurrentResolution(int32_t width, int32_t height) const {
    return Screen::Width() == width && Screen::Height() == height;
}

void SettingsDefaults::WriteDefaults() {
    const auto missing = [this](const char* key) { return !_store.HasKey(key); };
    if (missing("LastRunVersion")) _store.SetString("LastRunVersion", firstVersion);
    for (const auto& [key, value] : {std::pair("VolumeLevelA", 1.0f), std::pair("VolumeLevelB", 0.5f),
                                     std::pair("VolumeLevelC", 1.0f), std::pair("VolumeLevelD", 1.0f)}) {
        if (missing(key)) _store.SetFloat(key, value);
    }
    for (const auto& [key, value] :
         {std::pair("IsSwitchOptionOn", 1), std::pair("IsTextDisplayOptionOn", 0),
          std::pair("IsTextureQualityReduced", 0), std::pair("IntOptionA", 0), std::pair("IntOptionB", 1),
          std::pair("IntOptionC", 0), std::pair("DisplayOption", 1)}) {
        if (missing(key)) _store.SetInt(key, value);
    }
    if (missing("PreferredControllerId")) _store.SetString("PreferredControllerId", "");
    _verticalSync = _store.GetInt("DisplayOption", 1);
    // Full screen at the start hides the desktop of players who only meant to try.
    if (Screen::IsFullScreen()) Screen::SetFullScreen(false);
}

void SettingsDefaults::ResetAudioDefaults() {
    SetMasterVolumeLevel(1);
    SetParallax(true);
    SetMusicVolumeLevel(0.5f);
    SetEffectsVolumeLevel(1);
    SetAmbienceVolumeLevel(1);
}

bool SettingsDefaults::IsOldVersionText(const std::string& text) {
    const std::vector<std::string> parts = Split(text, ".");
    if (parts.size() < 3) return false;
    const auto isAtMost = [&](size_t part, int32_t limit) {
        const std::optional<int32_t> number = ParseInt(parts[part]);
        if (!number) throw FormatError("no version: " + text);
        return *number <= limit;
    };
    return isAtMost(2, 8) && isAtMost(1, 1) && isAtMost(0, 1);
}

void SettingsDefaults::CheckStoredVersion(const std::string& currentVersion,
                                          const std::function<void(bool)>& keepKeyMaps) {
    bool isOld = false;
    try {
        isOld = IsOldVersionText(_store.GetString("LastRunVersion"));
    } catch (const FormatError& error) {
        Log::Warning(std::string("the stored version is passed over: ") + error.what());
    }
    keepKeyMaps(!isOld);
    _store.SetString("LastRunVersion", currentVersion);
}

}  // namespace vaylorn
