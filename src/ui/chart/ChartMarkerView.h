#pragma once

#include "chart/IGameConfiguration.h"
#include "chart/RegionChart.h"
#include "content/storage/Repositories.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/time/Tween.h"
#include "engine/ui/graphics/WorldText.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"

namespace vaylorn {

class ChartOverlayView;
class ChartPresenter;
class ChartView;
class ITradeRules;

/// A mark on the chart: a sign with a name, or a name alone. It keeps its size on the screen, and a harbour
/// tells whoever points at it what can be had there.
class ChartMarkerView final : public Component {
public:
    /// After the view has zoomed.
    static constexpr int UpdateOrder = 10;
    FIELDS(Component, _hitBox, _labelText, _zoomLabelText, _labelObject, _iconObject, _iconRenderer,
           _nameText, _hintObject, _nameForm, _descriptionForm, _sectionForm, _itemForm, _stateSprites)

    /// `isRevealed`: it shows what it is before the place was found, unless `usesDiscoveryIcon`.
    void Setup(Shared<ChartCellRef> discovery, const ChartMarker& entry, ChartView& view,
               ChartPresenter& presenter, bool isRevealed, bool usesDiscoveryIcon);
    const ChartMarker& Entry() const { return _entry; }
    bool HasTooltip() const;

    void Refresh();
    // These show with the next `Refresh`.
    void MarkDiscovered();
    void SetState(int32_t stateCode) { _entry.StateCode = stateCode; }

    bool ContainsPoint(Vec2F point) const;
    /// The player points at it.
    void Select();
    void ShowTooltip();
    void HideTooltip();

    void Update() override;
    void OnDestroy() override;

private:
    Ref<Sprite> SpriteOf(int32_t stateCode) const;
    std::string ComposeTooltip() const;
    /// The names of what a captain needs most, as far as this one can buy it here.
    std::vector<std::string> Services() const;
    std::string Sentence(const std::string& heading, const std::vector<std::string>& items) const;
    void MoveTooltip() const;
    void FadeZoomLabel(bool isShown);

    Vec2F _hitBox;
    Ref<WorldText> _labelText;
    Ref<WorldText> _zoomLabelText;
    Ref<GameObject> _labelObject;
    Ref<GameObject> _iconObject;
    Ref<SpriteRenderer> _iconRenderer;
    /// Below the sign of a place that was found.
    Ref<WorldText> _nameText;
    /// On harbours, until the player has pointed at one; may be missing.
    Ref<GameObject> _hintObject;
    // The tags around the parts of the tooltip, which stand in place of "{}".
    std::string _nameForm = "{}";
    std::string _descriptionForm = "{}";
    std::string _sectionForm = "{}";
    std::string _itemForm = "{}";
    std::map<int32_t, Ref<Sprite>> _stateSprites;

    Service<ICharacterProvider> _characters{this};
    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _state{this};
    Service<IStoryContextRepository> _contexts{this};
    Service<ITradeRules> _trade{this};
    Service<IKnownQualities> _known{this};
    Ref<ChartView> _view;
    Ref<ChartPresenter> _presenter;
    Ref<ChartOverlayView> _tooltip;
    Shared<ChartCellRef> _discovery;
    ChartMarker _entry;
    Tween::Handle _fade;
    bool _isZoomLabelShown = true;
    bool _isRevealed = false;
    bool _usesDiscoveryIcon = false;
};

}  // namespace vaylorn
