#pragma once

#include "state/IGameSettings.h"
#include "state/IGameState.h"
#include "ui/ButtonPromptBar.h"
#include "ui/UiViewBase.h"
#include "ui/hud/hints/DialogLineView.h"
#include "ui/scrolling/RecyclingScroller.h"
#include "world/hints/ITutorialTriggers.h"

namespace vaylorn {

/// The hints for players with a gamepad. A new one shows at once; the quick menu makes room for all of them,
/// newest first, and then the left stick scrolls them. Runs on real time.
class DialogPanelView final : public UiViewBase, public IRecyclingScrollerDataSource {
public:
    FIELDS(UiViewBase, _preview, _prompts, _list, _scroller, _line, _group, _besideRightPanel,
           AnimationDuration, AnimationCurve, Width, CollapsedHeight, ExpandedHeight, StickDeadZone,
           StickScrollSpeed)

    float AnimationDuration = 0.4f;
    Curve AnimationCurve = Curve::EaseInOut();
    float Width = 530;
    /// Follows the newest hint.
    float CollapsedHeight = 130;
    float ExpandedHeight = 850;
    float StickDeadZone = 0.25f;
    /// Units a second with the stick all the way.
    float StickScrollSpeed = 900;

    /// Until the quick menu closes, it stays where the player has scrolled it to.
    void ShowFullList();
    void Hide();

    int32_t GetItemCount(RecyclingScroller&) override { return static_cast<int32_t>(_rows.size()); }
    float GetItemSize(RecyclingScroller&, int32_t itemIndex) override;
    RecyclingCellView& GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) override;

    void Awake() override;
    void Update() override;

private:
    struct DialogRow {
        Shared<Tutorial> Hint;
        /// 0 until it is measured.
        float Size = 0;
    };

    void ShowLatest(const Tutorial& hint);
    void FitPreview();
    void KeepOffPanels();
    void OnQuickMenu(bool isOpen);
    void PopulateRows();
    void SetHeight(float height);
    void Grow();
    void Scroll();

    Ref<HintRowView> _preview;
    Ref<ButtonPromptBar> _prompts;
    Ref<GameObject> _list;
    Ref<RecyclingScroller> _scroller;
    /// The prefab of the list's cells.
    Ref<DialogLineView> _line;
    Ref<CanvasGroup> _group;
    /// Where that panel begins, as a part of the screen's width.
    float _besideRightPanel = 1;

    Service<ITutorialTriggers> _tutorials{this};
    Service<IGameState> _state{this};
    Service<IGameSettings> _settings{this};
    std::vector<DialogRow> _rows;
    bool _isMeasuring = false;
    /// All hints were listed since the quick menu opened.
    bool _isExpanded = false;
    /// The part of the animation that has passed.
    std::optional<float> _growth;
};

}  // namespace vaylorn
