#include "world/things/messages/WorldTextPopup.h"

#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "engine/reactive/RxHelpers.h"

namespace vaylorn {

namespace {

constexpr float anchorDistance = 300;

}  // namespace

void WorldTextPopup::Construct(IGameConfiguration& configuration, IGameState& state) {
    _configuration = &configuration;
    _state = &state;
}

void WorldTextPopup::Awake() {
    if (Label) Label->Tint = HiddenColour;
}

bool WorldTextPopup::Show(const Ref<Transform>& anchor, const std::string& text,
                          std::optional<Vec3F> position) {
    if (!Label || !anchor || text.empty()) return false;
    // How much room it takes is known only when it stands there.
    std::string before = std::exchange(Label->Text, text);
    if (!position) position = FindPosition(*anchor);
    if (!position) {
        Label->Text = std::move(before);
        return false;
    }
    Label->Tint = HiddenColour;
    if (Box) Box->Size = Label->TextBounds().Size();
    GetTransform().SetWorldPosition(*position);
    _anchor = anchor;
    _offset = *position - anchor->WorldPosition();
    // Scenes are turned into their places.
    GetTransform().SetWorldAngle(0);

    Hide();
    StartRoutine(FadeInAndOut());
    _transition = RxHelpers::WhereSelect(
        _state->IsSceneTransitionActive, [this] { World::Get().Destroy(Object()); }, true);
    return true;
}

void WorldTextPopup::LateUpdate() {
    if (!GoesAlong || !_anchor) return;
    GetTransform().SetWorldPosition(_anchor->WorldPosition() + _offset);
    // It waits with the game; beside a panel only half of it would be seen.
    Label->SetEnabled(!_state->IsScreenOpen);
}

void WorldTextPopup::Hide() {
    StopRoutines();
    _transition.Dispose();
    _whenFinished.clear();
}

std::optional<Vec3F> WorldTextPopup::FindPosition(const Transform& anchor) const {
    const Vec3F from = anchor.WorldPosition();
    for (const Vec2F direction : {anchor.Up(), anchor.Right(), -anchor.Right()}) {
        const Vec2F point = from.XY() + anchorDistance * direction;
        if (IsFree(point)) return Vec3F(point, from.Z);
    }
    return std::nullopt;
}

bool WorldTextPopup::IsFree(Vec2F point) const {
    // Zones may lie there, other texts may not.
    const auto isInTheWay = [this](const Ref<Collider>& other) {
        if (!other->IsTrigger) return true;
        const Ref<WorldTextPopup> text = other->Get<WorldTextPopup>();
        return text && text->Box == other && text != this;
    };
    return std::ranges::none_of(Physics::OverlapBox(point, Label->Bounds().Size()), isInTheWay);
}

Routine WorldTextPopup::FadeInAndOut() {
    co_yield Fade(HiddenColour, ShownColour);
    co_yield Seconds{_configuration->AmbientMessageDelay};
    co_yield Fade(ShownColour, HiddenColour);
    for (const std::function<void()>& action : std::exchange(_whenFinished, {})) action();
}

Routine WorldTextPopup::Fade(Colour from, Colour to) {
    const float duration = _configuration->AmbientMessageValueA;
    for (float elapsed = 0; elapsed < duration;) {
        elapsed = std::min(duration, elapsed + Time::Delta());
        Label->Tint = Lerp(from, to, elapsed / duration);
        co_yield NextFrame();
    }
}

}  // namespace vaylorn
