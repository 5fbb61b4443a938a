#include "ui/creation/CreationTypes.h"

#include "engine/objects/World.h"
#include "engine/wiring/Container.h"
#include "ui/creation/CharacterIntroPresenter.h"
#include "ui/creation/CreationTexts.h"
#include "ui/creation/ItemCardView.h"
#include "ui/creation/LabelledIconView.h"
#include "ui/creation/SceneLoadingController.h"
#include "ui/creation/SlotKindIconSet.h"
#include "ui/creation/StoryletBranchesPresenter.h"
#include "ui/creation/StringIdView.h"
#include "ui/menus/title/TitleMenuPresenter.h"

namespace vaylorn {

void RegisterCreationTypes() {
    Assets::Register<CreationTexts>();
    RegisterComponent<CharacterCreationView>();
    RegisterComponent<ChoiceDialogView>();
    RegisterComponent<CreationSummaryPanelView>();
    RegisterComponent<FollowUpChoiceListView>();
    RegisterComponent<ItemCardView>();
    RegisterComponent<LabelledIconView>();
    RegisterComponent<OptionCardView>();
    RegisterComponent<OptionListView>();
    RegisterComponent<ScrollingListView>();
    RegisterComponent<SlotKindIconSet>();
    RegisterComponent<StaticItemCardView>();
    RegisterComponent<StepTabView>();
    RegisterComponent<StepWizardView>();
    RegisterComponent<StringIdView>();
}

void BindCreationServices(Container& services) {
    services.Bind<StoryletBranchesPresenter>().As<IStoryletBranchesPresenter>();
    services.Bind<SceneLoadingController>().As<ISceneLoadingController>();
    services.Bind<CharacterIntroPresenter>();
}

}  // namespace vaylorn
