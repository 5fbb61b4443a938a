#include "engine/ui/CanvasGroup.h"

#include "engine/time/Time.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/controls/Selectable.h"

namespace vaylorn {

namespace {

/// What is fainter can't be read.
constexpr float readableAlpha = 0.5f;

}  // namespace

void CanvasGroup::SetAlpha(float alpha) {
    const bool wasReadable = _alpha >= readableAlpha;
    _alpha = Clamp01(alpha);
    if (!wasReadable && _alpha >= readableAlpha) _readableSince = Time::UnscaledNow();
}

void CanvasGroup::SetInteractable(bool isInteractable) {
    if (_isInteractable == isInteractable) return;
    _isInteractable = isInteractable;
    TellSelectables();
}

bool CanvasGroup::IsFadedOut(const GameObject& object) {
    for (Ref<Transform> above = object.GetTransform(); above; above = above->Parent()) {
        const Ref<CanvasGroup> group = above->Get<CanvasGroup>();
        if (group && group->_alpha <= 0) return true;
    }
    return false;
}

std::optional<double> CanvasGroup::ReadableSince(const GameObject& object) {
    double since = 0;
    for (Ref<Transform> above = object.GetTransform(); above; above = above->Parent()) {
        const Ref<CanvasGroup> group = above->Get<CanvasGroup>();
        if (!group || !group->IsActiveAndEnabled()) continue;
        if (group->_alpha < readableAlpha) return std::nullopt;
        since = std::max(since, group->_readableSince);
    }
    return since;
}

bool CanvasGroup::AllowsInput(const GameObject& object) {
    for (Ref<CanvasGroup> group = object.GetInParents<CanvasGroup>(); group;) {
        if (group->IsActiveAndEnabled() && !group->_isInteractable) return false;
        const Ref<Transform> above = group->GetTransform().Parent();
        group = above ? above->Object().GetInParents<CanvasGroup>() : nullptr;
    }
    return true;
}

void CanvasGroup::OnEnable() {
    InterfaceComponent::OnEnable();
    if (!_isInteractable) TellSelectables();
}

void CanvasGroup::OnDisable() {
    InterfaceComponent::OnDisable();
    if (!_isInteractable) TellSelectables();
}

void CanvasGroup::Apply(ShownState& state) const {
    state.Alpha *= _alpha;
    state.BlocksRays = state.BlocksRays && _blocksRays;
}

void CanvasGroup::TellSelectables() const {
    for (const Ref<Selectable>& selectable : Object().GetAllInChildren<Selectable>()) selectable->ShowState();
}

}  // namespace vaylorn
