#include "ui/menus/title/VersionLabel.h"

#include "engine/ui/events/UiSelection.h"
#include "engine/ui/layout/Layout.h"

namespace vaylorn {

namespace {

constexpr float glideTime = 0.25f;
/// From the right edge, beside what belongs to no entry.
constexpr float outerPlace = 508;

}  // namespace

void VersionLabel::Start() { _usualPlace = _marker->AnchoredPosition().X; }

void VersionLabel::Update() {
    const Ref<GameObject> selected = UiSelection::GetSelected();
    const Ref<RectTransform> control = selected ? selected->Get<RectTransform>() : nullptr;
    _marker->Object().SetActive(bool(control));
    if (!control) return;
    // Entries move too: when they are laid out first, and with the size of the text or the window.
    Layout::Update();
    const float place = control->IsBelow(*_content) ? _usualPlace : GetRectTransform().Width() - outerPlace;
    _marker->SetAnchoredPosition({place, _marker->AnchoredPosition().Y});
    const std::array<Vec3F, 4> corners = control->WorldCorners();
    const float middle = (corners[0].Y + corners[1].Y) / 2;
    if (std::exchange(_goal, middle) != middle) MoveTo(middle);
}

void VersionLabel::MoveTo(float middle) {
    const auto set = [marker = _marker](float height) {
        const Vec3F place = marker->WorldPosition();
        marker->SetWorldPosition({place.X, std::round(height), place.Z});
    };
    _motion.Kill();
    _motion = Tween::To<float>([marker = _marker] { return marker->WorldPosition().Y; }, set, middle,
                               glideTime, Easing::InOutSine)
                  .Play(*_marker, ClockKind::Real);
}

}  // namespace vaylorn
