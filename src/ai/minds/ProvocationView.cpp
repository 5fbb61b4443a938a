#include "ai/minds/ProvocationView.h"

#include "engine/objects/World.h"

namespace vaylorn {

namespace {

constexpr float distanceFromVessel = 130;
/// An agent that is so near needs no arrow.
constexpr float plainlySeen = 400;
const Colour suspicious = {1, 0.85f, 0.3f};
const Colour furious = {0.9f, 0.15f, 0.1f};

}  // namespace

void ProvocationView::Follow(const Ref<Transform>& vessel, const Ref<Transform>& agent) {
    _vessel = vessel;
    _agent = agent;
}

void ProvocationView::SetFillValue(float value) {
    Arrow->Tint = Lerp(suspicious, furious, value).WithAlpha(Clamp01(value));
}

void ProvocationView::LateUpdate() {
    if (!_vessel || !_agent) return World::Get().Destroy(Object());
    const Vec2F vessel = _vessel->WorldPosition().XY();
    const Vec2F way = _agent->WorldPosition().XY() - vessel;
    Arrow->SetEnabled(way.Length() > plainlySeen);
    GetTransform().SetWorldPosition(vessel + way.Normalized() * distanceFromVessel);
    GetTransform().SetRight(way);
}

}  // namespace vaylorn
