#include "world/things/SceneRelays.h"

#include "engine/base/Log.h"
#include "engine/render/Light.h"
#include "engine/render/SpriteRenderer.h"
#include "presentation/ObjectTags.h"

namespace vaylorn {

namespace {

constexpr int32_t hidingLevel = 2;

bool BelongsToPlayer(const Collider& collider) { return collider.Object().Tag == tags::Player; }

}  // namespace

void AnimatorRestart::OnTriggerEnter(Collider& other) {
    if (BelongsToPlayer(other)) Animator->SetTrigger(TriggerName);
}

void TriggerFlagRelay::Relay(const Collider& other, bool isInside) const {
    const Ref<SceneFlag> marker = other.Get<SceneFlag>();
    if (marker && marker->IsSet()) Target->Set(isInside);
}

void AmbientTintReceiver::ApplyTint(Colour tint) const {
    for (const Ref<SpriteRenderer>& sprite : Object().GetAllInChildren<SpriteRenderer>()) sprite->Tint = tint;
}

void AmbientTintTrigger::OnTriggerEnter(Collider& other) {
    if (!BelongsToPlayer(other)) return;
    const Ref<Transform> parent = other.GetTransform().Parent();
    Log::Info("the ambient light is taken for " + (parent ? parent->Object() : other.Object()).Name);
    OnTriggerStay(other);
}

void AmbientTintTrigger::OnTriggerStay(Collider& other) {
    if (BelongsToPlayer(other)) Receiver->ApplyTint(CapturedColour = Light::Ambient());
}

void AmbientTintTrigger::OnTriggerExit(Collider& other) {
    if (!BelongsToPlayer(other)) return;
    Log::Info("the ambient light stays as it was taken");
    Receiver->ApplyTint(CapturedColour);
}

void AmbientTintTrigger::OnCollisionEnter(const Collision& collision) {
    if (collision.Other && BelongsToPlayer(*collision.Other)) Receiver->ApplyTint(CapturedColour);
}

void HideByQuality::Update() {
    if (_isChecked || !_characters->Current()) return;
    _isChecked = true;
    if (_characters->Current()->HasAtLeast(_known->BehindTheScenery(), hidingLevel))
        Object().SetActive(false);
}

}  // namespace vaylorn
