#include "rules/session/SessionStore.h"

#include "chart/IGameConfiguration.h"
#include "chart/IRegionDataLookup.h"
#include "content/entities/ContentGroup.h"
#include "engine/platform/Application.h"

namespace vaylorn {

namespace {

const std::string sessionsFolder = "sessions";
const std::string keyStart = "voyage-";
constexpr std::string_view stateFile = "state";
constexpr std::string_view backupFile = "state-before";
constexpr std::string_view damagedFile = "state-damaged";
constexpr std::string_view summaryFile = "summary";
/// How earlier versions named the state: the place of departure, and then the place of arrival.
constexpr std::string_view olderStateFileA = "departure";
constexpr std::string_view olderStateFileB = "arrival";

constexpr std::string_view stateFiles[] = {stateFile, backupFile, olderStateFileA, olderStateFileB};

struct SavingShown {
    explicit SavingShown(ISavingIndicator& indicator) : Indicator(indicator) { Indicator.BeginSaving(); }
    ~SavingShown() { Indicator.EndSaving(); }
    SavingShown(const SavingShown&) = delete;
    SavingShown& operator=(const SavingShown&) = delete;
    ISavingIndicator& Indicator;
};

}  // namespace

std::string SessionStore::PathOf(const std::string& key, std::string_view file) const {
    return sessionsFolder + "/" + key + "/" + std::string(file) + _serializer.Extension();
}

std::string SessionStore::StateFilePath(const std::string& key, bool full) const {
    return full ? PathOf(key, stateFile) : std::string(stateFile) + _serializer.Extension();
}

std::string SessionStore::SummaryFilePath(const std::string& key, bool full) const {
    return full ? PathOf(key, summaryFile) : std::string(summaryFile) + _serializer.Extension();
}

bool SessionStore::HasState(const std::string& key) const {
    return std::any_of(std::begin(stateFiles), std::end(stateFiles),
                       [&](std::string_view file) { return _files.Exists(PathOf(key, file)); });
}

std::vector<std::string> SessionStore::SessionKeys() const {
    std::vector<std::string> keys;
    for (const std::string& folder : _files.GetFolders(sessionsFolder)) {
        std::string key = std::filesystem::path(folder).filename().string();
        if (HasState(key)) keys.push_back(std::move(key));
    }
    return keys;
}

std::string SessionStore::NextFreeKey() {
    for (size_t number = _files.GetFolders(sessionsFolder).size() + 1;; ++number) {
        std::string key = keyStart + std::to_string(number);
        if (!_files.Exists(sessionsFolder + "/" + key)) return key;
    }
}

std::string SessionStore::LatestKey() {
    std::string latest;
    DateTime latestTime;
    for (const std::string& key : SessionKeys()) {
        for (const std::string_view file : stateFiles) {
            const DateTime time = _files.GetLastWriteTime(PathOf(key, file));
            if (time <= latestTime) continue;
            latest = key;
            latestTime = time;
        }
    }
    return latest;
}

void SessionStore::DeleteSession(const CharacterEquipmentModel& character) {
    const std::string folder = sessionsFolder + "/" + character.SessionKey;
    if (!character.SessionKey.empty() && _files.Exists(folder)) _files.DeleteFolder(folder);
}

void SessionStore::SaveSession(CharacterEquipmentModel& character, const std::string& key) {
    if (key.empty()) throw InvalidArgument("a session can't be stored without a key");
    const SavingShown shown(_indicator);
    const std::string state = PathOf(key, stateFile);
    {
        const DetachedSession detached(character);
        const std::string text = _serializer.Serialize(character);
        // Each file is whole or as it was, whenever this ends.
        _files.Copy(state, PathOf(key, backupFile), true);
        _files.WriteAllBytes(text, state);
    }
    for (const std::string_view file : {olderStateFileA, olderStateFileB}) _files.Delete(PathOf(key, file));
    SaveSummary(character, key);
}

void SessionStore::SaveSummary(const CharacterEquipmentModel& character, const std::string& key) {
    const SavingShown shown(_indicator);
    const ChartRingData& charts = *character.ChartSet;
    const Shared<ContentGroup>& group = character.CurrentGroup;
    const bool isInPort = group && group->Id != _configuration.EntityIdA && group->Name;
    SessionSummary summary;
    summary.CharacterName = character.Name.value_or("");
    summary.Label = character.SummaryFlag ? "With heirs" : "One life";
    summary.Place = isInPort ? *group->Name : charts.CurrentPlaceName;
    summary.Region = _regions.GetRegionLabel(charts.CurrentRegionKey);
    summary.Version = Application::Version();
    summary.SavedAt = DateTime::Now();
    _serializer.Save(PathOf(key, summaryFile), summary);
}

Shared<CharacterEquipmentModel> SessionStore::ReadState(const std::string& path) {
    if (!_files.Exists(path)) return nullptr;
    Shared<CharacterEquipmentModel> character;
    Guarded("the session " + path, [&] {
        auto read = _serializer.Load<Shared<CharacterEquipmentModel>>(path);
        if (!read || !read->ChartSet) throw DataError("it is empty");
        character = std::move(read);
    });
    return character;
}

Shared<CharacterEquipmentModel> SessionStore::ReadNewestState(const std::string& key) {
    const std::string state = PathOf(key, stateFile);
    if (const Shared<CharacterEquipmentModel> character = ReadState(state)) return character;
    // Otherwise the next save would put the damaged state in the place of the good one before it.
    if (_files.Exists(state)) {
        _files.Copy(state, PathOf(key, damagedFile), true);
        _files.Delete(state);
    }
    return ReadState(PathOf(key, backupFile));
}

Shared<CharacterEquipmentModel> SessionStore::ReadOldState(const std::string& key) {
    const Shared<CharacterEquipmentModel> departure = ReadState(PathOf(key, olderStateFileA));
    const Shared<CharacterEquipmentModel> arrival = ReadState(PathOf(key, olderStateFileB));
    const Shared<CharacterEquipmentModel> character = arrival ? arrival : departure;
    if (!character) return nullptr;
    ChartRingData& charts = *character->ChartSet;
    if (!departure) {
        charts.ResetPlaces();
        return character;
    }
    const ChartRingData& from = *departure->ChartSet;
    charts.SecondRegionKey = from.CurrentRegionKey;
    charts.SecondSceneName = from.CurrentSceneName;
    charts.SecondPlaceName = from.CurrentPlaceName;
    charts.SecondCell = from.CurrentCell;
    return character;
}

Shared<CharacterEquipmentModel> SessionStore::LoadSession(const std::string& key) {
    Shared<CharacterEquipmentModel> character = ReadNewestState(key);
    if (!character) character = ReadOldState(key);
    if (character) _linker.Attach(*character);
    return character;
}

std::optional<SessionSummary> SessionStore::GetSummary(const std::string& key) {
    const std::string path = PathOf(key, summaryFile);
    if (key.empty() || !_files.Exists(path)) return std::nullopt;
    std::optional<SessionSummary> summary;
    Guarded("the summary " + path, [&] {
        if (_files.ReadAllBytes(path).empty()) throw DataError("it is empty");
        summary = _serializer.Load<SessionSummary>(path);
        summary->Key = key;
    });
    return summary;
}

std::vector<SessionSummary> SessionStore::GetSessions() {
    std::vector<SessionSummary> sessions;
    int32_t repaired = 0;
    for (const std::string& key : SessionKeys()) {
        std::optional<SessionSummary> summary = GetSummary(key);
        if (!summary) {
            Guarded("the summary of the session " + key, [&] {
                const Shared<CharacterEquipmentModel> character = LoadSession(key);
                if (!character) return;
                SaveSummary(*character, key);
                summary = GetSummary(key);
                ++repaired;
            });
        }
        if (summary) sessions.push_back(std::move(*summary));
    }
    if (repaired > 0) _log.Log(std::to_string(repaired) + " summaries of sessions were written anew");
    std::stable_sort(sessions.begin(), sessions.end(),
                     [](const SessionSummary& a, const SessionSummary& b) { return a.SavedAt > b.SavedAt; });
    return sessions;
}

std::string SessionStore::SnapshotSession(CharacterEquipmentModel& character) {
    const DetachedSession detached(character);
    return _serializer.Serialize(character);
}

}  // namespace vaylorn
