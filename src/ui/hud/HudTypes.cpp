#include "ui/hud/HudTypes.h"

#include "engine/objects/Prefab.h"
#include "ui/hud/CharacterStatusPresenter.h"
#include "ui/hud/DeedNotifier.h"
#include "ui/hud/HiddenBehindPanel.h"
#include "ui/hud/HudButtonBarPresenter.h"
#include "ui/hud/HudTexts.h"
#include "ui/hud/RadialMenuView.h"
#include "ui/hud/hints/DialogLineView.h"
#include "ui/hud/hints/EntryListView.h"
#include "ui/hud/hints/HideWhenChartSeen.h"
#include "ui/hud/hints/TutorialPromptPanel.h"
#include "ui/hud/instruments/StatusHudPresenter.h"

namespace vaylorn {

void RegisterHudTypes() {
    Assets::Register<HudTexts>();
    RegisterComponent<ActionCardView>();
    RegisterComponent<ActionSlotView>();
    RegisterComponent<DialogLineView>();
    RegisterComponent<DialogPanelView>();
    RegisterComponent<GaugeView>();
    RegisterComponent<HiddenBehindPanel>();
    RegisterComponent<HideWhenChartSeen>();
    RegisterComponent<HintPanelView>();
    RegisterComponent<HintRowView>();
    RegisterComponent<HudMeterView>();
    RegisterComponent<InputHintsView>();
    RegisterComponent<NotificationToastView>();
    RegisterComponent<RadialMenuEntryView>();
    RegisterComponent<RadialMenuView>();
    RegisterComponent<RatioGauge>();
    RegisterComponent<ResourceGauge>();
    RegisterComponent<TutorialPromptPanel>();
}

void BindHudServices(Container& services) {
    services.Bind<HudScreens>().From([](Container& made) { return std::make_unique<HudScreens>(made); });
    services.Bind<StatusHudPresenter>().As<IStatusHudPresenter, IVesselCueSink>();
    services.Bind<HudButtonBarPresenter>().As<IHudButtonBarPresenter>();
    services.Bind<CharacterStatusPresenter>().As<ICharacterStatusPresenter>();
    services.BindInstance(*Assets::Load<DeedLibrary>("data/Deeds"));
    services.Bind<DeedNotifier>().As<IDeedNotifier>();
    services.Bind<EntryListView>();
}

}  // namespace vaylorn
