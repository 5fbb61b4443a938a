#include "engine/ui/CanvasGroup.h"

#include "engine/ui/CanvasPainter.h"
#include "engine/ui/controls/Selectable.h"

namespace vaylorn {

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
