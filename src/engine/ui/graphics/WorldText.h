#pragma once

#include "engine/render/Renderer.h"
#include "engine/text/TextLayout.h"

namespace vaylorn {

/// A text in the world, where cameras show it among other things.
class WorldText final : public Renderer {
public:
    FIELDS(Renderer, Text, Tint, Room, Format.Font, Format.FontSize, Format.IsBold, Format.IsItalic,
           Format.Alignment, Format.Wraps, Format.Overflow, Format.AutoSize, Format.SmallestSize,
           Format.LineSpacing, Format.HasMarkup)

    WorldText();

    std::string Text;
    Colour Tint;
    /// Around the object's position: lines break at its edges. A text without a room is as wide as it needs.
    Vec2F Room;
    TextFormat Format;

    /// Around the letters, in the object's own space; right at once after every change.
    RectF TextBounds() const;
    RectF Bounds() const override;
    void Draw(Painter& painter) override;

private:
    /// The letters' places, from the upper left corner of the room.
    TextLayout& Arranged() const;
    Vec2F Corner() const { return {-Room.X / 2, Room.Y / 2}; }

    mutable TextLayout _layout;
    mutable std::string _knownText;
    mutable TextFormat _knownFormat;
    mutable Vec2F _knownRoom = {-1, -1};
};

}  // namespace vaylorn
