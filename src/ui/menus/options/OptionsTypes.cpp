#include "ui/menus/options/OptionsTypes.h"

#include "engine/objects/World.h"
#include "engine/wiring/Container.h"
#include "ui/menus/PauseMenuPresenter.h"
#include "ui/menus/QualityListPopupPresenter.h"
#include "ui/menus/options/ControlsNoticeView.h"
#include "ui/menus/options/ControlsOptionsPanel.h"
#include "ui/menus/options/GraphicsOptionsPresenter.h"

namespace vaylorn {

void RegisterOptionsTypes() {
    RegisterComponent<ControlsNoticeView>();
    RegisterComponent<ControlsOptionsPanel>();
    RegisterComponent<DropdownOptionView>();
    RegisterComponent<InputMappingScreen>();
    RegisterComponent<KeyRowView>();
    RegisterComponent<SliderOptionView>();
    RegisterComponent<ToggleOptionView>();
}

void BindOptionsServices(Container& services) {
    services.Bind<GraphicsOptionsPresenter>().As<IOptionsScreen>();
    services.Bind<QualityListPopupPresenter>();
    services.Bind<PauseMenuPresenter>().Then(
        [&services](PauseMenuPresenter& menu) { menu.SetReportScreen(services.Find<IBugReportScreen>()); });
}

}  // namespace vaylorn
