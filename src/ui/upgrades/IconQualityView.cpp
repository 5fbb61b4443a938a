#include "ui/upgrades/IconQualityView.h"

#include "narrative/viewmodels/QualityViewModels.h"

namespace vaylorn {

void IconQualityView::Setup(const QualityEffectViewModel& effect) {
    // What is set counts from nothing; anything else is a change.
    const bool isGain = !effect.SetsLevel && effect.Amount >= 0;
    const std::string amount = (isGain ? "+" : "") + std::to_string(effect.Amount);
    _picture->ShowIcon(effect.QualityImage);
    _picture->ShowUsualFrame();
    _picture->SetCountText(amount);
    Tooltips().Bind(Object(), effect.QualityName + " " + amount, effect.Description);
}

}  // namespace vaylorn
