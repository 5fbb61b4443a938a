#include "ui/creation/CreationTypes.h"

#include "engine/objects/World.h"
#include "engine/wiring/Container.h"
#include "ui/creation/CharacterIntroPresenter.h"
#include "ui/creation/CompanionView.h"
#include "ui/creation/CreationTexts.h"
#include "ui/creation/SceneLoadingController.h"
#include "ui/creation/StoryletBranchesPresenter.h"
#include "ui/menus/title/TitleMenuPresenter.h"

namespace vaylorn {

void RegisterCreationTypes() {
    Assets::Register<CreationTexts>();
    RegisterComponent<CharacterCreationView>();
    RegisterComponent<ChoiceDialogView>();
    RegisterComponent<CompanionView>();
    RegisterComponent<CreationSummaryPanelView>();
    RegisterComponent<FollowUpChoiceListView>();
    RegisterComponent<OptionCardView>();
    RegisterComponent<OptionCyclerView>();
    RegisterComponent<OptionListView>();
    RegisterComponent<ScrollingListView>();
    RegisterComponent<StepTabView>();
    RegisterComponent<StepWizardView>();
}

void BindCreationServices(Container& services) {
    services.Bind<StoryletBranchesPresenter>().As<IStoryletBranchesPresenter>();
    services.Bind<SceneLoadingController>().As<ISceneLoadingController>();
    services.Bind<CharacterIntroPresenter>();
}

}  // namespace vaylorn
