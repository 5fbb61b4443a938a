#include "ai/agents/DockingAnimatorDriver.h"

namespace vaylorn {

namespace {

/// From the shape to the label.
constexpr Vec2F distance = {70, 30};

/// The first switch among a component's fields.
class SwitchReader final : public FieldWalker {
public:
    using FieldWalker::Value;
    void Value(std::string_view, bool& value) override {
        if (!_isOn) _isOn = value;
    }
    bool IsOn() const { return _isOn.value_or(false); }

private:
    std::optional<bool> _isOn;
};

bool IsFirstSwitchOn(const Ref<Component>& component) {
    if (!component) return false;
    SwitchReader reader;
    component->VisitFields(reader);
    return reader.IsOn();
}

}  // namespace

void DockingAnimatorDriver::Awake() { _position = GetTransform().WorldPosition(); }

void DockingAnimatorDriver::OnEnable() {
    if (!OutOfRange) ApplyPosition();
}

void DockingAnimatorDriver::ApplyPosition() {
    GetTransform().SetWorldPosition(_position);
    GetTransform().SetWorldAngle(0);
}

void DockingAnimatorDriver::LateUpdate() {
    if (OutOfRange) return;
    for (const Ref<Collider>& shape : {ShapeA, ShapeB, ShapeC}) {
        if (Target && shape) _position = Target->WorldPosition() + Vec3F(shape->Offset + distance);
    }
    ApplyPosition();
}

void DockingAnimatorDriver::SetLabels(const std::string& title, const std::string& subtitle) {
    if (TitleLabel) TitleLabel->Text = title;
    if (SubtitleLabel && !subtitle.empty()) SubtitleLabel->Text = subtitle;
}

void DockingAnimatorDriver::ShowBriefly(bool isAvailable) {
    if (!Animator) return;
    Animator->SetBool(Resting, false);
    const bool hasSubtitle = SubtitleLabel && !SubtitleLabel->Text.empty();
    Animator->Play(!isAvailable ? UnavailableState : hasSubtitle ? TwoLinesState : OneLineState);
    _display.Stop();
    _display = StartRoutine(Display());
}

Routine DockingAnimatorDriver::Display() {
    for (float left = _configuration->LabelDisplayTime; left > 0; left -= Time::Delta()) {
        if (TitleLabel) TitleLabel->Object().SetActive(!IsFirstSwitchOn(HideSource));
        co_yield NextFrame();
    }
    if (Animator) Animator->SetBool(Resting, true);
}

void DockingAnimatorDriver::Reset() {
    if (!_display.IsRunning()) return;
    _display.Stop();
    if (Animator) Animator->SetBool(Resting, true);
}

}  // namespace vaylorn
