#include "presentation/relays/RelayTypes.h"

#include "presentation/relays/InterfaceRelays.h"
#include "presentation/relays/SceneRelays.h"
#include "presentation/relays/TextLinkOpener.h"

namespace vaylorn {

void RegisterRelayTypes() {
    RegisterComponent<AmbientTintReceiver>();
    RegisterComponent<AmbientTintTrigger>();
    RegisterComponent<AnimatorIntSetter>();
    RegisterComponent<AnimatorRestart>();
    RegisterComponent<GammaOnlyBehaviour>();
    RegisterComponent<HideByQuality>();
    RegisterComponent<InputModeObjectSwitch>();
    RegisterComponent<RectPreset>();
    RegisterComponent<SceneFlag>();
    RegisterComponent<SelectionClearer>();
    RegisterComponent<SelectionPulse>();
    RegisterComponent<StaticValueReset>();
    RegisterComponent<TextLinkOpener>();
    RegisterComponent<TriggerFlagRelay>();
    RegisterComponent<ViewActionRelay>();
}

}  // namespace vaylorn
