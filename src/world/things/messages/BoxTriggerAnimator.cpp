#include "world/things/messages/BoxTriggerAnimator.h"

#include "world/things/VesselContact.h"

namespace vaylorn {

void BoxTriggerAnimator::Start() {
    // It keeps the side on which it would stand if its parent was not turned.
    if (const Ref<Transform> parent = GetTransform().Parent()) {
        const float angle = std::exchange(parent->Angle, 0.0f);
        const Vec3F place = GetTransform().WorldPosition();
        parent->Angle = angle;
        GetTransform().SetWorldPosition(place);
    }
    if (!UseConfiguredText) _nameKind = _random->CoinFlip() ? 1 : 2;
    _text = UseConfiguredText ? _configuration->ApproachPromptText : _names->DrawName(_nameKind);
    Label->Text = _text;
    Box->Size = Label->TextBounds().Size();
}

void BoxTriggerAnimator::OnDestroy() {
    if (_nameKind != 0) _names->ReturnName(_nameKind, _text);
}

void BoxTriggerAnimator::OnTriggerEnter(Collider& other) {
    if (_wasTriggered || _state->AreShipObjectsOff || !IsVessel(other)) return;
    _wasTriggered = true;
    StartRoutine(Appear());
}

Routine BoxTriggerAnimator::Appear() {
    Animator->SetBool("Resting", false);
    Animator->Play("Appear");
    co_yield Seconds{_configuration->LabelDisplayTime};
    Animator->SetBool("Resting", true);
}

}  // namespace vaylorn
