#include "ui/UiHelpers.h"

#include "content/storage/ResourceLoader.h"
#include "engine/base/Text.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

namespace {

constexpr size_t badgeIndex = 2;

Ref<Label> TextOf(const Ref<GameObject>& badge) {
    return badge ? badge->GetInChildren<Label>(true) : nullptr;
}

}  // namespace

void UiHelpers::ShowOrHide(Label& label, const std::string& text) {
    label.SetText(text);
    label.Object().SetActive(!text.empty());
}

void UiHelpers::AddClickListener(const Ref<Button>& button, std::function<void()> action) {
    if (button && action) button->Clicked().AddListener(std::move(action));
}

Ref<GameObject> UiHelpers::GetBadge(const Component& control) {
    const Transform& children = control.GetTransform();
    if (children.ChildCount() > badgeIndex) return children.Child(badgeIndex).Object();
    Log::Write({LogKind::Error, "there is no badge", control.Describe()});
    return nullptr;
}

void UiHelpers::SetBadge(const Component& control, int32_t count) {
    const Ref<GameObject> badge = GetBadge(control);
    if (!badge) return;
    badge->SetActive(count > 0);
    if (const Ref<Label> text = TextOf(badge)) text->SetText(std::to_string(std::max(count, 0)));
}

void UiHelpers::AddToBadge(const Component& control, int32_t change) {
    const Ref<Label> text = TextOf(GetBadge(control));
    const int32_t shown = text ? ParseInt(text->Text()).value_or(0) : 0;
    SetBadge(control, shown + change);
}

void UiHelpers::FitPicture(const Image& image, Axis axis) {
    constexpr float full = ResourceLoader::ReferenceWidth;
    if (!image.Sprite()) return;
    const float reach =
        ResourceLoader::ReferenceScale / full * (Along(axis, image.Sprite()->PixelArea().Size()) - full);
    image.Rect().SetOffsetMin({-reach, 0});
    image.Rect().SetOffsetMax({0, reach});
}

}  // namespace vaylorn
