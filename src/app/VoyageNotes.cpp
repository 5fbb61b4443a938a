#include "app/VoyageNotes.h"

#include "content/storage/Repositories.h"
#include "engine/base/JsonVisitors.h"
#include "engine/platform/Files.h"
#include "engine/ui/Interface.h"
#include "engine/wiring/Container.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/session/ISessionService.h"

namespace vaylorn {

namespace {

using Lines = std::vector<std::string>;

/// Enough to see what it is about; the notes have the rest.
constexpr size_t mostDifferences = 20;

/// All that is stored of the captain, a line for each field.
Lines DescribeCaptain(Container& services) {
    const auto captain = services.Resolve<ICharacterProvider>().Current();
    auto& qualities = services.Resolve<IQualityRepository>();
    JsonNode stored = ParseJson(services.Resolve<ISessionService>().SnapshotSession(*captain), "the voyage");
    JsonNode held = JsonNode::object();
    for (const JsonNode& entry : stored["Qualities"]) {
        const int32_t id = entry["Quality"]["Id"];
        const Shared<Quality> quality = qualities.Get(id);
        held[quality ? quality->Name.value_or("") + " " + std::to_string(id) : std::to_string(id)] = entry;
    }
    stored["Qualities"] = held;
    // Looking through the screens brings more hints.
    stored.erase("HintState");
    // Where the captain hasn't been, the places are dealt anew each time.
    for (JsonNode& chart : stored["ChartSet"]["Charts"]) {
        for (JsonNode& ring : chart["Cells"]) {
            for (JsonNode& cell : ring) {
                if (!cell.value("Visited", false)) cell.clear();
            }
        }
    }
    const JsonNode fields = stored.flatten();
    Lines lines;
    for (const auto& [path, value] : fields.items()) lines.push_back(path + ": " + value.dump());
    return lines;
}

/// Those that the others lack, as often as they lack them.
Lines Without(Lines lines, const Lines& others) {
    for (const std::string& other : others) {
        if (const auto found = std::ranges::find(lines, other); found != lines.end()) lines.erase(found);
    }
    return lines;
}

std::string Differences(const Lines& before, const Lines& now) {
    const Lines gone = Without(before, now), added = Without(now, before);
    if (gone.empty() && added.empty()) {
        const auto [was, is] = std::ranges::mismatch(before, now);
        return "\n  in place of " + *was + "\n  now comes " + *is;
    }
    std::string differences;
    const auto list = [&](const Lines& lines, const char* what) {
        for (size_t i = 0; i < std::min(lines.size(), mostDifferences); ++i)
            differences += std::string("\n  ") + what + lines[i];
    };
    list(gone, "gone: ");
    list(added, "new: ");
    return differences;
}

void Note(const std::string& name, const Lines& now) {
    if (!IsPlainName(name)) throw DataError("a name for the notes was expected");
    const std::filesystem::path file = UserPath("notes/" + name);
    if (!std::filesystem::exists(file)) return ReplaceFile(file, Join(now, "\n"));
    const Lines before = Split(ReadWholeFile(file), "\n");
    if (now != before) throw GameError("not as noted under \"" + name + "\":" + Differences(before, now));
    std::filesystem::remove(file);
}

}  // namespace

void NoteCaptain(Container& services, const std::string& name) { Note(name, DescribeCaptain(services)); }

void NoteScreen(const std::string& name) {
    Lines now = ReadScreen();
    for (std::string& line : now) line = ReplaceAll(line, "\n", " ");
    Note(name, now);
}

}  // namespace vaylorn
