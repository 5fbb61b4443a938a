#include "ui/chart/ChartScreenTypes.h"

#include "ui/chart/ChartMarkerCollider.h"
#include "ui/chart/ChartPresenter.h"
#include "ui/chart/ChartTexts.h"
#include "ui/chart/TextureSpriteView.h"
#include "world/trade/TradeRules.h"

namespace vaylorn {

void RegisterChartScreenTypes() {
    Assets::Register<ChartTexts>();
    RegisterComponent<ChartFogTexture>();
    RegisterComponent<ChartMarkerCollider>();
    RegisterComponent<ChartMarkerView>();
    RegisterComponent<ChartView>();
    RegisterComponent<PopupWithPreviewView>();
    RegisterComponent<TextureSpriteView>();
}

void BindChartScreenServices(Container& services) { services.Bind<ChartPresenter>().As<IChartPresenter>(); }

}  // namespace vaylorn
