#pragma once

#include "rules/KnownQualities.h"
#include "ui/hud/HudTypes.h"
#include "ui/screens/ScreensTest.h"
#include "ui/upgrades/IUpgradeScreenService.h"

namespace vaylorn {

class FakeUpgrades final : public IUpgradeScreenService {
public:
    int Opened = 0;
    void Open() override { ++Opened; }
};

/// A captain at sea.
class HudTest : public ScreensTest {
protected:
    HudTest() {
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
};

}  // namespace vaylorn
