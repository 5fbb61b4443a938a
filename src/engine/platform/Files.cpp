#include "engine/platform/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <thread>

#include "engine/base/Errors.h"
#include "engine/base/JsonVisitors.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/platform/Application.h"

namespace vaylorn {

namespace fs = std::filesystem;

namespace {

/// Stands between the name of a file and the number of the process that writes it.
constexpr std::string_view unfinishedMark = ".unfinished-";
constexpr int deepestUserFolder = 3;
constexpr int triesToHold = 10;
constexpr int triesToRead = 3;
constexpr auto timeBetweenTries = std::chrono::milliseconds(100);

/// Of a file that is read whole. Text that is parsed takes many times its size; a log may be long.
size_t LargestOfKind(const fs::path& file) {
    constexpr size_t megabyte = 1 << 20;
    if (file.extension() == ".json") return 8 * megabyte;
    return file.extension() == ".txt" ? 256 * megabyte : 64 * megabyte;
}

using OpenedFile = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;

/// Whatever else lies in place of a file isn't opened: a pipe would keep the game waiting for ever.
OpenedFile OpenFile(const fs::path& file, int how, const char* mode) {
    const int handle = open(file.c_str(), how | O_NONBLOCK | O_CLOEXEC, 0666);
    const int reason = errno;
    struct stat found {};
    const bool isFile = handle >= 0 && fstat(handle, &found) == 0 && S_ISREG(found.st_mode);
    if (isFile) return {fdopen(handle, mode), &std::fclose};
    if (handle >= 0) close(handle);
    if (handle >= 0 || reason == ELOOP || reason == ENXIO || reason == EISDIR)
        throw DataError(file.string() + " is no file, but a link or something else in its place");
    throw fs::filesystem_error("cannot open", file, std::error_code(reason, std::generic_category()));
}

/// A new file for what is to take this one's place. Nothing that has its name already is written to.
std::pair<fs::path, OpenedFile> OpenBeside(const fs::path& file) {
    static std::atomic<int> count = 0;
    const fs::path beside = file.string() + std::string(unfinishedMark) + std::to_string(getpid()) + "-" +
                            std::to_string(++count);
    unlink(beside.c_str());
    return {beside, OpenedFile(std::fopen(beside.c_str(), "wbxe"), &std::fclose)};
}

/// Whether it is a link to a record of the same kind as this one. Folders come from other people, too, and a
/// link in them may lead to anything.
bool LeadsToSuchRecord(const fs::path& link, std::string_view record) {
    if (!fs::is_symlink(link)) return false;
    try {
        const JsonNode other = ParseJson(ReadWholeFile(link, Links::Follow), link.string());
        const JsonNode known = ParseJson(record, "");
        return !other.empty() && std::ranges::all_of(other.items(), [&](const auto& member) {
            return known.contains(member.key());
        });
    } catch (const std::exception&) {
        return false;
    }
}

/// The name as seen from the folder. Full paths begin with that folder's own, in which a backslash parts
/// nothing.
std::string_view NameIn(const fs::path& folder, std::string_view name) {
    const std::string& start = folder.native();
    if (!name.starts_with(start) || (name.size() > start.size() && name[start.size()] != '/')) return name;
    name.remove_prefix(start.size());
    name.remove_prefix(std::min(name.find_first_not_of('/'), name.size()));
    return name;
}

std::string ReadOnce(const fs::path& file, Links links) {
    const OpenedFile stream = OpenFile(file, O_RDONLY | (links == Links::Refuse ? O_NOFOLLOW : 0), "rb");
    const size_t most = LargestOfKind(file);
    std::string bytes;
    std::array<char, 1 << 16> part;
    while (!std::feof(stream.get()) && !std::ferror(stream.get())) {
        bytes.append(part.data(), std::fread(part.data(), 1, part.size(), stream.get()));
        if (bytes.size() > most) throw DataError(file.string() + " is too large for such a file");
    }
    if (std::ferror(stream.get()))
        throw fs::filesystem_error("cannot read", file, std::error_code(errno, std::generic_category()));
    return bytes;
}

/// Not the fault of a file that is missing or kept from us, but of a disk that wakes up, or a network that
/// stutters.
bool MayPass(const std::error_code& fault) {
    return fault != std::errc::no_such_file_or_directory && fault != std::errc::not_a_directory &&
           fault != std::errc::permission_denied;
}

bool IsLeftOver(const fs::path& file) {
    const std::vector<std::string> name = Split(file.filename().string(), unfinishedMark);
    const std::optional<int32_t> writer = name.size() == 2 ? ParseInt(Split(name[1], "-")[0]) : std::nullopt;
    return writer && *writer > 0 && kill(*writer, 0) != 0 && errno == ESRCH;
}

}  // namespace

fs::path PathInside(const fs::path& folder, std::string_view name,
                    std::initializer_list<std::string_view> linkable) {
    fs::path path = (folder / ReplaceAll(NameIn(folder, name), "\\", "/")).lexically_normal();
    if (!path.has_filename()) path = path.parent_path();
    const fs::path below = path.lexically_relative(folder.lexically_normal());
    if (below.empty() || *below.begin() == "..")
        throw InvalidArgument("the path " + std::string(name) + " leads out of " + folder.string());
    fs::path way = folder;
    for (const fs::path& part : below.parent_path()) {
        way /= part;
        const bool mayLink =
            std::ranges::any_of(linkable, [&](std::string_view place) { return way == folder / place; });
        if (!mayLink && fs::is_symlink(fs::symlink_status(way)))
            throw InvalidArgument("the link " + way.string() + " leads out of " + folder.string());
    }
    return path;
}

fs::path UserPath(std::string_view name) { return PathInside(Application::UserFolder(), name); }

bool IsPlainName(std::string_view name) {
    return !name.empty() && name != "." && name != ".." && name.find_first_of("/\\") == std::string::npos;
}

void ReplaceFile(const fs::path& file, std::string_view content) {
    const auto fail = [&](const std::string& reason) {
        throw GameError("the file " + file.string() + " can't be written: " + reason);
    };
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    auto [beside, stream] = OpenBeside(file);
    if (!stream) fail(std::strerror(errno));
    bool isWritten = std::fwrite(content.data(), 1, content.size(), stream.get()) == content.size();
    // Down to the disk before it takes the old one's place.
    isWritten = isWritten && std::fflush(stream.get()) == 0 && fsync(fileno(stream.get())) == 0;
    const int reason = errno;
    isWritten = std::fclose(stream.release()) == 0 && isWritten;
    if (isWritten) fs::rename(beside, file, error);
    if (isWritten && !error) return SyncFolder(file.parent_path());
    const std::string text = isWritten ? error.message() : std::strerror(reason);
    fs::remove(beside, error);
    fail(text);
}

void AppendToFile(const fs::path& file, std::string_view text) {
    OpenedFile stream = OpenFile(file, O_WRONLY | O_APPEND | O_CREAT | O_NOFOLLOW, "ab");
    const bool isWritten = std::fwrite(text.data(), 1, text.size(), stream.get()) == text.size();
    if (std::fclose(stream.release()) != 0 || !isWritten)
        throw fs::filesystem_error("cannot write", file, std::error_code(errno, std::generic_category()));
}

std::string ReadWholeFile(const fs::path& file, Links links) {
    for (int tries = 1;; ++tries) {
        try {
            return ReadOnce(file, links);
        } catch (const fs::filesystem_error& fault) {
            if (tries == triesToRead || !MayPass(fault.code())) throw;
        }
        std::this_thread::sleep_for(timeBetweenTries);
    }
}

std::string WhyUnwritable(const fs::path& folder, size_t bytes) {
    std::error_code error;
    fs::create_directories(folder, error);
    // What exists is a link to a disk that isn't there.
    if (error == std::errc::file_exists) error = std::make_error_code(std::errc::no_such_file_or_directory);
    if (error) return error.message();
    const auto [probe, file] = OpenBeside(folder / "probe");
    if (!file) return std::strerror(errno);
    const bool isWritten = std::fwrite(std::string(bytes, ' ').data(), 1, bytes, file.get()) == bytes &&
                           std::fflush(file.get()) == 0;
    const std::string reason = isWritten ? "" : std::strerror(errno);
    fs::remove(probe, error);
    return reason;
}

bool HoldFolder(const fs::path& folder) {
    const int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Where there are no locks, the game is played all the same. The system takes this one back at the end.
    const auto isTaken = [=] { return flock(handle, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; };
    // Who has it may have been closed just now, and be clearing up.
    for (int i = 0; i < triesToHold; ++i) {
        if (!isTaken()) return true;
        std::this_thread::sleep_for(timeBetweenTries);
    }
    close(handle);
    return false;
}

void SyncFolder(const fs::path& folder) {
    const int handle = open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Some file systems have no such thing, and need none.
    const bool isSynced = handle >= 0 && (fsync(handle) == 0 || errno == EINVAL);
    const int reason = errno;
    if (handle >= 0) close(handle);
    if (!isSynced)
        throw GameError("the folder " + folder.string() + " can't be written: " + std::strerror(reason));
}

void SyncFile(const fs::path& file) {
    const OpenedFile stream = OpenFile(file, O_RDONLY | O_NOFOLLOW, "rb");
    if (fsync(fileno(stream.get())) != 0)
        throw fs::filesystem_error("cannot write", file, std::error_code(errno, std::generic_category()));
}

bool IsUnfinishedFile(const fs::path& file) {
    return file.filename().string().find(unfinishedMark) != std::string::npos;
}

void RemoveUnfinishedFiles(const fs::path& folder) {
    std::error_code error, ignored;
    for (fs::recursive_directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        if (entry.depth() >= deepestUserFolder) entry.disable_recursion_pending();
        if (IsLeftOver(entry->path())) fs::remove(entry->path(), ignored);
    }
}

bool UserFile::Read(const Reader& reader) const {
    _isUnread = false;
    try {
        if (!fs::exists(fs::symlink_status(Path()))) return false;
        reader(ReadWholeFile(Path(), Links::Follow), Path().string());
        return true;
    } catch (const fs::filesystem_error& fault) {
        _isUnread = true;
        Log::Warning(fault.what());
    } catch (const std::exception& damage) {
        std::error_code error;
        const fs::path aside = Path().string() + ".damaged";
        fs::rename(Path(), aside, error);
        Log::Warning(std::string(damage.what()) + (error ? "" : "; the file is now " + aside.string()));
    }
    return false;
}

bool UserFile::Write(std::string_view content) const {
    return Guarded("the player's files", [&] {
        if (_isUnread) throw GameError(Path().string() + " could not be read, and stays as it is");
        ReplaceFile(LeadsToSuchRecord(Path(), content) ? fs::canonical(Path()) : Path(), content);
    });
}

}  // namespace vaylorn
