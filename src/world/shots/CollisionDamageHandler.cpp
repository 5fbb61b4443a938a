#include "world/shots/CollisionDamageHandler.h"

#include "engine/objects/World.h"
#include "presentation/ObjectTags.h"
#include "world/vessel/CameraZoomRig.h"

namespace vaylorn {

namespace {

constexpr float shakeAmplitude = 15;
constexpr float shakeSeconds = 0.35f;

/// What a bump costs; nothing, or one of the amounts of the configuration.
struct Blow {
    int32_t IGameConfiguration::*Damage = nullptr;
    bool ShakesCamera = false;
};

constexpr auto light = &IGameConfiguration::ImpactDamageLight;
constexpr auto medium = &IGameConfiguration::ImpactDamageMedium;
constexpr auto heavy = &IGameConfiguration::ImpactDamageHeavy;

/// By the name of the material; in overdrive, and then in each speed band.
const std::map<std::string, std::array<Blow, 4>> blows = {
    {"Shore", {{{medium}, {}, {}, {light}}}},
    {"Rock", {{{heavy, true}, {}, {light}, {medium, true}}}},
    {"Reef", {{{heavy, true}, {light}, {medium, true}, {medium, true}}}},
};

}  // namespace

void CollisionDamageHandler::OnCollisionEnter(const Collision& collision) {
    const Ref<PhysicsMaterial>& material = collision.Other->Material;
    if (!material || collision.Points.empty() || Time::Now() < _readyAt) return;
    _readyAt = Time::Now() + _configuration->ImpactCooldown;
    const auto marker = collision.Other->Get<ImpactIgnoreMarker>();
    if ((marker && marker->IsOn) || !blows.contains(material->Name())) return;
    if (Object().Tag == tags::Player && !HurtVessel(material->Name())) return;
    if (ImpactEffect) ImpactEffect->PlayAt(collision.Points.front());
}

bool CollisionDamageHandler::HurtVessel(const std::string& material) {
    const auto band = static_cast<size_t>(_vessels->GetVesselSpeedBand());
    const Blow& blow = blows.at(material)[_gameState->IsOverdriveMode ? 0 : band];
    if (!blow.Damage) return false;
    if (const auto character = _characters->Current()) {
        const int32_t damage = _configuration->*blow.Damage * _configuration->ImpactDamageMultiplier;
        character->ChangeQuality(_known->Hull(), -damage);
    }
    const auto camera = blow.ShakesCamera ? World::Get().FindFirst<CameraZoomRig>() : nullptr;
    if (camera) camera->Shake(shakeAmplitude, shakeSeconds);
    return true;
}

}  // namespace vaylorn
