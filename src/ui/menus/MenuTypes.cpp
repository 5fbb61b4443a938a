#include "ui/menus/MenuTypes.h"

#include "engine/objects/World.h"
#include "ui/menus/ChoicePopupView.h"
#include "ui/menus/MenuTexts.h"
#include "ui/menus/PromptedTextPanelView.h"
#include "ui/menus/SimplePopupPresenter.h"
#include "ui/menus/title/ClipButtonItemView.h"
#include "ui/menus/title/ExternalLinkButton.h"
#include "ui/menus/title/SpawnedPreviewView.h"
#include "ui/menus/title/StepListView.h"
#include "ui/menus/title/ThreeChoiceDialogView.h"
#include "ui/menus/title/TitleMenuPresenter.h"
#include "ui/menus/title/TitleMenuView.h"
#include "ui/menus/title/TitleTexts.h"
#include "ui/menus/title/TwoLineTextItemView.h"
#include "ui/menus/title/VersionLabel.h"

namespace vaylorn {

void RegisterMenuTypes() {
    Assets::Register<MenuTexts>();
    Assets::Register<TitleTexts>();
    RegisterComponent<ChoicePopupView>();
    RegisterComponent<ClipButtonItemView>();
    RegisterComponent<ExternalLinkButton>();
    RegisterComponent<MessageLineView>();
    RegisterComponent<MessageTickerView>();
    RegisterComponent<PromptedTextPanelView>();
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
