#include "regions/VideoPanelView.h"

#include "engine/base/Random.h"
#include "engine/objects/World.h"
#include "narrative/text/InterfaceTexts.h"
#include "presentation/audio/AudioSourceUtilities.h"

namespace vaylorn {

void VideoPanelView::Setup() {
    if (!_pictures.empty()) _picture->SetSprite(_random->PickOne(_pictures));
    const std::vector<std::string>& captions = InterfaceTexts::Get().Voyages;
    if (!captions.empty()) _caption->SetText(_random->PickOne(captions));
}

void VideoPanelView::Play(std::function<void()> finished) {
    if (_scene) _scene->Play("Scene");
    if (_sound) {
        AudioSourceUtilities::EnsureDefaultMixerGroup(*_sound);
        _sound->GetTransform().SetParent(nullptr);
        World::Get().KeepAcrossScenes(_sound->Object());
        RunRoutine(PlaySound(_sound, _soundDelay), _sound.TryGet(), "the sound of the first voyage");
    }
    StartRoutine(Finish(std::move(finished)));
}

Routine VideoPanelView::PlaySound(Ref<AudioSource> source, double delay) {
    co_yield Seconds{delay, ClockKind::Real};
    source->Play();
    if (source->Clip) co_yield Seconds{source->Clip->Length(), ClockKind::Real};
    World::Get().Destroy(source->Object());
}

Routine VideoPanelView::Finish(std::function<void()> finished) const {
    if (_scene) co_yield Seconds{_scene->CurrentLength(), ClockKind::Real};
    co_yield NextFrame();
    if (finished) finished();
}

}  // namespace vaylorn
