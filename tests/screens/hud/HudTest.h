#pragma once

#include "rules/KnownQualities.h"
#include "screens/ScreensTest.h"

namespace vaylorn {

/// A captain at sea.
class HudTest : public ScreensTest {
protected:
    HudTest() {
        Services.Resolve<ICharacterProvider>().CreateCharacter("Ada Fenwright", false, false, false);
    }

    CharacterEquipmentModel& Captain() { return *Services.Resolve<ICharacterProvider>().Current(); }
    IKnownQualities& Known() { return Services.Resolve<IKnownQualities>(); }
    void Set(const Shared<Quality>& quality, int32_t level) { Captain().SetQualityValue(quality, level); }
};

}  // namespace vaylorn
