#pragma once

#include "state/IGameSettings.h"
#include "state/ISettingsStore.h"

namespace vaylorn {

/// The settings as the store and the display hold them.
class SettingsDefaults final : public IGameSettings {
public:
    explicit SettingsDefaults(ISettingsStore& store);

    float MasterVolumeLevel() const override;
    void SetMasterVolumeLevel(float value) override;
    float MusicVolumeLevel() const override;
    void SetMusicVolumeLevel(float value) override;
    int32_t MusicSwitch() const override;
    void SetMusicSwitch(int32_t value) override;
    float EffectsVolumeLevel() const override;
    void SetEffectsVolumeLevel(float value) override;
    float AmbienceVolumeLevel() const override;
    void SetAmbienceVolumeLevel(float value) override;
    bool IsParallaxOn() const override;
    void SetParallax(bool isOn) override;
    bool IsTextLarge() const override;
    void SetTextLarge(bool isOn) override;
    bool AreHintsHidden() const override;
    void SetHintsHidden(bool areHidden) override;
    bool IsTextureQualityReduced() const override;
    void SetTextureQualityReduced(bool isReduced) override;
    std::string PreferredControllerId() const override;
    void SetPreferredControllerId(const std::string& identifier) override;

    std::vector<std::string> QualityNames() const override;
    int32_t QualityLevel() const override;
    void SetQualityLevel(int32_t level) override;
    int32_t VerticalSync() const override { return _verticalSync; }
    void SetVerticalSync(int32_t value) override;
    std::vector<Resolution> Resolutions() const override { return Screen::Resolutions(); }
    Resolution CurrentResolution() const override { return Screen::Current(); }
    void SetCurrentResolution(int32_t width, int32_t height) override;
    bool IsFullScreen() const override { return Screen::IsFullScreen(); }
    void SetFullScreen(bool isFullScreen) override;

    void Commit() override { _store.Save(); }
    bool IsCurrentResolution(int32_t width, int32_t height) const override;
    void WriteDefaults() override;
    void ResetAudioDefaults() override;
    void CheckStoredVersion(const std::string& currentVersion,
                            const std::function<void(bool)>& keepKeyMaps) override;

    int32_t IntOptionA() const override;
    void SetIntOptionA(int32_t value) override;
    int32_t IntOptionC() const override;
    void SetIntOptionC(int32_t value) override;

    /// Up to 1.1.8, in each of its first three parts. Throws `FormatError` when one of them is no number.
    static bool IsOldVersionText(const std::string& text);

private:
    /// Brings the display to what is stored.
    void ShowAsStored();

    ISettingsStore& _store;
    int32_t _verticalSync = 1;
};

}  // namespace vaylorn
