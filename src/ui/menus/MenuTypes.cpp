#include "ui/menus/MenuTypes.h"

#include "engine/objects/World.h"
#include "ui/dialogs/ThreeChoiceDialogView.h"
#include "ui/menus/SimplePopupPresenter.h"
#include "ui/menus/title/SpawnedPreviewView.h"
#include "ui/menus/title/TitleMenuPresenter.h"
#include "ui/menus/title/TitleMenuView.h"
#include "ui/menus/title/TitleTexts.h"
#include "ui/screens/ClipButtonItemView.h"
#include "ui/screens/LinkedOptionCyclerView.h"
#include "ui/screens/StepListView.h"
#include "ui/screens/TwoLineTextItemView.h"
#include "ui/screens/VersionLabel.h"

namespace vaylorn {

void RegisterMenuTypes() {
    Assets::Register<TitleTexts>();
    RegisterComponent<ClipButtonItemView>();
    RegisterComponent<LinkedOptionCyclerView>();
    RegisterComponent<MessageLineView>();
    RegisterComponent<MessageTickerView>();
    RegisterComponent<SpawnedPreviewView>();
    RegisterComponent<StepListView>();
    RegisterComponent<ThreeChoiceDialogView>();
    RegisterComponent<TitleMenuView>();
    RegisterComponent<TwoLineTextItemView>();
    RegisterComponent<VersionLabel>();
}

void BindMenuServices(Container& services) {
    services.Bind<SimplePopupPresenter>().As<IRollingScreen>();
    services.Bind<TitleMenuPresenter>().Then([&services](TitleMenuPresenter& title) {
        title.SetScreens(services.Find<IOptionsScreen>(), services.Find<IRollingScreen>());
        title.SetCreation(services.Find<IStoryletBranchesPresenter>());
    });
}

}  // namespace vaylorn
