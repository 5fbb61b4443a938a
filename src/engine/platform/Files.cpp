#include "engine/platform/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstring>

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/platform/Application.h"

namespace vaylorn {

namespace fs = std::filesystem;

namespace {

/// Stands between the name of a file and the number of the process that writes it.
constexpr std::string_view unfinishedMark = ".unfinished-";
constexpr int deepestUserFolder = 3;

bool IsLeftOver(const fs::path& file) {
    const std::vector<std::string> name = Split(file.filename().string(), unfinishedMark);
    const std::optional<int32_t> writer = name.size() == 2 ? ParseInt(Split(name[1], "-")[0]) : std::nullopt;
    return writer && *writer > 0 && kill(*writer, 0) != 0 && errno == ESRCH;
}

}  // namespace

void ReplaceFile(const fs::path& file, std::string_view content) {
    const auto fail = [&](const std::string& reason) {
        throw GameError("the file " + file.string() + " can't be written: " + reason);
    };
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    static std::atomic<int> count = 0;
    const fs::path beside = file.string() + std::string(unfinishedMark) + std::to_string(getpid()) + "-" +
                            std::to_string(++count);
    std::FILE* const stream = std::fopen(beside.c_str(), "wb");
    if (!stream) fail(std::strerror(errno));
    bool isWritten = std::fwrite(content.data(), 1, content.size(), stream) == content.size();
    // Down to the disk before it takes the old one's place.
    isWritten = isWritten && std::fflush(stream) == 0 && fsync(fileno(stream)) == 0;
    const int reason = errno;
    isWritten = std::fclose(stream) == 0 && isWritten;
    if (isWritten) fs::rename(beside, file, error);
    if (isWritten && !error) return SyncFolder(file.parent_path());
    const std::string text = isWritten ? error.message() : std::strerror(reason);
    fs::remove(beside, error);
    fail(text);
}

std::string WhyUnwritable(const fs::path& folder, size_t bytes) {
    std::error_code error;
    fs::create_directories(folder, error);
    if (error) return error.message();
    const fs::path probe = folder / ".probe";
    std::FILE* const file = std::fopen(probe.c_str(), "w");
    if (!file) return std::strerror(errno);
    const bool isWritten =
        std::fwrite(std::string(bytes, ' ').data(), 1, bytes, file) == bytes && std::fflush(file) == 0;
    const std::string reason = isWritten ? "" : std::strerror(errno);
    std::fclose(file);
    fs::remove(probe, error);
    return reason;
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

std::string ReadWholeFile(const fs::path& file) {
    std::error_code error;
    const fs::file_status status = fs::status(file, error);
    // A pipe in its place would keep the reader waiting for ever.
    if (fs::exists(status) && !fs::is_regular_file(status))
        throw fs::filesystem_error("this is no file", file,
                                   std::make_error_code(std::errc::invalid_argument));
    std::string bytes;
    std::FILE* const stream = std::fopen(file.c_str(), "rb");
    std::array<char, 1 << 16> part;
    while (stream && !std::feof(stream) && !std::ferror(stream))
        bytes.append(part.data(), std::fread(part.data(), 1, part.size(), stream));
    const bool isWhole = stream && !std::ferror(stream);
    const int reason = errno;
    if (stream) std::fclose(stream);
    if (!isWhole)
        throw fs::filesystem_error("cannot read", file, std::error_code(reason, std::generic_category()));
    return bytes;
}

fs::path UserFile::Path() const { return Application::UserFolder() / _name; }

bool UserFile::Read(const Reader& reader) const {
    std::string content;
    try {
        _isUnread = false;
        if (!fs::exists(Path())) return false;
        content = ReadWholeFile(Path());
    } catch (const fs::filesystem_error& fault) {
        _isUnread = true;
        Log::Warning(fault.what());
        return false;
    }
    try {
        reader(content, Path().string());
        return true;
    } catch (const std::exception& damage) {
        std::error_code error;
        const fs::path aside = Path().string() + ".damaged";
        fs::rename(Path(), aside, error);
        Log::Warning(std::string(damage.what()) + (error ? "" : "; the file is now " + aside.string()));
        return false;
    }
}

bool UserFile::Write(std::string_view content) const {
    return Guarded("the player's files", [&] {
        if (_isUnread) throw GameError(Path().string() + " could not be read, and stays as it is");
        ReplaceFile(Path(), content);
    });
}

}  // namespace vaylorn
