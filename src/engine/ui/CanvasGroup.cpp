#include "engine/ui/CanvasGroup.h"

#include "engine/time/Time.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/controls/Selectable.h"

namespace vaylorn {

namespace {

/// What is fainter can't be read.
constexpr float readableAlpha = 0.5f;

}  // namespace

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
    if (_isScreenCovered) return std::nullopt;
    double since = _screenClearSince;
    for (Ref<Transform> above = object.GetTransform(); above; above = above->Parent()) {
        const Ref<CanvasGroup> group = above->Get<CanvasGroup>();
        if (!group || !group->IsActiveAndEnabled()) continue;
        if (group->_alpha < readableAlpha || !group->_readableSince) return std::nullopt;
        since = std::max(since, *group->_readableSince);
    }
    return since;
}

void CanvasGroup::NoteReadable() {
    const double now = Time::UnscaledNow();
    bool isCovered = false;
    for (CanvasGroup* const group : Instance<CanvasGroup>::All()) {
        if (!group->IsActiveAndEnabled()) continue;
        const bool isThere = group->_alpha >= readableAlpha;
        isCovered |= isThere && group->_coversScreen;
        if (isThere != group->_readableSince.has_value())
            group->_readableSince = isThere ? std::optional(now) : std::nullopt;
    }
    if (std::exchange(_isScreenCovered, isCovered) && !isCovered) _screenClearSince = now;
}

void CanvasGroup::ForgetCover() {
    _isScreenCovered = false;
    _screenClearSince = std::numeric_limits<double>::lowest();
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
    _readableSince.reset();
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
