#include "demos/widgets/InsetFrame.h"

#include "engine/objects/World.h"
#include "engine/ui/graphics/Mask.h"

namespace vaylorn {

namespace {

constexpr std::string_view unframedTag = "Unframed";
constexpr float partOfStep = 0.05f;

}  // namespace

void InsetFrame::Awake() {
    const Vec2F low = Rect().AnchorMin(), high = Rect().AnchorMax();
    if (low.X == high.X || low.Y == high.Y) return SetEnabled(false);
    if (_hasBackground) AddBackground();
    MoveUnframedChildren();
}

void InsetFrame::AddBackground() {
    if (!Get<Image>()) Object().Add<Image>().SetRayTarget(false);
    if (Get<Mask>()) return;
    Object().Add<Mask>();
    Get<Image>()->SetColour({0, 0, 0, 0});
}

void InsetFrame::MoveUnframedChildren() {
    std::vector<Ref<Transform>> unframed = Rect().Children();
    std::erase_if(unframed, [](const Ref<Transform>& child) { return child->Object().Tag != unframedTag; });
    if (unframed.empty()) return;
    GameObject& behind = World::Get().Create(Object().Name + " Unframed", Rect().Parent());
    _unframed = behind.Add<RectTransform>();
    _unframed->SetAnchors({0, 0}, {1, 1});
    _unframed->SetSize({0, 0});
    _unframed->SetSiblingIndex(Rect().SiblingIndex());
    for (const Ref<Transform>& child : unframed) child->SetParent(_unframed);
}

void InsetFrame::ApplyInset() {
    const float inset = InsetSteps * partOfStep;
    Rect().SetAnchors({inset, inset}, {1 - inset, 1 - inset});
}

void InsetFrame::OnDestroy() {
    if (_unframed) World::Get().Destroy(_unframed->Object());
}

}  // namespace vaylorn
