#include "ui/flow/ScreenTypes.h"

#include "engine/objects/Prefab.h"
#include "engine/objects/World.h"
#include "narrative/text/InterfaceTexts.h"
#include "ui/dialogs/NoticePopupPresenter.h"
#include "ui/dialogs/PopupDialogService.h"
#include "ui/flow/CanvasGroupFocusToggle.h"
#include "ui/flow/KeyboardFocus.h"
#include "ui/flow/PanelPlateFitter.h"
#include "ui/flow/ScreenFlowForwarder.h"
#include "ui/flow/ScreenFlowManager.h"
#include "ui/flow/SwapPatch.h"
#include "ui/menus/options/OptionsTypes.h"
#include "ui/port/InterfaceForwarders.h"
#include "ui/ship/outfitting/DiscardPresenter.h"
#include "ui/tooltips/EntryTextProvider.h"
#include "ui/tooltips/TooltipTriggerBinder.h"

namespace vaylorn {

void RegisterScreenTypes() {
    Assets::Register<InterfaceTexts>();
    RegisterComponent<Backdrop>();
    RegisterComponent<CanvasGroupFocusToggle>();
    RegisterComponent<KeyboardFocus>();
    RegisterComponent<PanelPlateFitter>();
    RegisterComponent<SavingSign>();
    RegisterComponent<ScreenFader>();
    RegisterComponent<ScreenFlowForwarder>();
    RegisterComponent<ScreenFlowManager>();
    RegisterComponent<SwapPatch>();
}

void BindScreenServices(Container& services) {
    services.Bind<EntryTextProvider>()
        .From([](Container& made) { return std::make_unique<EntryTextProvider>(made); })
        .As<IEntryTextProvider>();
    services.Bind<InterfaceForwarders>().As<IPresenterHub>();
    services.Bind<DiscardPresenter>().As<IDiscardScreen>();
    services.Bind<NoticePopupPresenter>().As<INoticePopup>();
    services.Bind<PopupDialogService>().As<IDialogService>();
    services.Bind<TooltipTriggerBinder>().As<ITooltipBinder>();
    services.BindInstance(*Assets::Load<CategoryLabels>("texts/EquipmentKinds")).As<ICategoryLabels>();
    BindOptionsServices(services);
}

void CreateInterface(Container& services) {
    World& world = World::Get();
    // Without services the copy gets none yet: they may ask for the very frame that it is.
    world.SetServices(nullptr);
    GameObject& root = world.Instantiate(Assets::Load<Prefab>("prefabs/ui/Interface")->Root());
    world.SetServices(&services);
    services.BindInstance(*root.Get<ScreenFlowManager>()).As<IMainUiView, ISavingIndicator>();
    for (const Ref<Component>& component : root.GetAllInChildren<Component>(true)) {
        component->TakeServices(services);
    }
    root.SetActive(true);
}

}  // namespace vaylorn
