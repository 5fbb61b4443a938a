#include "ui/UiViewBase.h"

#include "engine/objects/World.h"
#include "engine/ui/controls/Button.h"
#include "presentation/audio/SoundSettings.h"

namespace vaylorn {

void UiViewBase::SoundClicks(const Ref<Button>& button) {
    if (button) Listen(button->Clicked(), [this] { Sounds().PlayCue(Sounds().CueTable().UI.Click); });
}

void UiViewBase::DestroySelf() {
    if (!IsAlive()) return;
    _hasEnded = true;
    // The object goes also when the view can't take everything back.
    Guarded([this] { return Describe(); }, [this] { Unbind(); });
    World::Get().Destroy(Object());
}

void UiViewBase::OnDestroy() {
    // Not twice: another view may have begun what this one took back.
    if (!std::exchange(_hasEnded, true)) Unbind();
}

}  // namespace vaylorn
