#pragma once

#include "engine/objects/World.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// A vessel that does nothing but remember what it was told, and the provider that gives it.
class StubVessel : public Tracked, public IPlayerVessel, public IVesselProvider {
public:
    bool IsShipShown = true;
    bool IsAttached = false;
    bool IsMoored = false;
    VesselSpeedBand Band = VesselSpeedBand::Slow;
    GameObject& Object = World::Get().Create("Vessel");

    void HideShipModel() override { IsShipShown = false; }
    void ShowShipModel() override { IsShipShown = true; }
    void ClearAttachFlag() override { IsAttached = false; }

    VesselAttachState AttachState() const override {
        return IsMoored ? VesselAttachState::Attached : VesselAttachState::Free;
    }
    VesselSpeedBand SpeedBand() const override { return Band; }
    int32_t HullPercent() const override { return 100; }
    int32_t TerrorState() const override { return 1; }
    void SetTerrorState(int32_t) override {}
    void SetTerrorState(int32_t, float, bool) override {}
    void DockAt(const Ref<DockPoint>&, DockedCallback, bool) override {}
    void DockAtObject(const Ref<Animator>&, const Ref<SoundPlayer>&, const Ref<GameObject>&,
                      DockedCallback) override {}
    void FinishMoving() override {}
    void Attach(const Ref<DockPoint>&, const DockedCallback&) override {}
    void Detach(const Ref<DockPoint>&) override {}
    void RunWhenScreenOpen(std::function<void()>) override {}
    void StartPassage(const std::string&) override { IsAttached = true; }
    void EndPassage() override {}
    void StoreVoyage() override {}
    void StartItemOffer() override {}
    void CountUnusableItems() override {}
    bool IsCruising() const override { return false; }
    void ShowFeedback(const Shared<Quality>&, int32_t, int32_t) override {}

    Ref<IPlayerVessel> Vessel() const override { return const_cast<StubVessel&>(*this); }
    Ref<Transform> VesselTransform() const override { return Object.GetTransform(); }
    VesselSpeedBand GetVesselSpeedBand() const override { return SpeedBand(); }
    VesselAttachState GetVesselAttachState() const override { return AttachState(); }
    Shared<ChartRingData> SpawnVessel(Vec3F, float) override { return nullptr; }
    void DestroyVessel() override {}
    void ChangeShip(const Shared<Quality>&) override {}
    void ApplyShipStats() override {}
    void RefreshVesselMounts() override {}
    void Interact() override {}
    Ref<AiNavigationGraph> GetZoneAtVessel() const override { return nullptr; }
    Ref<AiNavNode> GetNavigationNodeAtVessel() const override { return nullptr; }
    Shared<Quality> GetShipPossessionQuality() const override { return nullptr; }
    ReactiveProperty<int32_t>& EngagedAgents() override { return _engaged; }

private:
    ReactiveProperty<int32_t> _engaged;
};

}  // namespace vaylorn
