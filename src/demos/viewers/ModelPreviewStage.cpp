#include "demos/viewers/ModelPreviewStage.h"

#include "engine/objects/Orientation.h"
#include "engine/objects/World.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

namespace {

constexpr float firstKindHeight = 1.8f;
constexpr float greatestHeight = 3.3f;
constexpr float autoDegreesPerFrame = 0.6f;
constexpr float pixelsPerDragUnit = 10;

}  // namespace

void ModelPreviewStage::SetKind(int32_t kind) {
    const GameObject& model = *Models.at(static_cast<size_t>(kind));
    World::Get().Destroy(_instance);
    _kind = kind;
    _instance = World::Get().Instantiate(model);
    if (kind == 0) _instance->GetTransform().SetWorldPosition({0, firstKindHeight});
    if (!ColourWheel) return;
    const Ref<ModelLights> lights = _instance->Get<ModelLights>();
    ColourWheel->Lights = lights ? lights->Lights : std::vector<Ref<Light>>();
    ColourWheel->ApplyColour();
    ColourWheel->ApplyIntensity();
}

void ModelPreviewStage::Update() {
    if (!_instance) return;
    if (PointerHoverHelper::TryBeginWorldDrag(MouseButton::Middle, _drag))
        Drag(Mouse::Movement() / pixelsPerDragUnit);
    if (_isAutoRotating) GoRound();
}

void ModelPreviewStage::Drag(Vec2F way) const {
    Orientation& orientation = Orientation::Of(*_instance);
    orientation.TurnOutsideBy(Turn3F::About({0, 1, 0}, way.X * RotationSpeed));
    Vec3F position = _instance->GetTransform().WorldPosition();
    if (_kind == 0) {
        orientation.TurnBy(Turn3F::About({-1, 0, 0}, way.Y * RotationSpeed));
    } else {
        position.Y += way.Y * LiftSpeed;
    }
    position.Y = std::clamp(position.Y, 0.0f, greatestHeight);
    _instance->GetTransform().SetWorldPosition(position);
}

void ModelPreviewStage::GoRound() const {
    const Turn3F step = Turn3F::About({0, 1, 0}, autoDegreesPerFrame);
    const Vec3F centre = GetTransform().WorldPosition();
    Transform& place = _instance->GetTransform();
    place.SetWorldPosition(centre + step.Apply(place.WorldPosition() - centre));
    Orientation::Of(*_instance).TurnOutsideBy(step);
}

void ListEntryNameLabel::Start() {
    Label& label = *Get<Label>();
    const Ref<NamedEntryList> list = GetTransform().Parent()->Parent()->Get<NamedEntryList>();
    if (!list) return;
    if (Index < 0 || Index >= std::ssize(list->Names))
        throw IndexOutOfRange("the list has no name " + std::to_string(Index));
    label.SetText(list->Names[static_cast<size_t>(Index)]);
}

}  // namespace vaylorn
