#include "presentation/relays/RelayTypes.h"

#include "presentation/relays/InterfaceRelays.h"
#include "presentation/relays/TextLinkOpener.h"

namespace vaylorn {

void RegisterRelayTypes() {
    RegisterComponent<InputModeObjectSwitch>();
    RegisterComponent<RectPreset>();
    RegisterComponent<SelectionClearer>();
    RegisterComponent<SelectionPulse>();
    RegisterComponent<TextLinkOpener>();
    RegisterComponent<ViewActionRelay>();
}

}  // namespace vaylorn
