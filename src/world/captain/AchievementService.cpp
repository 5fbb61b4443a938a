#include "world/captain/AchievementService.h"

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

/// Those that show how many docks of each kind have been visited.
constexpr std::array dockAchievements = {Achievement::Quays, Achievement::Stations, Achievement::Wrecks,
                                         Achievement::FarQuays};
constexpr int32_t lettersOfEachKind = 20;
/// Of the standing with the Admiralty; the level between them is disgrace.
constexpr int32_t inFavour = 1, inHighFavour = 3;

}  // namespace

int32_t AchievementService::Level(const Shared<Quality>& quality) const {
    return _characters.Current()->GetEffectiveLevel(quality);
}

AchievementService::Qualities AchievementService::DockCounters() const {
    return {_known.QuaysVisited(), _known.StationsVisited(), _known.WrecksVisited(),
            _known.FarQuaysVisited()};
}

AchievementService::Qualities AchievementService::Songs() const {
    return {_known.SongOfTarAndOnions(), _known.SongOfThePatience(), _known.SongOfTheQueenInTin(),
            _known.SongOfNineFathoms(),  _known.SongOfTheLamp(),     _known.SongOfTheHarbourmaster(),
            _known.SongOfLowWater()};
}

void AchievementService::SubscribeAll() {
    DisposeAll();
    for (const Shared<Quality>& quality : Songs())
        Watch(quality, [this] { CheckSet(Achievement::Songs, Songs()); });
    Watch(_known.AdmiraltyStanding(), [this] { CheckAdmiralty(); });
    Watch(_known.Rank(), [this] { ProgressRank(); });
    const std::pair<int32_t, Shared<Quality>> sources[] = {
        {Achievement::Shipwright, _known.ShipwrightsFavourite()},
        {Achievement::OneTrade, _known.MasterOfOneTrade()},
        {Achievement::TariffOffice, _known.FriendOfTariffOffice()},
        {Achievement::FullHold, _known.FullHold()},
        {Achievement::HundredDays, _known.HundredDays()}};
    for (const auto& [achievement, source] : sources) {
        Watch(source, [this, number = achievement, quality = source] { Progress(number, quality); });
    }
    ProgressRank();
    Progress(Achievement::KnownAshore, _known.NameAshore());
    Progress(Achievement::NameAshore, _known.NameAshore());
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

void AchievementService::CheckAdmiralty() {
    const int32_t state = Level(_known.AdmiraltyStanding());
    if (state == inFavour || state == inHighFavour) Unlock(Achievement::Admiralty);
}

void AchievementService::CheckOwnFlag() {
    if (Level(_known.OwnFlag()) > 0) Unlock(Achievement::OwnFlag);
}

void AchievementService::CheckAllWaters() {
    CheckSet(Achievement::AllWaters,
             {_known.HomeWaters(), _known.TheSlack(), _known.FarWaters(), _known.TheShallows()});
}

void AchievementService::CheckAll() {
    CheckSet(Achievement::Letters,
             {_known.LetterFromNorth(), _known.LetterFromSouth(), _known.LetterFromHome()},
             lettersOfEachKind);
    CheckSet(Achievement::Tokens,
             {_known.AnchorToken(), _known.BellToken(), _known.CandleToken(), _known.DoorKeyToken(),
              _known.EyeglassToken(), _known.FeatherToken(), _known.GloveToken()});
    Progress(Achievement::Survivor, _known.Survivor());
    Progress(Achievement::OldSalt, _known.OldSalt());
    Progress(Achievement::FriendOfNobody, _known.FriendOfNobody());
    Progress(Achievement::FriendOfGulls, _known.FriendOfGullKeepers());
    Progress(Achievement::EndedInTin, _known.EndedInTin());
    Progress(Achievement::BeyondHome, _known.OutOfHomeWaters());
    Progress(Achievement::FriendOfPilots, _known.FriendOfPilots());
    Progress(Achievement::EndedInInk, _known.EndedInInk());
}

void AchievementService::ProgressAtTurningPoint() {
    Progress(Achievement::Heir, _known.HeirApparent());
    Progress(Achievement::ThousandLeagues, _known.ThousandLeagues());
    Progress(Achievement::QuietCourse, _known.QuietCourse());
}

void AchievementService::ProgressRank() { Progress(Achievement::RankTwenty, _known.Rank()); }

void AchievementService::ProgressDebtFree() { Progress(Achievement::DebtFree, _known.DebtsForgiven()); }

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
