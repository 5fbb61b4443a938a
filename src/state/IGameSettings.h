#pragma once

#include <string>
#include <vector>

#include "engine/platform/Screen.h"

namespace vaylorn {

/// The player's settings. Stored ones are written at once and saved by `Commit`.
class IGameSettings {
public:
    virtual ~IGameSettings() = default;

    virtual float MasterVolumeLevel() const = 0;
    virtual void SetMasterVolumeLevel(float value) = 0;
    virtual float MusicVolumeLevel() const = 0;
    virtual void SetMusicVolumeLevel(float value) = 0;
    /// On at 1.
    virtual int32_t MusicSwitch() const = 0;
    virtual void SetMusicSwitch(int32_t value) = 0;
    virtual float EffectsVolumeLevel() const = 0;
    virtual void SetEffectsVolumeLevel(float value) = 0;
    virtual float AmbienceVolumeLevel() const = 0;
    virtual void SetAmbienceVolumeLevel(float value) = 0;
    /// The background moves in several depths.
    virtual bool IsParallaxOn() const = 0;
    virtual void SetParallax(bool isOn) = 0;
    /// Write the game state's flag with it.
    virtual bool IsTextLarge() const = 0;
    virtual void SetTextLarge(bool isOn) = 0;
    /// Whoever wants no more hints has none on later voyages either.
    virtual bool AreHintsHidden() const = 0;
    virtual void SetHintsHidden(bool areHidden) = 0;
    virtual bool IsTextureQualityReduced() const = 0;
    virtual void SetTextureQualityReduced(bool isReduced) = 0;
    /// The identifier of the gamepad that the player prefers; empty for none.
    virtual std::string PreferredControllerId() const = 0;
    virtual void SetPreferredControllerId(const std::string& identifier) = 0;

    virtual std::vector<std::string> QualityNames() const = 0;
    virtual int32_t QualityLevel() const = 0;
    virtual void SetQualityLevel(int32_t level) = 0;
    /// On at 1.
    virtual int32_t VerticalSync() const = 0;
    virtual void SetVerticalSync(int32_t value) = 0;
    virtual std::vector<Resolution> Resolutions() const = 0;
    virtual Resolution CurrentResolution() const = 0;
    /// Keeps full screen as it is.
    virtual void SetCurrentResolution(int32_t width, int32_t height) = 0;
    virtual bool IsFullScreen() const = 0;
    virtual void SetFullScreen(bool isFullScreen) = 0;

    virtual void Commit() = 0;
    virtual bool IsCurrentResolution(int32_t width, int32_t height) const = 0;
    /// Gives every stored setting that is missing its default.
    virtual void WriteDefaults() = 0;
    virtual void ResetAudioDefaults() = 0;
    /// Tells whether the game that ran last was new enough for its key maps to be kept, and notes this
    /// version.
    virtual void CheckStoredVersion(const std::string& currentVersion,
                                    const std::function<void(bool)>& keepKeyMaps) = 0;

    // Nothing reads these

    virtual int32_t IntOptionA() const = 0;
    virtual void SetIntOptionA(int32_t value) = 0;
    virtual int32_t IntOptionC() const = 0;
    virtual void SetIntOptionC(int32_t value) = 0;
};

}  // namespace vaylorn
