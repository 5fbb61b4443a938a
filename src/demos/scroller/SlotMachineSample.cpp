#include "demos/scroller/SlotMachineSample.h"

#include "engine/base/Random.h"

namespace vaylorn {

namespace {

constexpr float symbolSize = 150;
/// For three of a kind, by `PrizeSymbols`.
constexpr int32_t prizes[] = {1000, 150, 70};
constexpr int32_t threeSmallWins = 40;
constexpr int32_t threeOthers = 20;
constexpr int32_t oneSmallWin = 3;

}  // namespace

void WinPopup::Show(int32_t amount) {
    _text->SetText("You win " + std::to_string(amount));
    StopRoutines();
    StartRoutine(Play());
}

Routine WinPopup::Play() {
    const auto scale = [this](float size) { GetTransform().Scale = {size, size, 1}; };
    for (float left = GrowTime; left > 0; left -= Time::Delta()) {
        scale(1 - left / GrowTime);
        co_yield NextFrame();
    }
    scale(1);
    co_yield Seconds{HoldTime};
    for (float left = ShrinkTime; left > 0; left -= Time::Delta()) {
        scale(left / ShrinkTime);
        co_yield NextFrame();
    }
    scale(0);
}

void SlotMachineSample::Start() {
    for (size_t i = 0; i < _reels.size(); ++i) {
        _reels[i]->SetDataSource(*this);
        _reels[i]->Snapped.Subscribe(
            *this, [this, i](const SnappedCell& cell) { OnReelStopped(i, cell.ItemIndex); });
    }
    Play();
}

float SlotMachineSample::GetItemSize(RecyclingScroller&, int32_t) { return symbolSize; }

RecyclingCellView& SlotMachineSample::GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) {
    PictureCellView& cell = scroller.ObtainCellView(_cell);
    cell.SetData(Symbols.at(static_cast<size_t>(itemIndex)));
    return cell;
}

void SlotMachineSample::Play() {
    for (const Ref<RecyclingScroller>& reel : _reels) reel->SnapEnabled = true;
    SetCredits(StartingCredits);
    SetPlaying(true);
}

void SlotMachineSample::Spin() {
    _results.clear();
    _isSpinning = true;
    SetCredits(_credits - 1);
    _spinButton->SetInteractable(false);
    IRandomSource& random = GameRandom::Shared();
    for (const Ref<RecyclingScroller>& reel : _reels) {
        const float speed = random.Range(MinimumSpeed, MaximumSpeed);
        reel->SetLinearVelocity(random.Value() > 0.5f ? speed : -speed);
    }
}

void SlotMachineSample::OnReelStopped(size_t reel, int32_t symbol) {
    if (!_isSpinning) return;
    _results[reel] = symbol;
    if (_results.size() < _reels.size()) return;
    _isSpinning = false;
    std::vector<int32_t> symbols;
    for (const auto& result : _results) symbols.push_back(result.second);
    if (const int32_t won = Winnings(symbols); won > 0) {
        SetCredits(_credits + won);
        _popup->Show(won);
    }
    _spinButton->SetInteractable(true);
    SetPlaying(_credits > 0);
}

int32_t SlotMachineSample::Winnings(const std::vector<int32_t>& symbols) const {
    const auto count = [&](int32_t symbol) { return std::ranges::count(symbols, symbol); };
    if (count(BlankSymbol) > 0) return 0;
    const int32_t first = symbols.at(0);
    if (count(first) < std::ssize(symbols)) return count(SmallWinSymbol) > 0 ? oneSmallWin : 0;
    const auto prize = std::ranges::find(PrizeSymbols, first);
    if (prize != PrizeSymbols.end()) return prizes[prize - PrizeSymbols.begin()];
    return first == SmallWinSymbol ? threeSmallWins : threeOthers;
}

void SlotMachineSample::SetCredits(int32_t credits) {
    _credits = std::max(credits, 0);
    _creditText->SetText("Credits: " + std::to_string(_credits));
    _spinButton->Object().SetActive(_credits > 0);
}

void SlotMachineSample::SetPlaying(bool isPlaying) {
    _playPanel->SetActive(isPlaying);
    _gameOverPanel->SetActive(!isPlaying);
}

}  // namespace vaylorn
