#include "engine/platform/FileStorage.h"

#include <unistd.h>

#include <cerrno>
#include <mutex>
#include <set>

#include "engine/base/Errors.h"
#include "engine/base/Text.h"
#include "engine/platform/Files.h"

namespace vaylorn {

namespace fs = std::filesystem;

namespace {

[[noreturn]] void FailOn(const std::string& what, const fs::path& path, int error = errno) {
    throw fs::filesystem_error(what, path, std::error_code(error ? error : EIO, std::generic_category()));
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

/// And no link to one.
bool IsFile(const fs::path& path) { return fs::is_regular_file(fs::symlink_status(path)); }

enum class Kind { Files, Folders };

std::vector<fs::path> FolderEntries(const fs::path& folder, Kind kind) {
    std::vector<fs::path> paths;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        std::error_code circle;
        if (kind == Kind::Folders ? !entry.is_directory(circle) : !IsFile(entry.path())) continue;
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

/// Where voyages may lie, and which of these places are this game's own by now.
struct {
    std::mutex Mutex;
    std::vector<fs::path> Folders;
    std::set<fs::path> Places;
} storage;

/// A link may lead to a disk that comes later.
bool HoldWhatIsThere() {
    const std::lock_guard lock(storage.Mutex);
    return std::ranges::all_of(storage.Folders, [](const fs::path& folder) {
        std::error_code isMissing;
        const fs::path place = fs::canonical(folder, isMissing);
        if (isMissing || storage.Places.contains(place)) return true;
        return HoldFolder(place) && storage.Places.insert(place).second;
    });
}

}  // namespace

bool HoldStorage(const StorageFolders& folders) {
    const fs::path root = folders.Persistent / folders.Storage, sessions = root / StorageFolders::Sessions;
    // Another player's link may lead there before the first voyage does.
    std::error_code isElsewhere;
    fs::create_directories(sessions, isElsewhere);
    storage.Folders = {folders.Persistent, root, sessions};
    storage.Places.clear();
    return HoldWhatIsThere();
}

void FileWriter::Finish() {
    if (!good()) FailOn("cannot write all of", _target, EIO);
    ReplaceFile(_target, _buffer.view());
}

FileStorage::FileStorage(const StorageFolders& folders)
    : _root(PathInside(fs::absolute(folders.Persistent), folders.Storage)), _content(folders.Content) {}

fs::path FileStorage::Resolve(const std::string& path) const {
    return PathInside(_root, path, {StorageFolders::Sessions, _content});
}

fs::path FileStorage::ResolveUnlinked(const std::string& path) const {
    return Resolve((fs::path(path) / "any").string()).parent_path();
}

fs::path FileStorage::ResolveFile(const std::string& path) const {
    fs::path full = Resolve(path);
    MakeFolder(full.parent_path());
    return full;
}

std::string FileStorage::GetFullPath(const std::string& path) const { return Resolve(path).string(); }

bool FileStorage::Exists(const std::string& path) const {
    return fs::exists(fs::symlink_status(Resolve(path)));
}

std::string FileStorage::ReadAllBytes(const std::string& path) const {
    return ReadWholeFile(ResolveFile(path));
}

void FileStorage::WriteAllBytes(const std::string& bytes, const std::string& path) const {
    if (!HoldWhatIsThere())
        throw GameError("the folder " + _root.string() + " belongs to another game that is running");
    ReplaceFile(ResolveFile(path), bytes);
}

void FileStorage::EnsureFolderFor(const std::string& path) const {
    const fs::path full = Resolve(path);
    MakeFolder(full.has_extension() ? full.parent_path() : full);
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
    const fs::path full = Resolve(path);
    if (unlink(full.c_str()) != 0 && errno != ENOENT) FailOn("cannot delete", full);
}

void FileStorage::Move(const std::string& from, const std::string& to) const {
    const fs::path source = Resolve(from);
    const fs::path target = Resolve(to);
    // Whatever has taken a file's place can be moved out of the way.
    if (!fs::exists(fs::symlink_status(source))) return;
    if (fs::exists(target)) FailOn("cannot move a file over", target, EEXIST);
    fs::rename(source, target);
    SyncFolder(target.parent_path());
}

void FileStorage::Copy(const std::string& from, const std::string& to, bool overwrite) const {
    const fs::path source = Resolve(from);
    const fs::path target = Resolve(to);
    if (!IsFile(source) || (fs::exists(target) && !overwrite)) return;
    ReplaceFile(target, ReadWholeFile(source));
}

void FileStorage::DeleteFolder(const std::string& path) const {
    const fs::path folder = Resolve(path);
    // Of a link only itself goes, not what lies where it leads.
    const bool isLink = fs::is_symlink(folder);
    for (const fs::directory_entry& entry :
         isLink ? fs::directory_iterator() : fs::directory_iterator(folder)) {
        if (!fs::is_directory(entry.symlink_status())) fs::remove(entry.path());
    }
    fs::remove(folder);
}

std::vector<std::string> FileStorage::GetFolders(const std::string& path) const {
    const fs::path folder = ResolveUnlinked(path);
    MakeFolder(folder);
    return Texts(FolderEntries(folder, Kind::Folders));
}

std::vector<std::string> FileStorage::GetFiles(const std::string& path) const {
    return Texts(FolderEntries(ResolveUnlinked(path), Kind::Files));
}

std::optional<FileDescription> FileStorage::GetNewestFile(const std::string& path) const {
    const std::optional<fs::path> newest = Newest(FolderEntries(ResolveUnlinked(path), Kind::Files));
    return newest ? std::optional(Describe(*newest)) : std::nullopt;
}

std::optional<std::string> FileStorage::GetNewestFolderName(const std::string& path) const {
    const fs::path folder = ResolveUnlinked(path);
    MakeFolder(folder);
    const std::optional<fs::path> newest = Newest(FolderEntries(folder, Kind::Folders));
    return newest ? std::optional("/" + newest->filename().string()) : std::nullopt;
}

DateTime FileStorage::GetLastWriteTime(const std::string& path) const {
    const fs::path full = Resolve(path);
    return fs::exists(full) ? Describe(full).LastWriteTime : DateTime();
}

void FileStorage::SetLastWriteTime(const std::string& path, DateTime time) const {
    const fs::path full = ResolveUnlinked(path);
    fs::last_write_time(full, fs::file_time_type::clock::from_sys(time.ToSystem()));
}

}  // namespace vaylorn
