#include "presentation/surfaces/MaterialFrameAnimator.h"

#include "engine/base/Log.h"
#include "engine/time/Time.h"

namespace vaylorn {

void MaterialFrameAnimator::Start() {
    if (!Frames.empty() && (!Materials.empty() || Get<Renderer>())) return;
    Log::Write({LogKind::Warning, "there are no frames, or nothing to show them on", Describe()});
    IsPlaying = false;
}

void MaterialFrameAnimator::Update() {
    if (!IsPlaying || Frames.empty()) return;
    FrameTime > 0 ? Advance() : NextFrame();
}

void MaterialFrameAnimator::Advance() {
    _timer += Time::Delta();
    if (_timer <= FrameTime) return;
    _timer -= FrameTime;
    NextFrame();
}

void MaterialFrameAnimator::NextFrame() {
    if (++_frame >= Frames.size()) _frame = 0;
    for (const Ref<Material>& material : Materials.empty() ? Get<Renderer>()->Materials : Materials) {
        if (material) ApplyTo(*material);
    }
}

void MaterialFrameAnimator::ApplyTo(Material& material) const {
    const auto shown = material.Textures.find(Material::MainTexture);
    if (shown != material.Textures.end()) shown->second.Texture = Frames.at(_frame);
}

}  // namespace vaylorn
