#include "ui/developer/DeveloperTypes.h"

#include "ui/developer/DeveloperMenuPresenter.h"
#include "ui/developer/DeveloperMenuView.h"
#include "ui/developer/DeveloperTexts.h"
#include "ui/developer/EntryFields.h"
#include "ui/developer/FpsCounter.h"
#include "ui/developer/ReadoutPanelView.h"

namespace vaylorn {

void RegisterDeveloperTypes() {
    Assets::Register<DeveloperTexts>();
    RegisterComponent<DeveloperMenuView>();
    RegisterComponent<FpsCounter>();
    RegisterComponent<NumberCommandView>();
    RegisterComponent<NumberEntryView>();
    RegisterComponent<ReadoutPanelView>();
    RegisterComponent<SuggestionListView>();
    RegisterComponent<TextEntryView>();
}

void BindDeveloperServices(Container& services) { services.Bind<DeveloperMenuPresenter>(); }

}  // namespace vaylorn
