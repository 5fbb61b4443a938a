#include "world/things/ExplorationMarker.h"

#include "engine/time/Tween.h"
#include "presentation/audio/SoundSettings.h"
#include "world/things/ChartRecords.h"
#include "world/things/ThingTexts.h"
#include "world/things/VesselContact.h"

namespace vaylorn {

namespace {

constexpr float fadeTime = 1;
constexpr float holdTime = 1;

template <class Shown>
Tween FadeTo(const Ref<Shown>& shown, float alpha) {
    return Tween::To<float>([shown] { return shown->Tint.A; },
                            [shown](float value) { shown->Tint.A = value; }, alpha, fadeTime);
}

}  // namespace

void ExplorationMarker::Start() {
    // Scenes are turned into their places.
    GetTransform().SetWorldAngle(0);
    if (const auto entry = ChartEntryOf(*this)) SetDiscovered(entry->Flag);
    Icon->Tint = Colour().WithAlpha(Discovered ? 1 : 0);
    Label->Tint = Colour().WithAlpha(0);
}

void ExplorationMarker::OnTriggerEnter(Collider& other) {
    GetTransform().SetWorldAngle(0);
    if (Discovered || !IsVessel(other)) return;
    const int32_t experience = _progress->GetDiscoveryExperience(MarkerKind == 0);
    Label->Text = ReplaceAll(ThingTexts::Get().Experience, "{}", std::to_string(experience));
    _progress->AddExperience(experience, true);
    SetDiscovered(true);
    if (const auto entry = ChartEntryOf(*this)) entry->Flag = true;
    FadeTo(Icon, 1).Play(*this);
    FadeTo(Label, 1).Append(Tween::Wait(holdTime)).Append(FadeTo(Label, 0)).Play(*this);
    _sounds->PlayClip(_sounds->CueTable().Discoveries.Exploration);
}

}  // namespace vaylorn
