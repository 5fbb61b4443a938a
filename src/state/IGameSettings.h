#pragma once

#include <string>
#include <vector>

#include "engine/platform/Screen.h"

namespace vaylorn {

/// The player's settings. Stored ones are written at once and saved by `Commit`.
class IGameSettings {
public:
    virtual ~IGameSettings() = default;

    /// A factor over everything that is heard.
    virtual float VolumeLevelA() const = 0;
    virtual void SetVolumeLevelA(float value) = 0;
    /// Music.
    virtual float VolumeLevelB() const = 0;
    virtual void SetVolumeLevelB(float value) = 0;
    /// Whether there is music, on at 1.
    virtual int32_t IntOptionB() const = 0;
    virtual void SetIntOptionB(int32_t value) = 0;
    /// Sound effects.
    virtual float VolumeLevelC() const = 0;
    virtual void SetVolumeLevelC(float value) = 0;
    /// Ambience.
    virtual float VolumeLevelD() const = 0;
    virtual void SetVolumeLevelD(float value) = 0;
    /// The background moves in several depths.
    virtual bool IsSwitchOptionOn() const = 0;
    virtual void SetSwitchOption(bool isOn) = 0;
    /// Large text; write the game state's flag with it.
    virtual bool IsTextDisplayOptionOn() const = 0;
    virtual void SetTextDisplayOption(bool isOn) = 0;
    virtual bool IsTextureQualityReduced() const = 0;
    virtual void SetTextureQualityReduced(bool isReduced) = 0;
    /// Nothing reads these two.
    virtual int32_t IntOptionA() const = 0;
    virtual void SetIntOptionA(int32_t value) = 0;
    virtual int32_t IntOptionC() const = 0;
    virtual void SetIntOptionC(int32_t value) = 0;
    /// The identifier of the gamepad that the player prefers; empty for none.
    virtual std::string PreferredControllerId() const = 0;
    virtual void SetPreferredControllerId(const std::string& identifier) = 0;

    virtual std::vector<std::string> QualityNames() const = 0;
    virtual int32_t QualityLevel() const = 0;
    virtual void SetQualityLevel(int32_t level) = 0;
    /// The second display option, 0 or 1.
    virtual int32_t DisplayOption() const = 0;
    virtual void SetDisplayOption(int32_t value) = 0;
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
};

}  // namespace vaylorn
