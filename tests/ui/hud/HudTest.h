#pragma once

#include "rules/KnownQualities.h"
#include "support/StubVessel.h"
#include "ui/flow/ScreensTest.h"
#include "ui/hud/HudTypes.h"
#include "world/above/IUpgradeScreenService.h"

namespace vaylorn {

class FakeUpgrades final : public IUpgradeScreenService {
public:
    int Opened = 0;
    void Open() override { ++Opened; }

    // The HUD asks nothing else.
    void Close() override {}
    bool IsOpen() const override { return false; }
    bool IsInputAllowed() const override { return true; }
    void ReselectDefault() override {}
    std::vector<HeldQualityViewModel> Facets() const override { return {}; }
    GrantingPair FindGrantingPair(const HeldQualityViewModel&) override { return {}; }
    Shared<Quality> FindMainStat(const HeldQualityViewModel&) override { return nullptr; }
    Ref<Sprite> GetStatIcon(const Shared<Quality>&) const override { return nullptr; }
    bool AreStatsForSale() const override { return false; }
    bool CanTakeFacet() const override { return false; }
    bool StatChoiceReady() const override { return false; }
    bool HasUpgradeReady() const override { return false; }
    std::vector<Shared<Branch>> Items() const override { return {}; }
    std::vector<Shared<Branch>> OptionsOf(const Branch&) const override { return {}; }
    Changes ChangesOf(const Branch&) const override { return {}; }
    std::vector<Changes> BuildComparisons(const Branch&) const override { return {}; }
    void ApplyOption(const Branch&, const Branch&) override {}
    void BuyStatStep(const Shared<Quality>&) override {}
    void RegisterStageAnimator(UpgradeStageAnimator&) override {}
    Ref<UpgradeStageAnimator> GetStageAnimator() const override { return nullptr; }
};

/// A captain at sea.
class HudTest : public ScreensTest {
protected:
    HudTest() {
        Services.BindInstance(Vessel).As<IVesselProvider>();
        BindHudServices(Services);
        Services.Resolve<ICharacterProvider>().CreateCharacter("Ada Fenwright", false, false, false);
    }

    CharacterEquipmentModel& Captain() { return *Services.Resolve<ICharacterProvider>().Current(); }
    IKnownQualities& Known() { return Services.Resolve<IKnownQualities>(); }
    int32_t LevelOf(const Shared<Quality>& quality) { return Captain().GetEffectiveLevel(quality); }
    void Set(const Shared<Quality>& quality, int32_t level) { Captain().SetQualityValue(quality, level); }
    /// Below the HUD.
    GameObject& Shown(const std::string& path) { return Find("Hud/Element/" + path); }
    std::string TextOf(const std::string& path) { return Shown(path).Get<Label>()->Text(); }

    StubVessel Vessel;
};

}  // namespace vaylorn
