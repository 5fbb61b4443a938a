#include "engine/platform/Files.h"

#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <fstream>
#include <sstream>

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/platform/Application.h"

namespace vaylorn {

namespace fs = std::filesystem;

void ReplaceFile(const fs::path& file, std::string_view content) {
    const auto fail = [&](const std::string& reason) {
        throw GameError("the file " + file.string() + " can't be written: " + reason);
    };
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    const fs::path beside = file.string() + ".new";
    std::FILE* const stream = std::fopen(beside.c_str(), "wb");
    if (!stream) fail(std::strerror(errno));
    bool isWritten = std::fwrite(content.data(), 1, content.size(), stream) == content.size();
    // Down to the disk before it takes the old one's place.
    isWritten = isWritten && std::fflush(stream) == 0 && fsync(fileno(stream)) == 0;
    const int reason = errno;
    isWritten = std::fclose(stream) == 0 && isWritten;
    if (isWritten) fs::rename(beside, file, error);
    if (isWritten && !error) return;
    const std::string text = isWritten ? error.message() : std::strerror(reason);
    fs::remove(beside, error);
    fail(text);
}

fs::path UserFile::Path() const { return Application::UserFolder() / _name; }

bool UserFile::Read(const Reader& reader) const {
    std::error_code error;
    if (!fs::exists(Path(), error)) return false;
    std::ifstream stream(Path(), std::ios::binary);
    std::ostringstream content;
    content << stream.rdbuf();
    try {
        if (!stream) throw DataError(Path().string() + " can't be read");
        reader(content.view(), Path().string());
        return true;
    } catch (const std::exception& damage) {
        const fs::path aside = Path().string() + ".damaged";
        fs::rename(Path(), aside, error);
        Log::Warning(std::string(damage.what()) + (error ? "" : "; the file is now " + aside.string()));
        return false;
    }
}

bool UserFile::Write(std::string_view content) const {
    return Guarded("the player's files", [&] { ReplaceFile(Path(), content); });
}

}  // namespace vaylorn
