#include "engine/platform/FileStorage.h"

#include <unistd.h>

#include <cerrno>

#include "engine/base/Errors.h"
#include "engine/base/Text.h"
#include "engine/platform/Files.h"

namespace vaylorn {

namespace fs = std::filesystem;

namespace {

[[noreturn]] void FailOn(const std::string& what, const fs::path& path, int error = errno) {
    throw fs::filesystem_error(what, path, std::error_code(error ? error : EIO, std::generic_category()));
}

bool IsInside(const fs::path& path, const fs::path& folder) {
    return std::mismatch(folder.begin(), folder.end(), path.begin(), path.end()).first == folder.end();
}

bool IsInsideAny(const fs::path& path, const std::vector<fs::path>& folders) {
    return std::ranges::any_of(folders, [&](const fs::path& folder) { return IsInside(path, folder); });
}

/// Without detours and without a slash at the end.
fs::path Normalized(const fs::path& path) {
    const fs::path normal = path.lexically_normal();
    return normal.has_filename() ? normal : normal.parent_path();
}

/// Where its links lead, as far as it exists.
fs::path RealPath(const fs::path& path) { return fs::weakly_canonical(Normalized(fs::absolute(path))); }

/// Where the links to folders lead that lie directly in this one.
std::vector<fs::path> LinkedFolders(const fs::path& folder) {
    std::vector<fs::path> folders;
    std::error_code missing;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, missing)) {
        std::error_code circle;
        if (entry.is_symlink() && entry.is_directory(circle)) folders.push_back(RealPath(entry.path()));
    }
    return folders;
}

/// So that it is still there after a power cut, with the files that will be put into it.
void MakeFolder(const fs::path& folder) {
    if (fs::is_directory(folder)) return;
    MakeFolder(folder.parent_path());
    fs::create_directory(folder);
    SyncFolder(folder.parent_path());
}

FileDescription Describe(const fs::path& path) {
    const auto time = fs::file_time_type::clock::to_sys(fs::last_write_time(path));
    return {path.string(), path.filename().string(),
            DateTime::FromSystem(std::chrono::time_point_cast<std::chrono::system_clock::duration>(time))};
}

enum class Kind { Files, Folders };

std::vector<fs::path> FolderEntries(const fs::path& folder, Kind kind) {
    std::vector<fs::path> paths;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        std::error_code circle;
        if (kind == Kind::Folders ? !entry.is_directory(circle) : !entry.is_regular_file(circle)) continue;
        // Backslashes part folders here, so the path of such a name would lead to something else.
        const bool hasPath = entry.path().filename().string().find('\\') == std::string::npos;
        if (hasPath && !IsUnfinishedFile(entry.path())) paths.push_back(entry.path());
    }
    return paths;
}

std::optional<fs::path> Newest(const std::vector<fs::path>& paths) {
    std::optional<fs::path> newest;
    fs::file_time_type newestTime;
    for (const fs::path& path : paths) {
        const fs::file_time_type time = fs::last_write_time(path);
        if (newest && time <= newestTime) continue;
        newest = path;
        newestTime = time;
    }
    return newest;
}

std::vector<std::string> Texts(const std::vector<fs::path>& paths) {
    return std::vector<std::string>(paths.begin(), paths.end());
}

}  // namespace

void FileWriter::Finish() {
    if (!good()) FailOn("cannot write all of", _target, EIO);
    ReplaceFile(_target, _buffer.view());
}

FileStorage::FileStorage(const StorageFolders& folders) {
    const fs::path persistent = Normalized(fs::absolute(folders.Persistent));
    const fs::path root = Normalized(persistent / folders.Storage);
    if (!IsInside(root, persistent))
        throw InvalidArgument("the storage folder " + folders.Storage + " leads out of the player's folder");
    // Either may be a link of the player's own, and so may the folders directly in it.
    _root = RealPath(root);
    _stored = LinkedFolders(_root);
    _stored.push_back(_root);
    _open = {RealPath(persistent)};
    if (const fs::path content = folders.Content; content.is_absolute()) _open.push_back(RealPath(content));
}

fs::path FileStorage::Resolve(const std::string& path) const {
    const fs::path given = ReplaceAll(path, "\\", "/");
    fs::path full = RealPath(_root / given);
    // Keys and names become parts of paths, and players exchange files: neither a path nor a link that lies
    // among the files may lead anywhere else.
    const bool isOpen = IsInsideAny(full, _stored) || (given.is_absolute() && IsInsideAny(full, _open));
    if (!isOpen) throw InvalidArgument("the path " + path + " leads out of the storage folder");
    return full;
}

