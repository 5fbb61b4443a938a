#pragma once

#include <array>
#include <exception>
#include <string>
#include <string_view>

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// A log on the screen, and beside it a column of values that stay where they were pinned. The first one
/// lives until the game ends; without one, messages only go to the engine log.
class DebugOverlay final : public Component {
public:
    FIELDS(Component, Visible)

    static constexpr int32_t Capacity = 40;

    struct OverlayLine {
        std::string Text;
        vaylorn::Colour Colour = {0, 1, 0, 1};
    };

    static void Log(std::string_view message) { Log(message, OverlayLine().Colour); }
    static void Log(std::string_view message, Colour colour);
    static void LogException(const std::exception& exception);
    static void Clear();
    static void SetPinned(int32_t index, std::string_view text);
    static void ClearPinned();
    /// Gives the new state.
    static bool ToggleVisible();

    static inline Ref<DebugOverlay> Instance;

    bool Visible = true;
    /// A ring: the newest line overwrites the oldest.
    std::array<OverlayLine, Capacity> Lines;
    std::array<std::string, Capacity> Pinned;
    int32_t NextIndex = 0;
    /// Lines since the start or the last `Clear`.
    int32_t Count = 0;
    int32_t ScreenWidth = 0;
    int32_t ScreenHeight = 0;
    /// Against the screen for which the places of the lines were made.
    float ScaleX = 1;
    float ScaleY = 1;
    float FontSize = 0;

    void Awake() override;
    void LateUpdate() override;

private:
    void Measure();
    void Draw() const;
};

}  // namespace vaylorn
