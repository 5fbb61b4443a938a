#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>

namespace vaylorn {

/// A folder of its own, deleted in the end with all that lies in it.
class TemporaryFolder {
public:
    TemporaryFolder() {
        std::string path = (std::filesystem::temp_directory_path() / "vaylorn-XXXXXX").string();
        if (!mkdtemp(path.data())) throw std::runtime_error("no temporary folder can be made");
        Path = path;
    }
    ~TemporaryFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(Path, ignored);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::filesystem::path Path;
};

}  // namespace vaylorn
