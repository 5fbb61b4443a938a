#include "presentation/runtime/DebugOverlay.h"

#include "engine/base/Log.h"
#include "engine/objects/World.h"
#include "engine/platform/Screen.h"
#include "engine/ui/tools/DebugGui.h"

namespace vaylorn {

namespace {

constexpr float designWidth = 1024;
constexpr float designHeight = 768;
constexpr float linesLeft = 40;
constexpr float pinnedLeft = 570;
constexpr float top = 79;
constexpr float lineHeight = 26;
constexpr float pinnedHeight = 24;
constexpr Colour newestColour = {1, 0, 0, 1};

}  // namespace

void DebugOverlay::Log(std::string_view message, Colour colour) {
    vaylorn::Log::Info(message);
    if (!Instance) return;
    DebugOverlay& overlay = *Instance;
    overlay.Lines[static_cast<size_t>(overlay.NextIndex)] = {
        std::to_string(overlay.Count) + ": " + std::string(message), colour};
    overlay.NextIndex = (overlay.NextIndex + 1) % Capacity;
    ++overlay.Count;
}

void DebugOverlay::LogException(const std::exception& exception) {
    Log(std::string("exception: ") + exception.what());
}

void DebugOverlay::Clear() {
    if (!Instance) return;
    Instance->NextIndex = 0;
    Instance->Count = 0;
    Instance->Lines = {};
    Instance->Pinned = {};
}

void DebugOverlay::SetPinned(int32_t index, std::string_view text) {
    if (Instance && index >= 0 && index < Capacity) Instance->Pinned[static_cast<size_t>(index)] = text;
}

void DebugOverlay::ClearPinned() {
    if (Instance) Instance->Pinned = {};
}

bool DebugOverlay::ToggleVisible() {
    if (!Instance) return false;
    return Instance->Visible = !Instance->Visible;
}

void DebugOverlay::Awake() {
    if (Instance && Instance != this) return World::Get().Destroy(Object());
    Instance = *this;
    World::Get().KeepAcrossScenes(Object());
    Measure();
}

void DebugOverlay::LateUpdate() {
    if (Screen::Width() != ScreenWidth) Measure();
    if (Visible) Draw();
}

void DebugOverlay::Measure() {
    ScreenWidth = Screen::Width();
    ScreenHeight = Screen::Height();
    ScaleX = static_cast<float>(ScreenWidth) / designWidth;
    ScaleY = static_cast<float>(ScreenHeight) / designHeight;
    FontSize = static_cast<float>(2 * ScreenHeight / 125);
}

void DebugOverlay::Draw() const {
    const auto label = [&](float x, float y, const std::string& text, Colour colour, bool isBold) {
        DebugGui::Label(
            {x * ScaleX, y * ScaleY, static_cast<float>(ScreenWidth), static_cast<float>(ScreenHeight)}, text,
            {FontSize, colour, isBold});
    };
    for (size_t i = 0; i < Pinned.size(); ++i) {
        label(pinnedLeft, pinnedHeight * static_cast<float>(i) + top, Pinned[i], newestColour, true);
    }
    const auto newest = static_cast<size_t>((NextIndex + Capacity - 1) % Capacity);
    for (size_t i = 0; i < Lines.size(); ++i) {
        const bool isNewest = i == newest;
        label(linesLeft, lineHeight * static_cast<float>(i) + top, Lines[i].Text,
              isNewest ? newestColour : Lines[i].Colour, isNewest);
    }
}

}  // namespace vaylorn
