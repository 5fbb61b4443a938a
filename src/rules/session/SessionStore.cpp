#include "rules/session/SessionStore.h"

#include "chart/IGameConfiguration.h"
#include "chart/IRegionDataLookup.h"
#include "content/entities/ContentGroup.h"
#include "content/text/RuleTexts.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/platform/Application.h"
#include "engine/platform/FileStorage.h"
#include "engine/platform/Files.h"
#include "rules/jobs/BackgroundJob.h"

namespace vaylorn {

namespace {

const std::string sessionsFolder = StorageFolders::Sessions;
const std::string keyStart = "voyage-";
constexpr std::string_view stateFile = "state";
/// A whole state that is about to take the place of the present one.
constexpr std::string_view nextFile = "state-next";
constexpr std::string_view backupFile = "state-before";
/// In its place, where somebody has something else of that name.
constexpr std::string_view otherBackupFile = "state-before-2";
constexpr std::string_view damagedFile = "state-damaged";
constexpr std::string_view summaryFile = "summary";
/// How earlier versions named the state: the place of departure, and then the place of arrival.
constexpr std::string_view departureFile = "departure";
constexpr std::string_view arrivalFile = "arrival";

constexpr std::string_view stateFiles[] = {nextFile,        stateFile,     backupFile,
                                           otherBackupFile, departureFile, arrivalFile};

/// As `NextFreeKey` does it. Players may keep their voyages among folders of other people and programs.
bool IsNamedByGame(const std::string& key) {
    if (!key.starts_with(keyStart)) return false;
    const std::optional<int32_t> number = ParseInt(key.substr(keyStart.size()));
    return number && key == keyStart + std::to_string(*number);
}

bool IsWrittenByGame(const std::filesystem::path& file, const std::string& extension) {
    const std::string name = file.stem().string();
    return file.extension() == extension && (name == summaryFile || name.starts_with(damagedFile) ||
                                             std::ranges::find(stateFiles, name) != std::end(stateFiles));
}

/// What others have put in the place of a file, such as a folder, may stay there.
bool TryToDelete(const IFileStorage& files, const std::string& file) {
    return Guarded(file, [&] { files.Delete(file); });
}

struct SavingShown {
    explicit SavingShown(ISavingIndicator& indicator) : Indicator(indicator) { Indicator.BeginSaving(); }
    ~SavingShown() { Indicator.EndSaving(); }
    SavingShown(const SavingShown&) = delete;
    SavingShown& operator=(const SavingShown&) = delete;
    ISavingIndicator& Indicator;
};

/// What somebody else may have written, as a line that can't change the look of the page around it.
std::string WithoutMarkup(std::string_view text) {
    constexpr size_t longestLine = 100;
    std::string line(Utf16Prefix(text, longestLine));
    std::ranges::replace_if(
        line, [](char letter) { return letter >= 0 && letter < ' '; }, ' ');
    return ReplaceAll(line, "<", "‹");
}

/// A key is the name of a folder, and no way to another one.
std::string FolderOf(const std::string& key) {
    if (!key.empty() && !IsPlainName(key)) throw InvalidArgument("\"" + key + "\" is no key of a session");
    return sessionsFolder + "/" + key;
}

/// Charts with another number of rings are those of another version, and are drawn anew.
void CheckCharts(const ChartRingData& charts) {
    if (!charts.FindChartByKey(ChartRingData::DefaultRegionKey))
        throw DataError("it has no chart of the first region");
    for (const Shared<RegionChart>& chart : charts.Charts) {
        const auto& rings = ChartRingTables::GetTable(chart->Kind);
        if (chart->Cells.Count() != rings.size()) continue;
        for (int32_t ring = 0; ring < std::ssize(rings); ++ring) {
            for (int32_t sector = 0; sector < rings[static_cast<size_t>(ring)].SectorCount; ++sector) {
                if (chart->CellAt({ring, sector}).Address != ChartCellAddress(ring, sector))
                    throw DataError("a cell of " + chart->Key + " is not in its place");
            }
        }
    }
}

}  // namespace

std::string SessionStore::PathOf(const std::string& key, std::string_view file) const {
    return FolderOf(key) + "/" + std::string(file) + _serializer.Extension();
}

std::string SessionStore::SessionsPath() const { return _files.GetFullPath(sessionsFolder); }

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

bool SessionStore::IsSession(const std::string& key) {
    if (!IsNamedByGame(key)) return false;
    try {
        const auto has = [&](std::string_view file) { return _files.Exists(PathOf(key, file)); };
        // A save that was stopped may have left no summary. Then the name of the backup tells whose it is, or
        // else what the state holds.
        return HasState(key) && (has(summaryFile) || has(backupFile) || GetSummary(key));
    } catch (const std::filesystem::filesystem_error& fault) {
        // The player should hear of a voyage that nobody is let into.
        Log::Error("the session " + key + " can't be looked into: " + fault.what());
        return true;
    } catch (const InvalidArgument&) {
        return false;
    }
}

std::vector<std::string> SessionStore::SessionKeys() {
    std::vector<std::string> keys;
    Guarded("the stored sessions", [&] {
        for (const std::string& folder : _files.GetFolders(sessionsFolder)) {
            std::string key = std::filesystem::path(folder).filename().string();
            if (IsSession(key)) keys.push_back(std::move(key));
        }
    });
    return keys;
}

std::string SessionStore::NextFreeKey() {
    for (size_t number = _files.GetFolders(sessionsFolder).size() + 1;; ++number) {
        std::string key = keyStart + std::to_string(number);
        // A picture without a voyage is somebody else's.
        if (!_files.Exists(FolderOf(key)) && !_files.HasPng(key)) return key;
    }
}

DateTime SessionStore::LastSaveTime(const std::string& key) {
    const std::optional<SessionSummary> summary = GetSummary(key);
    return summary ? summary->SavedAt : LastFileTime(key);
}

DateTime SessionStore::LastFileTime(const std::string& key) const {
    DateTime last;
    Guarded("the session " + key, [&] {
        for (const std::string_view file : stateFiles)
            last = std::max(last, _files.GetLastWriteTime(PathOf(key, file)));
    });
    return last;
}

std::string SessionStore::LatestKey() {
    std::string latest;
    DateTime latestTime;
    for (const std::string& key : SessionKeys()) {
        const DateTime time = LastSaveTime(key);
        if (!latest.empty() && time <= latestTime) continue;
        latest = key;
        latestTime = time;
    }
    return latest;
}

void SessionStore::DeleteSession(const CharacterEquipmentModel& character) {
    const std::string& key = character.SessionKey;
    if (key.empty()) return;
    if (const std::string folder = FolderOf(key); _files.Exists(folder)) {
        const std::filesystem::path place = _files.GetFullPath(folder);
        RemoveUnfinishedFiles(place);
        for (const std::string& file : _files.GetFiles(folder)) {
            if (IsWrittenByGame(file, _serializer.Extension())) _files.Delete(file);
        }
        // What others have put there stays, and the folder with it.
        std::error_code isNotEmpty;
        std::filesystem::remove(place, isNotEmpty);
    }
    _unstoredImages.erase(key);
    Guarded("the portrait of " + key, [&] { _files.DeletePng(key); });
}

std::unique_ptr<Texture> SessionStore::LoadSessionImage(const std::string& key) {
    const auto unstored = _unstoredImages.find(key);
    if (unstored == _unstoredImages.end() || !unstored->second) return _files.LoadPng(key);
    const Texture& image = *unstored->second;
    return image.CopyArea(0, 0, image.Width(), image.Height());
}

void SessionStore::SaveSessionImage(const std::string& key, std::unique_ptr<Texture> image) {
    _unstoredImages[key] = std::move(image);
    if (TryToStoreImage(key)) return;
    // The stand-in, rather than the face of the captain before.
    Guarded("deleting the old portrait", [&] { _files.DeletePng(key); });
}

bool SessionStore::TryToStoreImage(const std::string& key) {
    const auto unstored = _unstoredImages.find(key);
    if (unstored == _unstoredImages.end()) return true;
    const Ref<Texture> image = unstored->second ? Ref<Texture>(*unstored->second) : nullptr;
    if (!Guarded("storing the portrait", [&] { _files.SavePng(key, image); })) return false;
    _unstoredImages.erase(unstored);
    return true;
}

void SessionStore::SaveSession(CharacterEquipmentModel& character, const std::string& key) {
    if (key.empty()) throw InvalidArgument("a session can't be stored without a key");
    const SavingShown shown(_indicator);
    const std::string next = PathOf(key, nextFile), summary = PathOf(key, summaryFile);
    MoveReadableOut(key);
    if (_files.Exists(next) && !CanBeUsed(key, nextFile)) SetAside(key, nextFile);
    if (_files.Exists(next)) {
        // The last save was stopped, and the voyage went on from it without a look at the one before.
        if (!_unusable.contains(PathOf(key, stateFile))) ReadState(key, stateFile);
        TakeOverNext(key);
    }
    // The old states are only renamed, and only once the new one is on the disk.
    _files.WriteAllBytes(SnapshotSession(character), next);
    // A save that is stopped from here on leaves no summary that tells of another state: it is made anew.
    TryToDelete(_files, summary);
    TakeOverNext(key);
    for (const std::string_view file : {departureFile, arrivalFile}) TryToDelete(_files, PathOf(key, file));
    Guarded("the summary of " + key, [&] { _serializer.Save(summary, Summarise(character)); });
    TryToStoreImage(key);
}

void SessionStore::MoveReadableOut(const std::string& key) {
    std::vector<std::string> readable;
    for (const std::string_view file : stateFiles) {
        if (_unusable.contains(PathOf(key, file)) && CanBeUsed(key, file)) readable.emplace_back(file);
    }
    if (!readable.empty()) MakeSessionOf(key, readable);
}

void SessionStore::MoveMendedOut(const std::string& key) {
    for (const std::string& path : _files.GetFiles(FolderOf(key))) {
        const std::string file = std::filesystem::path(path).stem().string();
        if (IsWrittenByGame(path, _serializer.Extension()) && file.starts_with(damagedFile) &&
            CanBeUsed(key, file)) {
            MakeSessionOf(key, {file});
        }
    }
}

void SessionStore::MakeSessionOf(const std::string& key, const std::vector<std::string>& files) {
    const std::string other = NextFreeKey();
    for (const std::string& file : files) {
        const std::string path = PathOf(key, file);
        const std::string place = PathOf(other, file.starts_with(damagedFile) ? stateFile : file);
        _files.EnsureFolderFor(place);
        _files.Move(path, place);
        _unusable.erase(path);
        Log::Info(path + " can be read again, and is now " + place);
    }
    if (_files.HasPng(key))
        Guarded("the portrait of " + other, [&] { _files.SavePng(other, *_files.LoadPng(key)); });
}

void SessionStore::TakeOverNext(const std::string& key) {
    const std::string state = PathOf(key, stateFile);
    // Otherwise they would take the place of the good one that the voyage went on from.
    for (const std::string_view file : stateFiles) {
        if (_unusable.contains(PathOf(key, file))) SetAside(key, file);
    }
    if (_files.Exists(state)) _files.Move(state, MakeRoomForBackup(key));
    _files.Move(PathOf(key, nextFile), state);
}

std::string SessionStore::MakeRoomForBackup(const std::string& key) const {
    const std::string backup = PathOf(key, backupFile), other = PathOf(key, otherBackupFile);
    if (!TryToDelete(_files, backup)) {
        _files.Delete(other);
        return other;
    }
    TryToDelete(_files, other);
    return backup;
}

void SessionStore::SetAside(const std::string& key, std::string_view file) {
    std::string aside = PathOf(key, damagedFile);
    for (int number = 2; _files.Exists(aside); ++number)
        aside = PathOf(key, std::string(damagedFile) + "-" + std::to_string(number));
    _files.Move(PathOf(key, file), aside);
    _unusable.erase(PathOf(key, file));
}

SessionSummary SessionStore::Summarise(const CharacterEquipmentModel& character) const {
    const ChartRingData& charts = *character.ChartSet;
    const Shared<ContentGroup>& group = character.CurrentGroup;
    const bool isInPort = group && group->Id != _configuration.DefaultContentGroupId && group->Name;
    SessionSummary summary;
    summary.CharacterName = character.Name.value_or("");
    summary.Label = character.SummaryFlag ? RuleTexts::Get().WithHeirs : RuleTexts::Get().OneLife;
    summary.Place = isInPort ? *group->Name : charts.CurrentPlaceName;
    summary.Region = _regions.GetRegionLabel(charts.CurrentRegionKey);
    summary.Version = Application::Version();
    summary.SavedAt = DateTime::Now();
    return summary;
}

Shared<CharacterEquipmentModel> SessionStore::Read(const std::string& key, std::string_view file) {
    const std::string path = PathOf(key, file);
    const bool isOld = file == departureFile || file == arrivalFile;
    if (!_files.Exists(path)) return nullptr;
    const auto character =
        _serializer.Deserialize<Shared<CharacterEquipmentModel>>(_files.ReadAllBytes(path));
    if (!character || !character->ChartSet) throw DataError("it is empty");
    if (!isOld) CheckCharts(*character->ChartSet);
    if (character->Name) character->Name = WithoutMarkup(*character->Name);
    _linker.Attach(*character);
    return character;
}

bool SessionStore::CanBeUsed(const std::string& key, std::string_view file) {
    try {
        return static_cast<bool>(Read(key, file));
    } catch (const ContentError&) {
        throw;
    } catch (const std::exception& fault) {
        Log::Warning(PathOf(key, file) + " can't be used: " + fault.what());
        return false;
    }
}

Shared<CharacterEquipmentModel> SessionStore::ReadState(const std::string& key, std::string_view file) {
    const std::string path = PathOf(key, file);
    _unusable.erase(path);
    try {
        return Read(key, file);
    } catch (const ContentError&) {
        throw;
    } catch (const std::exception& fault) {
        // Damaged, on a bad part of the disk, or somebody else's by now.
        Log::Error(path + " can't be used: " + fault.what());
        _unusable.insert(path);
        return nullptr;
    }
}

Shared<CharacterEquipmentModel> SessionStore::ReadNewestState(const std::string& key) {
    for (const std::string_view file : {nextFile, stateFile, backupFile, otherBackupFile}) {
        if (const Shared<CharacterEquipmentModel> character = ReadState(key, file)) return character;
    }
    return nullptr;
}

bool SessionStore::HasFallenBack(const std::string& key) const {
    const auto has = [&](std::string_view file) { return _files.Exists(PathOf(key, file)); };
    const auto isPassedOver = [&](std::string_view file) { return _unusable.contains(PathOf(key, file)); };
    return isPassedOver(nextFile) || isPassedOver(stateFile) || isPassedOver(arrivalFile) ||
           ((has(backupFile) || has(otherBackupFile)) && !has(stateFile) && !has(nextFile));
}

Shared<CharacterEquipmentModel> SessionStore::ReadOldState(const std::string& key) {
    const Shared<CharacterEquipmentModel> departure = ReadState(key, departureFile);
    const Shared<CharacterEquipmentModel> arrival = ReadState(key, arrivalFile);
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
    Shared<CharacterEquipmentModel> character;
    Guarded("the session " + key, [&] {
        for (const std::string_view file : stateFiles) _unusable.erase(PathOf(key, file));
        character = ReadNewestState(key);
        if (!character) character = ReadOldState(key);
    });
    return character;
}

std::optional<SessionSummary> SessionStore::ReadSummary(const std::string& key) const {
    const std::string path = PathOf(key, summaryFile);
    std::optional<SessionSummary> summary;
    Guarded("the summary " + path, [&] {
        if (!_files.Exists(path)) return;
        SessionSummary read = _serializer.Load<SessionSummary>(path);
        if (read.SavedAt == DateTime()) throw DataError("it is empty");
        for (std::string* const text :
             {&read.CharacterName, &read.Label, &read.Place, &read.Region, &read.Version}) {
            *text = WithoutMarkup(*text);
        }
        summary = read;
    });
    return summary;
}

std::optional<SessionSummary> SessionStore::GetSummary(const std::string& key) {
    if (key.empty()) return std::nullopt;
    std::optional<SessionSummary> summary = ReadSummary(key);
    if (!summary) {
        const Shared<CharacterEquipmentModel> character = LoadSession(key);
        if (!character) return std::nullopt;
        const SavingShown shown(_indicator);
        summary = Summarise(*character);
        summary->SavedAt = LastFileTime(key);
        Log::Info("the summary of the session " + key + " is written anew");
        ++_summariesMade;
        Guarded("the summary of " + key, [&] { _serializer.Save(PathOf(key, summaryFile), *summary); });
    }
    summary->Key = key;
    return summary;
}

std::vector<SessionSummary> SessionStore::GetSessions() {
    for (const std::string& key : SessionKeys())
        Guarded("what was set aside of " + key, [&] { MoveMendedOut(key); });
    std::vector<SessionSummary> sessions;
    const int32_t madeBefore = _summariesMade;
    for (const std::string& key : SessionKeys()) {
        if (std::optional<SessionSummary> summary = GetSummary(key)) sessions.push_back(std::move(*summary));
    }
    if (const int32_t made = _summariesMade - madeBefore; made > 0)
        Log::Info("summaries of sessions that were made anew: " + std::to_string(made));
    std::stable_sort(sessions.begin(), sessions.end(),
                     [](const SessionSummary& a, const SessionSummary& b) { return a.SavedAt > b.SavedAt; });
    return sessions;
}

std::string SessionStore::SnapshotSession(CharacterEquipmentModel& character) {
    const DetachedSession detached(character);
    return _serializer.Serialize(character);
}

}  // namespace vaylorn
