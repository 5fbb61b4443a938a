#include "ui/ship/QualityRowsView.h"

namespace vaylorn {

void QualityRowsView::Setup(std::string_view title, const Ref<Sprite>& picture, const Measures& measures) {
    _title->SetText(title);
    if (picture) _picture->SetSprite(picture);
    for (size_t i = 0; i < measures.size(); ++i) _rows.at(i)->Setup(measures[i]);
}

}  // namespace vaylorn
