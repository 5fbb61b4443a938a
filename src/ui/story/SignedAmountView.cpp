#include "ui/story/SignedAmountView.h"

#include "content/storage/ResourceLoader.h"
#include "narrative/viewmodels/LineViewModels.h"

namespace vaylorn {

void SignedAmountView::Setup(const std::string& title, const std::string& text, int32_t amount,
                             const Ref<Sprite>& icon) {
    _amount->SetText((amount > 0 ? "+" : "") + std::to_string(amount));
    _icon->SetSprite(icon);
    Tooltips().Bind(Object(), title, text);
}

void QualityChangeItemView::Setup(const QualityViewModel& entry) {
    SignedAmountView::Setup("", entry.Text, entry.NewLevel - entry.PreviousLevel,
                            ResourceLoader::Load(entry.LevelIcon, SpriteKind::Icon));
}

}  // namespace vaylorn
