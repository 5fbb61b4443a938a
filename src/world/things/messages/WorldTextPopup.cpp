#include "world/things/messages/WorldTextPopup.h"

#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "engine/reactive/RxHelpers.h"
#include "world/WorldLabels.h"

namespace vaylorn {

namespace {

constexpr float anchorDistance = 300;
/// To the left or right, with room for a vessel that lies across the screen, or else for what stands beside
/// her.
constexpr std::array levelDistances = {-380.0f, 380.0f, -470.0f, 470.0f};
// So far above and below the vessel no instrument, hint or prompt covers the sea.
constexpr float clearAbove = 340;
constexpr float clearBelow = 130;
/// Between two texts, which would be read as one, as their shadows run together.
constexpr Vec2F textGap = {70, 48};
/// The shadow's edges are soft, so it is larger than the text: by a part, and by a margin.
constexpr Vec2F shadowSpread = {1.25f, 1.55f};
constexpr float shadowMargin = 24;
constexpr float shadowDarkness = 0.78f;
/// How often, in seconds, a text looks for others on its way, and how fast it makes room for them.
constexpr double lookPause = 0.25;
constexpr float steppingSpeed = 1200;

}  // namespace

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
    // Before it is shown, the box may be the area in which the text waits for the vessel.
    if (const Ref<ColliderTextSizeScaler> scaler = Label->Get<ColliderTextSizeScaler>())
        scaler->Collider = Box;
    GetTransform().SetWorldPosition(*position);
    _anchor = anchor;
    _offset = _wantedOffset = *position - anchor->WorldPosition();
    // Scenes are turned into their places.
    GetTransform().SetWorldAngle(0);

    Hide();
    StartRoutine(FadeInAndOut());
    _transition = RxHelpers::WhereSelect(
        _state->IsSceneTransitionActive, [this] { World::Get().Destroy(Object()); }, true);
    return true;
}

void WorldTextPopup::LateUpdate() {
    if (GoesAlong && _anchor) {
        StepAside();
        GetTransform().SetWorldPosition(_anchor->WorldPosition() + _offset);
        // It waits with the game; beside a panel only half of it would be seen.
        Label->SetEnabled(!_state->IsScreenOpen);
    }
    if (Shadow) FitShadow();
}

void WorldTextPopup::StepAside() {
    const Vec3F from = _anchor->WorldPosition();
    if (Time::Now() >= _nextLook) {
        _nextLook = Time::Now() + lookPause;
        if (MeetsText((from + _wantedOffset).XY()))
            _wantedOffset = FindPosition(*_anchor).value_or(from + _wantedOffset) - from;
    }
    const Vec2F offset = MoveTowards(_offset.XY(), _wantedOffset.XY(), steppingSpeed * Time::Delta());
    _offset = Vec3F(offset, _wantedOffset.Z);
    // The others keep off the place to which it goes, or two that meet would go to the same one.
    if (Box) Box->Offset = (_wantedOffset - _offset).XY();
}

void WorldTextPopup::FitShadow() const {
    Shadow->Tint.A = Label->IsEnabled() ? Label->Tint.A * shadowDarkness : 0;
    const Vec2F text = Label->TextBounds().Size();
    const Vec2F picture = Shadow->Sprite->Bounds().Size();
    Shadow->GetTransform().Scale = {(text.X * shadowSpread.X + shadowMargin) / picture.X,
                                    (text.Y * shadowSpread.Y + shadowMargin) / picture.Y, 1};
}

void WorldTextPopup::Hide() {
    StopRoutines();
    _transition.Dispose();
    _whenFinished.clear();
    _holds = nullptr;
}

std::optional<Vec3F> WorldTextPopup::FindPosition(const Transform& anchor) const {
    const Vec3F from = anchor.WorldPosition();
    const float halfHeight = Label->TextBounds().Size().Y / 2;
    std::optional<Vec3F> amongInstruments;
    // Ahead only when there is no room beside the anchor: that is where a captain looks.
    for (const Vec2F direction : {anchor.Right(), -anchor.Right(), anchor.Up()}) {
        Vec2F offset = anchorDistance * direction;
        offset.Y = std::min(offset.Y, clearAbove - halfHeight);
        if (!IsFree(from.XY() + offset)) continue;
        const Vec3F place(from.XY() + offset, from.Z);
        if (halfHeight - offset.Y <= clearBelow) return place;
        if (!amongInstruments) amongInstruments = place;
    }
    if (!amongInstruments) return std::nullopt;
    // Level with the vessel it can be read, whichever way she heads.
    for (const float distance : levelDistances) {
        const Vec2F point = from.XY() + Vec2F{distance, 0};
        if (IsFree(point)) return Vec3F(point, from.Z);
    }
    return amongInstruments;
}

bool WorldTextPopup::IsFree(Vec2F point) const {
    // Zones may lie there. Solid things may not, and other texts not even close by.
    const auto isSolid = [](const Ref<Collider>& other) { return !other->IsTrigger; };
    return std::ranges::none_of(Physics::OverlapBox(point, Label->Bounds().Size()), isSolid) &&
           !MeetsText(point);
}

bool WorldTextPopup::MeetsText(Vec2F point) const {
    // One that is not shown yet has a box of another size, which waits for the vessel. One that is shown
    // while the clock stands still can't be seen yet, but will be.
    const auto isText = [this](const Ref<Collider>& other) {
        const Ref<WorldText> text = other->Get<WorldText>();
        const Ref<WorldTextPopup> popup = other->Get<WorldTextPopup>();
        return text && text != Label && (text->Tint.A > 0 || (popup && popup->_anchor));
    };
    return std::ranges::any_of(Physics::OverlapBox(point, Label->Bounds().Size() + 2 * textGap), isText);
}

Routine WorldTextPopup::FadeInAndOut() {
    co_yield Fade(HiddenColour, ShownColour);
    const double end = Time::Now() + _configuration->PopupHoldTime;
    co_yield Until{[this, end] { return Time::Now() >= end || (_holds && !_holds()); }};
    // Under a screen nobody sees it go, and behind that it would still be there.
    if (Label->IsEnabled()) co_yield Fade(ShownColour, HiddenColour);
    Label->Tint = HiddenColour;
    for (const std::function<void()>& action : std::exchange(_whenFinished, {})) action();
}

Routine WorldTextPopup::Fade(Colour from, Colour to) {
    const float duration = _configuration->PopupFadeTime;
    for (float elapsed = 0; elapsed < duration;) {
        elapsed = std::min(duration, elapsed + Time::Delta());
        Label->Tint = Lerp(from, to, elapsed / duration);
        co_yield NextFrame();
    }
}

}  // namespace vaylorn
