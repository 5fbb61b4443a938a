#include "game/authoring/BrokenFiles.h"

#include "engine/assets/Assets.h"
#include "engine/base/JsonVisitors.h"
#include "engine/platform/IFileStorage.h"

namespace vaylorn {

namespace {

/// Goes over a text, and counts its lines.
class LineCounter {
public:
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    LineCounter(const char* letter, int& line) : _letter(letter), _line(&line) {}

    reference operator*() const { return *_letter; }
    LineCounter& operator++() {
        if (*_letter++ == '\n') ++*_line;
        return *this;
    }
    bool operator==(const LineCounter& other) const { return _letter == other._letter; }

private:
    const char* _letter;
    int* _line;
};

void FindDoubleMembers(const std::string& text, const std::string& file, std::vector<std::string>& faults) {
    int line = 1;
    std::vector<std::set<std::string>> open;
    const auto look = [&](int, JsonNode::parse_event_t event, const JsonNode& part) {
        if (event == JsonNode::parse_event_t::object_start) open.emplace_back();
        if (event == JsonNode::parse_event_t::object_end) open.pop_back();
        if (event == JsonNode::parse_event_t::key && !open.back().insert(part.get<std::string>()).second)
            faults.push_back(file + ":" + std::to_string(line) + ": " + part.dump() +
                             " stands there twice, in one pair of braces");
        return true;
    };
    const char* const start = text.data();
    std::ignore =
        JsonNode::parse(LineCounter(start, line), LineCounter(start + text.size(), line), look, true, true);
}

}  // namespace

std::vector<std::string> FindBrokenFiles(const std::filesystem::path& assets) {
    std::vector<std::string> faults;
    for (const std::filesystem::path& path : FilesBelow(assets)) {
        if (path.extension() != ".json") continue;
        const std::string file = path.lexically_relative(assets).generic_string();
        try {
            std::ifstream stream(path, std::ios::binary);
            const std::string text = ReadToEnd(stream);
            ParseJson(text, file);
            FindDoubleMembers(text, file, faults);
        } catch (const DataError& error) {
            faults.emplace_back(error.what());
        }
    }
    std::ranges::sort(faults);
    return faults;
}

}  // namespace vaylorn
