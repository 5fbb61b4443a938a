#pragma once

#include "state/IGameSettings.h"
#include "state/ISettingsStore.h"

namespace vaylorn {

/// The settings as the store and the display hold them.
class SettingsDefaults final : public IGameSettings {
public:
    explicit SettingsDefaults(ISettingsStore& store);

    float VolumeLevelA() const override;
    void SetVolumeLevelA(float value) override;
    float VolumeLevelB() const override;
    void SetVolumeLevelB(float value) override;
    int32_t IntOptionB() const override;
    void SetIntOptionB(int32_t value) override;
    float VolumeLevelC() const override;
    void SetVolumeLevelC(float value) override;
    float VolumeLevelD() const override;
    void SetVolumeLevelD(float value) override;
    bool IsSwitchOptionOn() const override;
    void SetSwitchOption(bool isOn) override;
    bool IsTextDisplayOptionOn() const override;
    void SetTextDisplayOption(bool isOn) override;
    bool IsTextureQualityReduced() const override;
    void SetTextureQualityReduced(bool isReduced) override;
    int32_t IntOptionA() const override;
    void SetIntOptionA(int32_t value) override;
    int32_t IntOptionC() const override;
    void SetIntOptionC(int32_t value) override;
    std::string PreferredControllerId() const override;
    void SetPreferredControllerId(const std::string& identifier) override;

    std::vector<std::string> QualityNames() const override;
    int32_t QualityLevel() const override;
    void SetQualityLevel(int32_t level) override;
    int32_t DisplayOption() const override { return _displayOption; }
    void SetDisplayOption(int32_t value) override;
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

    /// Up to 1.1.8, in each of its first three parts. Throws `FormatError` when one of them is no number.
    static bool IsOldVersionText(const std::string& text);

private:
    /// Brings the display to what is stored.
    void ShowAsStored();

    ISettingsStore& _store;
    int32_t _displayOption = 1;
};

}  // namespace vaylorn
