#include "ui/story/StoryTypes.h"

#include "engine/objects/World.h"
#include "ui/story/EntryListPanelView.h"
#include "ui/story/IconLabelView.h"
#include "ui/story/InfoEntryView.h"
#include "ui/story/MenuEntriesPanelView.h"
#include "ui/story/QualitiesPanelView.h"
#include "ui/story/RequirementChipView.h"
#include "ui/story/SignedAmountView.h"
#include "ui/story/StoryTexts.h"
#include "ui/story/TabbedMenuPresenter.h"
#include "ui/story/TimedTextEntry.h"

namespace vaylorn {

void RegisterStoryTypes() {
    Assets::Register<StoryTexts>();
    RegisterComponent<ChangeLineView>();
    RegisterComponent<EntryListPanelView>();
    RegisterComponent<IconLabelView>();
    RegisterComponent<InfoEntryView>();
    RegisterComponent<MenuEntriesPanelView>();
    RegisterComponent<OptionsRowView>();
    RegisterComponent<QualitiesPanelView>();
    RegisterComponent<QualityChangeItemView>();
    RegisterComponent<RequirementChipView>();
    RegisterComponent<SignedAmountView>();
    RegisterComponent<TimedTextEntry>();
}

void BindStoryServices(Container& services) {
    services.Bind<TabbedMenuPresenter>()
        .From([](Container& made) {
            return std::make_unique<TabbedMenuPresenter>(
                made, made.Resolve<BranchOutcomeResolver>(), made.Resolve<ICharacterProvider>(),
                made.Resolve<IQualityChangeSource>(), made.Resolve<IPresenterHub>());
        })
        .As<IEventScreen>();
}

}  // namespace vaylorn
