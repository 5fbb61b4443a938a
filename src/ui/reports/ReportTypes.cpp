#include "ui/reports/ReportTypes.h"

#include "ui/reports/BugReportPresenter.h"
#include "ui/reports/FeedbackReportPanel.h"

namespace vaylorn {

void RegisterReportTypes() {
    Assets::Register<ReportTexts>();
    RegisterComponent<FeedbackReportPanel>();
}

void BindReportServices(Container& services) {
    services.Bind<LocalReportClient>().As<IReportClient>();
    services.Bind<BugReportPresenter>().As<IBugReportScreen>();
}

}  // namespace vaylorn
