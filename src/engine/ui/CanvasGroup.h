#pragma once

#include "engine/render/Instance.h"
#include "engine/ui/InterfaceComponent.h"

namespace vaylorn {

/// Fades, switches off or opens to the pointer an object with all below it.
class CanvasGroup final : public InterfaceComponent {
public:
    FIELDS(InterfaceComponent, _alpha, _isInteractable, _blocksRays, _coversScreen)

    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = Clamp01(alpha); }
    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool isInteractable);
    /// Whether the pointer meets the objects, or what is behind them.
    bool BlocksRays() const { return _blocksRays; }
    void SetBlocksRays(bool blocksRays) { _blocksRays = blocksRays; }
    /// Wholly seen and usable, or neither.
    void SetShown(bool isShown) {
        SetAlpha(isShown ? 1 : 0);
        SetBlocksRays(isShown);
        SetInteractable(isShown);
    }

    /// Whether a group from an object upwards lets nothing be seen.
    static bool IsFadedOut(const GameObject& object);
    /// Since when all groups from an object upwards let it be read, and nothing covers the screen; nothing
    /// while it can't be read.
    static std::optional<double> ReadableSince(const GameObject& object);
    /// Whether one that lies over everything can't be seen through.
    static bool IsScreenCovered() { return _isScreenCovered; }
    /// In each frame: whoever wrote their alpha, this is what the player has before his eyes.
    static void NoteReadable();
    /// As at the start: nothing has ever covered the screen.
    static void ForgetCover();
    /// Whether all groups from an object upwards are interactable.
    static bool AllowsInput(const GameObject& object);

    void OnEnable() override;
    void OnDisable() override;

protected:
    void Apply(ShownState& state) const override;

private:
    void TellSelectables() const;

    float _alpha = 1;
    /// Nothing while it is too faint.
    std::optional<double> _readableSince;
    bool _isInteractable = true;
    bool _blocksRays = true;
    /// Nothing can be read behind it, as behind the fade of the whole screen.
    bool _coversScreen = false;
    Instance<CanvasGroup> _instance{*this};

    inline static bool _isScreenCovered = false;
    inline static double _screenClearSince = std::numeric_limits<double>::lowest();
};

}  // namespace vaylorn
