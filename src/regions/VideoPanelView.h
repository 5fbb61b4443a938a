#pragma once

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

class IRandomSource;

/// What there is to see on the way to another region: a picture, and a word from the sea. The first voyage
/// has a longer scene. All of it runs in real time, for the game stands still.
class VideoPanelView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _picture, _caption, _pictures, _scene, _sound, _soundDelay)

    /// Chooses the picture and the word.
    void Setup();
    /// The longer scene; `finished` runs at its end.
    void Play(std::function<void()> finished);

private:
    static Routine PlaySound(Ref<AudioSource> source, double delay);
    Routine Finish(std::function<void()> finished) const;

    Ref<Image> _picture;
    Ref<Label> _caption;
    std::vector<Ref<Sprite>> _pictures;
    /// May be missing: then the scene is over in the next frame.
    Ref<Animator> _scene;
    /// Heard that many seconds into the scene, wherever the player is by then.
    Ref<AudioSource> _sound;
    float _soundDelay = 30;

    Service<IRandomSource> _random{this};
};

}  // namespace vaylorn
