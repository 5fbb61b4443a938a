#include "ui/flow/Backdrop.h"

namespace vaylorn {

void Backdrop::ShowWith(std::string_view state, const Ref<Sprite>& picture) {
    _next = picture;
    Play(state);
}

void Backdrop::BringNext() {
    Put(*_back, _front->Sprite(), 1);
    Put(*_front, _next, 0);
}

void Backdrop::Put(Image& image, const Ref<Sprite>& picture, float alpha) {
    image.SetSprite(picture);
    image.SetEnabled(bool(picture));
    image.SetColour(Colour().WithAlpha(alpha));
}

}  // namespace vaylorn
