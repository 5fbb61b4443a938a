#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"

namespace vaylorn {

/// A background of two pictures: its animator lets the front one come in over the back one.
class Backdrop final : public Component {
public:
    FIELDS(Component, _motion, _front, _back)

    bool Shows(const Ref<Sprite>& picture) const { return _front->Sprite() == picture; }
    /// At once.
    void Show(const Ref<Sprite>& picture) { Put(*_front, picture, 1); }
    /// The state of the animator has to call `BringNext` when it begins.
    void ShowWith(std::string_view state, const Ref<Sprite>& picture);
    void Play(std::string_view state) { _motion->Play(state, Animator::AnyLayer, 0); }
    /// What is shown goes to the back, and the next picture to the front, to be seen by and by.
    void BringNext();

private:
    /// Without a picture there is nothing to see; an image would be a white plate.
    static void Put(Image& image, const Ref<Sprite>& picture, float alpha);

    Ref<Animator> _motion;
    Ref<Image> _front;
    Ref<Image> _back;
    Ref<Sprite> _next;
};

}  // namespace vaylorn
