#pragma once

#include <filesystem>
#include <fstream>
#include <memory>
#include <optional>
#include <sstream>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Tracked.h"

namespace vaylorn {

class Texture;

/// A file that is being written. Without `Finish` the old one stays as it was.
class PendingFile : public std::ostream {
public:
    /// Puts the file in its place; throws when any of it could not be written.
    virtual void Finish() = 0;

protected:
    PendingFile() : std::ostream(nullptr) {}
};

/// One on the disk: gathers what is written for `ReplaceFile`.
class FileWriter final : public PendingFile {
public:
    explicit FileWriter(std::filesystem::path target) : _target(std::move(target)) { rdbuf(&_buffer); }

    void Finish() override;

private:
    std::stringbuf _buffer;
    std::filesystem::path _target;
};

/// Whatever is left in the stream.
std::string ReadToEnd(std::istream& stream);

struct FileDescription {
    std::string Path;
    std::string Name;
    DateTime LastWriteTime;
};

/// The one way to the player's files. Paths are relative to the storage folder, with either slash; full paths
/// are taken only if they lie inside. Folders that are missing are made. Errors of the file system reach the
/// caller. Safe on every thread.
class IFileStorage {
public:
    virtual ~IFileStorage() = default;

    virtual std::string GetFullPath(const std::string& path) const = 0;
    /// A file or a folder.
    virtual bool Exists(const std::string& path) const = 0;

    /// Texts are UTF-8. Written ones begin with the mark that says so; read ones may.
    std::string ReadAllText(const std::string& path) const;
    void WriteAllText(const std::string& text, const std::string& path) const;
    virtual std::string ReadAllBytes(const std::string& path) const = 0;
    virtual void WriteAllBytes(const std::string& bytes, const std::string& path) const = 0;
    /// Makes the folder that the path names or, when its last name has an extension, that the file lies in.
    virtual void EnsureFolderFor(const std::string& path) const = 0;
    /// Makes an empty file where there is none.
    virtual std::unique_ptr<std::istream> OpenRead(const std::string& path) const = 0;
    virtual std::unique_ptr<PendingFile> OpenWrite(const std::string& path) const = 0;

    // Pictures go by a name; main thread only.

    /// Without a texture, a stand-in.
    void SavePng(const std::string& name, const Ref<Texture>& texture) const;
    /// Where there is no picture yet, the stand-in is stored under the name. One that can't be had gives the
    /// stand-in too.
    std::unique_ptr<Texture> LoadPng(const std::string& name) const;
    void DeletePng(const std::string& name) const;
    bool HasPng(const std::string& name) const;

    /// Nothing happens without a file to delete, to move or to copy.
    virtual void Delete(const std::string& path) const = 0;
    /// Fails when there is a file at `to`.
    virtual void Move(const std::string& from, const std::string& to) const = 0;
    virtual void Copy(const std::string& from, const std::string& to, bool overwrite) const = 0;
    /// With its files, but only if there are no folders in it.
    virtual void DeleteFolder(const std::string& path) const = 0;

    /// Full paths of what lies directly in a folder.
    virtual std::vector<std::string> GetFolders(const std::string& path) const = 0;
    virtual std::vector<std::string> GetFiles(const std::string& path) const = 0;
    /// Files whose path contains the fragment and whose name has an extension.
    std::vector<std::string> FindFiles(const std::string& path, const std::string& fragment) const;
    std::vector<std::string> ReadAllFileTexts(const std::string& folder) const;

    /// The file or folder directly in a folder that was written last.
    virtual std::optional<FileDescription> GetNewestFile(const std::string& path) const = 0;
    FileDescription GetNewestFileOrFail(const std::string& path) const;
    std::optional<std::string> GetNewestFileName(const std::string& path) const;
    std::optional<std::string> ReadNewestFileText(const std::string& path) const;
    /// With the separator in front of it.
    virtual std::optional<std::string> GetNewestFolderName(const std::string& path) const = 0;

    /// Local time; the zero date for a file that is not there.
    virtual DateTime GetLastWriteTime(const std::string& path) const = 0;
    /// Of a file or a folder.
    virtual void SetLastWriteTime(const std::string& path, DateTime time) const = 0;
};

}  // namespace vaylorn
