#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace vaylorn {

/// Where an author finds a part of a record: "Id 500300, choice 500301, outcome 500302, Effects". A list's
/// parts have its name as their field.
std::string PlaceOfPart(const std::string& place, std::string_view field, int32_t id);

/// Turns the content lists that people write, "Quality.json" and so on, into those that the game loads,
/// "Quality.bytes". A list is an array of records with the fields of its class; a reference needs no more
/// than an `Id`. Subfolders, one for each theme, may add to any list. Gives the faults found, each with file,
/// id and field; with any, nothing is written. `review` is asked for more of them once all can be read.
std::vector<std::string> PackContent(const std::filesystem::path& from, const std::filesystem::path& to,
                                     const std::function<std::vector<std::string>()>& review = {});

}  // namespace vaylorn
