#pragma once

#include <filesystem>

#include "engine/platform/FileStorage.h"
#include "game/IContentService.h"

namespace vaylorn {

class IDataStore;
class IGameConfiguration;
class IWebClient;

/// Keeps the player's copy of the content lists as new as the program, and loads them.
class BuildVersionInfo final : public IContentService {
public:
    /// `packedLists` is the folder of the lists that came with the program.
    BuildVersionInfo(std::vector<IDataStore*> stores, IGameConfiguration& configuration,
                     const StorageFolders& folders, IFileStorage& files, IWebClient& web,
                     std::filesystem::path packedLists);

    /// What to call the folder of the lists: by this name, or by one beside it where somebody else has a
    /// folder of that name. Players may share the storage with other programs.
    static std::string FindFolder(const std::filesystem::path& storage, const std::string& name);
    /// The first three numbers of the program's version.
    static std::string GetVersionString();
    /// True when the program is another one than at the last start. A newer one is written down.
    bool CheckVersionFile();
    /// The same for a version from elsewhere.
    bool CompareWithRunningVersion(const std::string& version);

    void ProvisionAll() override;
    std::vector<std::string> GetOutdatedNames() const override { return _outdated; }
    void ReprovisionAllAndReindex() override;
    /// Its two halves: the downloads, and the packing.
    void ReprovisionAll();
    void Reindex();
    /// The one from before is replaced only by a whole list, and is forgotten then.
    void DownloadStore(IDataStore& store);

    std::string GetFolder() const override;
    bool AreAllComplete() const override;
    std::vector<std::string> GetFailedNames() const override;
    std::vector<std::string> GetStoreNames() const override;
    void StartAll(std::function<void()> onDone = {}) override;
    void WaitForAll() override;
    void StartNamed(std::function<void()> onDone, const std::vector<NamedReader>& readers) override;
    void ForgetFailed() override;
    Stream<Unit> CompletionObservable() const override { return _allComplete.AsStream(); }

private:
    void CopyStoreFromResources(const IDataStore& store);
    void Watch(std::function<void()> onDone);
    std::string PathOf(const std::string& file) const;

    std::vector<IDataStore*> _stores;
    std::vector<std::string> _outdated;
    IGameConfiguration& _configuration;
    const std::string _folder;
    IFileStorage& _files;
    IWebClient& _web;
    std::filesystem::path _packedLists;
    Subject<> _allComplete;
    Subscriptions _watches;
};

}  // namespace vaylorn
