#include "ui/upgrades/UpgradeTypes.h"

#include "engine/wiring/Container.h"
#include "ui/upgrades/ActionBarView.h"
#include "ui/upgrades/GrantingBranchPresenter.h"
#include "ui/upgrades/IconQualityView.h"
#include "ui/upgrades/PromotionNotifier.h"
#include "ui/upgrades/StatChoicePanelView.h"
#include "ui/upgrades/StoryletBranchesView.h"
#include "ui/upgrades/StoryletListsView.h"
#include "ui/upgrades/UpgradeMainPanelView.h"
#include "ui/upgrades/UpgradeScreenView.h"
#include "ui/upgrades/UpgradeTexts.h"

namespace vaylorn {

void RegisterUpgradeTypes() {
    Assets::Register<UpgradeTexts>();
    RegisterComponent<ActionBarView>();
    RegisterComponent<BranchEntryView>();
    RegisterComponent<BranchOptionView>();
    RegisterComponent<IconQualityView>();
    RegisterComponent<LevelProgressView>();
    RegisterComponent<PointsCounterView>();
    RegisterComponent<RequirementLinesView>();
    RegisterComponent<StatChoicePanelView>();
    RegisterComponent<StatUpgradeRowView>();
    RegisterComponent<StatsPanelView>();
    RegisterComponent<StoryletBranchesView>();
    RegisterComponent<StoryletEntryView>();
    RegisterComponent<StoryletListsView>();
    RegisterComponent<UpgradeEntryView>();
    RegisterComponent<UpgradeMainPanelView>();
    RegisterComponent<UpgradeScreenView>();
    RegisterComponent<UpgradeStageAnimator>();
}

void BindUpgradeServices(Container& services) {
    services.Bind<GrantingBranchPresenter>().As<IUpgradeScreenService>();
    services.Bind<PromotionNotifier>();
}

}  // namespace vaylorn
