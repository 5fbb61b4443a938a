#pragma once

#include <atomic>

#include "engine/platform/Application.h"

namespace vaylorn {

/// What the engine sets and the application tells.
struct Application::State {
    std::string Name = "Vaylorn";
    /// As tests see it; the engine sets the real one.
    std::string Version = "2.0.0";
    std::filesystem::path UserFolder;
    std::string SceneToTry;
    bool IsForDeveloper = false;
    bool IsHeadless = true;
    bool IsFocused = true;
    /// Signals set it, too.
    std::atomic<bool> IsQuitting = false;
    /// The player has closed the window, and can be asked.
    bool IsClosed = false;
    bool IsEnding() const { return IsQuitting || IsClosed; }
    /// Why it can't go on.
    std::string Failure;
};

}  // namespace vaylorn
