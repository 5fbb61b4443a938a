#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace vaylorn {

/// The faults of files below the folder that are no JSON, such as a missing comma, or give something twice,
/// of which only one would count. Nothing else can be said of the files until they are mended.
std::vector<std::string> FindBrokenFiles(const std::filesystem::path& assets);

}  // namespace vaylorn
