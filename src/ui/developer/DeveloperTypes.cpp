#include "ui/developer/DeveloperTypes.h"

#include "ui/developer/DeveloperMenuPresenter.h"
#include "ui/developer/DeveloperMenuView.h"
#include "ui/developer/DeveloperTexts.h"
#include "ui/developer/FpsCounter.h"

namespace vaylorn {

void RegisterDeveloperTypes() {
    Assets::Register<DeveloperTexts>();
    RegisterComponent<DeveloperMenuView>();
    RegisterComponent<FpsCounter>();
    RegisterComponent<SuggestionListView>();
}

void BindDeveloperServices(Container& services) { services.Bind<DeveloperMenuPresenter>(); }

}  // namespace vaylorn
