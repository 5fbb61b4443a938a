#include "world/AchievementService.h"

namespace vaylorn {

namespace {

const AchievementEntry& EntryOf(int32_t number) {
    for (const AchievementEntry& entry : AchievementEntries) {
        if (entry.Number == number) return entry;
    }
    for (const AchievementEntry& entry : TrackedAchievementEntries) {
        if (entry.Number == number) return entry;
    }
    throw KeyNotFound("there is no achievement " + std::to_string(number));
}

/// The numbers of those that show how many docks of each kind have been visited.
constexpr std::array dockAchievements = {11, 8, 12, 9};

}  // namespace

int32_t AchievementService::Level(const Shared<Quality>& quality) const {
    return _characters.Current()->GetEffectiveLevel(quality);
}

AchievementService::Qualities AchievementService::DockCounters() const {
    return {_known.Quality139624(), _known.Quality139625(), _known.Quality139626(), _known.Quality139627()};
}

AchievementService::Qualities AchievementService::SeriesTwo() const {
    return {_known.Quality139003(), _known.Quality139041(), _known.Quality139480(), _known.Quality139481(),
            _known.Quality132633(), _known.Quality137782(), _known.Quality135568()};
}

void AchievementService::SubscribeAll() {
    DisposeAll();
    for (const Shared<Quality>& quality : SeriesTwo()) Watch(quality, [this] { CheckSet(10, SeriesTwo()); });
    Watch(_known.Quality139484(), [this] { CheckStateQuality(); });
    Watch(_known.Quality132996(), [this] { ProgressLevelStat(); });
    const std::pair<int32_t, Shared<Quality>> sources[] = {{19, _known.Quality139629()},
                                                           {18, _known.Quality139621()},
                                                           {27, _known.Quality135650()},
                                                           {7, _known.Quality139620()},
                                                           {5, _known.Quality139617()}};
    for (const auto& [achievement, source] : sources) {
        Watch(source, [this, number = achievement, quality = source] { Progress(number, quality); });
    }
    ProgressLevelStat();
    Progress(2, _known.Quality139618());
    Progress(15, _known.Quality139618());
    CountVisitedDocks();
}

void AchievementService::Watch(const Shared<Quality>& quality, std::function<void()> check) {
    if (!quality) return;
    _subscriptions.Add(
        _changes.ObserveQuality(quality, [check = std::move(check)](const auto&) { check(); }));
}

void AchievementService::Unlock(int32_t achievement) {
    if (!_state.IsPlatformClientReady) return;
    _store.RequestStatistics();
    _store.SetAchievement(std::string(EntryOf(achievement).ApiName));
    _store.StoreStatistics();
}

void AchievementService::Progress(int32_t achievement, const Shared<Quality>& source) {
    if (!source || !_state.IsPlatformClientReady) return;
    const AchievementEntry& entry = EntryOf(achievement);
    const int32_t level = Level(source);
    if (!entry.HasStatName()) {
        if (level >= entry.Threshold) Unlock(achievement);
        return;
    }
    const std::string statistic(entry.StatName);
    _store.RequestStatistics();
    if (_store.GetStatistic(statistic).value_or(0) >= level) return;
    _store.SetStatistic(statistic, level);
    _store.IndicateProgress(statistic, level, entry.Threshold);
    _store.StoreStatistics();
}

void AchievementService::CheckSet(int32_t achievement, const Qualities& set, int32_t level) {
    if (std::ranges::all_of(set, [&](const Shared<Quality>& quality) { return Level(quality) >= level; }))
        Unlock(achievement);
}

void AchievementService::CheckStateQuality() {
    const int32_t state = Level(_known.Quality139484());
    if (state == 1 || state == 3) Unlock(23);
}

void AchievementService::CheckFlagQuality() {
    if (Level(_known.Quality139160()) > 0) Unlock(20);
}

void AchievementService::CheckQuartet() {
    CheckSet(
        3, {_known.Quality136733(), _known.Quality136734(), _known.Quality136735(), _known.Quality136736()});
}

void AchievementService::CheckAll() {
    CheckSet(21, {_known.Quality137034(), _known.Quality137042(), _known.Quality137043()}, 20);
    CheckSet(26,
             {_known.Quality133340(), _known.Quality133341(), _known.Quality133342(), _known.Quality133345(),
              _known.Quality133346(), _known.Quality133347(), _known.Quality133348()});
    Progress(17, _known.Quality131218());
    Progress(25, _known.Quality139420());
    Progress(30, _known.Quality135653());
    Progress(29, _known.Quality135652());
    Progress(13, _known.Quality136768());
    Progress(4, _known.Quality135639());
    Progress(28, _known.Quality135651());
    Progress(14, _known.Quality136769());
}

void AchievementService::ProgressGroupA() {
    Progress(22, _known.Quality134260());
    Progress(6, _known.Quality139619());
    Progress(31, _known.Quality137555());
}

void AchievementService::ProgressLevelStat() { Progress(24, _known.Quality132996()); }

void AchievementService::ProgressEntry16() { Progress(16, _known.Quality138532()); }

void AchievementService::ProgressDockStats() {
    const Qualities counters = DockCounters();
    for (size_t kind = 0; kind < counters.size(); ++kind) Progress(dockAchievements[kind], counters[kind]);
}

void AchievementService::CountVisitedDocks() {
    const Ref<DockLists> lists = Assets::Load<DockLists>("data/DockLists");
    const Qualities counters = DockCounters();
    std::vector<int32_t> visited(counters.size());
    for (const auto& [dock, isVisited] : _characters.Current()->VisitedDocks) {
        if (!isVisited) continue;
        const auto holdsIt = [name = ToLower(dock)](const std::vector<std::string>& list) {
            return std::ranges::find(list, name, &ToLower) != list.end();
        };
        const auto kind = std::ranges::find_if(lists->Kinds, holdsIt);
        if (kind != lists->Kinds.end()) ++visited.at(static_cast<size_t>(kind - lists->Kinds.begin()));
    }
    for (size_t kind = 0; kind < counters.size(); ++kind)
        _characters.Current()->SetQualityValue(counters[kind], visited[kind]);
    ProgressDockStats();
}

}  // namespace vaylorn