fs::path FileStorage::ResolveEntry(const std::string& path) const {
    const fs::path given = Normalized(ReplaceAll(path, "\\", "/"));
    const bool isLink = fs::is_symlink(fs::symlink_status(_root / given));
    return isLink ? Resolve(given.parent_path()) / given.filename() : Resolve(path);
}

fs::path FileStorage::ResolveFile(const std::string& path) const {
    fs::path full = Resolve(path);
    MakeFolder(full.parent_path());
    return full;
}

std::string FileStorage::GetFullPath(const std::string& path) const { return Resolve(path).string(); }

bool FileStorage::Exists(const std::string& path) const {
    return fs::exists(fs::symlink_status(ResolveEntry(path)));
}

std::string FileStorage::ReadAllBytes(const std::string& path) const {
    return ReadWholeFile(ResolveFile(path));
}

void FileStorage::WriteAllBytes(const std::string& bytes, const std::string& path) const {
    ReplaceFile(ResolveFile(path), bytes);
}

std::unique_ptr<std::istream> FileStorage::OpenRead(const std::string& path) const {
    const fs::path full = ResolveFile(path);
    if (!fs::exists(full)) ReplaceFile(full, "");
    return std::make_unique<std::istringstream>(ReadWholeFile(full));
}

std::unique_ptr<PendingFile> FileStorage::OpenWrite(const std::string& path) const {
    return std::make_unique<FileWriter>(ResolveFile(path));
}

void FileStorage::Delete(const std::string& path) const {
    const fs::path full = ResolveEntry(path);
    if (unlink(full.c_str()) != 0 && errno != ENOENT) FailOn("cannot delete", full);
}

void FileStorage::Move(const std::string& from, const std::string& to) const {
    const fs::path source = ResolveEntry(from);
    const fs::path target = ResolveEntry(to);
    if (!fs::is_regular_file(source)) return;
    if (fs::exists(target)) FailOn("cannot move a file over", target, EEXIST);
    fs::rename(source, target);
    SyncFolder(target.parent_path());
}

void FileStorage::Copy(const std::string& from, const std::string& to, bool overwrite) const {
    const fs::path source = Resolve(from);
    const fs::path target = Resolve(to);
    if (!fs::is_regular_file(source) || (fs::exists(target) && !overwrite)) return;
    ReplaceFile(target, ReadWholeFile(source));
}

void FileStorage::DeleteFolder(const std::string& path) const {
    const fs::path folder = ResolveEntry(path);
    // Of a link only itself goes, not what lies where it leads.
    const bool isLink = fs::is_symlink(folder);
    for (const fs::directory_entry& entry :
         isLink ? fs::directory_iterator() : fs::directory_iterator(folder)) {
        if (!fs::is_directory(entry.symlink_status())) fs::remove(entry.path());
    }
    fs::remove(folder);
}

std::vector<std::string> FileStorage::GetFolders(const std::string& path) const {
    const fs::path folder = Resolve(path);
    MakeFolder(folder);
    return Texts(FolderEntries(folder, Kind::Folders));
}

std::vector<std::string> FileStorage::GetFiles(const std::string& path) const {
    return Texts(FolderEntries(Resolve(path), Kind::Files));
}

std::optional<FileDescription> FileStorage::GetNewestFile(const std::string& path) const {
    const std::optional<fs::path> newest = Newest(FolderEntries(Resolve(path), Kind::Files));
    return newest ? std::optional(Describe(*newest)) : std::nullopt;
}

std::optional<std::string> FileStorage::GetNewestFolderName(const std::string& path) const {
    const fs::path folder = Resolve(path);
    MakeFolder(folder);
    const std::optional<fs::path> newest = Newest(FolderEntries(folder, Kind::Folders));
    return newest ? std::optional("/" + newest->filename().string()) : std::nullopt;
}

DateTime FileStorage::GetLastWriteTime(const std::string& path) const {
    const fs::path full = Resolve(path);
    return fs::exists(full) ? Describe(full).LastWriteTime : DateTime();
}

void FileStorage::SetLastWriteTime(const std::string& path, DateTime time) const {
    const fs::path full = ResolveFile(path);
    fs::last_write_time(full, fs::file_time_type::clock::from_sys(time.ToSystem()));
}

}  // namespace vaylorn
