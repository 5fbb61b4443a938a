#pragma once

#include "engine/ui/InterfaceComponent.h"

namespace vaylorn {

/// Fades, switches off or opens to the pointer an object with all below it.
class CanvasGroup final : public InterfaceComponent {
public:
    FIELDS(InterfaceComponent, _alpha, _isInteractable, _blocksRays)

    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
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
    /// Since when all groups from an object upwards let it be read; nothing while one doesn't.
    static std::optional<double> ReadableSince(const GameObject& object);
    /// Whether all groups from an object upwards are interactable.
    static bool AllowsInput(const GameObject& object);

    void OnEnable() override;
    void OnDisable() override;

protected:
    void Apply(ShownState& state) const override;

private:
    void TellSelectables() const;

    float _alpha = 1;
    double _readableSince = 0;
    bool _isInteractable = true;
    bool _blocksRays = true;
};

}  // namespace vaylorn
