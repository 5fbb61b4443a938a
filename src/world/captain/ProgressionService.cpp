#include "world/captain/ProgressionService.h"

#include "chart/libraries/FixedIdTables.h"
#include "content/entities/Branch.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

namespace vaylorn {

namespace {

/// Experience at the last level; what comes beyond it pays for upgrades.
constexpr int32_t experienceOfLevels = 190000;
constexpr int32_t beyondReach = std::numeric_limits<int32_t>::max();
constexpr size_t mostOffers = 5;

/// What the first upgrades of a stat cost together.
int32_t CostOf(int32_t upgrades) {
    return upgrades < 1 ? 0 : FixedIdTables::UpgradePriceSums.at(static_cast<size_t>(upgrades - 1));
}

/// The same for the same text, on every machine.
uint64_t HashOf(const std::string& text) {
    uint64_t hash = 14695981039346656037u;
    for (const char letter : text) hash = (hash ^ static_cast<unsigned char>(letter)) * 1099511628211u;
    return hash;
}

}  // namespace

void ProgressionService::Initialise() {
    Dispose();
    for (const Shared<Quality>& pool : {_known.Experience(), _known.FurtherExperience()}) {
        _subscriptions.Add(_changes.ObserveQuality(pool, [this](const auto&) { OnExperienceChanged(); }));
    }
    RefreshLevelRecords();
}

const LevelRecord* ProgressionService::RecordOfLevel(int32_t level) const {
    const auto found = std::find_if(_levels.begin(), _levels.end(),
                                    [level](const LevelRecord& record) { return record.Level == level; });
    return found == _levels.end() ? nullptr : &*found;
}

void ProgressionService::RefreshLevelRecords() {
    const int32_t level = Level(_known.Rank());
    _current = RecordOfLevel(level);
    _next = RecordOfLevel(level + 1);
}

void ProgressionService::AddExperience(int32_t amount, bool toSecondPool) {
    Character().ChangeQuality(toSecondPool ? _known.FurtherExperience() : _known.Experience(), amount);
}

int32_t ProgressionService::GetTotalExperience() const {
    return ClampToInt(int64_t{Level(_known.Experience())} + Level(_known.FurtherExperience()));
}

const LevelRecord* ProgressionService::GetLevelRecordForExperience(int32_t experience) const {
    const LevelRecord* reached = nullptr;
    for (const LevelRecord& record : _levels) {
        if (record.Threshold <= experience) reached = &record;
    }
    return reached;
}

void ProgressionService::OnExperienceChanged() {
    const int32_t total = GetTotalExperience();
    if (_next && total >= _next->Threshold) {
        const LevelRecord& reached = *GetLevelRecordForExperience(total);
        Character().SetQualityValue(_known.Rank(), reached.Level);
        RefreshLevelRecords();
        _levelReached.Send(reached.Level);
    }
    _events.OnExperienceChanged(GetTotalExperience());
}

int32_t ProgressionService::GetLevelSpan() const { return _next ? _next->Span : _levels.back().Span; }

int32_t ProgressionService::GetProgressInLevel() const {
    return _next && _current ? GetTotalExperience() - _current->Threshold : _levels.back().Span;
}

int32_t ProgressionService::GetAppliedLevelSpan() const {
    const int32_t level = Level(_known.Seniority());
    if (const LevelRecord* const record = RecordOfLevel(level)) return record->Span;
    Log::Error("there is no level " + std::to_string(level));
    return beyondReach;
}

std::optional<int32_t> ProgressionService::GetAppliedLevelThreshold() const {
    const int32_t level = Level(_known.Seniority());
    if (level < 1) return std::nullopt;
    if (const LevelRecord* const record = RecordOfLevel(level)) return record->Threshold;
    Log::Error("there is no level " + std::to_string(level));
    return std::nullopt;
}

int32_t ProgressionService::GetDiscoveryExperience(bool second) const {
    const Shared<RegionChart> chart = Character().ChartSet->FindChart();
    if (!chart) return 0;
    return second ? chart->SpanB : chart->SpanA;
}

int32_t ProgressionService::GetRaisableLevels() const {
    const LevelRecord* const reached = GetLevelRecordForExperience(GetTotalExperience());
    const int32_t level = reached ? std::min(reached->Level, HighestLevel) : 0;
    return std::max(level - Level(_known.Seniority()), 0);
}

bool ProgressionService::IsAtLevelCap() const { return Level(_known.Seniority()) == HighestLevel; }

int32_t* ProgressionService::CounterOf(const Shared<Quality>& stat) const {
    if (stat && IKnownQualities::IsAttributeQuality(stat->Id)) {
        return &Character().UpgradeCounters[static_cast<size_t>(stat->Id - IKnownQualities::GunneryId)];
    }
    Log::Error((stat ? stat->Name.value_or("something") : "nothing") + " can't be upgraded");
    return nullptr;
}

int32_t ProgressionService::GetUpgradeCount(const Shared<Quality>& stat) const {
    const int32_t* const counter = CounterOf(stat);
    return counter ? *counter : 0;
}

int32_t ProgressionService::GetTotalUpgradeCount() const {
    const auto& counters = Character().UpgradeCounters;
    return std::accumulate(counters.begin(), counters.end(), 0);
}

int32_t ProgressionService::GetUnspentUpgradePoints() const {
    int32_t left = GetTotalExperience() - experienceOfLevels;
    for (const int32_t counter : Character().UpgradeCounters) left -= CostOf(counter);
    return std::max(left, 0);
}

int32_t ProgressionService::GetUpgradeCost(const Shared<Quality>& stat, bool absolute) const {
    const int32_t* const counter = CounterOf(stat);
    if (!counter || *counter >= static_cast<int32_t>(FixedIdTables::UpgradePrices.size())) return beyondReach;
    return absolute ? CostOf(*counter + 1) + experienceOfLevels
                    : FixedIdTables::UpgradePrices[static_cast<size_t>(*counter)];
}

bool ProgressionService::CanBuyUpgrade(const Shared<Quality>& stat) const {
    return IsAtLevelCap() && GetUnspentUpgradePoints() >= GetUpgradeCost(stat, false);
}

bool ProgressionService::CanAffordAnyUpgrade() const {
    const Shared<Quality> stats[] = {_known.Gunnery(), _known.Cunning(), _known.Learning(), _known.Nerve()};
    return std::any_of(std::begin(stats), std::end(stats),
                       [this](const Shared<Quality>& stat) { return CanBuyUpgrade(stat); });
}

void ProgressionService::BuyUpgrade(const Shared<Quality>& stat) {
    int32_t* const counter = CounterOf(stat);
    if (!counter) return;
    Character().ChangeQuality(stat, 1);
    ++*counter;
}

std::vector<Shared<Branch>> ProgressionService::DrawOffers() const {
    const List<Shared<Branch>> branches =
        _storylets.AvailableBranches(FixedIdTables::UpgradeStoryletIds[0], Character());
    const std::string name = Character().Name.value_or("");
    GameRandom random(HashOf(name.empty() ? "captain" : name));
    std::vector<Shared<Branch>> offers =
        random.Shuffle(std::vector<Shared<Branch>>(branches.begin(), branches.end()));
    if (offers.size() > mostOffers) offers.resize(mostOffers);
    return offers;
}

}  // namespace vaylorn
