#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace vaylorn {

/// What an author can get wrong though every record can be read: a picture that isn't there, a choice that
/// nobody can ever take, a scene that opens no story. `assets` is the folder of all assets, whose `content`
/// it reads. Gives the faults found, each with its file, storylet and choice.
std::vector<std::string> ReviewContent(const std::filesystem::path& assets);

}  // namespace vaylorn
