#pragma once

#include "demos/scroller/CellSamples.h"

namespace vaylorn {

/// Grows with what was won, stays a while and shrinks away.
class WinPopup final : public Component {
public:
    FIELDS(Component, GrowTime, HoldTime, ShrinkTime, _text)

    float GrowTime = 0.3f;
    float HoldTime = 1.5f;
    float ShrinkTime = 0.3f;

    void Show(int32_t amount);

private:
    Routine Play();

    Ref<Label> _text;
};

/// Three looping lists of the same symbols, which are flung and snap to one.
class SlotMachineSample final : public Component, public IRecyclingScrollerDataSource {
public:
    FIELDS(Component, MinimumSpeed, MaximumSpeed, BlankSymbol, SmallWinSymbol, PrizeSymbols, Symbols,
           StartingCredits, _reels, _cell, _spinButton, _creditText, _playPanel, _gameOverPanel, _popup)
    CALLS(Component, Play, Spin)

    float MinimumSpeed = 2000;
    float MaximumSpeed = 5000;
    // Places in `Symbols`.
    int32_t BlankSymbol = 0;
    int32_t SmallWinSymbol = 1;
    /// The highest first.
    std::array<int32_t, 3> PrizeSymbols = {2, 3, 4};
    std::vector<Ref<Sprite>> Symbols;
    int32_t StartingCredits = 10;

    /// From the beginning.
    void Play();
    void Spin();
    /// For the symbols that the reels show.
    int32_t Winnings(const std::vector<int32_t>& symbols) const;

    int32_t GetItemCount(RecyclingScroller&) override { return static_cast<int32_t>(Symbols.size()); }
    float GetItemSize(RecyclingScroller&, int32_t) override;
    RecyclingCellView& GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) override;

    void Start() override;

private:
    void OnReelStopped(size_t reel, int32_t symbol);
    void SetCredits(int32_t credits);
    void SetPlaying(bool isPlaying);

    std::vector<Ref<RecyclingScroller>> _reels;
    Ref<PictureCellView> _cell;
    Ref<Button> _spinButton;
    Ref<Label> _creditText;
    Ref<GameObject> _playPanel;
    Ref<GameObject> _gameOverPanel;
    Ref<WinPopup> _popup;

    int32_t _credits = 0;
    /// A reel that is flung by hand wins nothing.
    bool _isSpinning = false;
    /// By reel.
    std::map<size_t, int32_t> _results;
};

}  // namespace vaylorn
