#include "ui/upgrades/PromotionNotifier.h"

#include "content/storage/ResourceLoader.h"
#include "narrative/text/Sentence.h"
#include "ui/CreateView.h"
#include "ui/upgrades/UpgradeTexts.h"

namespace vaylorn {

namespace {

/// Above the deeds, which the same outcome may bring; there the upgrade screen has nothing, either.
constexpr Vec2F aboveDeeds = {0, 104};

}  // namespace

void PromotionNotifier::Initialise() {
    _promotions = _progression.LevelReached().Subscribe([this](int32_t rank) { Tell(rank); });
}

void PromotionNotifier::Dispose() {
    _promotions.Dispose();
    if (_toast) _toast->Clear();
}

void PromotionNotifier::Tell(int32_t rank) {
    if (_characters.Current()->HasAtLeast(_known.PrologueRuns(), 1)) return;
    if (!_toast) {
        _toast = CreateView<NotificationToastView>(_mainView.PresenterViewRoot());
        RectTransform& rect = _toast->GetRectTransform();
        rect.SetAnchoredPosition(rect.AnchoredPosition() + aboveDeeds);
    }
    _toast->Show({.Text = Sentence(UpgradeTexts::Get().Promoted, {rank}),
                  .Icon = ResourceLoader::LoadRaw("ui/Promotions")});
}

}  // namespace vaylorn
