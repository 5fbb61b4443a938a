#pragma once

#include <filesystem>
#include <string>

namespace vaylorn {

/// Writes what the player would hear into a WAV file, in place of the sound device, and beside it as text
/// which clips began and ended when. A frame lasts as long as it does for the game, so a run without a screen
/// can be listened to as well.
class SoundRecording {
public:
    /// Before the first sound, for later ones go to the device.
    static void Start(const std::filesystem::path& file);
    static bool IsRunning();
    static void End();
    static void Note(const std::string& event);
};

}  // namespace vaylorn
