#pragma once

#include <filesystem>

namespace vaylorn {

/// A text file for whoever looks for a fault: what the game and the machine are, and then all that the main
/// thread logs. The file of the run before stays beside it. Nothing in them names the player.
class DiagnosticsReport {
public:
    static std::filesystem::path CurrentLogPath();
    static std::filesystem::path PreviousLogPath();

    /// Begins the file of this run.
    static void Initialize();
    /// As late as possible, for what goes wrong while the game ends.
    static void OnQuitting();
    static void StopCapture();
    /// Lines wait until some have come together; this writes them now.
    static void FlushLog();
    static void WriteSystemReport();

    // Log how these things stand now, for a report on a fault.
    static void WriteScreenSection();
    static void WriteCultureSection();
    static void WriteQualitySection();
    static void WriteScenesSection();
};

}  // namespace vaylorn
