#include "presentation/camera/ViewportRatioTools.h"

#include "engine/base/Text.h"
#include "engine/platform/Screen.h"
#include "engine/time/Time.h"
#include "engine/ui/tools/DebugGui.h"

namespace vaylorn {

namespace {

constexpr Colour wideColour = {0.1f, 1, 0.1f, 1};
constexpr Colour narrowColour = {1, 0.1f, 0.1f, 1};
constexpr float panelWidth = 120;
constexpr float fadeSpeed = 2;
constexpr float lowestVisibility = 0.2f;

}  // namespace

void ViewportRatioToggle::Update() {
    if (Target) Target->Ratio = Lerp(Target->Ratio, TargetRatio, Time::Delta() * EaseSpeed);
    const bool isPressed =
        DebugGui::Button({20, 10, 200, 50}, ShowingWide ? "Change to 5:4" : "Change to 16:9",
                         ShowingWide ? wideColour : narrowColour);
    if (!isPressed) return;
    ShowingWide ? EaseTo({5, 4}, SpeedTo5x4) : EaseTo({16, 9}, SpeedTo16x9);
    ShowingWide = !ShowingWide;
}

void ViewportRatioToggle::EaseTo(Vec2F ratio, float speed) {
    TargetRatio = ratio;
    EaseSpeed = speed;
}

void ViewportRatioDebugPanel::Start() {
    PresetIndex = StartPreset;
    ShowOnly(GroupThree);
}

void ViewportRatioDebugPanel::Update() {
    if (!Target) return;
    const bool isNear = DebugGui::HasPointer({0, 0, panelWidth, static_cast<float>(Screen::Height())});
    const float step = fadeSpeed * Time::Delta();
    Visibility = std::clamp(Visibility + (isNear ? step : -step), lowestVisibility, 1.0f);
    const Colour tint = Lerp(FadedColour, ShownColour, Visibility);

    EditRatio(tint);
    if (DebugGui::Button({10, 105, 100, 25}, "Group 3", tint)) ShowOnly(GroupThree);
    if (DebugGui::Button({10, 140, 100, 25}, "Group 2", tint)) ShowOnly(GroupTwo);
    if (DebugGui::Button({10, 175, 100, 25}, "Group 1", tint)) ShowOnly(GroupOne);
    if (DebugGui::Button({10, 215, 100, 25}, "Group 4", tint)) ShowOnly(GroupFour);
    EditBackground(tint);
}

void ViewportRatioDebugPanel::ShowOnly(const Group& shown) {
    for (const Group* const group : {&GroupOne, &GroupTwo, &GroupThree, &GroupFour}) {
        for (const Ref<Component>& component : *group) {
            if (component) component->SetEnabled(group == &shown);
        }
    }
}

void ViewportRatioDebugPanel::StepPreset(int32_t step) {
    const auto count = static_cast<int32_t>(Presets.size());
    if (count == 0) return;
    PresetIndex = (PresetIndex + step + count) % count;
    Target->Ratio = Presets[static_cast<size_t>(PresetIndex)];
}

void ViewportRatioDebugPanel::EditRatio(Colour tint) {
    DebugGui::Label({10, 10, 100, 25}, "Ratio", {.Tint = tint});
    const auto width = ParseDouble(DebugGui::TextField({10, 35, 45, 25}, ToText(Target->Ratio.X), tint));
    const auto height = ParseDouble(DebugGui::TextField({65, 35, 45, 25}, ToText(Target->Ratio.Y), tint));
    const bool isLess = DebugGui::Button({10, 70, 45, 25}, "<", tint);
    const bool isMore = DebugGui::Button({65, 70, 45, 25}, ">", tint);
    if (isLess || isMore) {
        StepPreset(isLess ? -1 : 1);
    } else if (width && height) {
        Target->Ratio = {static_cast<float>(*width), static_cast<float>(*height)};
    }
}

void ViewportRatioDebugPanel::EditBackground(Colour tint) {
    DebugGui::Label({10, 250, 100, 25}, "Colour of the bars", {.Tint = tint});
    Colour colour = Target->BackgroundColour;
    bool isValid = true;
    float x = 10;
    for (float* const part : {&colour.R, &colour.G, &colour.B}) {
        const std::string text = *part == 0 ? "" : ToText(*part * 255);
        const std::string entry = DebugGui::TextField({x, 275, 35, 25}, text, tint);
        const std::optional<double> value = entry.empty() ? 0 : ParseDouble(entry);
        isValid = isValid && value;
        *part = Clamp01(static_cast<float>(value.value_or(0)) / 255);
        x += 35;
    }
    if (isValid) Target->BackgroundColour = colour.WithAlpha(1);
}

}  // namespace vaylorn
