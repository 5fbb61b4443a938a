#include "world/things/docks/DockPoint.h"

#include "engine/render/Gizmos.h"
#include "engine/ui/events/UiSelection.h"
#include "world/things/ThingTexts.h"
#include "world/things/VesselContact.h"

namespace vaylorn {

namespace {

constexpr float gizmoArm = 60;
constexpr Colour gizmoColour = {1, 0.6f, 0.1f};

}  // namespace

void DockPoint::OnEnable() {
    _screens->Register(ScreenId::None, ActionId::Interact, *this, [this] { TryDock(); });
    for (const int32_t action : {ActionId::Thrust, ActionId::CruiseControl}) {
        _subscriptions.Add(_input->PressEvents(action).Subscribe([this] { OnActionPressed(); }));
    }
}

void DockPoint::Start() {
    // The port is known, and its first visit is still to come.
    if (const auto character = _characters->Current()) character->VisitedDocks.try_emplace(LocationKey, 0);
}

void DockPoint::Update() {
    if (!Gizmos::AreShown()) return;
    const Vec3F place = GetTransform().WorldPosition();
    for (const Vec2F axis : {GetTransform().Up(), GetTransform().Right()}) {
        const Vec3F arm = axis * gizmoArm;
        Gizmos::DrawLine(place - arm, place + arm, gizmoColour);
    }
}

void DockPoint::OnDisable() {
    _screens->Unregister(ScreenId::None, ActionId::Interact, *this);
    _subscriptions.Dispose();
    if (std::exchange(_isVesselInside, false)) _prompt->Hide();
}

void DockPoint::OnTriggerEnter(Collider& other) {
    if (!IsVessel(other) || _state->IsVesselDocked) return;
    _isVesselInside = true;
    if (!_state->IsOverdriveMode) ShowDockPrompt();
}

void DockPoint::OnTriggerExit(Collider& other) {
    if (!IsVessel(other) || _state->IsVesselDocked) return;
    _isVesselInside = false;
    _prompt->Hide();
}

void DockPoint::OnTriggerStay(Collider& other) {
    if (!IsVessel(other) || _state->IsRegionLoading) return;
    if (_docks->IsExchangePending()) return _docks->ReleaseWorldHold();
    // Also for a vessel that was put here, or that left with one of several parts.
    _isVesselInside = true;
    if (std::exchange(_isApproachRequested, false)) return _docks->PutAtDock(*this, IsHomePort);
    if (_state->IsOverdriveMode) return _prompt->Hide();

    const bool isFree = _vessels->GetVesselAttachState() == VesselAttachState::Free;
    _isAligned = !isFree || IsAligned(*_vessels->VesselTransform());
    if (!isFree || _isAligned == _prompt->IsShowing()) return;
    _isAligned ? ShowDockPrompt() : _prompt->Hide();
}

bool DockPoint::IsAligned(const Transform& vessel) const {
    const float angle = std::abs(DeltaAngle(vessel.WorldAngle(), GetTransform().WorldAngle()));
    const auto tolerance = static_cast<float>(_configuration->DockAlignmentTolerance);
    // Either way along the axis.
    return angle <= tolerance || angle >= 180 - tolerance;
}

void DockPoint::OnActionPressed() {
    const bool isDocked = _state->IsVesselDocked;
    const bool isAttached = _docks->GetAttachState() == VesselAttachState::Attached;
    if ((!isDocked && !isAttached) || _state->IsStoryFadingOut || _state->IsDialogOpen) return;
    if (_isVesselInside) {
        if (isDocked && !_state->IsScreenOpen) Undock();
        return;
    }
    // It lies at something else, which lets it go.
    if (!isDocked) _docks->LetVesselInteract();
}

void DockPoint::TryDock() {
    if (!_isVesselInside || !_isAligned || _docks->GetAttachState() == VesselAttachState::Moving) return;
    if (_state->IsScreenOpen || _state->IsStoryFadingOut || _state->IsOverdriveMode) return;
    if (_state->IsUsingGamepad && UiSelection::GetSelected()) return;
    _state->IsVesselDocked ? Undock() : ForceDock();
}

void DockPoint::ForceDock() {
    if (_docks->IsExchangePending()) return;
    _prompt->Hide();
    SetDiscovered(true);
    _docks->MoveToDock(*this, IsHomePort);
}

void DockPoint::Undock() {
    if (_docks->IsExchangePending()) return;
    // Here the captain can still think better of it, and sell.
    if (_discard->IsNeeded()) {
        return _discard->Open([self = Ref(*this)] {
            if (self) self->Undock();
        });
    }
    _prompt->Hide();
    _docks->Undock(*this);
}

DockPoint& DockPoint::RequestApproach() {
    _isApproachRequested = true;
    return *this;
}

GameObject& DockPoint::NearestBerth(Vec3F vessel) const {
    Ref<GameObject> nearest = Object();
    const auto way = [&](const GameObject& berth) {
        return Distance(berth.GetTransform().WorldPosition().XY(), vessel.XY());
    };
    for (const Ref<GameObject>& berth : Berths) {
        if (way(*berth) < way(*nearest)) nearest = berth;
    }
    return *nearest;
}

GameObject& DockPoint::BerthNamed(const std::string& name) const {
    const auto berth = std::ranges::find(Berths, name, [](const Ref<GameObject>& one) { return one->Name; });
    return berth == Berths.end() ? Object() : **berth;
}

void DockPoint::RefreshPrompt() {
    _prompt->Initialize();
    if (!_isVesselInside) return;
    if (!_state->IsVesselDocked) return ShowDockPrompt();
    const ThingTexts& texts = ThingTexts::Get();
    _prompt->ShowPrompts(texts.Undock, ActionId::Interact, texts.PortMenu, ActionId::PortMenu);
}

void DockPoint::ShowDockPrompt() { _prompt->ShowPrompt(ThingTexts::Get().Dock, ActionId::Interact); }

}  // namespace vaylorn
