#include "engine/ui/Interface.h"

#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "engine/objects/RegisterComponents.h"
#include "engine/objects/World.h"
#include "engine/text/Font.h"
#include "engine/time/FrameLoop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/WorldCanvas.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Mask.h"
#include "engine/ui/graphics/RawImage.h"
#include "engine/ui/graphics/WorldText.h"
#include "engine/ui/layout/Fitters.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LinearLayout.h"

namespace vaylorn {

namespace {

std::optional<Vec2F> MiddleOf(const RectTransform& rect) {
    const Ref<Canvas> canvas = rect.Object().GetInParents<Canvas>();
    if (!canvas) return std::nullopt;
    return canvas->ToScreenPoint(rect.ToWorld().Apply(rect.Rect().Center()));
}

/// The middle of the first active object whose path ends like that.
Ref<RectTransform> FindObject(const std::string& path) {
    for (const Ref<RectTransform>& rect : World::Get().FindAll<RectTransform>()) {
        if (rect->Object().PathEndsWith(path) && MiddleOf(*rect)) return rect;
    }
    return nullptr;
}

/// The pointer doesn't meet what a mask hides.
bool IsScrolledAway(const RectTransform& rect) {
    const Vec2F middle = rect.ToWorld().Apply(rect.Rect().Center());
    for (Ref<Transform> outer = rect.Parent(); outer; outer = outer->Parent()) {
        const Ref<Mask> mask = outer->Object().Get<Mask>();
        if (!mask) continue;
        const Affine2F toWorld = mask->Rect().ToWorld();
        const RectF window = mask->Rect().Rect();
        const RectF shown = RectF::FromCorners(toWorld.Apply({window.X, window.Y}),
                                               toWorld.Apply({window.XMax(), window.YMax()}));
        if (!shown.Contains(middle)) return true;
    }
    return false;
}

/// Without its tags; empty while it is faded out.
std::string ShownText(const Label& label) {
    if (!label.IsEnabled() || CanvasGroup::IsFadedOut(label.Object())) return {};
    std::u32string letters;
    for (const TextCharacter& character : label.Characters()) letters += character.Letter;
    return ToUtf8(letters);
}

Ref<RectTransform> FindText(const std::string& text) {
    for (const Ref<Label>& label : World::Get().FindAll<Label>()) {
        if (ShownText(*label) == text) return label->Get<RectTransform>();
    }
    return nullptr;
}

std::optional<Vec2F> FindOnScreen(const std::string& name) {
    Ref<RectTransform> found = FindObject(name);
    if (!found) found = FindText(name);
    if (!found) return std::nullopt;
    if (IsScrolledAway(*found))
        throw GameError("\"" + name + "\" is scrolled out of sight; `seek` or `scroll` brings it back");
    return MiddleOf(*found);
}

bool IsWritten(const std::string& words) {
    const auto hasThem = [&](const std::string& text) { return text.find(words) != std::string::npos; };
    // Recorded games ask in every frame: a walk through the world would take half their time.
    return std::ranges::any_of(Instance<Label>::All(),
                               [&](const Label* label) {
                                   return label->IsActiveAndEnabled() && hasThem(ShownText(*label));
                               }) ||
           std::ranges::any_of(Instance<Renderer>::All(), [&](const Renderer* renderer) {
               const auto* const text = dynamic_cast<const WorldText*>(renderer);
               return text && text->Object().IsActive() && hasThem(text->Text);
           });
}

/// By its own name, or by a text on it.
bool IsSelected(const std::string& name) {
    const Ref<GameObject> selected = EventSystem::Get().Selected();
    if (!selected) return false;
    return selected->PathEndsWith(name) ||
           std::ranges::any_of(selected->GetAllInChildren<Label>(),
                               [&](const Ref<Label>& label) { return ShownText(*label) == name; });
}

}  // namespace

std::vector<std::string> ReadScreen() {
    std::vector<std::pair<Vec2F, std::string>> found;
    const auto add = [&](const InterfaceComponent& component, const std::string& text) {
        const std::optional<Vec2F> middle = MiddleOf(component.Rect());
        if (!IsBlank(text) && middle) found.emplace_back(*middle, text);
    };
    for (const Ref<Label>& label : World::Get().FindAll<Label>()) add(*label, ShownText(*label));
    for (const Ref<Image>& image : World::Get().FindAll<Image>()) {
        const Ref<Texture> picture = image->Sprite() ? image->Sprite()->Texture : nullptr;
        if (picture && image->IsEnabled() && !CanvasGroup::IsFadedOut(image->Object()))
            add(*image, picture->Path());
    }
    std::ranges::stable_sort(found, {}, [](const auto& one) {
        return std::tuple(-std::round(one.first.Y), std::round(one.first.X), one.second);
    });
    std::vector<std::string> lines;
    for (auto& [place, text] : found) lines.push_back(std::move(text));
    return lines;
}

void RegisterInterfaceTypes() {
    RegisterFonts();
    RegisterComponents<RectTransform, Canvas, CanvasGroup, WorldCanvas>();
    RegisterComponents<VerticalLayout, HorizontalLayout, GridLayout, LayoutElement, ContentSizeFitter,
                       AspectRatioFitter>();
    RegisterComponents<Image, RawImage, Label, Mask, WorldText>();
    RegisterComponents<Selectable, Button, Toggle, Slider, Scrollbar, Dropdown, InputField, ScrollView>();

    EventSystem::Get().SetInput(&Input::ForInterface());
    InputScript::SetFinder(FindOnScreen);
    InputScript::AddCondition("object", [](const std::string& path) { return bool(FindObject(path)); });
    InputScript::AddCondition("selected", IsSelected);
    InputScript::AddCondition("text", IsWritten);
    static const Subscription events =
        FrameLoop::Get().During(FramePhase::InterfaceEvents).Subscribe([] { EventSystem::Get().RunFrame(); });
    static const Subscription layout = FrameLoop::Get().During(FramePhase::Layout).Subscribe([] {
        Layout::Update();
        EventSystem::Get().EndFrame();
    });
}

}  // namespace vaylorn
