#include "ui/Theme.h"

#include "engine/assets/AssetReader.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/LinearLayout.h"

namespace vaylorn {

const Theme& Theme::Get() { return *Assets::Load<Theme>("data/Theme"); }

void Theme::Read(AssetReader& reader) {
    Asset::Read(reader);
    for (const auto& [name, style] : Styles) {
        if (style.Colour.empty() || Colours.contains(style.Colour)) continue;
        throw DataError("the style " + name + " names an unknown colour, " + style.Colour);
    }
}

void Themed::Awake() {
    const Theme& theme = Theme::Get();
    const auto found = theme.Styles.find(Style);
    if (found == theme.Styles.end()) throw DataError("the theme has no style \"" + Style + "\"");
    const ThemeStyle& style = found->second;

    if (const Ref<Label> label = Get<Label>()) {
        TextFormat format = label->Format();
        format.FontSize = style.TextSize.value_or(format.FontSize);
        format.LineSpacing = style.LineSpacing.value_or(format.LineSpacing);
        if (style.Font) format.Font = style.Font;
        format.IsBold = style.IsBold;
        label->SetFormat(format);
    }
    const Ref<Graphic> graphic = Get<Graphic>();
    if (graphic && !style.Colour.empty()) graphic->SetColour(theme.Colours.at(style.Colour));
    const Ref<Selectable> control = Get<Selectable>();
    if (control && style.States) control->SetColours(*style.States);
    if (const Ref<LinearLayout> group = Get<LinearLayout>()) {
        if (style.Spacing) group->SetSpacing(*style.Spacing);
        if (style.Padding) group->SetPadding(*style.Padding);
    }
}

}  // namespace vaylorn
