#pragma once

#include "world/above/INoticePopup.h"
#include "world/vessel/IVesselCueSink.h"

namespace vaylorn {

/// Prompts and instruments that nobody looks at.
struct QuietScreens final : INoticePopup, IVesselCueSink {
    void Initialize() override {}
    void Show(const std::string&, int32_t, const std::vector<HeldQualityViewModel>&) override {}
    void SetPrompts(const std::vector<ActionPrompt>&) override {}
    void Reveal() override {}
    void Hide() override {}
    bool IsShowing() const override { return false; }
    void SetUnmet(bool) override {}
    void ClearEntries() override {}
    void ChargeStarted(float) override {}
    void ChargeLost() override {}
    void OverdriveEngaged() override {}
    void WindDownStarted() override {}
    void WindDownCancelled() override {}
    void HeatVented() override {}
    void SetBoostLevel(float) override {}
    void NamedCue(const std::string&) override {}
    void LateralPuff() override {}
    void ScoutLaunched() override {}
    void ShipChanged() override {}
    void SpecialSlotRefreshed() override {}
};

}  // namespace vaylorn
