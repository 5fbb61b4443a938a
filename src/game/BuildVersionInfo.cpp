#include "game/BuildVersionInfo.h"

#include <array>
#include <set>

#include "chart/IGameConfiguration.h"
#include "content/records/ContentLists.h"
#include "content/records/ContentPack.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/platform/Application.h"
#include "engine/platform/Files.h"
#include "engine/platform/WebClient.h"
#include "rules/jobs/BackgroundJob.h"

namespace vaylorn {

namespace fs = std::filesystem;

namespace {

const std::string listEnding = ".bytes";
const std::string downloadEnding = ".json";
const std::string versionFile = "version.txt";
/// That are tried before the first one is taken as it is.
constexpr int mostFolders = 9;
constexpr WebLimits listLimits = {.Seconds = 60, .Bytes = 64 << 20};

using Numbers = std::array<int32_t, 4>;

/// Absent for a text that is no version.
std::optional<Numbers> ParseVersion(const std::string& text) {
    const std::vector<std::string> parts = Split(Trim(text), ".");
    Numbers numbers{};
    if (parts.size() > numbers.size()) return std::nullopt;
    for (size_t i = 0; i < parts.size(); ++i) {
        const std::optional<int32_t> number = ParseInt(parts[i]);
        if (!number) return std::nullopt;
        numbers[i] = *number;
    }
    return numbers;
}

/// The game puts nothing into the folder but its lists, in one form or the other, and the version beside
/// them.
bool IsOwnOrFree(const fs::path& folder) {
    std::error_code error;
    if (!fs::exists(fs::symlink_status(folder, error))) return true;
    std::set<std::string> lists;
    ForEachContentList([&]<class T>() {
        for (const std::string& ending : {listEnding, downloadEnding})
            lists.insert(std::string(TypeName<T>()) + ending);
    });
    bool hasLists = false, isEmpty = true;
    fs::directory_iterator entry(folder, error);
    for (; !error && entry != fs::directory_iterator(); entry.increment(error)) {
        if (IsUnfinishedFile(entry->path())) continue;
        const std::string name = entry->path().filename().string();
        isEmpty = false;
        if (name != versionFile && !lists.contains(name)) return false;
        // Downloads only come to packed ones.
        hasLists = hasLists || name.ends_with(listEnding);
    }
    return !error && (hasLists || isEmpty);
}

}  // namespace

BuildVersionInfo::BuildVersionInfo(std::vector<IDataStore*> stores, IGameConfiguration& configuration,
                                   const StorageFolders& folders, IFileStorage& files, IWebClient& web,
                                   std::filesystem::path packedLists)
    : _stores(std::move(stores)),
      _configuration(configuration),
      _folder(folders.Content),
      _files(files),
      _web(web),
      _packedLists(std::move(packedLists)) {
    Log::Info("version " + Application::Version());
    _configuration.DebugMode = Application::IsForDeveloper();
    // The lists first: by them the folder is known again after a start that was stopped.
    ProvisionAll();
    Guarded("the version file", [this] { CheckVersionFile(); });
}

std::string BuildVersionInfo::FindFolder(const fs::path& storage, const std::string& name) {
    std::string found = name;
    for (int number = 2; !IsOwnOrFree(storage / found); ++number) {
        if (number > mostFolders) return name;
        found = name + "-" + std::to_string(number);
    }
    return found;
}

std::string BuildVersionInfo::PathOf(const std::string& file) const { return _folder + "/" + file; }

std::string BuildVersionInfo::GetVersionString() {
    std::vector<std::string> parts = Split(Application::Version(), ".");
    parts.resize(3, "0");
    return Join(parts, ".");
}

bool BuildVersionInfo::CheckVersionFile() {
    const std::string path = PathOf(versionFile);
    if (!_files.Exists(path)) _files.WriteAllText(GetVersionString(), path);
    return CompareWithRunningVersion(_files.ReadAllText(path));
}

bool BuildVersionInfo::CompareWithRunningVersion(const std::string& version) {
    const std::string running = GetVersionString();
    const std::optional<Numbers> last = ParseVersion(version);
    if (last == ParseVersion(running)) return false;
    if (last && *last > ParseVersion(running)) {
        Log::Warning("a newer version of the game was here before");
    } else {
        Log::Info("the game is newer than at its last start");
        _files.WriteAllText(running, PathOf(versionFile));
    }
    return true;
}

void BuildVersionInfo::ProvisionAll() {
    _outdated.clear();
    for (const IDataStore* store : _stores) {
        const std::string name = store->ListName();
        if (Guarded("the content list " + name, [&] { CopyStoreFromResources(*store); })) continue;
        Guarded(name, [&] {
            if (_files.Exists(PathOf(name + listEnding))) _outdated.push_back(name);
        });
    }
}

void BuildVersionInfo::CopyStoreFromResources(const IDataStore& store) {
    const std::string file = store.ListName() + listEnding;
    std::ifstream packed(_packedLists / file, std::ios::binary);
    if (!packed) throw ContentError("it did not come with the game");
    const std::string list = ReadToEnd(packed);
    const std::string path = PathOf(file);
    bool isThere = false;
    Guarded(path, [&] { isThere = _files.Exists(path) && _files.ReadAllBytes(path) == list; });
    if (!isThere) _files.WriteAllBytes(list, path);
}

void BuildVersionInfo::DownloadStore(IDataStore& store) {
    const std::string file = store.ListName() + downloadEnding;
    const WebAnswer answer = _web.Get(_configuration.DataDownloadPrefix + file, listLimits)->Answer();
    if (answer.HasFailed()) throw ContentError(file + " could not be downloaded: " + answer.Error);
    // Throws for one that breaks off, where the server has not said how long it is.
    Json::ReadValue(
        answer.Body, [](FieldVisitor&) {}, file, UnknownMembers::Ignore);
    _files.WriteAllBytes(answer.Body, PathOf(file));
    store.Reset();
}

void BuildVersionInfo::ReprovisionAll() {
    for (IDataStore* store : _stores) DownloadStore(*store);
}

void BuildVersionInfo::Reindex() {
    const std::string folder = GetFolder();
    const std::vector<std::string> faults = PackContent(folder, folder);
    if (!faults.empty()) throw ContentError("the downloaded lists have faults: " + Join(faults, "; "));
}

void BuildVersionInfo::ReprovisionAllAndReindex() {
    ReprovisionAll();
    Reindex();
}

std::string BuildVersionInfo::GetFolder() const { return _files.GetFullPath(_folder); }

bool BuildVersionInfo::AreAllComplete() const {
    return std::all_of(_stores.begin(), _stores.end(),
                       [](const IDataStore* store) { return store->IsDone(); });
}

std::vector<std::string> BuildVersionInfo::GetFailedNames() const {
    std::vector<std::string> names;
    for (const IDataStore* store : _stores) {
        if (store->HasFailed()) names.push_back(store->ListName());
    }
    return names;
}

std::vector<std::string> BuildVersionInfo::GetStoreNames() const {
    std::vector<std::string> names;
    for (const IDataStore* store : _stores) names.push_back(store->ListName());
    return names;
}

void BuildVersionInfo::Watch(std::function<void()> onDone) {
    if (onDone) _watches.Add(_allComplete.Subscribe([] {}, std::move(onDone)));
    for (const IDataStore* store : _stores) {
        _watches.Add(store->Completed().Subscribe([] {},
                                                  [this] {
                                                      if (AreAllComplete()) _allComplete.Complete();
                                                  }));
    }
}

void BuildVersionInfo::StartAll(std::function<void()> onDone) {
    if (AreAllComplete()) {
        if (onDone) onDone();
        return;
    }
    Watch(std::move(onDone));
    for (IDataStore* store : _stores) store->Start();
}

void BuildVersionInfo::WaitForAll() {
    for (IDataStore* store : _stores) {
        try {
            store->WaitUntilDone();
        } catch (const ContentError&) {
            // The load has logged it, and the title tells the player.
        }
    }
}

void BuildVersionInfo::StartNamed(std::function<void()> onDone, const std::vector<NamedReader>& readers) {
    Watch(std::move(onDone));
    for (IDataStore* store : _stores) {
        const std::string name = store->ListName();
        const auto found = std::find_if(readers.begin(), readers.end(),
                                        [&](const NamedReader& reader) { return reader.first == name; });
        if (!store->IsDone() && found != readers.end()) store->LoadFromReader(*found->second);
    }
}

void BuildVersionInfo::ForgetFailed() {
    for (IDataStore* store : _stores) {
        if (!store->IsDone()) store->Reset();
    }
}

}  // namespace vaylorn
