#include "ui/upgrades/PromotionNotifier.h"

#include "content/storage/ResourceLoader.h"
#include "narrative/text/Sentence.h"
#include "ui/CreateView.h"
#include "ui/upgrades/UpgradeTexts.h"

namespace vaylorn {

namespace {

/// Above the deeds, which the same outcome may bring.
constexpr Vec2F placeAtSea = {-24, -296};
/// Beside its heading, off its cards; in the corner of the window, as that screen fills it.
constexpr Vec2F placeOnUpgradeScreen = {-84, -76};

}  // namespace

void PromotionNotifier::Initialise() {
    _promotions = _progression.LevelReached().Subscribe([this](int32_t rank) { Tell(rank); });
    _upgrades = _state.IsUpgradeScreenOpen.Subscribe([this] { PlaceToast(); });
}

void PromotionNotifier::Dispose() {
    _promotions.Dispose();
    _upgrades.Dispose();
    if (_toast) _toast->Clear();
}

void PromotionNotifier::Tell(int32_t rank) {
    if (_characters.Current()->HasAtLeast(_known.PrologueRuns(), 1)) return;
    if (!_toast) {
        _toast = CreateView<NotificationToastView>(_mainView.NoticesRoot());
        PlaceToast();
    }
    _toast->Show({.Text = Sentence(UpgradeTexts::Get().Promoted, {rank}),
                  .Icon = ResourceLoader::LoadRaw("ui/Promotions")});
}

void PromotionNotifier::PlaceToast() {
    if (!_toast) return;
    const RectTransform& picture = *RectTransform::From(&_mainView.NoticesRoot());
    const RectTransform& window = *picture.ParentRect();
    const Vec2F beyond = (window.Rect().Size() - picture.Rect().Size()) / 2;
    _toast->GetRectTransform().SetAnchoredPosition(_state.IsUpgradeScreenOpen ? placeOnUpgradeScreen + beyond
                                                                              : placeAtSea);
}

}  // namespace vaylorn
