#include "engine/ui/tools/DebugGui.h"

#include <optional>

#include "engine/base/Text.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Mouse.h"
#include "engine/platform/Screen.h"
#include "engine/render/Painter.h"
#include "engine/render/Quad.h"
#include "engine/text/TextLayout.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

constexpr int32_t aboveAll = std::numeric_limits<int32_t>::max();
constexpr float boxShade = 0.25f;
constexpr float boxAlpha = 0.8f;

/// What was asked for in the present frame.
class Sheet final : public Tracked, public Overlay {
public:
    struct Item {
        RectF Area;
        std::string Text;
        DebugStyle Style;
        std::optional<Colour> Box;
    };

    static Sheet& Get() {
        static Sheet& sheet = *new Sheet;
        return sheet;
    }

    void Add(Item item) {
        if (std::exchange(_frame, Time::Frame()) != Time::Frame()) _items.clear();
        if (_items.empty()) AddOverlay(Ref<Sheet>(*this));
        _items.push_back(std::move(item));
    }

    int32_t OverlayOrder() const override { return aboveAll; }
    void DrawOverlay(Painter& painter) override {
        if (_frame != Time::Frame()) return;
        for (const Item& item : _items) {
            const float top = painter.TargetSize().Y - item.Area.Y;
            if (item.Box) {
                painter.DrawRect({item.Area.X, top - item.Area.Height, item.Area.Width, item.Area.Height},
                                 *item.Box);
            }
            TextFormat format;
            format.FontSize = item.Style.FontSize;
            format.IsBold = item.Style.IsBold;
            format.Alignment = item.Style.Alignment;
            format.Wraps = format.HasMarkup = false;
            TextLayout layout;
            layout.SetText(item.Text, format);
            layout.Arrange(item.Area.Size());
            layout.Draw(Affine2F::From({item.Area.X, top}, 0, Vec2F::One), painter.PixelSize(),
                        item.Style.Tint, [&](const GlyphQuad& glyph) {
                            std::array<Vertex, 4> corners = QuadCorners({}, glyph.Part, glyph.Tint);
                            for (size_t i = 0; i < 4; ++i) corners[i].Position = glyph.Corners[i];
                            painter.DrawTriangles(glyph.Page, corners, QuadTriangles);
                        });
        }
    }

private:
    std::vector<Item> _items;
    int64_t _frame = -1;
};

/// The text field that the player writes in.
struct Edit {
    RectF Field;
    std::string Text;
};
std::optional<Edit> edit;

void TakeStrokes(std::string& text) {
    for (const KeyStroke& stroke : Keyboard::Strokes()) {
        text += stroke.Text;
        if (stroke.Key != Key::Backspace || text.empty()) continue;
        std::u32string letters = ToCodePoints(text);
        letters.pop_back();
        text = ToUtf8(letters);
    }
}

void AddBox(const RectF& area, std::string_view text, Colour tint, Align alignment) {
    const Colour box = {tint.R * boxShade, tint.G * boxShade, tint.B * boxShade, tint.A * boxAlpha};
    DebugStyle style;
    style.Tint = tint;
    style.Alignment = alignment;
    Sheet::Get().Add({area, std::string(text), style, box});
}

}  // namespace

void DebugGui::Label(const RectF& area, std::string_view text, const DebugStyle& style) {
    if (!text.empty()) Sheet::Get().Add({area, std::string(text), style, std::nullopt});
}

bool DebugGui::Button(const RectF& area, std::string_view text, Colour tint) {
    AddBox(area, text, tint, Align::Center);
    return Mouse::WentDown(MouseButton::Left) && HasPointer(area);
}

std::string DebugGui::TextField(const RectF& area, const std::string& text, Colour tint) {
    if (Mouse::WentDown(MouseButton::Left)) {
        if (HasPointer(area)) {
            edit = Edit{area, text};
        } else if (edit && edit->Field == area) {
            edit.reset();
        }
    }
    const bool isEdited = edit && edit->Field == area;
    if (isEdited) TakeStrokes(edit->Text);
    const std::string& shown = isEdited ? edit->Text : text;
    AddBox(area, isEdited ? shown + "|" : shown, tint, Align::Left);
    return shown;
}

bool DebugGui::HasPointer(const RectF& area) {
    const Vec2F pointer = Mouse::Position();
    return area.Contains({pointer.X, static_cast<float>(Screen::Height()) - pointer.Y});
}

}  // namespace vaylorn
