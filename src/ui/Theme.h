#pragma once

#include "engine/base/Alignment.h"
#include "engine/text/Font.h"
#include "engine/ui/controls/Selectable.h"

namespace vaylorn {

/// How all things of one kind look. What it leaves out stays as the prefab has it.
class ThemeStyle final : public Described {
public:
    FIELDS(Described, Colour, Font, TextSize, LineSpacing, IsBold, States, Spacing, Padding)

    /// One of the theme's colours.
    std::string Colour;
    Ref<vaylorn::Font> Font;
    /// Of a screen that is 1080 units high.
    std::optional<float> TextSize;
    std::optional<float> LineSpacing;
    bool IsBold = false;
    /// Of controls.
    std::optional<StateColours> States;
    // Of groups.
    std::optional<float> Spacing;
    std::optional<vaylorn::Padding> Padding;
};

/// The look of the whole interface: data/Theme.
class Theme final : public Asset {
public:
    FIELDS(Asset, Colours, Styles)

    static const Theme& Get();

    std::map<std::string, Colour> Colours;
    std::map<std::string, ThemeStyle> Styles;

    /// Throws `DataError` when a style names a colour that the theme lacks.
    void Read(AssetReader& reader) override;
};

/// Gives the texts, pictures, controls and groups of its object the look of one style.
class Themed final : public Component {
public:
    FIELDS(Component, Style)

    std::string Style;

    void Awake() override;
};

}  // namespace vaylorn
