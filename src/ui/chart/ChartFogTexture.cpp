#include "ui/chart/ChartFogTexture.h"

#include "engine/time/Tween.h"

namespace vaylorn {

namespace {

/// What the rest of the drawing lies on: it comes first and goes last.
constexpr std::string_view anchorName = "Sea";
/// The part of a fade after which a tenth of the way is left, and the next one may begin.
constexpr float nearlyFaded = 0.7f;
/// More is no chart that the game has stored.
constexpr int32_t mostFogCells = 1024;

// The picture is smoothed, which softens the edge of the fog; clear cells that were black would darken it.
constexpr Colour fogged = {1, 1, 1, 1};
constexpr Colour lifted = {1, 1, 1, 0};

Colour& FadingTint(Renderer& renderer) { return renderer.Overrides.Colours[SurfaceValues::Tint]; }

}  // namespace

void ChartFogTexture::Setup(const Shared<RegionChart>& chart, const RegionData& region, float scale,
                            bool force) {
    _isListed = force || region.IsShown;
    _titleText->Text = region.Title;
    _subtitleText->Text = region.Subtitle;
    SetFog(chart, region, scale);
    ShowLabels(false, 0);
}

void ChartFogTexture::SetFog(const Shared<RegionChart>& chart, const RegionData& region, float scale) {
    _chart = chart;
    _chartScale = scale;
    const int32_t side = std::clamp(chart->GridSize, 1, mostFogCells);
    if (side != chart->GridSize || chart->FogCells.Count() != static_cast<size_t>(side * side))
        Log::Warning("the fog that was stored of " + chart->Key + " doesn't fit its chart");
    _cellSize = scale * 2 * static_cast<float>(region.Radius) / static_cast<float>(side);
    _fog = std::make_unique<Texture>(side, side);
    _fogSprite.Texture = *_fog;
    _fogRenderer->Sprite = _fogSprite;
    _fogRenderer->GetTransform().Scale = {_cellSize, _cellSize, 1};
    Paint();
}

void ChartFogTexture::Paint() {
    const List<int32_t>& cells = _chart->FogCells;
    size_t index = 0;
    for (int32_t y = 0; y < _fog->Height(); ++y) {
        for (int32_t x = 0; x < _fog->Width(); ++x, ++index) {
            _fog->SetPixel(x, y, index < cells.Count() && !cells[index] ? lifted : fogged);
        }
    }
    _fog->Apply();
}

void ChartFogTexture::PaintAt(Vec2F position) {
    const int32_t side = _fog->Width();
    const Vec2F cell = (position * _chartScale - GetTransform().Position.XY()) / _cellSize +
                       Vec2F::One * static_cast<float>(side / 2);
    const int32_t column = std::clamp(TruncateToInt(cell.X), -2, side + 1);
    const int32_t row = std::clamp(TruncateToInt(cell.Y), -2, side + 1);
    for (int32_t y = std::max(row - 1, 0); y <= std::min(row + 1, side - 1); ++y) {
        for (int32_t x = std::max(column - 1, 0); x <= std::min(column + 1, side - 1); ++x) {
            const auto index = static_cast<size_t>(side * y + x);
            if (index >= _chart->FogCells.Count() || !_chart->FogCells[index]) continue;
            _chart->FogCells[index] = false;
            _fog->SetPixel(x, y, lifted);
            _fog->Apply(y, 1);
        }
    }
}

void ChartFogTexture::ShowLabels(bool showLabels, float seconds) {
    std::vector<Ref<Renderer>> anchor, drawing, texts;
    for (const Ref<Renderer>& renderer : _detailGroup->GetAllInChildren<Renderer>(true)) {
        const bool isText = bool(renderer->Get<WorldText>());
        (isText ? texts : renderer->Object().Name == anchorName ? anchor : drawing).push_back(renderer);
    }
    const float alpha = showLabels ? 0 : 1;
    const float later = seconds * nearlyFaded;
    Fade(showLabels ? drawing : anchor, alpha, 0, seconds);
    Fade(showLabels ? anchor : drawing, alpha, later, seconds);
    Fade(texts, alpha, later, seconds);
    Fade(_labelGroup->GetAllInChildren<Renderer>(true), 1 - alpha, later, seconds);
}

void ChartFogTexture::Fade(const std::vector<Ref<Renderer>>& renderers, float alpha, float delay,
                           float seconds) {
    for (const Ref<Renderer>& renderer : renderers) {
        const auto get = [renderer] { return FadingTint(*renderer).A; };
        const auto set = [renderer](float value) { FadingTint(*renderer).A = value; };
        if (seconds <= 0) {
            set(alpha);
        } else {
            Tween::Wait(delay)
                .Append(Tween::To<float>(get, set, alpha, seconds))
                .Play(*renderer, ClockKind::Real);
        }
    }
}

}  // namespace vaylorn
