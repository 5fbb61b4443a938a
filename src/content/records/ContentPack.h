#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace vaylorn {

/// Turns the content lists that people write, "Quality.json" and so on, into those that the game loads,
/// "Quality.bytes". A list is an array of records with the fields of its class; a reference needs no more
/// than an `Id`. Subfolders, one for each theme, may add to any list. Gives the faults found, each with list,
/// id and field, after those that were found before; with any, nothing is written.
std::vector<std::string> PackContent(const std::filesystem::path& from, const std::filesystem::path& to,
                                     std::vector<std::string> faults = {});

}  // namespace vaylorn
