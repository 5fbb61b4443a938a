#pragma once

#include "chart/RegionChart.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/graphics/WorldText.h"

namespace vaylorn {

/// One region's sheet of the chart: blank paper wherever the vessel has not been, over all that is drawn
/// there. The drawing can give way to the region's name.
class ChartFogTexture final : public Component {
public:
    FIELDS(Component, _detailGroup, _labelGroup, _titleText, _subtitleText, _fogRenderer)

    /// `scale` leads from the world to the chart. `force` lists a region that is not shown otherwise.
    void Setup(const Shared<RegionChart>& chart, const RegionData& region, float scale, bool force);
    /// The fog alone.
    void SetFog(const Shared<RegionChart>& chart, const RegionData& region, float scale);
    bool IsListed() const { return _isListed; }
    /// For all that is drawn on the sheet.
    Transform& ContentRoot() const { return _detailGroup->GetTransform(); }

    void Paint();
    /// Lifts the fog from the three by three cells there, for good. In units of the world, from the middle of
    /// the whole chart.
    void PaintAt(Vec2F position);

    /// The name instead of the drawing, or back; on real time.
    void ShowLabels(bool showLabels, float seconds);

private:
    void Fade(const std::vector<Ref<Renderer>>& renderers, float alpha, float delay, float seconds);

    Ref<GameObject> _detailGroup;
    Ref<GameObject> _labelGroup;
    Ref<WorldText> _titleText;
    Ref<WorldText> _subtitleText;
    Ref<SpriteRenderer> _fogRenderer;

    Shared<RegionChart> _chart;
    std::unique_ptr<Texture> _fog;
    Sprite _fogSprite;
    float _chartScale = 1;
    /// Units of the chart to a cell of fog.
    float _cellSize = 1;
    bool _isListed = false;
};

}  // namespace vaylorn
