#pragma once

#include "engine/platform/IFileStorage.h"

namespace vaylorn {

/// Where the game keeps its files.
struct StorageFolders {
    /// The player's own folder for this game.
    std::filesystem::path Persistent;
    /// Folder in it that relative paths start from.
    std::string Storage = "storage";
    /// Of the content lists, in that one. Players may keep it elsewhere, by a link.
    std::string Content = "content";
    /// The same for the voyages.
    static constexpr const char* Sessions = "sessions";
};

/// As `HoldFolder`, for all of them that voyages may lie in: two players' folders may lead to the same ones.
/// What links lead to only later is held before anything is written there.
bool HoldStorage(const StorageFolders& folders);

/// Files that lie loose in the player's folder.
class FileStorage : public IFileStorage {
public:
    explicit FileStorage(const StorageFolders& folders);

    std::string GetFullPath(const std::string& path) const override;
    bool Exists(const std::string& path) const override;
    std::string ReadAllBytes(const std::string& path) const override;
    void WriteAllBytes(const std::string& bytes, const std::string& path) const override;
    void EnsureFolderFor(const std::string& path) const override;
    std::unique_ptr<std::istream> OpenRead(const std::string& path) const override;
    std::unique_ptr<PendingFile> OpenWrite(const std::string& path) const override;
    void Delete(const std::string& path) const override;
    void Move(const std::string& from, const std::string& to) const override;
    void Copy(const std::string& from, const std::string& to, bool overwrite) const override;
    void DeleteFolder(const std::string& path) const override;
    std::vector<std::string> GetFolders(const std::string& path) const override;
    std::vector<std::string> GetFiles(const std::string& path) const override;
    std::optional<FileDescription> GetNewestFile(const std::string& path) const override;
    std::optional<std::string> GetNewestFolderName(const std::string& path) const override;
    DateTime GetLastWriteTime(const std::string& path) const override;
    void SetLastWriteTime(const std::string& path, DateTime time) const override;

private:
    std::filesystem::path Resolve(const std::string& path) const;
    /// The same for what follows links; there must be none in its place.
    std::filesystem::path ResolveUnlinked(const std::string& path) const;
    /// Resolves the path of a file and makes the folder for it.
    std::filesystem::path ResolveFile(const std::string& path) const;

    std::filesystem::path _root;
    std::string _content;
};

}  // namespace vaylorn
